using Engine;
using BRIO;

namespace LocalServer;

/// <summary>The items that a player can spend.</summary>
[SavedAs("Purse")]
public sealed class Purse
{
    public const int Most = 999_999_999;

    public int currency, friend_point, charge_gem, free_gem;
    public List<Common.ItemData> items = [];
    public bool has_small_pieces; // since ten of them do what one did before
    public Common.StaminaData[] staminas = [Stamina.New(StaminaKind.Lesson), Stamina.New(StaminaKind.Recording)];

    /// <summary>Coins, points and gems among them.</summary>
    public Common.ItemData[] AllItems =>
    [
        Some(ItemType.Currency, 1, currency), Some(ItemType.Currency, 2, friend_point),
        Some(ItemType.Gem, 1, free_gem), Some(ItemType.Gem, 2, charge_gem), .. items,
    ];

    /// <summary>The player's stock of an item, which may be empty.</summary>
    public Common.ItemData Find(ItemType type, int id) => items.Find(item => item.type == (int)type && item.id == id) ?? Some(type, id, 0);

    /// <summary>Answers with what is left.</summary>
    public Common.ItemData Take(ItemType type, int id, int quantity)
    {
        var item = Find(type, id);
        if (item.quantity < quantity)
            throw new Refusal(NetworkResultCode.ItemShortEmpty, "アイテムが足りません");
        item.quantity -= quantity;
        return item;
    }

    public void Pay(int coins)
    {
        if (currency < coins)
            throw new Refusal(NetworkResultCode.ItemShortEmpty, "コインが足りません");
        currency -= coins;
    }

    /// <summary>The free ones go first, unless only those from the shop count.</summary>
    public void TakeGems(long quantity, bool isChargeOnly = false, NetworkResultCode refusal = NetworkResultCode.ItemShortEmpty)
    {
        var free = isChargeOnly ? 0 : (int)Math.Min(free_gem, quantity);
        if (charge_gem < quantity - free)
            throw new Refusal(refusal, "ジェムが足りません");
        free_gem -= free;
        charge_gem -= (int)(quantity - free);
    }

    public void Add(Common.ItemData some)
    {
        switch ((ItemType)some.type, some.id)
        {
            case (ItemType.Currency, 1): currency = Sum(currency, some.quantity); break;
            case (ItemType.Currency, 2): friend_point = Sum(friend_point, some.quantity); break;
            case (ItemType.Gem, 1): free_gem = Sum(free_gem, some.quantity); break;
            case (ItemType.Gem, 2): charge_gem = Sum(charge_gem, some.quantity); break;
            default: Change(some.type, some.id, some.quantity); break;
        }
    }

    /// <summary>Adds to an item in the bag, and says how many there are now.</summary>
    public Common.ItemData Change(int type, int id, int quantity)
    {
        if (items.Find(item => item.type == type && item.id == id) is not { } item)
            items.Add(item = new() { type = type, id = id });
        item.quantity = Sum(item.quantity, quantity);
        return item;
    }

    /// <summary>What goes beyond the most that a purse can hold is lost.</summary>
    private static int Sum(int own, int more) => (int)Math.Min((long)own + more, Most);

    public Common.StaminaData[] StaminasAt(long now) => [.. staminas.Select(stamina => Stamina.At(stamina, now))];
}
