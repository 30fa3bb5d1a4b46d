namespace BRIO.Menu.Card;

/// <summary>Takes a card beyond its limit, for copies of it or for bells.</summary>
public sealed class CardOverlimitModel
{
    /// <summary>More of one kind are not listed.</summary>
    private const int MostUnits = 500;

    private ItemModel[] usableItemList = [];

    public CardOverlimitModel(CardModel card, ItemModel[] itemList)
    {
        Target = card;
        UpdateMaterial(card, itemList);
        UpdateMasterData();
    }

    public CardModel Target { get; }
    public ItemModel Currency { get; } = UserModelManager.Instance.GetItem(ItemTypeId.CurrencyCoin);

    /// <summary>Each copy and each bell by itself.</summary>
    public CardOverlimitMaterialModel[] MaterialList { get; private set; } = [];

    /// <summary>The row with the price of the next limit break.</summary>
    public CardOverlimitMasterModel? CurrentMaster { get; private set; }

    /// <summary>The limits of the card after its next limit break.</summary>
    public CardOverlimitMasterModel? NextMaster { get; private set; }

    public int NeedCurrency => CurrentMaster?.Currency ?? 0;
    public int NeedCount => CurrentMaster?.NeedCount ?? 0;

    public void UpdateMaterial(CardModel card, ItemModel[] itemList) => (usableItemList, MaterialList) = (itemList, CreateMaterialList(card, itemList));

    public static CardOverlimitMaterialModel[] CreateMaterialList(CardModel card, ItemModel[] itemList) =>
    [
        .. card.CreateReserveCardList().Select(static copy => new CardOverlimitMaterialModel(copy)),
        .. itemList.Where(static item => item.Type == ItemType.Overlimit)
            .SelectMany(static item => Enumerable.Range(0, Math.Min(item.Quantity, MostUnits)).Select(unit => new CardOverlimitMaterialModel(item, unit))),
    ];

    public void UpdateMasterData()
    {
        var rows = Target.RarityMaster.OverlimitMasterList;
        CurrentMaster = Array.Find(rows, row => row.OverlimitCount == Target.Overlimit);
        NextMaster = Array.Find(rows, row => row.OverlimitCount == Target.Overlimit + 1);
    }

    public bool HasCurrency() => Currency.Quantity >= NeedCurrency;
    public CardOverlimitMaterialModel[] CreateEmptyMaterialList() => [.. Enumerable.Range(0, NeedCount).Select(static _ => new CardOverlimitMaterialModel())];

    /// <summary>The skill that the next limit break opens.</summary>
    public RecordingSkillModel? GetUnlockSkill() =>
        Target.IsOverlimitMax ? null : Array.Find(Target.RecordingSkillList, skill => skill.UnlockOverlimit == Target.Overlimit + 1);

    public bool IsOverlimitable() => !Target.IsOverlimitMax && MaterialList.Length >= NeedCount && HasCurrency();

    public async Task RequestOverlimit(CardOverlimitMaterialModel[] materialList)
    {
        long[] copies = [.. materialList.Select(static material => material.Card).OfType<CardModel>().Select(static card => card.Id)];
        int[] bells = [.. materialList.Select(static material => material.Item).OfType<ItemModel>().Select(static item => item.Id)];
        var data = await new Api.CardOverlimit(Target.Id, copies, bells).Send();
        var user = UserModelManager.Instance;
        Target.SetData(data.card);
        UpdateMasterData();
        CardEnhanceModel.Instance.ClearTrainingAfterParam();
        user.SetItemQuantity(ItemTypeId.CurrencyCoin, data.currency);
        user.SetItemData(data.item_list);
        MaterialList = CreateMaterialList(Target, usableItemList);
        AppNotificationModel.AddTemprary(data.app_notification);
    }
}

/// <summary>A copy or a bell, or a place for one.</summary>
public sealed class CardOverlimitMaterialModel
{
    /// <summary>Which one of the bells of its kind this is.</summary>
    private int unit;

    public CardOverlimitMaterialModel() { }
    public CardOverlimitMaterialModel(CardModel copy) => Card = copy;
    public CardOverlimitMaterialModel(ItemModel item, int unit) => (Item, this.unit) = (new ItemModel(item.TypeId, 1), unit);

    public ItemModel? Item { get; private set; }
    public CardModel? Card { get; private set; }
    public bool IsEmpty => Item is null && Card is null;

    public CardOverlimitMaterialModel CreateCopy() => new() { Item = Item, Card = Card, unit = unit };
    public void Select(CardOverlimitMaterialModel model) => (Item, Card, unit) = (model.Item, model.Card, model.unit);
    public void Clear() => (Item, Card) = (null, null);
    public bool IsEnhancedCard() => Card?.IsEnhanced() == true;

    /// <summary>Two bells are not the same; one is still the same when the list was made anew.</summary>
    public bool IsSame(CardOverlimitMaterialModel other) => !IsEmpty && (Card?.Id, Item?.TypeId, unit) == (other.Card?.Id, other.Item?.TypeId, other.unit);
}
