using BRIO.Menu.Event;

namespace BRIO.Menu.Card;

/// <summary>The training of a card by notes and coins.</summary>
public sealed class CardTrainingModel(CardModel target, TrainingCampaignModel? campaign)
{
    private readonly float rate = campaign?.ExpRate ?? 1;

    public CardModel Target => target;
    public ItemModel Currency { get; } = UserModelManager.Instance.GetItem(ItemTypeId.CurrencyCoin);

    /// <summary>All kinds, also those that the player has none of.</summary>
    public ItemModel[] MaterialList { get; } = [.. UserModelManager.Instance.GetItemList(ItemType.CardExp).OrderBy(static item => item.Id)];
    public TrainingCampaignModel? Campaign => campaign;

    // How the card was before the last training, and what that brought besides
    public int BeforeLevel { get; private set; }
    public int BeforeExp { get; private set; }
    public ParameterModel BeforeParameter { get; private set; } = new();
    public ItemModel[] GiftItemList { get; private set; } = [];

    public bool HasMaterial => Array.Exists(MaterialList, static item => !item.IsEmpty);

    /// <summary>Whether there is enough for a level.</summary>
    public bool IsTrainingable() => !target.IsLevelLimit && GetLevel(SelectMaterialFull([])) > target.Level;

    public int GetExpOne(ItemModel item) => (int)(rate * item.GetCardExp());
    public int GetExp(IEnumerable<ItemModel> items) => (int)(rate * items.Sum(static item => item.GetCardExp() * item.Quantity));

    /// <summary>The tutorial costs nothing.</summary>
    public int GetNeedCurrency(int exp) => !GameModel.IsTutorialEnd ? 0 : target.RarityMaster.GetTrainingCost(exp, rate);
    public int GetNeedCurrency(IEnumerable<ItemModel> items) => GetNeedCurrency(items.Sum(item => GetExpOne(item) * item.Quantity));
    public int GetLevel(IEnumerable<ItemModel> items) => Math.Min(target.RarityMaster.GetLevelFromExp(target.Exp + GetExp(items)), target.LimitLevel);

    /// <summary>The coins that a training takes. Experience beyond the highest level for now is lost, and costs nothing.</summary>
    public int GetPrice(IEnumerable<ItemModel> items) => GetNeedCurrency(Math.Min(GetExp(items), GetLimitExp()));

    /// <summary>Experience that is left to the highest level for now.</summary>
    public int GetLimitExp() => target.LimitLevelExp - target.Exp;

    /// <summary>Experience that is left to the next level.</summary>
    public int GetRemainExp(int addExp)
    {
        var next = target.RarityMaster.GetLevelFromExp(target.Exp + addExp) + 1;
        return Math.Max(0, target.RarityMaster.GetTotalExpTable()[Math.Min(target.LimitLevel, next)] - addExp - target.Exp);
    }

    /// <summary>The part of the next level that is reached.</summary>
    public float GetExpRate(int getExp)
    {
        var (rarity, limit) = (target.RarityMaster, target.LimitLevel);
        var level = rarity.GetLevelFromExp(target.Exp + getExp);
        return level < limit ? (getExp + target.Exp - rarity.GetTotalExpTable()[level]) / (float)rarity.GetExpTable()[Math.Min(level + 1, limit)] : 0;
    }

    /// <summary>How many of an item are of use beside the others, whatever they cost.</summary>
    public int GetMaxMaterialCount(int itemId, IEnumerable<ItemModel> selectedMaterialList)
    {
        if (target.IsLevelLimit)
            return 0;
        var item = Array.Find(MaterialList, item => item.Id == itemId)!;
        var (rest, one) = (Math.Max(0, GetLimitExp() - GetExp(selectedMaterialList)), GetExpOne(item));
        return Math.Min((rest + one - 1) / one, item.Quantity);
    }

    /// <summary>The notes to add to a choice to reach the limit, as far as the coins last: the smallest items first, and no more than needed.</summary>
    public ItemModel[] SelectMaterialFull(ItemModel[] selectedMaterialList)
    {
        var (exp, coins) = (GetLimitExp() - GetExp(selectedMaterialList), Currency.Quantity - GetNeedCurrency(selectedMaterialList));
        List<ItemModel> picks = [];
        foreach (var item in MaterialList.OrderBy(GetExpOne))
        {
            var (one, chosen) = (GetExpOne(item), Array.Find(selectedMaterialList, chosen => chosen.Id == item.Id)?.Quantity ?? 0);
            var count = Math.Min((int)MathF.Ceiling(exp / (float)one), item.Quantity - chosen);
            if (GetNeedCurrency(one) is > 0 and var price)
                count = Math.Min(count, coins / price);
            if (count < 1)
                continue;
            picks.Add(new ItemModel(item.TypeId, count));
            exp -= count * one;
            coins -= GetNeedCurrency(count * one);
            if (exp < 0)
                break;
        }
        // The last one may have made smaller ones superfluous.
        for (var (i, over, order) = (0, -exp, picks.OrderBy(GetExpOne).ToArray()); over > 0 && i < order.Length; i++)
        {
            var (pick, one) = (order[i], GetExpOne(order[i]));
            var back = Math.Min(pick.Quantity, over / one);
            pick.SetQuantity(pick.Quantity - back);
            over -= back * one;
        }
        return [.. picks];
    }

    public async Task RequestTraining(ItemModel[] useItemList, bool isCampaign)
    {
        (BeforeLevel, BeforeExp, BeforeParameter) = (target.Level, target.Exp, target.Parameter);
        if (!GameModel.IsTutorialEnd)
        {
            target.SetData((await TutorialModel.Instance.RequestTraining()).card);
            Currency.SetQuantity(0);
            Array.ForEach(MaterialList, static item => item.SetQuantity(0));
            return;
        }
        var data = await new Api.CardTraining(target.Id, Array.ConvertAll(useItemList, static item => item.Id),
            Array.ConvertAll(useItemList, static item => item.Quantity), isCampaign ? 1 : 0).Send();
        var user = UserModelManager.Instance;
        target.SetData(data.card);
        user.SetItemQuantity(ItemTypeId.CurrencyCoin, data.currency);
        user.SetItemData(data.item_list);
        GiftItemList = ItemModel.Create(data.gift_item_list);
        CardEnhanceModel.Instance.ClearTrainingAfterParam();
        user.SetPresentCount(data.present_count);
        AppNotificationModel.AddTemprary(data.app_notification);
    }
}
