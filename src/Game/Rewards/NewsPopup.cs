/*
 * Shows notices in two tabs and keeps the unread marks up to date. The popup splits and sorts the
 * notices, and hands a list to a page when its tab is selected; the page builds a cell for each
 * entry. A tap on a cell marks the shared NewsModel as read. The cell's mark, the tab's badge and
 * the notice outside the popup watch that state, so nobody has to tell them.
 */
namespace BRIO.Menu.News;

/// <summary>The agency's notices in two tabs: news, and what is known to go wrong.</summary>
public sealed class NewsPopup : BasePopup
{
    private const string TemplateName = "News/NewsPopup";

    /// <summary>
    /// The numbers are the indices of the tabs.
    /// </summary>
    public enum TabType { Normal, Bug }

    [Authored] private TabManager tabManager;
    [Authored] private NewsPage normalPage;
    [Authored] private NewsPage bugPage;
    [Authored] private Button closeButton;
    [Authored] private BadgeIcon normalBadge;
    [Authored] private BadgeIcon bugBadge;

    /// <param name="onShowSuccess">The notices are there, and the popup opens.</param>
    /// <param name="onClose">The popup has closed.</param>
    public static void Show(Action? onShowSuccess, Action? onClose) =>
        PopupManager.Instance.Perform(async () => Show(await NewsModel.RequestIndex(), onShowSuccess, onClose));

    /// <summary>
    /// For a caller that already has the notices; the other overload requests them first and ends
    /// here.
    /// </summary>
    public static void Show(NewsModel[] newsList, Action? onShowSuccess, Action? onClose) => OpenFromAssetBundle<NewsPopup>(TemplateName, popup =>
    {
        onShowSuccess?.Invoke();
        popup.Init(newsList, onClose);
    });

    public void Init(NewsModel[] newsList, Action? onClose)
    {
        // The sort is stable, so notices with an equal DisplayOrder keep the order in which they
        // came.
        NewsModel[] news = [.. newsList.Where(static news => news.Type != NewsType.Bug).OrderByDescending(static news => news.DisplayOrder)];
        NewsModel[] bugs = [.. newsList.Where(static news => news.Type == NewsType.Bug).OrderByDescending(static news => news.DisplayOrder)];
        // Runs at every selection of a tab; a page that is already filled ignores the repeated
        // Init.
        tabManager.OnStart<Component>((int)TabType.Normal, (tab, _, change) =>
        {
            if (tab == (int)TabType.Bug)
                bugPage.Init(bugs);
            else
                normalPage.Init(news);
            change();
        }, isCallFirstSelect: true);
        this.Watch(() => Array.Exists(news, IsNew), normalBadge.SetBadge);
        this.Watch(() => Array.Exists(bugs, IsNew), bugBadge.SetBadge);
        // Both lists have to be read before the notice goes. An empty list has nothing unread, so
        // it counts as read.
        this.Once(() => !Array.Exists(newsList, IsNew), static () => NoticeModel.Instance.Remove(NoticeId.UnreadNews));
        this.OnTap(closeButton, () => Close(_ => onClose?.Invoke()));

        static bool IsNew(NewsModel model) => !model.IsRead;
    }
}

/// <summary>A list of notices, made when it is first shown.</summary>
public sealed class NewsPage : Component
{
    private readonly ScrollAssistant<NewsCellBase> scroll = new();

    [Authored] private ScrollView scrollRect;
    [Authored] private NewsCellBase cellPrefab;
    [Authored] private SceneObject noneObject;

    /// <summary>
    /// Set by the first Init and not reset, so the page keeps its first list for as long as it
    /// lives.
    /// </summary>
    private bool isInit;

    public void Init(NewsModel[] newsList)
    {
        if (isInit)
            return;
        isInit = true;
        noneObject.Active = newsList.Length == 0;
        scroll.Init(scrollRect, cellPrefab);
        scroll.Load(newsList.Length, (cell, index) => cell.Init(newsList[index]));
    }
}

/// <summary>A notice in the list; a tap opens its page.</summary>
public class NewsCellBase : Component
{
    [Authored] private Button button;
    [Authored] private Label dateText;
    [Authored] private SceneObject newObject;
    [Authored] private Label titleText;
    [Authored] private WebViewPopup webViewPopup;

    public virtual void Init(NewsModel model)
    {
        titleText.Text = model.Title;
        dateText.Text = $"{TimeManager.GetDateTimeFromUnixTime(model.BeginAt):yyyy/MM/dd HH:mm}";
        // Follows the model, so the mark goes when the tap below marks the notice as read.
        this.Watch(() => model.IsRead, isRead => newObject.Active = !isRead);
        this.OnTap(button, () =>
        {
            model.Read();
            WebViewPopup.Show(webViewPopup, model.URL, model.Title, null);
        });
    }
}

/// <summary>A notice with a picture, and a word for its subject.</summary>
public sealed class NewsNormalCell : NewsCellBase
{
    private const float FadeTime = 0.2f;

    /// <summary>
    /// Authored text and colour for one kind of news, looked up by Type.
    /// </summary>
    public sealed class TypeSetting
    {
        public NewsType Type = NewsType.Event;
        public string Text = "";
        public Color ImageColor = Color.White;
    }

    [Authored] private Image bannerImage;
    [Authored] private Label typeText;
    [Authored] private Image typeFrame;
    [Authored] private TypeSetting[] settings = [];

    public override void Init(NewsModel model)
    {
        base.Init(model);
        // Transparent until the picture has arrived, then faded in. A notice without a banner
        // stays this way.
        bannerImage.Color = Color.White.WithAlpha(0);
        model.Banner?.LoadBanner(picture =>
        {
            // Loading takes time: it may bring no picture, or end after the cell was destroyed.
            if (picture is null || !bannerImage.Exists())
                return;
            bannerImage.Sprite = picture;
            bannerImage.FadeTo(1, FadeTime);
        }).AddTo(this);
        // A kind without a setting leaves text and frame as they were.
        if (Array.Find(settings, setting => setting.Type == model.Type) is { } type)
            (typeText.Text, typeFrame.Color) = (type.Text, type.ImageColor);
    }
}

/// <summary>
/// Has the title, date and unread mark of the base, without picture or subject.
/// </summary>
public sealed class NewsBugCell : NewsCellBase;
