namespace BRIO.Menu.Shop;

/// <summary>The common widgets of all shops.</summary>
internal static class ShopWidgets
{
    private const float FadeTime = 0.25f;

    /// <summary>The picture appears when it has come. Without one the place stays empty.</summary>
    public static void Show(this Image image, BannerModel banner)
    {
        image.Color = image.Color.WithAlpha(0);
        banner.LoadBanner(sprite =>
        {
            if (sprite is null || !image.Exists())
                return;
            image.Sprite = sprite;
            image.FadeTo(1, FadeTime);
        }).AddTo(image);
    }

    /// <summary>Asks before something is paid or left. Only the buttons answer.</summary>
    public static void Ask(string title, string message, string yes, Action onYes)
    {
        var question = PopupManager.Instance.OpenYesNo(title, message, onYes, null, false);
        if (question.Exists())
            question.SetOkButtonText(yes);
    }
}

/// <summary>How many gems the player has: those from the shop, and those for free.</summary>
public sealed class ShopGems : Component
{
    [Authored] private Label charge;
    [Authored] private Label free;

    protected override void Started()
    {
        var (paid, given) = (UserModelManager.Instance.GetItem(ItemTypeId.GemCharge), UserModelManager.Instance.GetItem(ItemTypeId.GemFree));
        this.Watch(() => paid.Quantity, quantity => charge.Text = $"{quantity:#,0}");
        this.Watch(() => given.Quantity, quantity => free.Text = $"{quantity:#,0}");
    }
}

/// <summary>The player's stock of an item before a purchase, and after it.</summary>
public sealed class ShopChange : Component
{
    [Authored] private ItemIcon icon;
    [Authored] private Label before;
    [Authored] private Label after;

    public void Init(ItemModel item, int before, int after)
    {
        icon.Init(item, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        (this.before.Text, this.after.Text) = ($"{before:#,0}", $"{after:#,0}");
    }
}
