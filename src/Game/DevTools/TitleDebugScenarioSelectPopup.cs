using BRIO.Menu.Scenario;

namespace BRIO.Title;

/// <summary>Any story, without meeting its conditions first. Nobody is told that it was read, and it leads back to the title.</summary>
public sealed class TitleDebugScenarioSelectPopup : BasePopup
{
    [Authored] private Toggle voiceButton;
    [Authored] private TabManager tab;

    /// <param name="onCompleteEvent">Opens the scene, once all that the story needs is there.</param>
    public void Init(Action<SceneType> onCompleteEvent)
    {
        voiceButton.On = TitleDebug.IsVoice;
        voiceButton.Values.Subscribe(static isOn => TitleDebug.IsVoice = isOn).AddTo(this);
        tab.OnStart<TitleDebugScenarioPresenterBase>(0, (_, page, change) =>
        {
            if (page.Exists() && !page.IsInitialized)
                page.Init(() => Close(_ => onCompleteEvent(page.MoveToSceneType)));
            change();
        }, isCallFirstSelect: true);
    }
}

/// <summary>A page of it, made when it is first seen.</summary>
public abstract class TitleDebugScenarioPresenterBase : Component
{
    private Action start = null!;

    public bool IsInitialized { get; private set; }

    /// <summary>The scene that plays the chosen story.</summary>
    public SceneType MoveToSceneType { get; private set; }

    public void Init(Action onClickEvent)
    {
        (start, IsInitialized) = (onClickEvent, true);
        OnInit();
    }

    protected abstract void OnInit();

    protected void Play(ScenarioAddress story, bool isDebug = true, SceneType scene = SceneType.Scenario)
    {
        MoveToSceneType = scene;
        var model = ScenarioModel.Instance;
        model.ReturnTo = new(SceneType.Title);
        model.SetDebug(story, TitleDebug.IsVoice, isDebug, start);
    }
}
