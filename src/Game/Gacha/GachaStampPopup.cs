/*
 * Lets the player leaf through the stamp sheets of a gacha and, after a draw, presses the new
 * stamp on the current one. GachaStampPopup builds a GachaStampSheet for each sheet, and each of
 * those builds a GachaStampIcon for each stamp; an animation is passed down the same way, and its
 * end comes back up through callbacks. The model holds the state before the draw, so its current
 * stamp is the one to press. Buttons and swipes meet in Show, which keeps currentPageIndex, the
 * arrows and the dots in step.
 */
using BRIO.Sound;

namespace BRIO.Menu.Gacha;

/// <summary>The stamp sheets. After a draw its stamp is pressed, and what it brings is told.</summary>
public sealed class GachaStampPopup : BasePopup
{
    [Authored] private Button leftButton;
    [Authored] private Button rightButton;
    [Authored] private SceneObject activeDot;
    [Authored] private SceneObject[] deactiveDotList = [];
    [Authored] private GachaStampSheet sheet;
    [Authored] private GachaConfirmPopup confirmPopup;
    [Authored] private ItemGetPopup itemGetPopup;
    [Authored] private float animeDelay = 0.5f;
    [Authored] private ScrollView scrollRect;
    [Authored] private HighlightScroll scroll;
    [Authored] private Button retryButton;

    private GachaStampSheet[] sheetList = [];
    private int currentPageIndex;

    /// <param name="stamp">The sheets as they were before the draw.</param>
    /// <param name="result">The draw, if there was one.</param>
    /// <param name="banner">The gacha's logo.</param>
    /// <param name="onCompleted">Called when it closes.</param>
    public void Init(GachaStampModel stamp, GachaResultModel? result, BannerModel? banner, Action? onCompleted)
    {
        this.OnTap(leftButton, () => Leaf(currentPageIndex - 1));
        this.OnTap(rightButton, () => Leaf(currentPageIndex + 1));
        // The active dot and the first inactive one stand for two sheets, so copies begin with the
        // third: five sheets bring three copies.
        for (var i = 2; i < stamp.SheetList.Length; i++)
            deactiveDotList[0].Copy(deactiveDotList[0].Parent!);
        // A report of the page that is already shown is dropped, so it makes no sound and changes
        // nothing.
        scroll.Init(index =>
        {
            if (index == currentPageIndex)
                return;
            CriSoundManager.CommonSeManager?.Play(CommonSeType.PageSwipe);
            Show(index);
        });
        // Must be filled before Show, which reads its length to decide on the right arrow.
        sheetList = [.. stamp.SheetList.Select((model, i) =>
        {
            var page = sheet.Copy(scrollRect.Content);
            page.Init(model, banner, i + 1, stamp.Descripion);
            scroll.Add(page);
            return page;
        })];
        // Sheets count from 1, pages from 0. Show goes first so that currentPageIndex already
        // matches when the scroll jumps there, and a report of that jump is ignored.
        Show(stamp.CurrentSheetNumber - 1);
        scroll.SelectIndexImmediate(currentPageIndex);

        // Set by the confirmed retry before Close, and read when the popup is released.
        var isAgain = false;
        AddReleasedEvent(_ =>
        {
            if (isAgain)
                GachaPresenter.GoToAnime();
            else
                onCompleted?.Invoke();
        });
        // Looked up among the gachas as they are now, while stamp is still the state before the
        // draw. With no result or no match it is null and the button is hidden, so the tap can
        // rely on it.
        var next = result is null ? null : FindNext(result);
        retryButton.Object.Active = next is not null;
        this.OnTap(retryButton, () => PopupManager.Instance.Open(confirmPopup).Init(next!, next!.StampPackage!, () =>
        {
            isAgain = true;
            Close();
        }));
        // Stamp numbers count from 1, icons from 0: if stamp 4 is next, icon 3 is pressed. The
        // reward popup opens when the animation is over.
        if (result is not null)
            PlayAnime(stamp.CurrentStampNumber - 1, () =>
                PopupManager.Instance.Open(itemGetPopup).Init(stamp.CurrentSheet.CurrentStamp, "スタンプ報酬を\nプレゼントボックスに送りました", null));
    }

    /// <summary>The gacha as it stands after the draw, if the next stamp costs the same.</summary>
    private static GachaDataModel? FindNext(GachaResultModel result) => Array.Find(GachaModel.Instance.GachaList,
        gacha => gacha.Id == result.Gacha?.Id && gacha.StampPackage?.Id == result.Gacha.StampPackage?.Id && gacha.Stamp is { IsCompleted: false });

    /// <summary>
    /// Calls Show itself instead of waiting for the scroll to report, so a quick second tap already
    /// counts from the new page. The arrows are hidden at either end, which keeps the index in
    /// range.
    /// </summary>
    private void Leaf(int index)
    {
        scroll.SelectIndex(index);
        Show(index);
    }

    private void Show(int index)
    {
        currentPageIndex = index;
        (leftButton.Object.Active, rightButton.Object.Active) = (index > 0, index < sheetList.Length - 1);
        // Moving the one active dot among its siblings is enough to mark the page; the inactive
        // dots close up around it.
        activeDot.SiblingIndex = index;
    }

    /// <summary>
    /// Presses the stamp at this index, from 0, on the page that is showing. Touches are blocked
    /// through the delay and the animation, so the player can't leaf away, and are given back
    /// before onCompleted opens anything.
    /// </summary>
    public void PlayAnime(int index, Action onCompleted)
    {
        var touches = UIManager.Instance.Block(this);
        var page = sheetList[currentPageIndex];
        page.HideStamp(index);
        this.After(animeDelay, () => page.PlayAnime(index, () =>
        {
            touches.Dispose();
            onCompleted();
        }));
    }
}

/// <summary>
/// One sheet with its logo, text and stamps. Its methods take indexes from 0, while the labels and
/// HasStamp count from 1.
/// </summary>
public sealed class GachaStampSheet : Component
{
    [Authored] private Image logo;
    [Authored] private Label sheetNumber;
    [Authored] private Label description;
    [Authored] private GachaStampIcon icon;
    [Authored] private SceneObject iconRoot;

    private GachaStampIcon[] iconList = [];

    public void Init(GachaStampSheetModel model, BannerModel? banner, int page, string description)
    {
        logo.Enabled = banner is not null;
        // A banner that comes back as null hides the logo; without any banner it was hidden above
        // and nothing is loaded.
        banner?.LoadBanner(picture => (logo.Sprite, logo.Enabled) = (picture, picture is not null)).AddTo(this);
        this.description.Text = description;
        sheetNumber.Text = $"{page}<size=24>枚目</size>";
        iconList = [.. model.StampList.Select((reward, i) =>
        {
            var stamp = icon.Copy(iconRoot);
            stamp.Init(reward, i + 1, model.HasStamp(i + 1));
            return stamp;
        })];
    }

    public void HideStamp(int index) => iconList[index].HideStamp();
    public void PlayAnime(int index, Action onCompleted) => iconList[index].PlayAnime(onCompleted);
}

/// <summary>A place for a stamp, with what it brings.</summary>
public sealed class GachaStampIcon : Component
{
    [Authored] private ItemIcon icon;
    [Authored] private Label number;
    [Authored] private SceneObject stamp;
    [Authored] private Animator anime;

    public void Init(ItemModel model, int number, bool isGet)
    {
        icon.Init(model, ShowDetailType.LongPress, true, true);
        this.number.Text = $"{number}";
        stamp.Active = isGet;
    }

    /// <summary>
    /// Empties the place at once, so that the stamp isn't seen during the delay before PlayAnime.
    /// </summary>
    public void HideStamp() => stamp.Active = false;

    public void PlayAnime(Action onCompleted)
    {
        stamp.Active = true;
        // Values on the way are ignored; onCompleted runs when the observable completes. The
        // subscription ends with this icon, so if the icon goes first, the call doesn't come.
        anime.PlayAsObservable("Stamp").Subscribe(static _ => { }, _ => onCompleted()).AddTo(this);
    }

    // For the animation
    public void OnPressed() => CriSoundManager.CommonSeManager?.Play(CommonSeType.Stamp);
}
