namespace BRIO;

/// <summary>The pages that every game server has.</summary>
public enum WebViewType { PaymentSpecified, Payment, PolicyUser, PolicyPrivacy, SupportMenu }

/// <summary>A page of the game's web server. It opens when the page is there; what can't be had is told, and may be tried again.</summary>
public class WebViewPopup : BasePopup
{
    [Authored] private Label titleText;
    [Authored] private WebPage webView;

    /// <summary>Leads from pages that the player has come to back to the first one.</summary>
    [Authored] private Button backButton;

    private readonly SerialDisposable waiting = new();
    private string address = "";
    private Action? onClose;

    /// <summary>The popup's first page is still on its way.</summary>
    public bool IsLoading { get; private set; }

    public static T Show<T>(T template, WebViewType type, Action? onClose) where T : WebViewPopup
    {
        var (page, title) = type switch
        {
            WebViewType.PaymentSpecified => ("payment/specified", "特定商取引法に基づく表示"),
            WebViewType.Payment => ("payment/android", "資金決済法に基づく表示"),
            WebViewType.PolicyUser => ("policy/user", "利用規約"),
            WebViewType.PolicyPrivacy => ("policy/privacy", "プライバシーポリシー"),
            WebViewType.SupportMenu => ("support/menu", "お問い合わせの前に"),
            _ => throw new ArgumentOutOfRangeException(nameof(type)),
        };
        return Show(template, GameModel.WebviewServerAddress + page, title, onClose);
    }

    /// <param name="template">The popup to open.</param>
    /// <param name="url">A page of any server; only the game's own learns who reads it.</param>
    /// <param name="title">Stands over the page.</param>
    /// <param name="onClose">Called once when it closes, or when the player gives up a page that does not come.</param>
    public static T Show<T>(T template, string url, string title, Action? onClose) where T : WebViewPopup
    {
        // The page belongs to the present scene until it is shown, and goes with it.
        var popup = PopupManager.Instance.Whole(template).Copy();
        popup.Object.Active = false;
        popup.Init(url, title, onClose);
        return popup;
    }

    public void Init(string url, string title, Action? onClose)
    {
        (titleText.Text, address, this.onClose, IsLoading) = (title, WebReader.Introduce(url), onClose, true);
        waiting.AddTo(this);
        webView.Loaded.Subscribe(OnPageFinished).AddTo(this);
        webView.Failed.Subscribe(_ => Complain()).AddTo(this);
        webView.Messages.Subscribe(OnMessageReceived).AddTo(this);
        this.OnTap(backButton, () => webView.Load(address));
        Load();
    }

    private void Load()
    {
        waiting.Disposable = LoadingManager.Wait();
        webView.Load(address);
    }

    private void OnPageFinished(LoadedPage page)
    {
        backButton.Object.Active = page.Address != address;
        if (page.Status is < 200 or > 299)
        {
            Complain();
            return;
        }
        if (!IsLoading)
            return;
        IsLoading = false;
        waiting.Disposable = null;
        Object.Active = true;
        PopupManager.Instance.OpenFromInstance(this);
        AddCloseEvent(_ => onClose?.Invoke());
    }

    private void Complain()
    {
        waiting.Disposable = null;
        if (IsLoading)
            PopupManager.Instance.ErrorYesNo("ページをひらけませんでした。\nもう一度ためしますか？", Load, GiveUp);
        else
            PopupManager.Instance.Error("ページをひらけませんでした。");
    }

    private void GiveUp()
    {
        Object.Destroy();
        onClose?.Invoke();
    }

    private static void OnMessageReceived(PageMessage message)
    {
        if (message.Arguments.TryGetValue("url", out var link))
            WebReader.Follow(link);
    }
}

/// <summary>A page that the player has to agree to.</summary>
public sealed class YesNoWebViewPopup : WebViewPopup
{
    [Authored] private Button okButton;

    public void InitYesNo(Action onOk) => this.OnTap(okButton, () =>
    {
        onOk();
        Close();
    });
}
