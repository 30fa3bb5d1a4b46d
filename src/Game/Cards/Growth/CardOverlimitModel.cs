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

    /// <summary>What the next limit break costs.</summary>
    public CardOverlimitMasterModel? CurrentMaster { get; private set; }

    /// <summary>What it brings.</summary>
    public CardOverlimitMasterModel? NextMaster { get; private set; }

    public int NeedCurrency => CurrentMaster?.Currency ?? 0;
    public int NeedCount => CurrentMaster?.NeedCount ?? 0;

    public void UpdateMaterial(CardModel card, ItemModel[] itemList) => (usableItemList, MaterialList) = (itemList, CreateMaterialList(card, itemList));

    public static CardOverlimitMaterialModel[] CreateMaterialList(CardModel card, ItemModel[] itemList) =>
    [
        .. card.CreateReserveCardList().Select(static copy => new CardOverlimitMaterialModel(null, copy)),
        .. itemList.Where(static item => item.Type == ItemType.Overlimit)
            .SelectMany(static item => Enumerable.Range(0, Math.Min(item.Quantity, MostUnits)).Select(_ => new CardOverlimitMaterialModel(item, null))),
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

    public void RequestOverlimit(CardOverlimitMaterialModel[] materialList, Action onCompleted, Api.ErrorDelegate onError)
    {
        var command = new Api.CardOverlimit(Target.Id, [.. materialList.Select(static material => material.Card).OfType<CardModel>().Select(static card => card.Id)],
            [.. materialList.Select(static material => material.Item).OfType<ItemModel>().Select(static item => item.Id)]);
        command.Play(() =>
        {
            var (data, user) = (command.ResponseData, UserModelManager.Instance);
            Target.SetData(data.card);
            UpdateMasterData();
            CardEnhanceModel.Instance.ClearTrainingAfterParam();
            user.SetItemQuantity(ItemTypeId.CurrencyCoin, data.currency);
            user.SetItemData(data.item_list);
            MaterialList = CreateMaterialList(Target, usableItemList);
            AppNotificationModel.AddTemprary(data.app_notification);
            onCompleted();
        }, onError);
    }
}

/// <summary>A copy or a bell, or a place for one.</summary>
public sealed class CardOverlimitMaterialModel
{
    public CardOverlimitMaterialModel() { }
    public CardOverlimitMaterialModel(ItemModel? item, CardModel? card) => (Item, Card) = (item is null ? null : new ItemModel(item.TypeId, 1), card);

    public ItemModel? Item { get; private set; }
    public CardModel? Card { get; private set; }
    public bool IsEmpty => Item is null && Card is null;

    public CardOverlimitMaterialModel CreateCopy() => new() { Item = Item, Card = Card };
    public void Select(CardOverlimitMaterialModel model) => (Item, Card) = (model.Item, model.Card);
    public void Clear() => (Item, Card) = (null, null);
    public bool IsEnhancedCard() => Card?.IsEnhanced() == true;

    /// <summary>Two bells are not the same.</summary>
    public bool IsSame(CardOverlimitMaterialModel other) => Item is not null && ReferenceEquals(Item, other.Item) || Card is not null && ReferenceEquals(Card, other.Card);
}
