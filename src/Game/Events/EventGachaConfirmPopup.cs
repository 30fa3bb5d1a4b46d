/*
 * Asks for a last confirmation before coins are spent, and sends the draw. Init fills the popup
 * for one draw or for a number chosen by tab; the tab only writes its index to EventModel, and a
 * watch on the resulting maximum updates the texts and the count that the OK button sends.
 */
namespace BRIO.Menu.Event;

/// <summary>How often to draw, and what it costs.</summary>
public sealed class EventGachaConfirmPopup : BasePopup
{
    [Authored] private Label descriptionText;
    [Authored] private SceneObject gachaCountSelectGroupObj;
    [Authored] private TabManager gachaCountTabManager;
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label itemName;
    [Authored] private Label beforeItemQuantity;
    [Authored] private Label afterItemQuantity;
    [Authored] private Label warning;
    [Authored] private Label okButtonText;
    [Authored] private Button okButton;

    private static EventModel Model => EventModel.Instance;

    /// <param name="isGachaCountOne">Otherwise the player chooses a number.</param>
    /// <param name="onDrawn">Once all popups are gone.</param>
    public void Init(bool isGachaCountOne, Action onDrawn)
    {
        var (coin, price) = (Model.ScoutCoin!, Model.GachaConsumeQuantity);
        // Shared by the two closures below: the watch writes it and the OK button reads it at the
        // tap, so the number sent is the one last shown.
        var count = 1;
        warning.Text = coin.Quantity < price ? $"所持{coin.Name}が不足しています。" : "";
        itemIcon.Init(coin, ShowDetailType.None, showFrame: false, showQuantity: false);
        (itemName.Text, beforeItemQuantity.Text, okButton.Interactable) = (coin.Name, $"{coin.Quantity:#,0}", coin.Quantity >= price);
        gachaCountSelectGroupObj.Active = !isGachaCountOne;
        gachaCountTabManager.OnStart<Component>(Model.SelectedEventGachaCountIndex, static (index, _, change) =>
        {
            Model.SetSelectedEventGachaCountIndex(index);
            change();
        });
        // For one draw the watched value stays 1 whatever the tabs hold. With 250 coins, a price
        // of 10 and 10 draws, the texts say that 100 are used and 150 remain.
        this.Watch(() => isGachaCountOne ? 1 : Model.MaxEventGachaCount, chosen =>
        {
            count = chosen;
            descriptionText.Text = $"{coin.Name}を{count * price}個使用して\n{count}回抽選を行いますか？";
            (okButtonText.Text, afterItemQuantity.Text) = ($"{count}回抽選", $"{coin.Quantity - count * price:#,0}");
        });
        this.OnTap(okButton, async () =>
        {
            await EventEnd.AtDoor(Model.RequestGachaPlay(count));
            // Reached only when the request has succeeded. The result popup opens from onDrawn,
            // after the others are closed, and reads the drawn items from the model.
            PopupManager.Instance.CloseAll(onDrawn);
        });
    }
}
