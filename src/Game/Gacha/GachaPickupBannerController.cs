/*
 * Turns through the pictures of a gacha's featured cards, with a dot for each page. Init picks one
 * of three modes: a lone card stands still without the swipe, a background with as many views
 * leads the pages, and otherwise a timer turns them. Moves started here go through MoveTo, which
 * stores the page reached in bannerIndex and then calls SetNext, so the end of one move sets up
 * the next turn.
 */
namespace BRIO.Menu.Gacha;

/// <summary>The cards that a gacha is about, one after the other.</summary>
public sealed class GachaPickupBannerController : Component
{
    private const float TurnTime = 2;

    [Authored] private PageSwipeController swipe;
    [Authored] private GachaPickupBanner banner;
    [Authored] private SceneObject activeDot;
    [Authored] private SceneObject[] deactiveDot = [];

    private IDisposable? turn;
    private int bannerIndex;
    private bool isLed;

    /// <param name="pickupList">The cards.</param>
    /// <param name="background">Leads them if it has a picture for each.</param>
    public void Init(GachaPickupModel[]? pickupList, GachaBackground background)
    {
        Object.Active = pickupList is { Length: > 0 };
        if (pickupList is null or [])
            return;
        ShowDots(pickupList.Length);
        if (pickupList is [var only])
        {
            banner.Init(only, null);
            return;
        }
        swipe.Init(banner, 0, pickupList.Length, (page, index, _) => page.Init(pickupList[index], swipe), index =>
        {
            turn?.Dispose();
            MoveTo(index);
        }, isInstantiateMain: false);
        this.Watch(() => swipe.CurrentPage, page => activeDot.SiblingIndex = page);
        if (background.Views != pickupList.Length)
        {
            SetNext();
            return;
        }
        isLed = true;
        this.Watch(() => background.View, view =>
        {
            // Steps forward even across the end: with 3 cards, going from page 2 to view 0 gives 2
            // + (0 - 2 + 3) % 3 = 3, one step on instead of two back.
            if (view != bannerIndex)
                MoveTo(bannerIndex + (view - bannerIndex + pickupList.Length) % pickupList.Length);
        });
    }

    private void ShowDots(int pages)
    {
        // The active dot stands for one page, so 5 pages need 4 others. The first is the pattern
        // for copies and must exist; spare ones are hidden below.
        while (deactiveDot.Length < pages - 1)
            deactiveDot = [.. deactiveDot, deactiveDot[0].Copy(deactiveDot[0].Parent!)];
        for (var i = 0; i < deactiveDot.Length; i++)
            deactiveDot[i].Active = i < pages - 1;
    }

    /// <summary>Waits for the next turn. It does not come while a finger is down, or behind a popup.</summary>
    public void SetNext()
    {
        // Ends the pending timer first, so two never run side by side.
        turn?.Dispose();
        if (isLed)
            return;
        turn = this.After(TurnTime, () =>
        {
            if (Run.Input.Touches.Count == 0 && swipe.Object.ActiveInScene && !Object.Rests)
                MoveTo(bannerIndex + 1);
            else
                SetNext();
        });
    }

    private void MoveTo(int index) => swipe.DoMove(index, () =>
    {
        // Read back from the swipe, since the index asked for may lie past the last page.
        bannerIndex = swipe.CurrentPage;
        SetNext();
    });
}

/// <summary>A picture of a card that comes more often; a tap shows the card.</summary>
public sealed class GachaPickupBanner : Component
{
    [Authored] private Image image;
    [Authored] private Button button;
    [Authored] private CardDetailPopup cardDetailPopup;

    private readonly SerialDisposable picture = new();
    private readonly SerialDisposable taps = new();

    protected override void Created()
    {
        Own(picture);
        Own(taps);
    }

    public void Init(GachaPickupModel pickup, PageSwipeController? swipe)
    {
        picture.Disposable = pickup.Banner.LoadBanner(sprite => image.Sprite = sprite);
        // A lone banner has no swipe to wait for; otherwise taps during a page change are dropped.
        taps.Disposable = button.OnClickAsObservableWithTime(0.5f).Where(_ => !swipe.Exists() || !swipe.IsChanging).Subscribe(_ =>
        {
            pickup.Card.ResetChangeImage();
            PopupManager.Instance.Open(cardDetailPopup).Init(pickup.Card, CardDetailType.Normal);
        });
    }
}
