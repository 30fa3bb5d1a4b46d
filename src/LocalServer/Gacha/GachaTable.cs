using BRIO;
using BRIO.Menu.Gacha;

namespace LocalServer;

/// <summary>A gacha as it was designed.</summary>
/// <param name="Id">Pictures and pages about it have this number too.</param>
/// <param name="Rates">For two, three and four stars, in tenths of a percent.</param>
internal sealed record GachaRow(int Id, GachaType Kind, string Name, int[] Rates, params OfferRow[] Offers)
{
    /// <summary>Cards that take half of their rarity's rate for themselves.</summary>
    public int[] Pickups { get; init; } = [];

    /// <summary>After so many days it begins anew; 0 for never.</summary>
    public int Days { get; init; }

    /// <summary>How many pictures take turns behind it.</summary>
    public int Views { get; init; } = 1;

    public ManualId Guide { get; init; }

    /// <summary>Where cards that nobody needs twice are good for something.</summary>
    public int Exchange { get; init; }

    /// <summary>What its stamps bring, sheet by sheet.</summary>
    public Common.ItemData[][] Sheets { get; init; } = [];

    /// <summary>Which of its runs a day belongs to.</summary>
    public long RunAt(long day) => Days == 0 ? 0 : day / Days;

    /// <summary>In Unix seconds; 0 for never.</summary>
    public long EndAt(long day) => Days == 0 ? 0 : World.StartOf((RunAt(day) + 1) * Days);
}

/// <summary>A number of cards for a price.</summary>
internal sealed record OfferRow(int Id, int Cards, GachaCostType Cost, int Price)
{
    public string Button { get; init; } = $"{Cards}回スカウト";

    /// <summary>Which ticket pays for it.</summary>
    public int Ticket { get; init; }

    /// <summary>The last card has at least so many stars.</summary>
    public int Sure { get; init; }

    public GachaLimitType Limit { get; init; } = GachaLimitType.NoLimit;

    /// <summary>How often, if there is a limit.</summary>
    public int Times { get; init; } = 1;

    public bool IsSale { get; init; }

    /// <summary>Whether the cards may be drawn again for a ticket.</summary>
    public bool CanRepeat { get; init; }

    /// <summary>What comes with the cards.</summary>
    public Common.ItemData[] Bonus { get; init; } = [];
}

internal static class GachaTable
{
    public const int ChoiceTicket = 1, Panels = 12;

    /// <summary>All that pays for a draw or for another one.</summary>
    public static readonly (ItemType Type, int Id)[] Tickets =
        [(ItemType.GachaTicket, 1), (ItemType.GachaTicket, 2), (ItemType.GachaTicket, 99999), (ItemType.GachaChoice, ChoiceTicket), (ItemType.GachaReloadTicket, 1)];

    private static readonly int[] Usual = [800, 170, 30], Better = [700, 250, 50], Golden = [0, 900, 100], Plain = [950, 50, 0];

    /// <summary>In the order in which players see them. Those for tickets share one page at the end.</summary>
    public static readonly GachaRow[] All =
    [
        new(2, GachaType.Default, "星降る夜スカウト", Usual,
            new(201, 1, GachaCostType.Gem, 50), new(202, 10, GachaCostType.Gem, 500) { Sure = 3 },
            new(203, 1, GachaCostType.ChargeGemOnly, 20) { Button = "1日1回おトク", Limit = GachaLimitType.Daily }) { Pickups = [203, 503, 1303], Days = 14, Views = 3, Exchange = 2 },
        new(3, GachaType.Default, "プラチナスカウト", Better,
            new OfferRow(301, 10, GachaCostType.Gem, 600) { Sure = 3, CanRepeat = true, Button = "10回（引き直しOK）" }) { Guide = ManualId.PlatinumMetalGacha },
        new(4, GachaType.Stepup, "三段とびスカウト", Usual,
            new(401, 3, GachaCostType.Gem, 100) { Button = "1段め　3回", IsSale = true },
            new(402, 5, GachaCostType.Gem, 200) { Button = "2段め　5回", Sure = 3 },
            new(403, 10, GachaCostType.Gem, 450) { Button = "3段め　10回", Sure = 4, Bonus = [Some(ItemType.GachaReloadTicket, 1, 1), Some(ItemType.CardExp, 3, 3)] }) { Days = 7 },
        new(5, GachaType.Stamp, "スタンプスカウト", Usual,
            new(501, 1, GachaCostType.Ticket, 1) { Ticket = 1 }, new(502, 1, GachaCostType.Gem, 50)) { Sheets = [Sheet(1), Sheet(2)], Days = 28 },
        new(6, GachaType.Panel, "パネルスカウト", Usual, new OfferRow(601, 5, GachaCostType.Gem, 250)) { Guide = ManualId.PanelGacha },
        new(1, GachaType.Default, "いつでもスカウト", Usual,
            new(101, 1, GachaCostType.Gem, 50) { Limit = GachaLimitType.Free }, new(102, 10, GachaCostType.Gem, 500) { Sure = 3 }) { Exchange = 2 },
        new(7, GachaType.Normal, "ごえんスカウト", Plain, new(701, 1, GachaCostType.FriendPoint, 100), new(702, 10, GachaCostType.FriendPoint, 1000)) { Exchange = 1 },
        new(11, GachaType.Ticket, "名刺でスカウト", Usual,
            new(1101, 1, GachaCostType.Ticket, 1) { Ticket = 1 }, new(1102, 10, GachaCostType.Ticket, 10) { Ticket = 1, Sure = 3 }),
        new(12, GachaType.Ticket, "金の名刺でスカウト", Golden, new OfferRow(1201, 1, GachaCostType.Ticket, 1) { Ticket = 2, Sure = 3 }),
        new(13, GachaType.Ticket, "連名の名刺でスカウト", Usual, new OfferRow(1301, 10, GachaCostType.Ticket, 1) { Ticket = 99999, Sure = 3 }),
        new(21, GachaType.Choice, "ご指名スカウト", Usual, new OfferRow(2101, 1, GachaCostType.Ticket, 1)),
    ];

    /// <summary>The first of all, in the tutorial. It costs nothing, and can be drawn again until the player is content.</summary>
    public static readonly GachaRow Welcoming = new(8, GachaType.Tutorial, "はじめてのスカウト", Golden, new OfferRow(801, 1, GachaCostType.Gem, 0) { Button = "名刺を引く", Sure = 3 });

    /// <summary>The rewards below the panels, and how many panels a draw opens: each with its rate, in tenths of a percent.</summary>
    public static readonly Common.ItemData[] PanelRewards =
    [
        Some(ItemType.Currency, 1, 3000), Some(ItemType.CardExp, 1, 5), Some(ItemType.StaminaRecovery, 1, 1), Some(ItemType.CardExp, 2, 3),
        Some(ItemType.Gem, 1, 30), Some(ItemType.Currency, 1, 5000), Some(ItemType.Skill, 1, 1), Some(ItemType.GachaTicket, 1, 1),
        Some(ItemType.StaminaRecovery, 2, 1), Some(ItemType.CardExp, 3, 2), Some(ItemType.Currency, 1, 8000), Some(ItemType.Gem, 1, 50),
    ];
    public static readonly (int Panels, int Rate)[] PanelLottery = [(1, 500), (2, 300), (3, 200)];

    public static readonly Common.ItemData PanelGift = Some(ItemType.Gem, 1, 100);

    private static Common.ItemData[] Sheet(int number) =>
    [
        Some(ItemType.Currency, 1, 1000 * number), Some(ItemType.CardExp, 1, 3), Some(ItemType.StaminaRecovery, 1, 1), Some(ItemType.Currency, 1, 2000 * number), Some(ItemType.Gem, 1, 30),
        Some(ItemType.CardExp, 2, 3), Some(ItemType.Currency, 1, 3000 * number), Some(ItemType.StaminaRecovery, 2, 1), Some(ItemType.Skill, 1, 1), Some(ItemType.GachaTicket, number == 1 ? 2 : 99999, 1),
    ];
}
