/*
 * Lets the player choose on a slider how many times to trade one exchange good, and shows the
 * total price for that count. Init fills the parts that stay fixed, then gives the slider a
 * callback that refreshes everything that depends on the count. This code neither sends a request
 * nor changes the model: the chosen count goes to the caller's onOk.
 */
namespace BRIO.Menu.Exchange;

/// <summary>Asks how often to trade. It stays open until the trade is done.</summary>
public sealed class ExchangeCountSelectPopup : BasePopup
{
    private const string Enough = "#626262ff", TooMuch = "#e95210ff";

    [Authored] private Button okButton;
    [Authored] private ItemIcon playerItemIcon;
    [Authored] private Label playerItemQuantity;
    [Authored] private ItemIcon getItemIcon;
    [Authored] private Label getItemName;
    [Authored] private Label selectItemQuantity;
    [Authored] private Label maxItemQuantity;
    [Authored] private CountSlider slider;
    [Authored] private ItemIcon costItemIcon;
    [Authored] private Label costItemQuantity;

    public void Init(ExchangeGoodsModel model, Func<int, Task> onOk)
    {
        // With 1,000 in stock, a price of 300 and 5 trades left, this is min(5, 1000 / 300) = 3.
        var most = model.GetGettableCount();
        playerItemIcon.Init(model.PlayerItem, ShowDetailType.LongPress, showFrame: false, showQuantity: false);
        costItemIcon.Init(model.CostItem, ShowDetailType.None, showFrame: false, showQuantity: false);
        getItemIcon.Init(model.GetItem, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        (playerItemQuantity.Text, getItemName.Text, maxItemQuantity.Text) = ($"{model.PlayerItem.Quantity:#,0}", model.GetName(), $"{most}");
        slider.Init(most, count =>
        {
            selectItemQuantity.Text = $"{count}";
            costItemQuantity.Text = $"{count * model.CostItem.Quantity:#,0}";
            costItemQuantity.Color = (model.HasItem(count) ? Enough : TooMuch).ToColor();
            okButton.Interactable = count > 0;
        });
        // The count is read at the tap, and onOk's task is returned so that OnTap receives the
        // whole trade.
        this.OnTap(okButton, () => onOk(slider.Count));
    }
}
