using BRIO.Menu.Lesson.LessonAction;

namespace BRIO;

/// <summary>Whether a product has an anime of its own.</summary>
public enum ProductType { NoContents = 1, Normal }

/// <summary>A work whose roles are rehearsed in lessons and recorded.</summary>
public sealed partial record ProductMasterModel(
    int Id, ProductType Type,
    int LocationId, // names its pictures, voices and showing
    bool RecordingFlag, string Name, int RecordingBgmId);

/// <param name="Days">When it is held, from 1 for Monday; none: every day.</param>
/// <param name="UnitId">The unit whose materials its teachers bring; 0: everybody's.</param>
public sealed partial record LessonMasterModel(int Id, int ProductId, int DisplayOrder, int UnlockRank, int[] Days, int UnitId);

/// <summary>A chapter of a heroine's lesson; in the table of events the lesson is the event.</summary>
public sealed partial record LessonStageMasterModel(
    int LessonId, int CharacterId, int ChapterId, int Stamina,
    int ClearProgress, // turns, over all plays, until it is cleared
    int AttributeGroupId,
    int Length, // turns of one play
    int CardExp, int Favor, int UnlockableLinkBonusId)
{
    public LessonMasterModel? LessonMaster => MasterModelManager.Instance.LessonMasterList.FirstOrDefault(lesson => lesson.Id == LessonId);
    public ProductMasterModel? ProductMaster => LessonMaster is { } lesson ? MasterModelManager.Instance.GetProduct(lesson.ProductId) : null;

    public static int Key(int lessonId, int characterId, int chapterId) => lessonId * 1_000_000 + characterId * 1_000 + chapterId;
}

/// <summary>How likely a turn has an attribute, in a group of stages and a mode.</summary>
public sealed partial record LessonAttributeMasterModel(
    int Id, // within the group
    int AttributeGroupId, LessonActionConfig.LessonMode LessonMode, int Weight, AttributeType Attribute);

public enum LessonMissionType { Unit = 1, TrainingMode, Link, Piece, LessonSkillTrigger }

/// <summary>A mission of a lesson's stage.</summary>
public sealed partial record LessonMissionMasterModel(
    int Id,
    int ProductId, // the stage's lesson
    int HeroineId, int ChapterId, int MissionId, string Name, string Description, LessonMissionFunctionMasterModel FunctionMaster)
{
    /// <summary>The mission of the tutorial's lesson, which the server describes itself.</summary>
    public LessonMissionMasterModel(Api.TutorialLessonResult.Answer.MissionData.MissionMasterData data)
        : this(0, 0, 0, 0, 0, data.name, data.description, new LessonMissionFunctionMasterModel(data.function_master)) { }

    public bool IsSameLessonId(int productId, int heroineId, int chapterId, int missionId) =>
        (productId, heroineId, chapterId, missionId) == (ProductId, HeroineId, ChapterId, MissionId);
}

public sealed partial record LessonMissionFunctionMasterModel(LessonMissionType FunctionType, int FirstParam, int SecondParam)
{
    public LessonMissionFunctionMasterModel(Api.TutorialLessonResult.Answer.MissionData.MissionMasterData.FunctionMasterData data)
        : this((LessonMissionType)data.function_type, data.first_param, data.second_param) { }

    public int GetMaxProgress => FunctionType switch
    {
        LessonMissionType.TrainingMode or LessonMissionType.LessonSkillTrigger => FirstParam,
        LessonMissionType.Piece => SecondParam,
        _ => 1,
    };
}

/// <summary>A bonus for decks that hold all of some heroines. Its description takes the effect.</summary>
public sealed partial record LinkBonusMasterModel(
    int Id, string Name, string Description, int ExpTableId, AttributeType Attribute,
    int InitialEffectRate, int GrowthEffectRate, int[] HeroineIds)
{
    public int UnlockCount => 3;
    public HeroineMasterModel?[] HeroineList => Array.ConvertAll(HeroineIds, MasterModelManager.Instance.GetHeroine);
}

/// <summary>All the experience that each level of a link bonus takes.</summary>
public sealed partial record LinkBonusExpMasterModel(int Id, int[] NeedExpList)
{
    public int MaxLevel => NeedExpList.Length;
}

/// <summary>When something falls in lessons. The tutorial has a lesson of its own.</summary>
public enum DropTime { Normal, Training, Fever, Tutorial }

/// <summary>A drop, which falls in lessons by chance. Lessons that are under way know it by its number.</summary>
/// <param name="UnitId">The unit whose heroines bring the drop, or 0.</param>
/// <param name="ChapterId">In which chapters it falls; 0: in all.</param>
/// <param name="EventId">In whose lessons it falls, or 0.</param>
public sealed partial record DropMasterModel(int Id, DropTime Time, int UnitId, int ChapterId, int EventId, RewardMasterModel Reward, int Rank, int Weight);

/// <summary>The reward of an order of a chapter, by its place among them.</summary>
public sealed partial record LessonOrderMasterModel(int ChapterId, int MissionId, RewardMasterModel Reward);

/// <summary>The pieces and drops of a chapter's lessons, beside those of each stage. The rates say in how many of a thousand turns something falls.</summary>
/// <param name="MinPieces">Of a turn, like the most.</param>
/// <param name="EventDropRate">How often something falls for the events that are on.</param>
/// <param name="Reward">For all that there is to do in the chapter.</param>
public sealed partial record LessonChapterMasterModel(
    int Id, int MinPieces, int MaxPieces, int DropRate, int TrainingDropRate, int FeverDropRate, int EventDropRate, RewardMasterModel Reward);

/// <summary>The experience that takes a player to the second rank, and how much more it is for each further one.</summary>
public sealed partial record RankRuleMasterModel(int Exp, int MoreExp);

/// <summary>The reward for reaching a rank, or one of those after it that have no row.</summary>
public sealed partial record RankRewardMasterModel(int Rank, RewardMasterModel Reward);
