using BRIO;

namespace LocalServer;

/// <summary>What a box holds of one kind.</summary>
internal sealed record BoxRow(int Count, Common.ItemData Item, bool IsFeatured = false);

/// <summary>What the events of points bring: for points, for places, and out of their boxes.</summary>
internal static class FairTable
{
    public const int CoinsForDraw = 10, Tickets = 1; // for a draw, and for a recording

    public const int SecondsOfAddedRecording = 2 * 3600;

    /// <summary>Who rehearses in an event: those on its poster, and one more.</summary>
    public static int[] CastOf(int held) => held == 1 ? [1, 12, 8, 6] : [7, 10, 4, 2];

    public static readonly (int Points, Common.ItemData Item)[] Rewards =
    [
        (100, Some(ItemType.EventGachaCoin, 1, 50)), (300, Some(ItemType.Currency, 1, 5000)), (600, Some(ItemType.StaminaRecovery, 1, 3)), (1000, Some(ItemType.Gem, 1, 50)),
        (1800, Some(ItemType.EventGachaCoin, 1, 100)), (3000, Some(ItemType.GachaTicket, 1, 1)), (5000, Some(ItemType.Gem, 1, 100)), (8000, Some(ItemType.CardExp, 3, 2)),
        (12_000, Some(ItemType.EventGachaCoin, 1, 200)), (16_000, Some(ItemType.Overlimit, 1, 1)), (20_000, Some(ItemType.Gem, 1, 150)), (30_000, Some(ItemType.GachaTicket, 2, 1)),
        (50_000, Some(ItemType.GachaTicket, 99999, 1)),
    ];

    public static readonly (int First, int Last, Common.ItemData[] Items)[] Places =
    [
        (1, 1, [Some(ItemType.GachaTicket, 99999, 1), Some(ItemType.Gem, 1, 500), Some(ItemType.EventExchangePoint, 1, 300)]),
        (2, 5, [Some(ItemType.GachaTicket, 2, 1), Some(ItemType.Gem, 1, 300), Some(ItemType.EventExchangePoint, 1, 200)]),
        (6, 15, [Some(ItemType.Gem, 1, 200), Some(ItemType.EventExchangePoint, 1, 120)]),
        (16, 30, [Some(ItemType.Gem, 1, 100), Some(ItemType.EventExchangePoint, 1, 60)]),
    ];

    /// <summary>One after the other. The last comes again and again.</summary>
    public static readonly BoxRow[][] Boxes =
    [
        [
            new(1, Some(ItemType.GachaTicket, 1, 1), IsFeatured: true), new(2, Some(ItemType.Gem, 1, 50), IsFeatured: true), new(5, Some(ItemType.StaminaRecovery, 1, 1)),
            new(12, Some(ItemType.CardExp, 2, 1)), new(20, Some(ItemType.CardExp, 1, 3)), new(20, Some(ItemType.Currency, 1, 1000)),
        ],
        [
            new(1, Some(ItemType.GachaTicket, 2, 1), IsFeatured: true), new(3, Some(ItemType.Gem, 1, 50), IsFeatured: true), new(2, Some(ItemType.Overlimit, 1, 1), IsFeatured: true),
            new(8, Some(ItemType.StaminaRecovery, 1, 1)), new(16, Some(ItemType.Skill, 1, 1)), new(30, Some(ItemType.CardExp, 2, 1)), new(40, Some(ItemType.Currency, 1, 1500)),
        ],
        [
            new(2, Some(ItemType.PortalGift, 23, 1)), new(8, Some(ItemType.StaminaRecovery, 1, 1)), new(20, Some(ItemType.Skill, 1, 1)), new(50, Some(ItemType.CardExp, 2, 1)),
            new(120, Some(ItemType.Currency, 1, 1500)),
        ],
    ];

    private static Common.ItemData Some(ItemType type, int id, int quantity) => new() { type = (int)type, id = id, quantity = quantity };
}
