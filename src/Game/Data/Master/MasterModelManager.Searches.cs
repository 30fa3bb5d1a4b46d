/*
 * Answers questions that a single key can't: whole tables, the rows that share a value, the first
 * row that meets a condition, or the row whose threshold a value reaches. The methods scan the
 * arrays of the current MasterAssets on each call and keep no results, so repeated calls in a loop
 * cost a full pass each time. They differ in how they treat a miss: All gives an empty array,
 * First gives null, Checked also writes to the log, and Needed throws. Setup must have supplied
 * the assets first.
 */
using System.Numerics;
using BRIO.Menu.Recording;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO;

// Whole tables, and searches for rows that meet a condition, in the order of the table.
public sealed partial class MasterModelManager
{
    /// <summary>
    /// The spread makes a new array on each call, so a caller may sort or filter it without
    /// disturbing the table. The rows themselves are shared, and a loop should keep the array in a
    /// local.
    /// </summary>
    public HeroineMasterModel[] HeroineMasterList => [.. master.HeroineMasterAsset.ModelList];
    /// <summary>
    /// The table's own array, not a copy: sorting or overwriting it would change the table for all
    /// other readers.
    /// </summary>
    public HeroineBondsLevelMasterModel[] HeroineBondsLevelMasterList => master.HeroineBondsLevelMasterAsset.ModelList;
    public LessonMasterModel[] LessonMasterList => [.. master.LessonMasterAsset.ModelList];
    public RecordingMasterModel[] RecordingMasterList => [.. master.RecordingMasterAsset.ModelList];
    public StepPanelMasterModel[] StepupPanelMasterList => [.. master.StepPanelMasterAsset.ModelList];
    public StoryMainMasterModel[] StoryMainMasterList => [.. master.StoryMainMasterAsset.ModelList];
    public StoryCardMasterModel[] StoryCardMasterList => [.. master.StoryCardMasterAsset.ModelList];
    public StoryLessonMasterModel[] StoryLessonMasterList => [.. master.StoryLessonMasterAsset.ModelList];
    public StoryLinkMasterModel[] StoryLinkMasterList => [.. master.StoryLinkMasterAsset.ModelList];
    public StoryEventMasterModel[] StoryEventMasterList => [.. master.StoryEventMasterAsset.ModelList];
    public StoryEventManagerMasterModel[] StoryEventManagerMasterList => [.. master.StoryEventManagerMasterAsset.ModelList];
    public BroadcastScheduleMasterModel[] BroadcastScheduleMasterList => [.. master.BroadcastScheduleMasterAsset.ModelList];
    public CheckinPlaceMasterModel[] CheckinPlaceList => master.CheckinPlaceMasterAsset.ModelList;
    public CyBRIOlingHeightInfoMasterModel[] CyBRIOlingHeightInfoMasterList => master.CyBRIOlingHeightInfoMasterAsset.ModelList;
    public CyBRIOlingComboMasterModel[] CyBRIOlingComboMasterList => master.CyBRIOlingComboMasterAsset.ModelList;

    // Items and stories

    public ItemMasterModel[] GetItemList(ItemType type) => Checked((int)type, All(master.ItemMasterAsset.ModelList, row => row.Type == type));

    /// <summary>
    /// Rows of one chapter, in table order. An unknown part or chapter gives an empty array and no
    /// log line.
    /// </summary>
    public StoryMainMasterModel[] GetMainStoryAll(int partId, int chapterId) =>
        All(master.StoryMainMasterAsset.ModelList, row => row.Id == partId && row.ChapterId == chapterId);
    /// <summary>
    /// Id in this table is the heroine's id, which is why several rows share it.
    /// </summary>
    public StoryCardMasterModel[] GetCardStoryAll(int heroineId) => All(master.StoryCardMasterAsset.ModelList, row => row.Id == heroineId);
    public StoryEventMasterModel[] GetEventStoryAll(int id) => Checked(id, All(master.StoryEventMasterAsset.ModelList, row => row.Id == id));
    /// <summary>
    /// The last two digits of Id are dropped and the rest is compared. Content 12 and number 3 give
    /// 12 * 100 + 3 = 1203, which matches ids 120300 to 120399. A number of 100 or more would run
    /// into the content part: 12 and 103 give 1303, the same as 13 and 3.
    /// </summary>
    public StoryLessonMasterModel[] GetLessonStoryAll(int contentId, int numberId) =>
        All(master.StoryLessonMasterAsset.ModelList, row => row.Id / 100 == contentId * 100 + numberId);
    public StoryLinkMasterModel[] GetLinkStoryAll() => StoryLinkMasterList;

    public StoryEventManagerMasterModel? GetStoryEventManagerEventId(int eventId)
    {
        // Searches on EventId, which the index has no dictionary for. If several groups name the
        // event, the first in the table counts.
        var group = First(master.StoryEventManagerMasterAsset.ModelList, row => row.EventId == eventId);
        if (group is null)
            LogMissing<StoryEventManagerMasterModel>(eventId);
        return group;
    }

    // Lessons. What the lesson engine asks for must be there: the content check sees to it.

    public LessonMissionMasterModel? GetLessonMission(int lessonId, int charaId, int chapterNo, int missionId) =>
        First(master.LessonMissionMasterAsset.ModelList, row => row.IsSameLessonId(lessonId, charaId, chapterNo, missionId));
    /// <summary>
    /// The tuple serves only as the key named in the exception's message; the match itself is made
    /// by IsSameLessonId.
    /// </summary>
    public LessonMissionMasterModel GetEventLessonMission(int lessonId, int charaId, int chapterNo, int missionId) =>
        Needed(master.EventLessonMissionMasterAsset.ModelList, row => row.IsSameLessonId(lessonId, charaId, chapterNo, missionId),
            (lessonId, charaId, chapterNo, missionId));

    /// <summary>
    /// Returns the table's own array, so callers must only read it.
    /// </summary>
    public LessonFeverMasterModel[] GetLessonFever() => master.LessonFeverMasterAsset.ModelList;
    public LessonStateMasterModel[] GetLessonState(ModeType nowState) => All(master.LessonStateMasterAsset.ModelList, row => row.NowState == nowState);
    /// <summary>
    /// Mode and affinity must both match. A missing pair gives null, not a rate of zero.
    /// </summary>
    public LessonSuccessRateMasterModel? GetLessonSuccessRate(LessonMode mode, LessonAffinity affinity) =>
        First(master.LessonSuccessRateMasterAsset.ModelList, row => row.Mode == mode && row.Affinity == affinity);
    public LessonFeverGameMasterModel[] GetLessonFeverGame(FeverType type) => All(master.LessonFeverGameMasterAsset.ModelList, row => row.State == type);
    public LessonFeverContinueMasterModel GetLessonFeverContinue(FeverType type) =>
        Needed(master.LessonFeverContinueMasterAsset.ModelList, row => row.State == type, type);
    /// <summary>
    /// Searches on the Game column; GetLessonFeverGameCount reads the same table by Id, so the two
    /// arguments are not interchangeable.
    /// </summary>
    public LessonFeverContinueEffectMasterModel GetLessonFeverContinueEffect(int game) =>
        Needed(master.LessonFeverContinueEffectMasterAsset.ModelList, row => row.Game == game, game);
    public LessonFeverContinueEffectMasterModel GetLessonFeverGameCount(int id) =>
        Needed(master.LessonFeverContinueEffectMasterAsset.ModelList, row => row.Id == id, id);
    public LessonTrainingJudgmentMasterModel GetLessonTrainingJudgment(FeverType mode) =>
        Needed(master.LessonTrainingJudgmentMasterAsset.ModelList, row => row.Mode == mode, mode);
    /// <summary>
    /// Needs a row for exactly this count. There is no falling back to the nearest lower one, so a
    /// count beyond the table throws.
    /// </summary>
    public LessonLinkBonusExpMasterModel GetLessonLinkBonusExp(int successCount) =>
        Needed(master.LessonLinkBonusExpMasterAsset.ModelList, row => row.SuccessCount == successCount, successCount);
    public LessonLogMasterModel GetLessonLog(LessonLogType type, int typeNum) =>
        Needed(master.LessonLogMasterAsset.ModelList, row => row.Type == type && row.TypeNum == typeNum, (type, typeNum));
    public LessonAbsenceLogMasterModel GetLessonAbsenceLog(int heroineId) =>
        Needed(master.LessonAbsenceLogMasterAsset.ModelList, row => row.Id == heroineId, heroineId);
    public LessonTalkMasterModel[] GetLessonTalk(int heroineId) => All(master.LessonTalkMasterAsset.ModelList, row => row.HeroineId == heroineId);
    public LessonTalkNpcMasterModel[] GetLessonTalkNpc(int heroineId) => All(master.LessonTalkNpcMasterAsset.ModelList, row => row.HeroineId == heroineId);
    public LessonProductionMasterModel[] GetLessonProduction(LessonMode mode) => All(master.LessonProductionMasterAsset.ModelList, row => row.Mode == mode);

    // Recordings and shows

    public RecordingCastMasterModel[]? GetRecordingCastList(int groupId, RecordingType type)
    {
        // Each kind of recording has its own cast table, and group ids are only compared within
        // the chosen one.
        var casts = type switch
        {
            RecordingType.Normal => master.RecordingCastMasterAsset.ModelList,
            RecordingType.Event or RecordingType.Extra => master.EventRecordingCastMasterAsset.ModelList,
            RecordingType.GradeFes => master.GradeFesRecordingCastMasterAsset.ModelList,
            _ => null,
        };
        // Null means that the type has no cast table; an empty array means that the table has no
        // such group.
        return casts is null ? null : All(casts, row => row.CastGroupId == groupId);
    }

    /// <summary>
    /// Null if the value is below the lowest threshold.
    /// </summary>
    public EventFesRequestRarityMasterModel? GetEventFesRequestRarity(int effectValue) =>
        Reached(master.EventFesRequestRarityMasterAsset.ModelList, static row => row.Threshold, effectValue);

    public BroadcastSystemVoiceMasterModel[] GetBroadcastSystemVoiceData(int heroineId) =>
        All(master.BroadcastSystemVoiceMasterAsset.ModelList, row => row.HeroineId == heroineId);

    /// <summary>
    /// A value below every threshold, or an empty table, falls back to Normal.
    /// </summary>
    public BroadcastOthersLogEffectMasterModel.EffectType GetBroadcastOthersLogEffectType(int point) =>
        Reached(master.BroadcastOthersLogEffectMasterAsset.ModelList, static row => row.Threshold, point)?.Effect
        ?? BroadcastOthersLogEffectMasterModel.EffectType.Normal;

    // Backgrounds

    public (Vector2 Position, float Scale) GetBackgroundInfoForCustumePreview(int backgroundId) =>
        First(master.MenuBackgroundMasterAsset.ModelList, row => row.BackgroundId == backgroundId) is { } row
            ? (row.BackgroundPos, row.BackgroundScale)
            : (Vector2.Zero, 1);

    public BackgroundUnlockItemMasterModel? GetBackgroundUnlockItemMaster(int itemId) =>
        First(master.BackgroundUnlockItemMasterAsset.ModelList, row => row.ItemId == itemId);

    /// <summary>
    /// Depends on the current time, so the result can change between calls.
    /// </summary>
    public int GetOfficeBackgroundId() => BackgroundMasterModel.GetHousingId(master.BackgroundMasterAsset.ModelList, TimeManager.Instance.GetCurrentTime());

    public int GetLessonBackgroundId(bool isEvent)
    {
        // Rows and time are taken once, then passed to whichever of the two selections applies.
        var (rows, now) = (master.BackgroundMasterAsset.ModelList, TimeManager.Instance.GetCurrentTime());
        return isEvent ? BackgroundMasterModel.GetEventLessonId(rows, now) : BackgroundMasterModel.GetLessonId(rows, now);
    }

    /// <summary>
    /// Gives a new array in table order, empty if nothing matches and never null.
    /// </summary>
    private static TRow[] All<TRow>(TRow[] rows, Predicate<TRow> match) => Array.FindAll(rows, match);

    /// <summary>
    /// The class constraint makes null the result of a miss; for a struct, Array.Find would give a
    /// default value that looks like a row.
    /// </summary>
    private static TRow? First<TRow>(TRow[] rows, Predicate<TRow> match) where TRow : class => Array.Find(rows, match);

    /// <summary>
    /// For rows that the caller can't do without: a miss stops with the row type and key in the
    /// message instead of passing null on.
    /// </summary>
    private static TRow Needed<TRow>(TRow[] rows, Predicate<TRow> match, object key) where TRow : class =>
        Array.Find(rows, match) ?? throw new KeyNotFoundException($"No {typeof(TRow).Name} for {key}");

    /// <summary>The row with the highest threshold that the value reaches, the first of equal ones.</summary>
    private static TRow? Reached<TRow>(TRow[] rows, Func<TRow, int> threshold, int value) where TRow : class =>
        rows.Where(row => threshold(row) <= value).MaxBy(threshold);

    /// <summary>
    /// Only reports an empty result and returns it unchanged. The key is used for the log line
    /// alone.
    /// </summary>
    private static TRow[] Checked<TRow>(int key, TRow[] found)
    {
        if (found.Length == 0)
            LogMissing<TRow>(key);
        return found;
    }
}
