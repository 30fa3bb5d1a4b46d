/*
 * Covers two separate flows around gems. The history popup hands one server answer to its tab
 * pages, and each page picks either the spending or the acquisitions from it. The card popup sells
 * room in fixed steps: it sends the request, closes, and then opens a result popup that compares
 * the old numbers with the updated user model.
 */
namespace BRIO.Menu.Shop;

/// <summary>The history of gems: their sources, and their uses.</summary>
public sealed class ShopGemBalancePopup : BasePopup
{
    [Authored] private TabManager tabManager;

    public void Init(Api.ShopGemHistory.Answer history) => tabManager.OnStart<ShopGemBalancePage>(0, (_, page, change) =>
    {
        // A page is filled the first time it is selected, and coming back to it doesn't build its
        // list again. The tab changes in either case.
        if (page.Exists() && !page.IsInitialized)
            page.Init(history);
        change();
    }, isCallFirstSelect: true);
}

/// <summary>A page of the gem history: what came, or what was spent.</summary>
public sealed class ShopGemBalancePage : Component
{
    private const int ForFree = 1;

    private readonly ScrollAssistant<ShopGemBalanceItem> list = new();
    [Authored] private ScrollView scrollRect;
    [Authored] private ShopGemBalanceItem listItem;
    [Authored] private SceneObject emptyObject;
    [Authored] private bool isExpenditure;

    public bool IsInitialized { get; private set; }

    /// <summary>
    /// Brings both kinds of entries to one row shape, so that the list needs no cases. An
    /// acquisition that isn't free and has a price of 1200 reads "1,200円"; an expenditure shows its
    /// use type as it is.
    /// </summary>
    public void Init(Api.ShopGemHistory.Answer history)
    {
        IsInitialized = true;
        (long At, string What, int Quantity)[] rows = isExpenditure
            ? Array.ConvertAll(history.expenditure_list, static entry => (entry.cost_at, entry.use_type, entry.quantity))
            : Array.ConvertAll(history.acquisition_list, static entry => (entry.get_at, entry.type == ForFree ? "無料" : $"{entry.price:#,0}円", entry.quantity));
        emptyObject.Active = rows.Length == 0;
        list.Init(scrollRect, listItem);
        list.Load(rows.Length, (row, i) => row.Init(TimeManager.GetDateTimeFromUnixTime(rows[i].At), rows[i].What, rows[i].Quantity));
    }
}

public sealed class ShopGemBalanceItem : Component
{
    [Authored] private Label dateText;
    [Authored] private Label whatText;
    [Authored] private Label countText;

    public void Init(DateTime at, string what, int quantity) =>
        (dateText.Text, whatText.Text, countText.Text) = ($"{at.Year:D4}/{at.Month:D2}/{at.Day:D2}", what, $"{quantity:#,0}個");
}

/// <summary>Asks for how many more cards to make room.</summary>
public sealed class ShopCardMaxPopup : BasePopup
{
    /// <summary>
    /// Cards gained by one step of the slider; a step costs CardMaxCost gems.
    /// </summary>
    private const int CardMaxUpCount = 5;

    [Authored] private ItemIcon gemIcon;
    [Authored] private Label costText;
    [Authored] private Label beforeText;
    [Authored] private Label afterText;
    [Authored] private CountSlider slider;
    [Authored] private Button okButton;
    [Authored] private ShopCardMaxResultPopup resultPopup;

    public void Init()
    {
        var (master, gems, limit) = (MasterModelManager.Instance, UserModelManager.Instance.GetItem(ItemTypeId.GemTotal), UserModelManager.Instance.CardLimit);
        // The gem count is copied as a number before the purchase, because the result popup needs
        // the old value after the request has changed the user model.
        var (cost, owned) = (master.CardMaxCost, gems.Quantity);
        gemIcon.Init(gems, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        beforeText.Text = $"{limit}";
        // The lower of two bounds wins: steps that fit under CardMax, and steps the gems can pay.
        // With CardMax 200, limit 188, cost 10 and 35 gems that is min(12 / 5, 35 / 10) = min(2,
        // 3) = 2. A cost of zero gives no steps and avoids the division, and a limit above CardMax
        // also ends at zero.
        slider.Init(cost == 0 ? 0 : Math.Max(0, Math.Min((master.CardMax - limit) / CardMaxUpCount, owned / cost)), steps =>
        {
            costText.Text = $"<size=32>{steps * cost:#,0}</size>/{owned:#,0}";
            afterText.Text = $"{limit + steps * CardMaxUpCount}";
            okButton.Interactable = steps > 0;
        });
        this.OnTap(okButton, async () =>
        {
            // The server is asked for cards, not steps: 2 steps send 10. If the request throws,
            // the lines after it don't run and the popup stays open.
            await ShopSceneModel.RequestCardMax(slider.Count * CardMaxUpCount);
            Close(_ => PopupManager.Instance.Open(resultPopup).Init(owned, limit));
        });
    }
}

/// <summary>Gems and room, before and now.</summary>
public sealed class ShopCardMaxResultPopup : BasePopup
{
    [Authored] private ShopChange gems;
    [Authored] private Label beforeCardMaxText;
    [Authored] private Label afterCardMaxText;

    /// <summary>
    /// Takes only the old numbers; the new ones are read from the user model, so this must run
    /// after RequestCardMax has updated it.
    /// </summary>
    public void Init(int beforeGemCount, int beforeCardMax)
    {
        var now = UserModelManager.Instance.GetItem(ItemTypeId.GemTotal);
        gems.Init(now, beforeGemCount, now.Quantity);
        (beforeCardMaxText.Text, afterCardMaxText.Text) = ($"{beforeCardMax}", $"{UserModelManager.Instance.CardLimit}");
    }
}
