/*
 * Loads the pictures of the banners that are still unread while a UIManager block is held, then
 * opens a popup that pages through them with one button. Show counts the loads down and hands the
 * unread list to Init. Init watches the page number, so raising it in OnBackButton is enough to
 * redraw picture and label.
 */
namespace BRIO.Menu.Home;

/// <summary>Pictures that the player sees once.</summary>
public sealed class HomeAppealBannerPopup : BasePopup
{
    [Authored] private Image bannerImage;
    [Authored] private Button closeButton;

    private HomeAppealBannerModel[] bannerList = [];
    private Action? end;
    private int page;

    /// <summary>Opens when all pictures are there that the player has not seen. What it answers ends the wait for them.</summary>
    public static IDisposable Show(HomeAppealBannerPopup template, HomeAppealBannerModel[] bannerList, Action onCompleted)
    {
        var unread = Array.FindAll(bannerList, static banner => !banner.IsRead);
        // Taken before the loads start, so that a callback which runs at once is counted too.
        var pending = unread.Length;
        var block = UIManager.Instance.Block(PopupManager.Instance);
        foreach (var banner in unread)
            banner.LoadBanner(_ => pending--);
        var wait = PopupManager.Instance.Once(() => pending == 0, () =>
        {
            block.Dispose();
            PopupManager.Instance.Open(template).Init(unread, onCompleted);
        });
        // Disposing this early lifts the block and drops the wait, so the popup does not open.
        return Disposable.Combine(block, wait);
    }

    public void Init(HomeAppealBannerModel[] list, Action onClose)
    {
        (bannerList, end) = (list, onClose);
        this.Watch(() => page, index =>
        {
            // With three pictures, pages 0 and 1 say つぎへ and page 2 says とじる. OnBackButton makes
            // the same comparison, so label and action have to change together.
            closeButton.Text = index < list.Length - 1 ? "つぎへ" : "とじる";
            list[index].LoadBanner(picture => (bannerImage.Sprite, bannerImage.Enabled) = (picture, picture is not null));
        });
        this.OnTap(closeButton, OnBackButton);
    }

    /// <summary>The back key does what the button does.</summary>
    public override void OnBackButton()
    {
        if (page < bannerList.Length - 1)
            page++;
        else
            Close(_ => end?.Invoke());
    }

    protected override void Destroyed()
    {
        foreach (var banner in bannerList)
            banner.Release();
        base.Destroyed();
    }
}
