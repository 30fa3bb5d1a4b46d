using BRIO.Menu.Item;

namespace BRIO;

/// <summary>The picture, the name and the use of an item.</summary>
public sealed class ItemDetailPopup : BasePopup
{
    [Authored] private Label itemName;
    [Authored] private Label description;
    [Authored] private ItemIcon itemIcon;
    [Authored] private ItemExpirationUi itemExpirationUi;

    /// <param name="model">The item.</param>
    /// <param name="isItemBox">Boxes look like all others.</param>
    public void Init(ItemModel model, bool isItemBox)
    {
        itemName.Text = model.Name;
        description.Text = model.Master?.Description ?? "";
        itemIcon.Init(model, ShowDetailType.None, showFrame: true, showQuantity: false);
        itemExpirationUi.SetUp(model.ExpireAt);
    }
}
