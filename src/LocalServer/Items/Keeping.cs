using BRIO;

namespace LocalServer;

/// <summary>The places where the server keeps a player's things.</summary>
public enum Shelf
{
    Purse, Bag, CardBox, Titles, Wardrobe,

    /// <summary>In the bag, beside what the agency building has had from the start.</summary>
    Building,

    /// <summary>The days on which a pass brings something.</summary>
    Calendar,

    /// <summary>No reward brings such things.</summary>
    None,
}

/// <summary>Where a player keeps a kind of item, and how much of one there is room for.</summary>
public sealed record Keeping(ItemType Type, Shelf Shelf, int Most = 9_999)
{
    private static readonly Keeping[] All =
    [
        new(ItemType.Currency, Shelf.Purse, Purse.Most),
        new(ItemType.Gem, Shelf.Purse, Purse.Most),
        new(ItemType.Card, Shelf.CardBox),
        new(ItemType.UserExp, Shelf.None),
        new(ItemType.Stamina, Shelf.None),
        new(ItemType.StaminaRecovery, Shelf.Bag),
        new(ItemType.CoinGet, Shelf.Bag),
        new(ItemType.CardExp, Shelf.Bag),
        new(ItemType.Stepup, Shelf.Bag),
        new(ItemType.MemoryNote, Shelf.Bag),
        new(ItemType.Overlimit, Shelf.Bag),
        new(ItemType.Scenario, Shelf.Bag),
        new(ItemType.Usable, Shelf.Bag),
        new(ItemType.GachaTicket, Shelf.Bag),
        new(ItemType.Degree, Shelf.Titles),
        new(ItemType.Music, Shelf.Building),
        new(ItemType.HousingPoster, Shelf.Building),
        new(ItemType.PortalGift, Shelf.Bag),
        new(ItemType.Skill, Shelf.Bag),
        new(ItemType.ShowingTicket, Shelf.Bag),
        new(ItemType.HousingInterior, Shelf.Building),
        new(ItemType.GachaChoice, Shelf.Bag),
        new(ItemType.Pass, Shelf.Calendar),
        new(ItemType.ActPiece, Shelf.Bag, Purse.Most),
        new(ItemType.EventGachaCoin, Shelf.Bag),
        new(ItemType.EventExchangePoint, Shelf.Bag),
        new(ItemType.EventPoint, Shelf.Bag),
        new(ItemType.EventRecordingTicket, Shelf.Bag),
        new(ItemType.Costume, Shelf.Wardrobe),
        new(ItemType.SpecialExchange, Shelf.Bag),
        new(ItemType.FixedItemBox, Shelf.Bag),
        new(ItemType.RandomItemBox, Shelf.Bag),
        new(ItemType.Broadcast, Shelf.Bag),
        new(ItemType.BroadcastTicket, Shelf.Bag),
        new(ItemType.GradeFesPoint, Shelf.Bag),
        new(ItemType.StepupSubsusitute, Shelf.Bag),
        new(ItemType.Voice, Shelf.None),
        new(ItemType.ItemChoice, Shelf.Bag),
        new(ItemType.CostumeTicket, Shelf.Bag),
        new(ItemType.UnlockBackground, Shelf.Bag),
        new(ItemType.GachaReloadTicket, Shelf.Bag),
        new(ItemType.EventFesFreeRequest, Shelf.Bag),
    ];

    public static IReadOnlyList<Keeping> Everything => All;

    /// <summary>Whatever no row knows goes into the bag.</summary>
    public static Keeping Of(ItemType type) => Array.Find(All, row => row.Type == type) ?? new(type, Shelf.Bag);
    public static Keeping Of(Common.ItemData item) => Of((ItemType)item.type);
}
