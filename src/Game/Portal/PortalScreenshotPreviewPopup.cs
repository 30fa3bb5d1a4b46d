namespace BRIO.Menu.Portal;

/// <summary>A picture that the player has taken: to save, to show to others, or to let go.</summary>
public sealed class PortalScreenshotPreviewPopup : BasePopup
{
    private const int TapFrames = 30;

    [Authored] private TextureImage screenShotImage;
    [Authored] private Button saveImageButton;
    [Authored] private Button tweetButton;
    [Authored] private Button disconnectButton;
    [Authored] private Button closeButton;

    /// <summary>Goes with posts, beside the game's own.</summary>
    [Authored] private string hashtag = "";

    private bool isScreenshotSaved;

    /// <param name="heroineName">The name of the heroine on the picture.</param>
    /// <param name="texture">The picture.</param>
    /// <param name="save">Saves it, tells the player, and says when it is saved.</param>
    public void Init(string heroineName, Texture texture, Action<Action> save)
    {
        screenShotImage.Texture = texture;
        var (room, size) = (screenShotImage.Place.Size, screenShotImage.PreferredSize);
        screenShotImage.Place.Size = size * Math.Min(room.X / size.X, room.Y / size.Y);
        Bind(saveImageButton, () => save(() => isScreenshotSaved = true));
        Bind(tweetButton, () => TwitterManager.Instance.TweetWithPostPopup(TextOf(heroineName), texture, static () =>
        {
            PopupManager.Instance.OpenOKSS("投稿しました", null);
            SnsModel.Instance.RequestTwitterPost((int)SnsModel.PostType.Scout);
        }, static message => PopupManager.Instance.OpenOK("エラー", message, null)));
        Bind(disconnectButton, static () => PopupManager.Instance.OpenYesNo("確認", "Twitter連携を解除しますか？", static () =>
        {
            TwitterManager.Instance.Logout();
            PopupManager.Instance.OpenOKSS("Twitter連携を解除しました", null);
        }, null, true));
        this.Watch(static () => TwitterManager.Instance.IsLogined, isLogined => disconnectButton.Interactable = isLogined);
        Bind(closeButton, OnBackButton);
    }

    private void Bind(Button button, Action action) => button.OnClickAsObservableWithFrame(TapFrames).Subscribe(_ => action()).AddTo(this);

    private string TextOf(string heroineName)
    {
        var services = ServiceConfig.Instance;
        return $"[BRIO!]\n{heroineName}の可愛い写真を撮りました！\nあなたもBRIO!でマネージャーになりませんか？\nインストール：{services.StoreSite}\n公式HP：{services.OfficialSite}\n#ブリオ #{hashtag}";
    }

    /// <summary>A picture that was not saved is gone with this.</summary>
    public override void OnBackButton()
    {
        if (isScreenshotSaved)
            Close();
        else
            PopupManager.Instance.OpenYesNo("確認", "画像を保存せずに戻りますがよろしいですか？", () => Close(), null, false);
    }
}
