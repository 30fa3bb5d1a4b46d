/*
 * Shows how much of an event's item the player has, and keeps the number current. Init fills the
 * icon and name where they exist, then watches GetItemQuantity, which applies the rate and the cap
 * of the item's type.
 */
namespace BRIO.Menu.Event;

/// <summary>The player's stock of an event's item.</summary>
public sealed class EventConsumeItem : Component
{
    private const int CoinMax = 99_999_999, ExchangeMax = 99_999_999, TicketMax = 9_999;

    [Authored] private ItemIcon? itemIcon;
    [Authored] private Label? itemNameText;
    [Authored] private Label itemQuantityText;

    /// <summary>
    /// Assigning a new watch disposes the one before, so a second Init leaves no old item writing
    /// to the label.
    /// </summary>
    private readonly SerialDisposable watch = new();

    /// <param name="model">The player's own.</param>
    /// <param name="rate">The number that one of the items counts.</param>
    public void Init(ItemModel model, int rate)
    {
        if (itemIcon.Exists())
            itemIcon.Init(model, ShowDetailType.None, showFrame: false, showQuantity: false);
        if (itemNameText.Exists())
            itemNameText.Text = model.Name;
        watch.Disposable = this.Watch(() => GetItemQuantity(model, rate), quantity => itemQuantityText.Text = $"{quantity:#,0}");
    }

    /// <summary>
    /// Multiplies as long, since the product may exceed int, and caps it before the cast. With a
    /// rate of 10, 2,000 tickets give 20,000 and show as 9,999.
    /// </summary>
    public static int GetItemQuantity(ItemModel model, int rate) => (int)Math.Min((long)rate * model.Quantity, model.Type switch
    {
        ItemType.EventGachaCoin => CoinMax,
        ItemType.EventExchangePoint => ExchangeMax,
        ItemType.EventRecordingTicket => TicketMax,
        _ => int.MaxValue,
    });

    protected override void Destroyed() => watch.Dispose();
}
