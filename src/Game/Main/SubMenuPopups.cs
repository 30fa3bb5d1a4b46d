/*
 * Holds the popups behind the album, support and other entries of the menu. Each is opened from a
 * template and then needs its Init, which wires the buttons. The album and the other popup also
 * take an onNext action, for which SubMenu passes its Hide. They run it as they close because the
 * player goes on, so closing them in another way leaves the menu open.
 */
using Quill.AssetBundle;
namespace BRIO.Menu;

/// <summary>The cards and the pictures of stories that the player has seen, or the opening once more.</summary>
public sealed class AlbumPopup : BasePopup
{
    [Authored] private Button cardAlbumButton;
    [Authored] private Button stillAlbumButton;
    [Authored] private Button moviePlayButton;

    public static void Show(AlbumPopup template, Action onNext) => PopupManager.Instance.Open(template).Init(onNext);

    public void Init(Action onNext)
    {
        Bind(cardAlbumButton, SceneType.CardAlbum);
        Bind(stillAlbumButton, SceneType.StillAlbum);
        Bind(moviePlayButton, SceneType.MoviePlayer);

        // A chain of callbacks: Go.To is given the closing of this popup, and the closing is given
        // onNext. The popup and the menu thus stay until Go.To calls back.
        void Bind(Button button, SceneType scene) => this.OnTap(button, () => Go.To(scene, () => Close(closeEvent: _ => onNext())));
    }
}

/// <summary>Helps players who are stuck: with a page first, then with a mail.</summary>
public sealed class SubMenuSupportPopup : BasePopup
{
    [Authored] private Button beforeMailButton;
    [Authored] private Button mailButton;
    [Authored] private WebViewPopup webViewPopup;

    public void Init()
    {
        this.OnTap(beforeMailButton, () =>
        {
            // The page is opened first and this popup then closes, whereas the button for the mail
            // leaves it open.
            WebViewPopup.Show(webViewPopup, WebViewType.SupportMenu, null);
            Close();
        });
        this.OnTap(mailButton, static () => SupportMailPopup.Show());
    }
}

/// <summary>The entries that are seldom needed, and have to be somewhere.</summary>
public sealed class SubMenuOtherPopup : BasePopup
{
    [Authored] private Button userPolicyButton;
    [Authored] private Button rightsButton;
    [Authored] private Button privacyPolicyButton;
    [Authored] private Button transferButton;
    [Authored] private Button creditButton;
    [Authored] private Button voiceDownloadButton;
    [Authored] private Button titleButton;
    [Authored] private Button locationServiceButton;
    [Authored] private OKPopup rightsPopup;
    [Authored] private SceneObject creditLockObject;
    [Authored] private WebViewPopup webViewPopup;
    [Authored] private TransferRegistPopup transferRegistPopup;
    [Authored] private VoiceDownloadPopup voiceDownloadPopup;

    /// <param name="onNext">Called as it closes because the player goes on from here.</param>
    public void Init(Action onNext)
    {
        // Read once, so the lock and the button keep this state for as long as the popup is open.
        var isCreditOpen = UserModelManager.Instance.ContentsLock.IsUnlockCredit;
        creditLockObject.Active = !isCreditOpen;
        // With no voices left to fetch the size is 0, and the button cannot be used.
        voiceDownloadButton.Interactable = VoiceDownloadPopup.GetDownloadSize() > 0;

        GoOn(userPolicyButton, () => WebViewPopup.Show(webViewPopup, WebViewType.PolicyUser, null));
        GoOn(rightsButton, () => PopupManager.Instance.Open(rightsPopup));
        GoOn(privacyPolicyButton, () => WebViewPopup.Show(webViewPopup, WebViewType.PolicyPrivacy, null));
        GoOn(transferButton, () => PopupManager.Instance.Open(transferRegistPopup).Init());
        GoOn(voiceDownloadButton, () => PopupManager.Instance.Open(voiceDownloadPopup).Init());
        // A locked button can still be tapped, but only tells how to unlock the credits. It does
        // not go through GoOn, so this popup and the menu stay.
        if (isCreditOpen)
            GoOn(creditButton, static () => SequenceManager.Instance.ChangeScene(SceneType.EndRoll, SceneLoadMode.Additive, LoadType.Auto, null));
        else
            this.OnTap(creditButton, static () => PopupManager.Instance.OpenOK("", ContentsLockModel.LockedCreditMessage, null));
        this.OnTap(titleButton, static () =>
            PopupManager.Instance.OpenYesNo("確認", "タイトルへ戻ります。\nよろしいですか？", static () => GameManager.Instance.Restart(), null, false));
        this.OnTap(locationServiceButton, Checkin.CheckinEventListPopup.Show);

        // For buttons that lead away: opens the target, then closes this popup and runs onNext.
        // Buttons wired with OnTap alone leave it open.
        void GoOn(Button button, Action open) => this.OnTap(button, () =>
        {
            open();
            Close(closeEvent: _ => onNext());
        });
    }
}
