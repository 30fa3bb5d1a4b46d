namespace BRIO;

/// <summary>A heroine, or a teacher.</summary>
public sealed partial record HeroineMasterModel(
    int Id, bool IsNpc,
    string FirstName, string LastName, // the family's name comes first
    string FirstNameReading, string LastNameReading,
    string Age, int BirthMonth, int BirthDay, string ZodiacSign,
    int Height, int Weight, int Bust, int Waist, int Hip,
    string BloodType, string Birthplace, string WorkPlace, string Favorite, string UnFavorite, string Hobby,
    int UnitId, string CvName, int[] ItemIdOrverLimit,
    Color FontColor, // of her name and lines
    Color ImageColor)
{
    public string FullName => FirstName + LastName;
    public string FullNameReading => FirstNameReading + LastNameReading;

    public bool IsSameUnit(int heroineId) => heroineId != 0 && MasterModelManager.Instance.GetHeroine(heroineId)?.UnitId == UnitId;
}

/// <summary>A level of the bonds with a heroine.</summary>
public sealed partial record HeroineBondsLevelMasterModel(
    int Level, int NextExp, // all the experience that it takes
    int VoiceRank, // which of her lines it opens
    int LessonJoinBonus); // thousandths by which she comes to lessons more often

/// <summary>How gifts and bonds pay.</summary>
/// <param name="FavoriteRate">How a heroine values what she likes most, in thousandths.</param>
/// <param name="GiftsForThanks">After so many gifts she gives something back.</param>
/// <param name="SkillPoints">For the first level.</param>
/// <param name="MoreSkillPoints">For each further level.</param>
public sealed partial record BondsRuleMasterModel(int FavoriteRate, int GiftsForThanks, RewardMasterModel Thanks, int SkillPoints, int MoreSkillPoints);

/// <summary>The reward for reaching a level of the bonds with a heroine.</summary>
public sealed partial record BondsRewardMasterModel(int Level, RewardMasterModel Reward);

/// <summary>Raises a parameter of all her cards. Its description takes her name and the effect.</summary>
public sealed partial record HeroineBondsSkillMasterModel(
    int Id, string Name,
    int EffectId, // an AttributeType
    int InitialEffectRate, // for each level
    int MaxLevel, int SkillCostId, string Description);

/// <summary>The price of a level of a bonds skill.</summary>
public sealed partial record HeroineBondsSkillCostMasterModel(int Id, int Level, int CostPoint)
{
    public static int Key(int id, int level) => id * 1000 + level;
}

public sealed partial record HeroineCostumeMasterModel(int Id, int HeroineId, int CostumeId, string Name);

/// <summary>A heroine's words in the notifications that the device shows.</summary>
public sealed partial record NotificationTalkMasterModel(
    int Id, string LpMaxStr, string RpMaxStr, string EquipmentStr, string DaylyStr, string LunchBonusStr, string DinnerBonusStr,
    string MissionStr, string BeginnerMissionStr);

public enum PortalGiftFavoriteType { None, Personal, Generic }

/// <summary>
/// An item that a heroine likes, as the server tells it: a personal one can only be given to her, a generic one to all.
/// </summary>
public sealed class PortalFavoriteGiftMasterModel(Api.Portal.Answer.FavoriteMasterData data)
{
    public PortalGiftFavoriteType FavoriteType { get; set; } = (PortalGiftFavoriteType)data.favorite_type;
    public int ItemId { get; set; } = data.item_id;
    public int HeroineId { get; set; } = data.heroine_id;

    public bool IsGiftable(int heroineId, int itemId) => itemId == ItemId
        && (FavoriteType == PortalGiftFavoriteType.Generic || (FavoriteType == PortalGiftFavoriteType.Personal && heroineId == HeroineId));

    public bool IsGenericFavorite(int heroineId, int itemId) =>
        itemId == ItemId && heroineId == HeroineId && FavoriteType == PortalGiftFavoriteType.Generic;
}
