using Filter = BRIO.Menu.PresentBox.PresentTypeFilter;
using Page = BRIO.Menu.Item.ItemTabType;

namespace BRIO;

/// <summary>All that the rest of the game has to know of a kind of item.</summary>
public sealed class ItemKind
{
    private static readonly ItemKind[] All =
    [
        new(ItemType.Gem, Page.Consumable, Filter.Gem),
        new(ItemType.Card, filter: Filter.Card, isPossession: false, isExtra: true),
        new(ItemType.Currency, Page.Consumable, Filter.Currency, static item => item.TypeId == ItemTypeId.CurrencyFriend ? ToExchange(item) : null),

        new(ItemType.CoinGet, Page.Usable, Filter.Item),
        new(ItemType.StaminaRecovery, Page.Usable, Filter.Item),

        new(ItemType.CardExp, Page.Material, Filter.Enhance, ToCards),
        new(ItemType.Stepup, Page.Material, Filter.Enhance, ToCards),
        new(ItemType.MemoryNote, Page.Other, Filter.Enhance, ToExchange),
        new(ItemType.Overlimit, Page.Material, Filter.Enhance, ToCards),
        new(ItemType.ActPiece, Page.Consumable, Filter.Enhance, ToCards),
        new(ItemType.Skill, Page.Material, Filter.Enhance, ToCards),

        new(ItemType.Invalid),
        new(ItemType.UserExp),
        new(ItemType.Stamina),
        new(ItemType.Scenario, Page.Other, link: ToExchange),
        new(ItemType.Usable, Page.Other),
        new(ItemType.GachaTicket, Page.Other, link: ToTickets),
        new(ItemType.Degree, isPossession: false, isExtra: true),
        new(ItemType.Music, isPossession: false),
        new(ItemType.HousingPoster, isPossession: false),
        new(ItemType.PortalGift, Page.Other, link: ToCards),
        new(ItemType.ShowingTicket, Page.Other),
        new(ItemType.HousingInterior, isPossession: false),
        new(ItemType.GachaChoice, Page.Other, link: ToTickets),
        new(ItemType.Pass),
        new(ItemType.EventGachaCoin),
        new(ItemType.EventExchangePoint),
        new(ItemType.EventPoint),
        new(ItemType.EventRecordingTicket),
        new(ItemType.Costume, isExtra: true),
        new(ItemType.SpecialExchange),
        new(ItemType.FixedItemBox, Page.Usable, showContents: Menu.Item.ItemFixedBoxContentListPopup.Show),
        new(ItemType.RandomItemBox, Page.Usable),
        new(ItemType.Broadcast),
        new(ItemType.BroadcastTicket),
        new(ItemType.GradeFesPoint, Page.Consumable, link: ToExchange),
        new(ItemType.StepupSubsusitute, Page.Material, link: ToCards),
        new(ItemType.Voice, isExtra: true),
        new(ItemType.ItemChoice, Page.Usable, showContents: Menu.Item.ItemChoiceSelectItemPopup.ShowAsReadOnly),
        new(ItemType.CostumeTicket, Page.Other, link: ToCostumes, showContents: Menu.Shop.ExchangeCostumeProductListPopup.Show),
        new(ItemType.UnlockBackground, Page.Other, isCounted: false),
        new(ItemType.GachaReloadTicket, Page.Other, link: ToGachas, isCounted: false),
        new(ItemType.EventFesFreeRequest),
    ];

    private static readonly Dictionary<ItemType, ItemKind> ByType = All.ToDictionary(static kind => kind.Type);

    private readonly Func<ItemModel, LinkModel?>? link;

    /// <param name="type">The kind.</param>
    /// <param name="page">The page of the inventory that lists it; without one, the inventory doesn't.</param>
    /// <param name="filter">The filter among presents that finds it.</param>
    /// <param name="link">The screen where it is spent, if one does that more than all others.</param>
    /// <param name="showContents">Shows what is in it, or what it can be exchanged for.</param>
    /// <param name="isCounted">Whether players count it, as they do most of the inventory.</param>
    /// <param name="isPossession">Whether it is kept among the player's items, and not where it belongs: a card among the cards.</param>
    /// <param name="isExtra">Answers don't list it among the player's items: whoever receives one has to tell the screens.</param>
    private ItemKind(ItemType type, Page? page = null, Filter filter = Filter.Other, Func<ItemModel, LinkModel?>? link = null,
        Action<ItemModel>? showContents = null, bool isCounted = true, bool isPossession = true, bool isExtra = false)
    {
        (Type, InventoryPage, PresentFilter, this.link, ShowContents) = (type, page, filter, link, showContents);
        (IsCounted, IsPossession, IsExtra) = (isCounted && page is not null, isPossession, isExtra);
    }

    public ItemType Type { get; }
    public Page? InventoryPage { get; }
    public Filter PresentFilter { get; }
    public Action<ItemModel>? ShowContents { get; }
    public bool IsCounted { get; }
    public bool IsPossession { get; }
    public bool IsExtra { get; }

    public static IReadOnlyList<ItemKind> Everything => All;

    /// <summary>A kind that only a later version of the game knows is like none.</summary>
    public static ItemKind Of(ItemType type) => ByType.GetValueOrDefault(type, ByType[ItemType.Invalid]);

    /// <summary>The way to where an item of this kind is spent.</summary>
    public LinkModel? LinkOf(ItemModel item) => link?.Invoke(item);

    private static LinkModel ToCards(ItemModel item) => new(LinkType.Enhance, null);
    private static LinkModel ToCostumes(ItemModel item) => new(LinkType.ExchangeCostume, null);
    private static LinkModel ToGachas(ItemModel item) => new(LinkType.Gacha, null);
    private static LinkModel ToTickets(ItemModel item) => new(LinkType.Gacha, $"{Menu.Gacha.GachaDataModel.TicketPageId}");

    /// <summary>The exchange that takes this item.</summary>
    private static LinkModel ToExchange(ItemModel item) => new(LinkType.Exchange, $"{item.Master?.EffectValue}");
}
