/*
 * Requests the story manager's prefab and reports readiness only after a copy exists, since
 * OnStart uses it without a check. The manager gets End as its callback, which hands scene and
 * manager to ScenarioModel.Leave. The back button stays off from the request until Release.
 */
using Quill.AssetBundle;

namespace BRIO.Menu.Scenario;

/// <summary>Plays the story that <see cref="ScenarioModel"/> has loaded, and goes back to where the player came from.</summary>
public sealed class Scenario : SceneBase
{
    private const string TemplateName = "Prefabs/ScenarioScenePrefab";
    private ScenarioManager? createdManager;
    private PrefabRequestCommand<ScenarioManager>? scenarioManagerCommand;

    public override bool IsPlayBgm => false;

    protected override void OnInitialize(Action completedEvent, SequenceErrorDelegate errorEvent)
    {
        UIManager.Instance.IsBackButtonEnable = false;
        scenarioManagerCommand = new PrefabRequestCommand<ScenarioManager>(TemplateName);
        scenarioManagerCommand.RequestAsObservable().Subscribe(template =>
        {
            createdManager = template.Copy(Object);
            completedEvent();
        }, end =>
        {
            // Success was already reported with the copy; this end must not report it again.
            if (end.IsFailure)
                errorEvent(new SequenceException(end.Exception));
        }).AddTo(this);
    }

    protected override void OnStart() => createdManager!.Initialize(End);

    private void End() => ScenarioModel.Instance.Leave(this, createdManager!);

    protected override void OnRelease() => Release();

    protected override void Destroyed()
    {
        base.Destroyed();
        // The scene may be destroyed without being closed.
        Release();
    }

    private void Release()
    {
        if (scenarioManagerCommand is null)
            return;
        scenarioManagerCommand.Release(false);
        // Marks the release as done: a later call returns early and can't turn on a back button
        // that another screen has turned off.
        scenarioManagerCommand = null;
        if (UIManager.IsValid)
            UIManager.Instance.IsBackButtonEnable = true;
    }
}
