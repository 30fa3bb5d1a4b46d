/*
 * Holds a mission's progress, goal and reward, whether built from server data or read back from a
 * saved record. Stage data brings its own goal; the other server data passes through Complete,
 * which takes the goal from the master row. That row is looked up by lesson, heroine, chapter and
 * Id, so these have to be set before MissionMaster is first read.
 */
namespace BRIO.Menu.Lesson;

/// <summary>Something to achieve in a chapter, and how far it is.</summary>
public class LessonMissionModel
{
    // The key by which the mission's row is found again after the record was saved
    [Stored] private int lessonId, heroineId, chapterId;
    [Stored] private bool isEvent;
    [Stored] private int rewardItemType, rewardItemId, rewardItemQuantity;
    /// <summary>
    /// Not stored: after a record is read back, the first read of MissionMaster looks the row up
    /// again.
    /// </summary>
    private LessonMissionMasterModel? master;

    /// <summary>Read back from a saved record.</summary>
    public LessonMissionModel() { }

    public LessonMissionModel(Api.CommonLesson.InfoData.LessonStageData.MissionData data, int lessonId, int heroineId, int chapterId, bool isEvent)
        : this(data.id, data.progress, lessonId, heroineId, chapterId, isEvent)
    {
        (rewardItemType, rewardItemId, rewardItemQuantity) = (data.reward_item_type, data.reward_item_id, data.reward_item_quantity);
        ClearProgress = data.clear_progress;
    }

    /// <summary>
    /// The chained constructor runs first and sets the key that Complete needs for its lookup.
    /// </summary>
    public LessonMissionModel(Api.CommonLesson.MissionData data, int lessonId, int heroineId, int chapterId, bool isEvent)
        : this(data.id, data.progress, lessonId, heroineId, chapterId, isEvent) => Complete(data);

    /// <summary>The tutorial's brings its own row.</summary>
    public LessonMissionModel(Api.TutorialLessonResult.Answer.MissionData data) : this(data.id, data.progress, 0, 0, 0, false)
    {
        // Has to come before Complete, which would otherwise search the tables with a key of
        // zeros.
        master = new LessonMissionMasterModel(data.mission_master);
        Complete(data);
    }

    private LessonMissionModel(int id, int progress, int lessonId, int heroineId, int chapterId, bool isEvent) =>
        (Id, Progress, this.lessonId, this.heroineId, this.chapterId, this.isEvent) = (id, progress, lessonId, heroineId, chapterId, isEvent);

    [Stored] public int Id { get; private set; }
    [Stored] public int ClearProgress { get; private set; }
    [Stored] public int Progress { get; private set; }

    public ItemType RewardItemType => (ItemType)rewardItemType;
    public int RewardItemId => rewardItemId;
    public int RewardItemQuantity => rewardItemQuantity;
    public ItemModel Reward => new(RewardItemType, rewardItemId, rewardItemQuantity);
    public bool IsCompleted => Progress >= ClearProgress;

    /// <summary>
    /// isEvent picks the table. Only a found row is kept; after a miss, the next read searches
    /// again.
    /// </summary>
    public LessonMissionMasterModel? MissionMaster => master ??= isEvent
        ? MasterModelManager.Instance.GetEventLessonMission(lessonId, heroineId, chapterId, Id)
        : MasterModelManager.Instance.GetLessonMission(lessonId, heroineId, chapterId, Id);

    public LessonMissionFunctionMasterModel? FunctionMaster => MissionMaster?.FunctionMaster;

    private void Complete(Api.CommonLesson.MissionData data)
    {
        (rewardItemType, rewardItemId, rewardItemQuantity) = (data.reward_item.type, data.reward_item.id, data.reward_item.quantity);
        // Without a row the goal is 0, and IsCompleted then holds from a progress of 0 on. With a
        // goal of 3, it holds from 3.
        ClearProgress = FunctionMaster?.GetMaxProgress ?? 0;
    }
}
