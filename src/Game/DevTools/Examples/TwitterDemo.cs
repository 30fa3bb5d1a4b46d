/*
 * Posts a fixed text with a picture of the UI camera, and logs out from the second button. The
 * picture is captured at the tap, before the post popup is called, and either outcome opens an OK
 * popup.
 */
namespace BRIO.Menu;

/// <summary>Posts what the screen shows.</summary>
public sealed class TwitterDemo : Component
{
    private const int Width = 1334, Height = 750;

    [Authored] private Button tweetButton;
    [Authored] private Button disconnectButton;

    protected override void Started()
    {
        this.OnTap(tweetButton, static () => TwitterManager.Instance.TweetWithPostPopup("テスト投稿 #テスト",
            ImageCaptureManager.CaptureTexture2D(CameraManager.Instance.UICamera, Width, Height),
            static () => PopupManager.Instance.OpenOK("", "投稿しました", null), static error => PopupManager.Instance.OpenOK("", error, null)));
        this.OnTap(disconnectButton, static () => TwitterManager.Instance.Logout());
    }
}
