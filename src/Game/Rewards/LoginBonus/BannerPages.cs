/*
 * Login bonus pages built around a banner picture. The base class loads the picture and falls back
 * to the name of the bonus in words; the event page adds a sheet and a period, the simple page a
 * single item at a place that fits the picture. Each page calls the base OnInitialize before
 * filling in its own parts, and its Stamp hands onCompleted to the animation that ends it.
 */
using System.Globalization;
using System.Numerics;

namespace BRIO.Menu.LoginBonus;

/// <summary>A page that lives on its picture.</summary>
public abstract class LoginBonusBannerPagePresenterBase : LoginBonusPagePresenterBase
{
    [Authored] private Image banner;

    /// <summary>Tells what the picture would have told.</summary>
    [Authored] private Label bonusName;

    private protected override void OnInitialize(Pending loading)
    {
        // Registers the picture with the pending loads before it is requested. The returned
        // callback has to be called whether or not a picture came, or the page would go on
        // waiting.
        var loaded = loading.Add();
        LoadPicture(model.Banner, banner, () =>
        {
            // The name shows only if the image is not enabled after loading, so picture and words
            // don't tell the same thing twice.
            bonusName.Text = banner.Enabled ? "" : model.Name;
            loaded();
        });
    }
}

/// <summary>The sheet of an event, or of something that was bought.</summary>
public sealed class LoginBonusEventPagePresenter : LoginBonusBannerPagePresenterBase
{
    [Authored] private LoginBonusSheet sheet;
    [Authored] private LoginBonusReward today;
    [Authored] private SceneObject periodObject;
    [Authored] private Label periodText;

    /// <summary>Of something that was bought only the end matters.</summary>
    [Authored] private bool isPurchase;

    private protected override void OnInitialize(Pending loading)
    {
        base.OnInitialize(loading);
        sheet.Init(model);
        today.Init(model.GetInfo.BonusItem);
        // A purchase shows its period even where the model says that it has none, since its end is
        // always told.
        periodObject.Active = isPurchase || model.HasPeriod;
        var end = At(model.EndAt, "yyyy/M/d H:mm");
        periodText.Text = isPurchase ? $"有効期限 {end}　まで" : $"開催期間 {At(model.StartAt, "yyyy/M/d")} ～ {end}";
    }

    protected override void Stamp(Action onCompleted) => sheet.Stamp(onCompleted);

    /// <summary>
    /// The invariant culture keeps the slashes and colons as written, whatever the device is set
    /// to. Month, day and hour come without a leading zero.
    /// </summary>
    private static string At(long time, string format) => TimeManager.GetDateTimeFromUnixTime(time).ToString(format, CultureInfo.InvariantCulture);
}

/// <summary>A page with one item, in a picture that leaves room for it.</summary>
public sealed class LoginBonusSimplePagePresenter : LoginBonusBannerPagePresenterBase
{
    public sealed class Layout
    {
        public int Id;
        public Vector2 Position;
    }

    [Authored] private LoginBonusItemIcon todayIcon;
    [Authored] private Placement layoutTransform;
    [Authored] private Layout[] layoutList = [];

    private protected override void OnInitialize(Pending loading)
    {
        base.OnInitialize(loading);
        todayIcon.Init(model.GetInfo.BonusItem);
        // The first layout with the id of the model moves the item. If there is none, the item
        // stays where it was authored.
        if (Array.Find(layoutList, layout => layout.Id == model.LayoutId) is { } layout)
            layoutTransform.Offset = layout.Position;
    }

    protected override void Stamp(Action onCompleted) => todayIcon.Stamp.PlayStampAnime(todayIcon.Object, onCompleted);
}
