using Quill.AssetBundle;

namespace BRIO.Menu;

public enum LayoutDemoSceneType { DemoA, DemoB, DemoC, DemoD }

/// <summary>A scene for developers, to try how scenes and screens follow each other.</summary>
public sealed class LayoutDemo : SceneBase
{
    [Authored] private Button nextButton;

    protected override void OnStart() =>
        this.OnTap(nextButton, static () => SequenceManager.Instance.ChangeScene(SceneType.LayoutDemo2, SceneLoadMode.Additive, LoadType.Auto, null));
}

/// <summary>One of its screens, which leads to the next.</summary>
public abstract class LayoutDemoPresenter(LayoutDemoSceneType next) : PresenterBase
{
    [Authored] private Button changeButton;

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        this.OnTap(changeButton, () => SequenceManager.Instance.ChangePresenter(next));
        completedEvent();
    }
}

public sealed class LayoutDemoPresenterA() : LayoutDemoPresenter(LayoutDemoSceneType.DemoB);
public sealed class LayoutDemoPresenterB() : LayoutDemoPresenter(LayoutDemoSceneType.DemoC);
public sealed class LayoutDemoPresenterC() : LayoutDemoPresenter(LayoutDemoSceneType.DemoD);
public sealed class LayoutDemoPresenterD() : LayoutDemoPresenter(LayoutDemoSceneType.DemoA);
