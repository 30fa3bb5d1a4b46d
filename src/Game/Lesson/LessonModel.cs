using BRIO.Menu.Event;
using BRIO.Menu.Lesson.LessonAction;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson;

/// <summary>
/// The lesson that the player chooses, plays or has just finished, with what one lesson leaves to the next. It outlives a
/// restart of the game.
/// </summary>
public sealed partial class LessonModel : SingletonClass<LessonModel>
{
    public const int RepeatCountMax = 999;

    public enum RepeatType
    {
        None,

        /// <summary>The lesson repeats until the player stops it or the stamina runs out.</summary>
        Repeat,

        /// <summary>It also ends when the chapter is cleared.</summary>
        ClearRepeatStop,
    }

    /// <summary>The lessons that drop the items of an event.</summary>
    public enum DropContentType { None, All, Normal, Week, Product }

    // The lessons to choose from
    public LessonProductModel[] LessonDataList { get; private set; } = [];
    public LessonProductModel[] WeekLessonDataList { get; private set; } = [];
    public LessonProductModel[] EventLessonDataList { get; private set; } = [];
    public CampaignModel NormalCampaign { get; private set; } = new();
    public CampaignModel WeekCampaign { get; private set; } = new();
    public DropContentType LessonDropContentType { get; private set; }
    public int[] LessonDropContentParamList { get; private set; } = [];
    public LessonRequestModel? RequestModel { get; private set; }
    public LessonProductModel[] NewLessonList => Array.FindAll(LessonDataList, static lesson => lesson.IsNew);

    /// <summary>The lesson that the player has chosen, plays or has just finished.</summary>
    public Api.LessonSaveData Lesson { get; private set; } = new();

    /// <summary>The lessons for the work that the chosen one belongs to.</summary>
    public LessonProductModel? LessonData { get; private set; }

    /// <summary>The link bonuses that can learn something in the lesson.</summary>
    public List<LinkBonusModel> LinkBonusList { get; private set; } = [];
    public bool IsHeorineBondsListValid => Lesson.HeroineBondsList.Length > 0;

    /// <summary>The addition of the bonds with a heroine to how often she comes, in tenths of a per cent of that.</summary>
    public int GetJoinBonus(int heroineId) => Array.Find(Lesson.HeroineBondsList, bonds => bonds.CharaId == heroineId)?.Master?.LessonJoinBonus ?? 0;

    /// <summary>The chance that a heroine comes to a turn, in tenths of a per cent.</summary>
    public int GetJoinRate(LessonSuccessRateMasterModel usual, int heroineId) =>
        Math.Min((int)(GetJoinBonus(heroineId) / 1000f * usual.JoinRate + usual.JoinRate), 1000);

    /// <summary>The stream of chance that decides what happens in the lesson.</summary>
    public ObjectiveRandom LogicRandom { get; private set; } = new(0);

    /// <summary>The stream of chance that decides how the lesson is shown.</summary>
    public ObjectiveRandom AnimationRandom { get; private set; } = new(0);

    public bool IsRepeat => Lesson.RepeatMode != RepeatType.None;
    public bool IsRepeatStop => Lesson.RepeatMode == RepeatType.ClearRepeatStop;

    // The result
    public LessonActionResultModel? ResultModel { get; private set; }
    public List<ItemModel> DropRequestList { get; private set; } = [];

    /// <summary>The lesson's scene stops playing.</summary>
    public bool IsLessonCancel { get; internal set; }

    /// <summary>The lesson's scene takes up what went on while the player was away.</summary>
    public bool IsAutoLessonResume { get; internal set; }

    // The developers' settings for the next lesson
    public bool IsTrainingModeStart { get; set; }
    public bool IsFeverModeStart { get; set; }
    public bool IsHighSpeedLesson { get; set; }
    public bool IsThousandLessonStart { get; internal set; }
    public bool IsAnimationSkip { get; internal set; }
    public TurnCategory DebugLessonCategory { get; internal set; }
    public LessonProductionType DebugLessonProductionType { get; internal set; }

    /// <summary>Which of the effects of a staging, from 0; -1 leaves it to chance.</summary>
    public int DebugLessonProductionNumber { get; internal set; } = -1;
    public DebugLessonCutInType DebugLessonCutInType { get; internal set; }

    public bool IsPlayWeekLesson => LessonData is not { HasWeekLesson: true } lesson || lesson.IsEnableWeekLesson();

    /// <summary>Whether lessons for this work drop the items of an event.</summary>
    public bool DropsEventItems(LessonProductModel product) => LessonDropContentType switch
    {
        DropContentType.All => true,
        DropContentType.Normal => !product.HasWeekLesson,
        DropContentType.Week => product.HasWeekLesson,
        DropContentType.Product => LessonDropContentParamList.Contains(product.LessonId),
        _ => false,
    };

    public LessonDeckModel FindDeck() => Array.Find(UserModelManager.Instance.LessonDeckList, deck => deck.Id == Lesson.DeckId)
        ?? throw new InvalidOperationException($"The player has no lesson deck {Lesson.DeckId}");

    /// <summary>Chooses a chapter.</summary>
    public void SetSelectLessonStageId(LessonType lessonType, int productId, int lessonId, int chapterId, int heroineId)
    {
        LessonData = Array.Find(lessonType switch
        {
            LessonType.Main => LessonDataList,
            LessonType.Week => WeekLessonDataList,
            LessonType.Event => EventLessonDataList,
            _ => throw new ArgumentOutOfRangeException(nameof(lessonType), lessonType, null),
        }, lesson => lesson.LessonId == lessonId);
        Lesson.Choose(LessonData, productId, lessonId, chapterId, heroineId);
        if (LessonData?.FindStage(heroineId, chapterId) is { } stage)
            Lesson.LessonStageModel = stage;
    }

    /// <summary>Chooses who goes.</summary>
    /// <param name="deck">The cards.</param>
    /// <param name="links">The link bonuses that can learn something.</param>
    public void SetDeck(LessonDeckModel deck, IEnumerable<LinkBonusModel> links) => (Lesson.DeckId, LinkBonusList) = (deck.Id, [.. links]);

    /// <summary>Takes what a lesson is computed from, and begins both streams from its seed.</summary>
    public void SetLessonLogicParameter(LessonLogicParameterModel parameters)
    {
        Lesson.LessonLogicParameter = parameters;
        (LogicRandom, AnimationRandom) = (new ObjectiveRandom(parameters.RandomSeed), new ObjectiveRandom(parameters.RandomSeed));
    }

    public void UnlockStoryClear() => Lesson.Stories = new();

    /// <summary>Goes on to the next way to repeat. Nobody has to stop at the end of a chapter that they have cleared.</summary>
    /// <param name="progress">Turns done in the chapter.</param>
    public void SwitchingRepeatType(int progress) => Lesson.RepeatMode = Lesson.RepeatMode switch
    {
        RepeatType.None => RepeatType.Repeat,
        RepeatType.Repeat when progress != Lesson.LessonStageModel.ClearProgress => RepeatType.ClearRepeatStop,
        _ => RepeatType.None,
    };
}
