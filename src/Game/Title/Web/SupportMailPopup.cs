namespace BRIO;

/// <summary>Lets the player choose what it is about, and prepares the mail.</summary>
public sealed class SupportMailPopup : BasePopup
{
    private const string Path = "Title/Web/SupportMailPopup";

    [Authored] private ToggleGroup group;
    [Authored] private Button mailButton;
    [Authored] private Button beforeMailButton;
    [Authored] private WebViewPopup webViewPopup;

    /// <summary>Opens the popup, which comes with the program for players who can't get any further.</summary>
    public static void Show() => PopupManager.Instance.OpenPopupFromResources<SupportMailPopup>(Path).Init();

    public void Init()
    {
        // A game that is too old for the server never learns where its pages are.
        beforeMailButton.Object.Active = GameModel.WebviewServerAddress is not null;
        this.OnTap(beforeMailButton, () =>
        {
            WebViewPopup.Show(webViewPopup, WebViewType.SupportMenu, null);
            Close();
        });
        this.OnTap(mailButton, () => OpenMailer.Open(group.Chosen!.Label!.Text));
    }
}
