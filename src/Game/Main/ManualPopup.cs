namespace BRIO;

/// <summary>Leafs through the pictures of a manual.</summary>
public class ManualPopup : BasePopup
{
    private const string TemplateName = "Common/ManualPopup";

    [Authored] private Image bannerImage;
    [Authored] private Button reviewButton;
    [Authored] private Button nextButton;
    [Authored] private Button closeButton;

    private ManualModel? model;
    private Action? end;
    private BannerModel[] pages = [];

    /// <summary>The page that is shown, from 0.</summary>
    public int Page { get; private set; }

    /// <summary>Opens the player's manual. One that does not exist, or that they have read, is passed over, unless they ask for it.</summary>
    public static void Show(ManualId id, bool forceShow, Action? onClose)
    {
        var user = UserModelManager.Instance;
        var model = id == ManualId.Extra ? user.ExtraManual : Array.Find(user.ManualList, manual => manual.Id == id);
        if (model is not null && (forceShow || !model.IsReading))
            Show(model, onClose);
        else
            onClose?.Invoke();
    }

    public static void Show(ManualModel model, Action? onClose) =>
        Open<ManualPopup>(TemplateName, model.Preload, popup => popup.Init(model, onClose), onClose);

    /// <summary>Loads the popup, then its pictures; if the popup can't be had, the player goes on without it.</summary>
    protected static void Open<T>(string templateName, Action<Action> preload, Action<T> init, Action? skip) where T : ManualPopup
    {
        var loading = UIManager.Instance.Block(PopupManager.Instance);
        var command = new PrefabRequestCommand<T>(templateName);
        command.RequestAsObservable().Subscribe(template => preload(() =>
        {
            loading.Dispose();
            var popup = PopupManager.Instance.Open(template);
            popup.AddReleasedEvent(_ => command.Release(false));
            init(popup);
        }), end =>
        {
            if (!end.IsFailure)
                return;
            Run.Log.Warning($"{templateName}: {end.Exception.Message}");
            loading.Dispose();
            skip?.Invoke();
        });
    }

    public void Init(ManualModel manual, Action? onClose)
    {
        model = manual;
        OnEnd(() => this.Perform(async () =>
        {
            await manual.RequestCompleted();
            Close(_ => onClose?.Invoke());
        }));
        ShowPages(manual.BannerList);
    }

    /// <summary>Sets the action of both the button and the back key.</summary>
    protected void OnEnd(Action action)
    {
        end = action;
        this.OnTap(closeButton, action);
    }

    public override void OnBackButton() => end?.Invoke();

    protected void ShowPages(BannerModel[] banners)
    {
        pages = banners;
        nextButton.Clicks.Subscribe(_ => Page = Math.Min(Page + 1, pages.Length - 1)).AddTo(this);
        reviewButton.Clicks.Subscribe(_ => Page = Math.Max(Page - 1, 0)).AddTo(this);
        this.Watch(() => Page, OnPage);
    }

    protected virtual void OnPage(int page)
    {
        reviewButton.Object.Active = page > 0;
        nextButton.Object.Active = page < pages.Length - 1;
        bannerImage.Enabled &= page < pages.Length;
        if (page < pages.Length)
            pages[page].LoadBanner(picture =>
            {
                if (page == Page && bannerImage.Exists())
                    (bannerImage.Sprite, bannerImage.Enabled) = (picture, picture is not null);
            });
    }

    protected override void Destroyed()
    {
        model?.Release();
        base.Destroyed();
    }
}

/// <summary>Leafs through several manuals as if they were one. Whoever opens it tells the server that they were read.</summary>
public sealed class MultiManualPopup : ManualPopup
{
    private const string TemplateName = "Common/MultiManualPopup";

    [Authored] private Label pageText;

    private int maxPage;

    public static void Show(IEnumerable<ManualModel> manualModels, Action? onClosed)
    {
        ManualModel[] manuals = [.. manualModels];
        Open<MultiManualPopup>(TemplateName, done => PreLoadBanners(manuals, done), popup => popup.Init(manuals, onClosed), onClosed);
    }

    public static void PreLoadBanners(IEnumerable<ManualModel> manualModels, Action onLoadCompleted)
    {
        ManualModel[] manuals = [.. manualModels];
        var loading = manuals.Length;
        foreach (var manual in manuals)
            manual.Preload(() => loading--);
        Observable.EveryUpdate().Where(_ => loading < 1).Take(1).Subscribe(_ => onLoadCompleted());
    }

    public void Init(IEnumerable<ManualModel> manualModels, Action? onClosed)
    {
        OnEnd(() => Close(_ => onClosed?.Invoke()));
        ManualModel[] manuals = [.. manualModels];
        // Where a manual has no pages, the others would not be complete without it.
        BannerModel[] pages = Array.Exists(manuals, static manual => manual.IsEmpty) ? [] : [.. manuals.SelectMany(static manual => manual.BannerList)];
        maxPage = pages.Length;
        ShowPages(pages);
    }

    protected override void OnPage(int page)
    {
        base.OnPage(page);
        pageText.Text = maxPage > 0 ? $"{page + 1}/{maxPage}" : "";
    }
}
