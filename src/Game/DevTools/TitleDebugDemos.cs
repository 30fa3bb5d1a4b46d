/*
 * Binds the panel's demo buttons: four open a DemoScene by its name, while the broadcast demo is a
 * scene of its own, loaded in Single mode.
 */
using Quill.AssetBundle;

namespace BRIO.Title;

/// <summary>The ways to the demo scenes.</summary>
partial class TitleDebug
{
    [Authored] private Button live2DDemoButton;
    [Authored] private Button spineDemoButton;
    [Authored] private Button broadcastDemoButton;
    [Authored] private Button live2DFullButton;
    [Authored] private Button examplesButton;

    /// <summary>
    /// Called once from Init. These taps need no player, so they skip login, and they do not go
    /// through HandOver.
    /// </summary>
    private void ListenToDemos()
    {
        this.OnTap(live2DFullButton, static () => DemoScene.Open("Live2DFull"));
        this.OnTap(examplesButton, static () => DemoScene.Open("Examples"));
        this.OnTap(live2DDemoButton, static () => DemoScene.Open("Live2DDemo"));
        this.OnTap(spineDemoButton, static () => DemoScene.Open("SpineDemo"));
        this.OnTap(broadcastDemoButton, static () => SequenceManager.Instance.ChangeScene(SceneType.BroadcastDemo, SceneLoadMode.Single, LoadType.Auto, null));
    }
}
