/*
 * Works out the odds and the price of a skill attempt, picks materials for it, and sends it to the
 * server. A choice of materials is a list with one element for each unit, and the rates, the costs
 * and the request all count elements. The automatic choice draws on MaterialList, which is read
 * again after each attempt because the answer changes the stock.
 */
using BRIO.Menu.Event;

namespace BRIO.Menu.Card;

/// <summary>Raises a card's skills by a level at a time, if it works.</summary>
public sealed class CardSkillModel
{
    /// <summary>The most items that one attempt may use.</summary>
    public const int MaterialSelectMax = 10;

    /// <summary>The kinds of skills, as the server counts them.</summary>
    public enum SkillType { Lesson = 1, Actor }

    public CardSkillModel(CardModel card, SkillCampaignModel? campaign)
    {
        (Target, Campaign) = (card, campaign);
        UpdateMaterialList();
    }

    public CardModel Target { get; }
    public ItemModel Currency { get; } = UserModelManager.Instance.GetItem(ItemTypeId.CurrencyCoin);
    public ItemModel[] MaterialList { get; private set; } = [];
    public SkillCampaignModel? Campaign { get; }

    /// <summary>Whether the last attempt succeeded.</summary>
    public bool IsSucceeded { get; private set; }

    public void UpdateMaterialList() => MaterialList = [.. UserModelManager.Instance.GetItemList(ItemType.Skill).OrderBy(static item => item.Id)];

    /// <summary>In per cent.</summary>
    public float GetSuccessRate(ItemModel material, SkillModelBase skill) => RateOf([material], skill);
    public float GetSuccessRate(IEnumerable<ItemModel> materialList, SkillModelBase skill) => RateOf(materialList, skill);

    /// <summary>
    /// Adds up one effect value per element and ignores the element's Quantity. An item without
    /// master data adds 0, no campaign means a factor of 1, and a skill at its top level gets 0
    /// without a lookup.
    /// </summary>
    private float RateOf(IEnumerable<ItemModel> items, SkillModelBase skill) => skill.IsLevelMax ? 0
        : skill.LevelMaster.GetSuccessRate(skill.Level, items.Sum(static item => item.Master?.EffectValue ?? 0), Campaign?.ExpRate ?? 1);

    public int GetNeedCurrency(IEnumerable<ItemModel> materialList) => materialList.Sum(static item => item.GetCost());
    public bool HasCurrency(IEnumerable<ItemModel> materialList) => Currency.Quantity >= GetNeedCurrency(materialList);

    // Automatic choice of materials

    /// <summary>The choice that is sure to work and wastes least, of the simplest items that can do it; without one, the best there is.</summary>
    public List<ItemModel> GetAutoSelectMaterialList(SkillModelBase skill)
    {
        List<ItemModel> best = [];
        // Allows one more kind each time, in the Id order of MaterialList, and stops at the first
        // choice that reaches 100. If none does, best is left from the last round, which could use
        // every kind.
        foreach (var item in MaterialList)
            if (GetSuccessRate(best = GetAutoSelectMaterialList(skill, item.Id), skill) >= 100)
                break;
        return best;
    }

    private List<ItemModel> GetAutoSelectMaterialList(SkillModelBase skill, int maxId)
    {
        var kinds = Array.FindAll(MaterialList, item => !item.IsEmpty && item.Id <= maxId);
        var rates = Array.ConvertAll(kinds, item => GetSuccessRate(item, skill));
        var counts = new int[kinds.Length];
        int[]? best = null;
        var (bestRate, bestSum) = (float.MaxValue, 0);
        if (kinds.Length > 0)
            Try(kinds.Length - 1, MaterialSelectMax);
        if (best is not null)
            return [.. kinds.SelectMany((item, i) => Units(item, best[i]))];
        // No choice reaches 100, so the strongest units go first. With three items of 20% and
        // twenty of 5%, it takes 3 and 7, which makes 95%.
        return [.. kinds.Select((item, i) => (item, rate: rates[i])).OrderByDescending(static kind => kind.rate)
            .SelectMany(static kind => Units(kind.item, kind.item.Quantity)).Take(MaterialSelectMax)];

        // The first kind turns fastest. Of equal sums, more items win over fewer. Answers whether it can't get any better.
        bool Try(int kind, int left)
        {
            if (kind < 0)
                return Judge(MaterialSelectMax - left);
            // Tries each count of this kind that the stock and the remaining places allow, and
            // leaves the rest of the places to the kinds before it.
            for (counts[kind] = 0; counts[kind] <= Math.Min(kinds[kind].Quantity, left); counts[kind]++)
                if (Try(kind - 1, left - counts[kind]))
                    return true;
            counts[kind] = 0;
            return false;
        }

        // Weighs the counts as they stand, taking a mix to be worth the sum of its units' rates. A
        // choice that is kept must be copied, since the search goes on changing counts.
        bool Judge(int sum)
        {
            var total = 0f;
            for (var i = 0; i < counts.Length; i++)
                total += rates[i] * counts[i];
            if (total < 100 || total > bestRate || best is not null && bestSum >= sum)
                return false;
            (best, bestRate, bestSum) = ([.. counts], total, sum);
            // A total can't be accepted below 100 nor use more than ten units, so true ends the
            // search through all levels of Try.
            return total == 100 && sum == MaterialSelectMax;
        }
    }

    /// <summary>
    /// Splits a stack into separate items of quantity 1, as the sums and the request expect. The
    /// cap keeps a large stack from making more units than an attempt can use.
    /// </summary>
    private static IEnumerable<ItemModel> Units(ItemModel item, int count) =>
        Enumerable.Range(0, Math.Min(count, MaterialSelectMax)).Select(_ => new ItemModel(item.TypeId, 1));

    public async Task RequestSkill(SkillModelBase skill, IReadOnlyCollection<ItemModel> materialList, bool isCampaign)
    {
        // The full name is needed because the nested SkillType hides the one in BRIO.
        var isRecording = skill.Type == BRIO.SkillType.Recording;
        // A recording skill is sent by its place in the card's list, counted from 1, so index 2
        // goes out as 3. A lesson skill is sent as 1.
        var data = await new Api.CardSkill(Target.Id, (int)(isRecording ? SkillType.Actor : SkillType.Lesson),
            isRecording ? Array.IndexOf(Target.RecordingSkillList, skill) + 1 : 1, [.. materialList.Select(static item => item.Id)], isCampaign ? 1 : 0).Send();
        IsSucceeded = data.is_succeeded;
        if (IsSucceeded)
            skill.SetLevel(data.skill_level);
        // Coins and items are taken from the answer after a failed attempt too; only the level
        // depends on success. The list is rebuilt after the stock is stored, so that it shows the
        // new quantities.
        UserModelManager.Instance.SetItemQuantity(ItemTypeId.CurrencyCoin, data.currency);
        UserModelManager.Instance.SetItemData(data.item_list);
        UpdateMaterialList();
        AppNotificationModel.AddTemprary(data.app_notification);
    }
}
