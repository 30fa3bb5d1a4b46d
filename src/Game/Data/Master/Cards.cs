namespace BRIO;

/// <summary>The sale reward that a card brings, of those for its rarity.</summary>
public enum SellType { Normal = 1, Event }

/// <summary>A card: a heroine in a scene.</summary>
public sealed partial record CardMasterModel(
    int Id, int HeroineId,
    string Alias, // the card's title; "0" for none
    int Rarity, AttributeType Attribute,
    ParameterModel InitialParameter, ParameterModel FinalParameter, // at level 1, and at the top level of the rarity
    int LessonSkillId, int[] RecordingSkillidList, int StepId,
    int[] InitialProperIdList, int[] AdditionalProperIdList, // had from the start, and added by the step-up board
    SellType SellType,
    int[] CostumeIdList) // on the normal and on the changed picture
{
    public bool HasAlias => Alias != "0";
    public int[] ProperIdList => [.. InitialProperIdList.Concat(AdditionalProperIdList).Where(static id => id != 0)];
    public int GetCostumeId(bool isChangeImage) => CostumeIdList[isChangeImage ? 1 : 0];

    /// <summary>Without its board, from the first parameters to the final ones on a curve.</summary>
    public ParameterModel GetParameter(int level, int maxLevel, float coefficient) =>
        level == 1 ? InitialParameter
        : level == maxLevel ? FinalParameter
        : InitialParameter + (FinalParameter - InitialParameter) * MathF.Pow((float)(level - 1) / (maxLevel - 1), coefficient);
}

/// <summary>How cards of one rarity grow, and what they cost and bring.</summary>
public sealed partial record CardRarityMasterModel(
    int Id, int MaxIntimacyRank,
    int NextFavorPoint, // intimacy for each rank
    int CurrencyRate, // coins for 1000 experience in training
    CardSellMasterModel NormalSellModel, CardSellMasterModel EventSellModel,
    CardOverlimitMasterModel[] OverlimitMasterList, // by limit breaks done, from 0 up
    int[] ExpList, int[] TotalExpList) // to reach each level: from the one before, and in all
{
    public int MaxLevel => OverlimitMasterList.Max(static stage => stage.MaxLevel);
    public int MaxOverlimit => OverlimitMasterList.Length - 1;
    public int MaxIntimacy => MaxIntimacyRank * NextFavorPoint;

    public int GetLevelLimit(int overlimit) => OverlimitMasterList.First(stage => stage.OverlimitCount == overlimit).MaxLevel;

    public CardSellMasterModel? GetSell(SellType type) => type switch
    {
        SellType.Normal => NormalSellModel,
        SellType.Event => EventSellModel,
        _ => null,
    };

    public IReadOnlyDictionary<int, int> GetExpTable() => ExpTable;
    public IReadOnlyDictionary<int, int> GetTotalExpTable() => TotalExpTable;

    private Dictionary<int, int> ExpTable => field ??= ByLevel(ExpList);
    private Dictionary<int, int> TotalExpTable => field ??= ByLevel(TotalExpList);

    private Dictionary<int, int> ByLevel(int[] list) => Enumerable.Range(1, MaxLevel).ToDictionary(static level => level, level => list[level - 1]);

    /// <summary>The coins for experience in training, which a campaign makes cheaper by as much as it gives more.</summary>
    public int GetTrainingCost(int exp, float expRate) => (int)MathF.Ceiling(CurrencyRate / 1000f / expRate * exp);

    public int GetLevelFromExp(int exp)
    {
        var top = MaxLevel;
        for (var level = 1; level < top; level++)
            if (TotalExpList[level - 1] <= exp && exp < TotalExpList[level])
                return level;
        return top;
    }
}

/// <summary>The price of a sold card: coins, and perhaps an item.</summary>
public sealed partial record CardSellMasterModel(ItemType ItemType, int ItemId, int ItemQuantity, int Currency)
{
    public bool HasItem => ItemId != 0 && ItemType != 0;
    public ItemTypeId ItemTypeId => ItemModel.CreateTypeId(ItemType, ItemId);
}

/// <summary>A card after a number of limit breaks: its highest level, and the coins and material cards that the next break costs.</summary>
public sealed partial record CardOverlimitMasterModel(int OverlimitCount, int MaxLevel, int Currency, int NeedCount);

/// <summary>An aptitude: roles ask for some, cards have some.</summary>
public sealed partial record CardProperMasterModel(int Id, string Name);

/// <summary>The gems for a card that is new in the album.</summary>
public sealed partial record CardGiftMasterModel(int Rarity, int Gems);

/// <summary>A trained heroine brings something each time that she has reached so many levels more.</summary>
public sealed partial record TrainingRuleMasterModel(int Levels, RewardMasterModel Gift);
