/*
 * Shows what a draw takes from the player's stock. GetUseInfoList turns the price into one line,
 * or two for gems, and GachaItemListUseInfo gives each line to a GachaItemUseInfo, which shows the
 * quantity before and after.
 */
namespace BRIO.Menu.Gacha;

/// <summary>The player's stock of an item, and what will be left of it.</summary>
public sealed class GachaItemUseInfo : Component
{
    private const string Thousands = "#,0";

    [Authored] private BasicItemIcon itemIcon;
    [Authored] private Label genre;
    [Authored] private Label before;
    [Authored] private Label after;

    public void Init(ItemModel playerItem, int cost, bool isHideAfter)
    {
        itemIcon.Init(playerItem, ShowDetailType.LongPress, false, false, false);
        genre.Text = GetGenreText(playerItem);
        SetQuantity(playerItem, cost, isHideAfter);
    }

    public void SetQuantity(ItemModel playerItem, int cost, bool isHideAfter)
    {
        before.Text = playerItem.Quantity.ToString(Thousands);
        // A stock of 1500 and a cost of 300 leave 1200; a cost above the stock shows 0, never a
        // negative number.
        after.Text = isHideAfter ? "--" : Math.Max(0, playerItem.Quantity - cost).ToString(Thousands);
        after.Gradient = UIManager.Instance.ColorPresetList.GetSubstract(cost != 0 && !isHideAfter, ColorPresetType.Main);
    }

    public static string GetGenreText(ItemModel item) => item.TypeId switch
    {
        ItemTypeId.GemCharge => "有償",
        ItemTypeId.GemFree => "無償",
        _ => "",
    };
}

/// <summary>The price of a draw; of the gems the free ones go first.</summary>
public sealed class GachaItemListUseInfo : Component
{
    [Authored] private GachaItemUseInfo[] itemList = [];

    public readonly record struct UseInfo(ItemModel PlayerItem, int Cost);

    public void Init(GachaPackageModel package, bool isHideAfter)
    {
        var lines = GetUseInfoList(package);
        // Rows without a line are hidden, as the second is when the price is not in GemTotal.
        for (var i = 0; i < itemList.Length; i++)
        {
            itemList[i].Object.Active = i < lines.Length;
            if (i < lines.Length)
                itemList[i].Init(lines[i].PlayerItem, lines[i].Cost, isHideAfter);
        }
    }

    public static UseInfo[] GetUseInfoList(GachaPackageModel package)
    {
        var (user, cost) = (UserModelManager.Instance, package.CostItem);
        if (cost.TypeId != ItemTypeId.GemTotal)
            return [new(user.GetItem(cost.TypeId), cost.Quantity)];
        var free = user.GetItem(ItemTypeId.GemFree);
        // With 200 free gems, a price of 300 takes 200 free and 100 paid; with 500 free, it takes
        // 300 and 0. What the free gems can't cover falls to the paid line, even beyond its stock.
        var spent = Math.Min(free.Quantity, cost.Quantity);
        return [new(user.GetItem(ItemTypeId.GemCharge), cost.Quantity - spent), new(free, spent)];
    }
}
