/*
 * Requests the manager prefab, makes a copy of it, and lets that copy run the story until
 * ScenarioModel.Leave is called. OnInitialize reports completion only once the copy exists,
 * because OnStart uses it without a check. The back button is off and the screen kept awake from
 * the request until Release. LiveScenarioManager changes only how a record becomes a command.
 */
using BRIO.Menu.Scenario;
using Quill.AssetBundle;

namespace BRIO.Menu.LiveScenario;

/// <summary>Plays a story as a performance: its lines are heard, and subtitles tell who speaks.</summary>
public sealed class LiveScenario : SceneBase
{
    private readonly string assetBundleName = "Prefabs/LiveScenarioScenePrefab";
    private LiveScenarioManager? createdManager;
    private PrefabRequestCommand<LiveScenarioManager>? template;

    public override bool IsPlayBgm => false;

    protected override void OnInitialize(Action completedEvent, SequenceErrorDelegate errorEvent)
    {
        UIManager.Instance.IsBackButtonEnable = false;
        Run.Screen.KeepAwake = true;
        template = new PrefabRequestCommand<LiveScenarioManager>(assetBundleName);
        template.RequestAsObservable().Subscribe(found =>
        {
            createdManager = found.Copy(Object);
            completedEvent();
        }, end =>
        {
            // A request that ends well comes here too, so only a failure is passed on.
            if (end.IsFailure)
                errorEvent(new SequenceException(end.Exception));
        }).AddTo(this);
    }

    protected override void OnStart() => Initialize();

    public void Initialize() => createdManager!.Initialize(() => ScenarioModel.Instance.Leave(this, createdManager!));

    protected override void OnRelease() => Release();

    protected override void Destroyed()
    {
        base.Destroyed();
        Release();
    }

    private void Release()
    {
        // Null before a request and after the first release, so OnRelease followed by Destroyed
        // can't undo what a next screen has set.
        if (template is null)
            return;
        template.Release(false);
        template = null;
        Run.Screen.KeepAwake = false;
        if (UIManager.IsValid)
            UIManager.Instance.IsBackButtonEnable = true;
    }
}

/// <summary>The loop of a story, with the commands of performances.</summary>
public sealed class LiveScenarioManager : ScenarioManager
{
    protected override ScenarioCommandBase? GetCommand(ScenarioCommandModel record) => ScenarioSceneModel.GetLiveScenarioCommand(record);
}
