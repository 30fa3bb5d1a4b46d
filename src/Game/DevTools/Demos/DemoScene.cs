using BRIO.Load;

namespace BRIO;

/// <summary>Opens scenes that are no part of the game, in the place of all others. Their way back is the title.</summary>
public static class DemoScene
{
    private const float FadeTime = 0.3f;

    public static void Open(string scene) => TransitionManager.Instance.FadeIn(TransitionType.Normal, FadeTime,
        () => new SceneAssetRequestCommand(scene, loadedEvent: Show, errorEvent: GoBack).Request());

    private static void Show(Scene scene) => TransitionManager.Instance.FadeOut(TransitionType.Normal, FadeTime);

    private static void GoBack(LoadException error)
    {
        PopupManager.Instance.Error(error);
        SequenceManager.Instance.ReturnTitle();
    }
}
