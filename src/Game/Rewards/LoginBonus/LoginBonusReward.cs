/*
 * Fills a framed icon, with its quantity, and a name label from the one item given to Init.
 */
namespace BRIO.Menu.LoginBonus;

/// <summary>An item with its name.</summary>
public sealed class LoginBonusReward : Component
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label itemName;

    public void Init(ItemModel item)
    {
        itemIcon.Init(item, ShowDetailType.LongPress, showFrame: true, showQuantity: true);
        itemName.Text = item.Name;
    }
}
