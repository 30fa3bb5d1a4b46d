/*
 * Builds the exchange screen, where shops and exchanges share one row of pages. Exchange loads the
 * data, and its Prepare ends when the presenter's clerk reports ready. ExchangePresenter makes one
 * banner per page and keeps three things in step: the highlighted banner, the page in swipe and
 * currentIndex. One index serves them all, so an exchange is found at index minus ShopCount. A tap
 * on a banner goes through GoTo, a swipe through Slide, and both end in ShowList, which fills the
 * list.
 */
using BRIO.Menu.Shop;

namespace BRIO.Menu.Exchange;

/// <summary>The exchanges, where items become other items. Some shops stand here too.</summary>
public sealed class Exchange : Screen<Exchange.To>
{
    /// <param name="Link">Which kind of page comes first: an exchange, or one of the shops.</param>
    /// <param name="Shop">Which exchange; 0 for the first page.</param>
    public sealed record To(LinkType Link = LinkType.Exchange, int Shop = 0) : Destination(SceneType.Exchange);

    [Authored] private ExchangePresenter presenter;
    private readonly ExchangeSceneModel model = new();

    protected override async Task Prepare(To to)
    {
        model.SetData(await new Api.Exchange().Send());
        // PageOf asks the model for the first page, so the data has to be set before this.
        await ScreenStep.Await(this, ready => presenter.Init(model, model.PageOf(to), ready));
    }

    protected override void OnStart() => presenter.Greet();
}

/// <summary>A strip of banners, and a page for each of them, which follow each other: first the shops, then the exchanges.</summary>
public sealed class ExchangePresenter : Component
{
    [Authored] private ShopClerk clerk;
    [Authored] private ScrollView bannerScrollRect;
    [Authored] private HighlightScroll highlightScroll;
    [Authored] private ExchangeBanner exchangeBanner;
    [Authored] private PageSwipeController swipe;
    [Authored] private ExchangeItemListContents contents;
    private ExchangeSceneModel model = null!;
    private ExchangeBanner[] bannerList = [];
    /// <summary>
    /// It is -1 until the first ShowList, so that no page counts as current.
    /// </summary>
    private int currentIndex = -1;

    private int ShopCount => model.ExtraShopList.Length;

    public void Init(ExchangeSceneModel model, int first, Action completedEvent)
    {
        this.model = model;
        highlightScroll.Init(GoTo);
        // The order here is the order of the pages, and FillHeader and ShowList rely on it. With 2
        // shops, index 3 is ExchangeList[1].
        bannerList =
        [
            .. model.ExtraShopList.Select(shop => Banner(banner => banner.Init(shop))),
            .. model.ExchangeList.Select(exchange => Banner(banner => banner.Init(exchange))),
        ];
        for (var i = 0; i < bannerList.Length; i++)
        {
            // The loop has a single i, which the handlers would share; without this copy each
            // banner would lead to bannerList.Length.
            var index = i;
            bannerList[i].ClickAsObservable.Subscribe(_ => GoTo(index)).AddTo(bannerList[i]);
        }
        swipe.Init(contents, first, bannerList.Length, (page, index, _) => FillHeader(page, index), Slide, isInstantiateMain: false);
        SelectBanner(first, isAtOnce: true);
        ShowList(first);
        clerk.Init<ExchangeSceneSoundManager>(model.HasEndTime, completedEvent);
    }

    public void Greet() => clerk.PlayVoiceMessage(isFirst: true);

    private ExchangeBanner Banner(Action<ExchangeBanner> init)
    {
        var banner = exchangeBanner.Copy(bannerScrollRect.Content);
        banner.Object.Active = true;
        init(banner);
        highlightScroll.Add(banner);
        return banner;
    }

    private void SelectBanner(int index, bool isAtOnce)
    {
        for (var i = 0; i < bannerList.Length; i++)
            bannerList[i].Selected(i == index);
        if (isAtOnce)
            highlightScroll.SelectIndexImmediate(index);
        else
            highlightScroll.SelectIndex(index);
    }

    // Pages

    /// <summary>A banner leads right to its page.</summary>
    private void GoTo(int index)
    {
        // A tap on the banner of the current page, or one that comes while the pages still move,
        // is ignored.
        if (index == currentIndex || swipe.IsChanging)
            return;
        Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.PageSwipe);
        SelectBanner(index, isAtOnce: false);
        // The page is changed first, because ShowList fills whatever swipe then holds as its main
        // page.
        swipe.UpdatePage(index);
        ShowList(index);
    }

    /// <summary>A finger slides there.</summary>
    private void Slide(int index)
    {
        SelectBanner(index, isAtOnce: false);
        // Touches are blocked until the move is over, and the list is filled after it.
        // currentIndex keeps the old page until then.
        var touches = UIManager.Instance.Block(this);
        swipe.DoMove(index, () =>
        {
            touches.Dispose();
            ShowList(index);
        });
    }

    /// <summary>
    /// Handed to swipe in Init, which passes the page to prepare. It sets up the header; the list
    /// comes from ShowList.
    /// </summary>
    private void FillHeader(ExchangeItemListContents page, int index)
    {
        if (index < ShopCount)
            page.Init(model.ExtraShopList[index].Name, swipe);
        else
            page.Init(model.ExchangeList[index - ShopCount], swipe);
    }

    private void ShowList(int index)
    {
        currentIndex = index;
        var page = swipe.GetMainPage<ExchangeItemListContents>()!;
        if (index >= ShopCount)
        {
            page.UpdateList(model.ExchangeList[index - ShopCount]);
            return;
        }
        var shop = model.ExtraShopList[index];
        // The server is told that the news of this shop has been seen; filling the list does not
        // wait for the answer.
        if (shop.HasNewItem)
            this.Perform(() => new Api.ShopClearNew(shop.Id).Send(), isWithPlayer: true);
        if (shop is ExchangeCostumeShopModel costumes)
            page.UpdateList(costumes);
        else if (shop is ExchangeSpecialItemShopModel special)
            page.UpdateList(special.SpecialProductModels);
    }
}

/// <summary>Leads to a page of the exchange.</summary>
public sealed class ExchangeBanner : Component
{
    [Authored] private SceneObject isNew;
    [Authored] private Image picture;
    [Authored] private Button button;
    [Authored] private Label limitMessage;
    [Authored] private SceneObject limitObject;
    [Authored] private SceneObject selectObj;

    public Observable<Unit> ClickAsObservable => button.OnClickAsObservableWithTime(0.5f);

    public void Init(ExchangeModel model)
    {
        picture.Show(model.Banner);
        isNew.Active = model.IsNew;
        // Follows the clock so that the limit stays right while the banner stands; an empty text
        // hides the whole limit.
        this.Watch(static () => TimeManager.Instance.GetCurrentTime(), _ =>
        {
            limitMessage.Text = model.GetLimitText();
            limitObject.Active = limitMessage.Text != "";
        });
    }

    public void Init(ExchangeShopModel model)
    {
        picture.Show(model.FooterBanner);
        // Watched, unlike the mark of an exchange, which is set once, so the mark follows the shop
        // when its news is cleared.
        this.Watch(() => model.HasNewItem, hasNew => isNew.Active = hasNew);
        limitObject.Active = false;
    }

    public void Selected(bool isSelected) => selectObj.Active = isSelected;
}
