/*
 * Finds single rows by key, without scanning a table. Each method turns its arguments into the key
 * that MasterIndex used for the same table and hands it, with the matching dictionary, to Get,
 * which logs a miss and returns null. The index comes from Setup and the stamina rows from
 * SetMaster, so those two must have run before the results mean anything. Callers have to handle
 * null; a few methods also return it without a log line, where a type has no table or a voice is
 * silent.
 */
using BRIO.Menu.Recording;

namespace BRIO;

// By key. What is not there gives null and a line in the log.
public sealed partial class MasterModelManager
{
    // Cards and skills
    public CardMasterModel? GetCard(int cardMasterId) => Get(cardMasterId, index.Cards);
    /// <summary>
    /// The rarity value itself is the Id of its row.
    /// </summary>
    public CardRarityMasterModel? GetRarityMaster(int rarity) => Get(rarity, index.CardRarities);
    public CardProperMasterModel? GetProper(int properId) => Get(properId, index.CardPropers);
    public StepupMasterModel? GetStepup(int stepupId) => Get(stepupId, index.Stepups);
    /// <summary>
    /// Another name for GetStepup: the step id is looked up as a stepup id, in the same table.
    /// </summary>
    public StepupMasterModel? GetStep(int stepId) => GetStepup(stepId);
    /// <summary>
    /// Three arguments make one int key. They must keep the order that MasterIndex uses for
    /// StepPanels, since swapped ints would still compile.
    /// </summary>
    public StepPanelMasterModel? GetStepPanel(int stepupId, int stepNumber, int positionNumber) =>
        Get(StepPanelMasterModel.Key(stepupId, stepNumber, positionNumber), index.StepPanels);
    public StepPanelEffectMasterModel? GetStepPanelEffect(int effectId) => Get(effectId, index.StepPanelEffects);
    public StepPanelCostMasterModel? GetStepPanelCost(int id) => Get(id, index.StepPanelCosts);
    /// <summary>
    /// Needs the exact team: a cost that has rows only for other teams counts as missing and is
    /// logged.
    /// </summary>
    public StepPanelCostItemMasterModel? GetStepPanelCostItem(int id, int teamId) =>
        Get(StepPanelCostItemMasterModel.Key(id, teamId), index.StepPanelCostItems);
    public RecordingSkillMasterModel? GetRecordingSkill(int recordingSkillId) => Get(recordingSkillId, index.RecordingSkills);
    public LessonSkillMasterModel? GetLessonSkill(int lessonSkillId) => Get(lessonSkillId, index.LessonSkills);
    public SkillLevelMasterModel? GetSkillLevel(int skillLevelId) => Get(skillLevelId, index.SkillLevels);

    // Heroines
    public HeroineMasterModel? GetHeroine(int heroineId) => Get(heroineId, index.Heroines);
    public HeroineBondsSkillMasterModel? GetHeroineBondsSkill(int skillId) => Get(skillId, index.BondsSkills);
    /// <summary>
    /// Each level has its own row, so asking for a level beyond the last one in the table logs an
    /// error and gives null.
    /// </summary>
    public HeroineBondsSkillCostMasterModel? GetHeroineBondsSkillCost(int skillId, int level) =>
        Get(HeroineBondsSkillCostMasterModel.Key(skillId, level), index.BondsSkillCosts);
    public HeroineBondsLevelMasterModel? GetHeroineBondsLevel(int level) => Get(level, index.BondsLevels);
    public HeroineCostumeMasterModel? GetHeroineCostume(int id) => Get(id, index.Costumes);
    public NotificationTalkMasterModel? GetNotificationTalk(int heroineId) => Get(heroineId, index.NotificationTalks);

    // Items, titles and the agency building
    public ItemMasterModel? GetItem(ItemTypeId typeId) => Get(typeId, index.Items);
    public ItemCostMasterModel? GetItemCost(ItemTypeId typeId) => Get(typeId, index.ItemCosts);
    /// <summary>
    /// The one lookup here that doesn't use the index: these rows come from the server through
    /// SetMaster, which replaces them all. Until it has run, the dictionary is empty and each call
    /// logs a miss.
    /// </summary>
    public StaminaMasterModel? GetStamina(StaminaType type) => Get(type, staminas);
    public DegreeMasterModel? GetDegree(int degreeId) => Get(degreeId, index.Degrees);
    public DegreeUnlockConditionMasterModel? GetDegreeUnlockCondition(int id) => Get(id, index.DegreeConditions);
    public HousingMusicMasterModel? GetHousingMusic(int id) => Get(id, index.Music);
    public HousingEquipmentMasterModel? GetHousingEquipment(int id) => Get(id, index.Equipment);

    // Lessons and links
    public ProductMasterModel? GetProduct(int id) => Get(id, index.Products);
    /// <summary>
    /// The product id is matched with LessonId in the table, and the heroine id with CharacterId.
    /// </summary>
    public LessonStageMasterModel? GetLessonStage(int productId, int heroineId, int chapterId) =>
        Get(LessonStageMasterModel.Key(productId, heroineId, chapterId), index.LessonStages);
    /// <summary>
    /// Same key method as GetLessonStage, but with the event id in the first place and the event
    /// table behind it.
    /// </summary>
    public LessonStageMasterModel? GetEventLessonStage(int eventId, int heroineId, int chapterId) =>
        Get(LessonStageMasterModel.Key(eventId, heroineId, chapterId), index.EventLessonStages);
    /// <summary>
    /// Gives the whole group in table order. The array is the one held by the index, not a copy, so
    /// changing it would change later results.
    /// </summary>
    public LessonAttributeMasterModel[]? GetLessonAttributeList(int attributeGroupId) => Get(attributeGroupId, index.LessonAttributes);
    /// <summary>
    /// Takes the id of a mission row. The overload with four arguments searches the table by
    /// lesson, character, chapter and mission instead, and logs nothing on a miss.
    /// </summary>
    public LessonMissionMasterModel? GetLessonMission(int id) => Get(id, index.LessonMissions);
    public LessonMissionMasterModel? GetEventLessonMission(int id) => Get(id, index.EventLessonMissions);
    public LinkBonusMasterModel? GetLinkBonus(int linkBonusId) => Get(linkBonusId, index.LinkBonuses);
    public LinkBonusExpMasterModel? GetLinkBonusExp(int linkBonusExpId) => Get(linkBonusExpId, index.LinkBonusExps);

    // Stories and the theatre
    public StoryMainMasterModel? GetMainStory(int partId, int chapterId, int scenarioId) =>
        Get(StoryMainMasterModel.Key(partId, chapterId, scenarioId), index.MainStories);
    public StoryMainChapterMasterModel? GetMainStoryChapter(int partId, int chapterId) =>
        Get(StoryMainChapterMasterModel.Key(partId, chapterId), index.MainStoryChapters);
    public StoryCardMasterModel? GetCardStory(int id, int scenarioId) => Get(StoryCardMasterModel.Key(id, scenarioId), index.CardStories);
    /// <summary>
    /// Finds one scenario of an event story; GetEventStoryAll gives all rows with the same id.
    /// </summary>
    public StoryEventMasterModel? GetEventStory(int id, int scenarioId) => Get(StoryEventMasterModel.Key(id, scenarioId), index.EventStories);
    public StoryLessonMasterModel? GetLessonStory(int id) => Get(id, index.LessonStories);
    public StoryLinkMasterModel? GetLinkStory(int id, int scenarioId) => Get(StoryLinkMasterModel.Key(id, scenarioId), index.LinkStories);
    public StoryStillMasterModel? GetStoryStill(int id) => Get(id, index.Stills);
    /// <summary>
    /// Takes the id of the group, not of the event; GetStoryEventManagerEventId takes the latter.
    /// </summary>
    public StoryEventManagerMasterModel? GetStoryEventManager(int id) => Get(id, index.EventStoryGroups);
    public ShowingMasterModel? GetShowing(int id) => Get(id, index.Showings);
    public ShowingCastMasterModel? GetShowingCast(int id) => Get(id, index.ShowingCasts);
    public ShowingAssetMasterModel? GetShowingAsset(int showingId, int castId, int heroineId) =>
        Get(ShowingAssetMasterModel.Key(showingId, castId, heroineId), index.ShowingAssets);

    // Recordings and events
    public EventMasterModel? GetEventMaster(int eventId) => Get(eventId, index.Events);
    /// <summary>
    /// The day count is compared with StoryId, the second part of the key in MasterIndex.
    /// </summary>
    public BroadcastScheduleMasterModel? GetBroadcastSchedule(int eventId, int dayCount) =>
        Get(BroadcastScheduleMasterModel.Key(eventId, dayCount), index.Broadcasts);
    public RecordingMasterModel? GetRecording(int recordingId) => Get(recordingId, index.Recordings);
    public RecordingStageMasterModel? GetGradeFesRecordingStage(int stageId) => Get(stageId, index.GradeFesRecordingStages);

    /// <summary>
    /// The product's type chooses both the table and the way the key is made: event and extra
    /// recordings share a table whose key also holds EventRecordingType. Other types, GradeFes
    /// among them, give null without a log line; GradeFes stages are found by
    /// GetGradeFesRecordingStage.
    /// </summary>
    public RecordingStageMasterModel? GetRecordingStage(RecordingProductModel product, int chapterId, LevelType level) => product.RecordingType switch
    {
        RecordingType.Normal => Get(RecordingStageMasterModel.Key(product.RecordingId, chapterId, (int)level), index.RecordingStages),
        RecordingType.Event or RecordingType.Extra => Get(
            RecordingStageMasterModel.KeyEvent(product.RecordingId, chapterId, (int)level, (int)product.EventRecordingType), index.EventRecordingStages),
        _ => null,
    };

    /// <summary>
    /// The same id can stand for different missions in the two tables, so the type must be that of
    /// the recording the id came from. Types other than these three give null without a log line.
    /// </summary>
    public RecordingMissionMasterModel? GetRecordingMission(int id, RecordingType type) => type switch
    {
        RecordingType.Normal => Get(id, index.RecordingMissions),
        RecordingType.Event or RecordingType.Extra => Get(id, index.EventRecordingMissions),
        _ => null,
    };

    /// <summary>Also none where the character is silent.</summary>
    public RecordingVoiceMasterModel? GetRecordingVoice(int castId, int turn) =>
        Get(RecordingVoiceMasterModel.CreateKey(castId, turn), index.RecordingVoices) is { VoiceId: not 0 } voice ? voice : null;
}
