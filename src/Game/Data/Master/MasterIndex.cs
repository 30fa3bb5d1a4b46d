/*
 * Builds one dictionary per master table so that MasterModelManager can find a row without
 * scanning. The field initializers do the work while the object is constructed, each passing a
 * table and a key function to By; the lesson attributes are grouped instead, since several rows
 * share a key. Where one column doesn't identify a row, the model's own static Key method combines
 * several into an int, and the lookups in MasterModelManager call the same method with their
 * arguments. MasterModelManager.Setup replaces the index as a whole when it takes new assets.
 */
namespace BRIO;

/// <summary>The tables by their keys. All of them are built at once, and hold their rows in the order of the table.</summary>
internal sealed class MasterIndex(MasterAssets master)
{
    /// <summary>
    /// The initializers read ModelList at once, so a null list in a single table throws and leaves
    /// no index at all. MasterModelManager also builds an index from a fresh MasterAssets before
    /// anything is loaded, so a newly created one must have its lists too.
    /// </summary>
    public readonly Dictionary<int, DegreeMasterModel> Degrees = By(master.DegreeMasterAsset.ModelList, static row => row.Id);
    public readonly Dictionary<int, DegreeUnlockConditionMasterModel> DegreeConditions = By(master.DegreeUnlockConditionMasterAsset.ModelList,
        static row => row.Id);

    // Cards
    public readonly Dictionary<int, CardMasterModel> Cards = By(master.CardMasterAsset.ModelList, static row => row.Id);
    public readonly Dictionary<int, CardRarityMasterModel> CardRarities = By(master.CardRarityMasterAsset.ModelList, static row => row.Id);
    public readonly Dictionary<int, CardProperMasterModel> CardPropers = By(master.CardProperMasterAsset.ModelList, static row => row.Id);
    public readonly Dictionary<int, StepupMasterModel> Stepups = By(master.StepupMasterAsset.ModelList, static row => row.Id);
    /// <summary>
    /// A panel is identified by its stepup, step and position together. The parts must go to Key in
    /// the same order here and in GetStepPanel, or the lookup misses or finds another panel. If two
    /// combinations ever gave the same int, the later row would replace the earlier one without an
    /// error.
    /// </summary>
    public readonly Dictionary<int, StepPanelMasterModel> StepPanels = By(master.StepPanelMasterAsset.ModelList,
        static row => StepPanelMasterModel.Key(row.StepupId, row.StepNumber, row.PositionNumber));
    public readonly Dictionary<int, StepPanelEffectMasterModel> StepPanelEffects = By(master.StepPanelEffectMasterAsset.ModelList, static row => row.Id);
    public readonly Dictionary<int, StepPanelCostMasterModel> StepPanelCosts = By(master.StepPanelCostMasterAsset.ModelList, static row => row.Id);
    /// <summary>
    /// Id alone doesn't identify a row here: one cost id can have a separate row for each TeamId.
    /// </summary>
    public readonly Dictionary<int, StepPanelCostItemMasterModel> StepPanelCostItems = By(master.StepPanelCostItemMasterAsset.ModelList,
        static row => StepPanelCostItemMasterModel.Key(row.Id, row.TeamId));
    public readonly Dictionary<int, RecordingSkillMasterModel> RecordingSkills = By(master.RecordingSkillMasterAsset.ModelList, static row => row.Id);
    public readonly Dictionary<int, LessonSkillMasterModel> LessonSkills = By(master.LessonSkillMasterAsset.ModelList, static row => row.Id);
    public readonly Dictionary<int, SkillLevelMasterModel> SkillLevels = By(master.SkillLevelMasterAsset.ModelList, static row => row.Id);

    // Items
    public readonly Dictionary<ItemTypeId, ItemMasterModel> Items = By(master.ItemMasterAsset.ModelList, static row => row.TypeId);
    public readonly Dictionary<ItemTypeId, ItemCostMasterModel> ItemCosts = By(master.ItemCostMasterAsset.ModelList, static row => row.TypeId);

    // Heroines
    public readonly Dictionary<int, HeroineMasterModel> Heroines = By(master.HeroineMasterAsset.ModelList, static row => row.Id);
    public readonly Dictionary<int, HeroineBondsSkillMasterModel> BondsSkills = By(master.HeroineBondsSkillMasterAsset.ModelList, static row => row.Id);
    /// <summary>
    /// One row for each level of a bonds skill, so the skill's id repeats and the level completes
    /// the key.
    /// </summary>
    public readonly Dictionary<int, HeroineBondsSkillCostMasterModel> BondsSkillCosts = By(master.HeroineBondsSkillCostMasterAsset.ModelList,
        static row => HeroineBondsSkillCostMasterModel.Key(row.Id, row.Level));
    /// <summary>
    /// Keyed by the level itself, as GetHeroineBondsLevel asks for a level and not for a row id.
    /// </summary>
    public readonly Dictionary<int, HeroineBondsLevelMasterModel> BondsLevels = By(master.HeroineBondsLevelMasterAsset.ModelList, static row => row.Level);
    public readonly Dictionary<int, HeroineCostumeMasterModel> Costumes = By(master.HeroineCostumeMasterAsset.ModelList, static row => row.Id);
    /// <summary>
    /// GetNotificationTalk passes a heroine id, so the Id column of this table has to hold heroine
    /// ids.
    /// </summary>
    public readonly Dictionary<int, NotificationTalkMasterModel> NotificationTalks = By(master.NotificationTalkMasterAsset.ModelList, static row => row.Id);

    // Stories and the theatre
    public readonly Dictionary<int, StoryMainMasterModel> MainStories = By(master.StoryMainMasterAsset.ModelList,
        static row => StoryMainMasterModel.Key(row.Id, row.ChapterId, row.ScenarioId));
    public readonly Dictionary<int, StoryMainChapterMasterModel> MainStoryChapters = By(master.StoryMainChapterMasterAsset.ModelList,
        static row => StoryMainChapterMasterModel.Key(row.Id, row.ChapterId));
    public readonly Dictionary<int, StoryCardMasterModel> CardStories = By(master.StoryCardMasterAsset.ModelList,
        static row => StoryCardMasterModel.Key(row.Id, row.ScenarioId));
    public readonly Dictionary<int, StoryLessonMasterModel> LessonStories = By(master.StoryLessonMasterAsset.ModelList, static row => row.Id);
    /// <summary>
    /// The bonus id leads the key, so the id given to GetLinkStory is that of a link bonus and not
    /// of a story.
    /// </summary>
    public readonly Dictionary<int, StoryLinkMasterModel> LinkStories = By(master.StoryLinkMasterAsset.ModelList,
        static row => StoryLinkMasterModel.Key(row.LinkBonusId, row.ScenarioId));
    public readonly Dictionary<int, StoryEventMasterModel> EventStories = By(master.StoryEventMasterAsset.ModelList,
        static row => StoryEventMasterModel.Key(row.Id, row.ScenarioId));
    public readonly Dictionary<int, StoryStillMasterModel> Stills = By(master.StoryStillMasterAsset.ModelList, static row => row.Id);
    /// <summary>
    /// Keyed by the group's own Id. To find a group by its event, GetStoryEventManagerEventId
    /// searches the table on EventId instead.
    /// </summary>
    public readonly Dictionary<int, StoryEventManagerMasterModel> EventStoryGroups = By(master.StoryEventManagerMasterAsset.ModelList, static row => row.Id);
    public readonly Dictionary<int, ShowingMasterModel> Showings = By(master.ShowingMasterAsset.ModelList, static row => row.Id);
    public readonly Dictionary<int, ShowingCastMasterModel> ShowingCasts = By(master.ShowingCastMasterAsset.ModelList, static row => row.Id);
    public readonly Dictionary<int, ShowingAssetMasterModel> ShowingAssets = By(master.ShowingAssetMasterAsset.ModelList,
        static row => ShowingAssetMasterModel.Key(row.ShowingId, row.CastId, row.HeroineId));

    // Recordings
    public readonly Dictionary<int, RecordingMasterModel> Recordings = By(master.RecordingMasterAsset.ModelList, static row => row.Id);
    /// <summary>
    /// Id is the recording's id and repeats for each chapter and level. GetRecordingStage builds
    /// the same key from product.RecordingId, the chapter and the level.
    /// </summary>
    public readonly Dictionary<int, RecordingStageMasterModel> RecordingStages = By(master.RecordingStageMasterAsset.ModelList,
        static row => RecordingStageMasterModel.Key(row.Id, row.ChapterId, (int)row.Level));
    public readonly Dictionary<int, RecordingMissionMasterModel> RecordingMissions = By(master.RecordingMissionMasterAsset.ModelList, static row => row.Id);
    public readonly Dictionary<int, RecordingVoiceMasterModel> RecordingVoices = By(master.RecordingVoieMasterAsset.ModelList, static row => row.Key);
    public readonly Dictionary<int, ProductMasterModel> Products = By(master.ProductMasterAsset.ModelList, static row => row.Id);
    /// <summary>
    /// Same row type as RecordingStages, but found by Id alone, through GetGradeFesRecordingStage.
    /// Keys of the two dictionaries can't be exchanged.
    /// </summary>
    public readonly Dictionary<int, RecordingStageMasterModel> GradeFesRecordingStages = By(master.GradeFesRecordingStageMasterAsset.ModelList,
        static row => row.Id);

    // Lessons
    public readonly Dictionary<int, LessonMasterModel> Lessons = By(master.LessonMasterAsset.ModelList, static row => row.Id);
    /// <summary>
    /// Shares KeyOf with EventLessonStages. The tables stay in separate dictionaries, because the
    /// key doesn't tell which table a row is from and equal keys would overwrite each other.
    /// </summary>
    public readonly Dictionary<int, LessonStageMasterModel> LessonStages = By(master.LessonStageMasterAsset.ModelList, KeyOf);
    public readonly Dictionary<int, LessonMissionMasterModel> LessonMissions = By(master.LessonMissionMasterAsset.ModelList, static row => row.Id);
    /// <summary>
    /// By would keep only the last row of a group, so the rows are collected into arrays. Each
    /// array keeps the order of the table and has at least one row, as a group exists only where a
    /// row names it; an unknown group id is a missing key, not an empty array.
    /// </summary>
    public readonly Dictionary<int, LessonAttributeMasterModel[]> LessonAttributes =
        master.LessonAttributeMasterAsset.ModelList.GroupBy(static row => row.AttributeGroupId)
            .ToDictionary(static group => group.Key, static group => group.ToArray());
    public readonly Dictionary<int, LinkBonusMasterModel> LinkBonuses = By(master.LinkBonusMasterAsset.ModelList, static row => row.Id);
    public readonly Dictionary<int, LinkBonusExpMasterModel> LinkBonusExps = By(master.LinkBonusExpMasterAsset.ModelList, static row => row.Id);

    // The agency building
    public readonly Dictionary<int, HousingMusicMasterModel> Music = By(master.HousingMusicMasterAsset.ModelList, static row => row.Id);
    public readonly Dictionary<int, HousingEquipmentMasterModel> Equipment = By(master.HousingEquipmentMasterAsset.ModelList, static row => row.Id);

    // Events
    public readonly Dictionary<int, EventMasterModel> Events = By(master.EventMasterAsset.ModelList, static row => row.Id);
    /// <summary>
    /// GetEventLessonStage puts an event id where KeyOf takes LessonId, so in this table that
    /// column has to hold event ids.
    /// </summary>
    public readonly Dictionary<int, LessonStageMasterModel> EventLessonStages = By(master.EventLessonStageMasterAsset.ModelList, KeyOf);
    public readonly Dictionary<int, LessonMissionMasterModel> EventLessonMissions = By(master.EventLessonMissionMasterAsset.ModelList, static row => row.Id);
    /// <summary>
    /// The event recording type is a fourth part of the key here, so stages that agree in id,
    /// chapter and level stay apart when their types differ. Rows of this table must be looked up
    /// with KeyEvent, not Key.
    /// </summary>
    public readonly Dictionary<int, RecordingStageMasterModel> EventRecordingStages = By(master.EventRecordingStageMasterAsset.ModelList,
        static row => RecordingStageMasterModel.KeyEvent(row.Id, row.ChapterId, (int)row.Level, (int)row.EventRecordingType));
    public readonly Dictionary<int, RecordingMissionMasterModel> EventRecordingMissions = By(master.EventRecordingMissionMasterAsset.ModelList,
        static row => row.Id);
    /// <summary>
    /// GetBroadcastSchedule passes a day count as the second part, so StoryId has to match the day
    /// of the event.
    /// </summary>
    public readonly Dictionary<int, BroadcastScheduleMasterModel> Broadcasts = By(master.BroadcastScheduleMasterAsset.ModelList,
        static row => BroadcastScheduleMasterModel.Key(row.Id, row.StoryId));

    /// <summary>
    /// Static, because a field initializer can't call an instance method. LessonId, CharacterId and
    /// ChapterId meet the product or event, heroine and chapter arguments of the lookups, in that
    /// order.
    /// </summary>
    private static int KeyOf(LessonStageMasterModel row) => LessonStageMasterModel.Key(row.LessonId, row.CharacterId, row.ChapterId);

    /// <summary>Of rows with the same key, which the content check refuses, the last one counts.</summary>
    private static Dictionary<TKey, TRow> By<TKey, TRow>(TRow[] rows, Func<TRow, TKey> key) where TKey : notnull
    {
        // Sized for the whole table, so it doesn't grow while it is filled.
        var index = new Dictionary<TKey, TRow>(rows.Length);
        // Assigning through the indexer replaces an earlier row with the same key, where Add would
        // throw and stop the whole index from being built.
        foreach (var row in rows)
            index[key(row)] = row;
        return index;
    }
}
