/*
 * Fills a turning strip with the banners of HomeModel, or hides it when there are none. Each item
 * gets OnLink as its callback, which follows the banner's link unless the strip is turning at that
 * moment.
 */
namespace BRIO.Menu.Home;

/// <summary>The banners of the home screen, one after the other.</summary>
public sealed class HomeBanner() : TurningStrip(2)
{
    [Authored] private HomeBannerItem item;

    public void Init()
    {
        var list = HomeModel.Instance.BannerList;
        if (list.Length > 0)
            Turn(item, list.Length, (page, index) => page.Init(list[index], OnLink));
        else
            Object.Active = false;
    }

    public void OnLink(BannerModel model)
    {
        if (!IsTurning)
            model.Link?.DoLink(null);
    }
}

public sealed class HomeBannerItem : Component
{
    [Authored] private Image image;
    [Authored] private Button button;

    private readonly SerialDisposable tap = new();

    public void Init(BannerModel model, Action<BannerModel> onLink)
    {
        model.LoadBanner(picture =>
        {
            // The picture may come after the image is gone. A null picture turns the image off.
            if (image.Exists())
                (image.Sprite, image.Enabled) = (picture, picture is not null);
        }).AddTo(this);
        // If Init runs again with another banner, the assignment ends the former subscription, so
        // one tap does not follow two links.
        tap.Disposable = button.OnClickAsObservableWithTime(0.5f).Subscribe(_ => onLink(model));
    }

    protected override void Destroyed() => tap.Dispose();
}
