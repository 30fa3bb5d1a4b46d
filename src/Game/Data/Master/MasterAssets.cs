/*
 * Holds the game's design tables as one object and fills it from a single packed byte array. Each
 * table is created together with the object and sits behind a property without a setter, so a
 * reference to a table stays good for as long as the object lives. Read takes a short header, the
 * environment and the update time, and then hands the same reader on to ReadTables for the tables.
 * Until Read has run, the tables exist but the header still has its defaults, None and an empty
 * text.
 */
namespace BRIO;

/// <summary>A table, with its rows in <c>ModelList</c>.</summary>
public abstract class MasterAssetBase;

/// <summary>All tables of the game's design, packed into one asset in this order.</summary>
public sealed partial class MasterAssets : DataAsset
{
    /// <summary>
    /// Stored in the packed data as a number, so None, Develop and Release must stay 0, 1 and 2; a
    /// new value belongs at the end.
    /// </summary>
    public enum MasterAssetEnvironment { None, Develop, Release }

    /// <summary>For which server the tables were packed.</summary>
    public MasterAssetEnvironment Environment { get; private set; }

    /// <summary>
    /// Kept as the text that was packed, without parsing it as a date; empty before Read.
    /// </summary>
    public string UpdateTime { get; private set; } = "";

    /// <summary>
    /// The packed data follows the order of these properties, so whoever adds, removes or moves one
    /// must pack the data again to match.
    /// </summary>
    public CardMasterAsset CardMasterAsset { get; } = new();
    public CardRarityMasterAsset CardRarityMasterAsset { get; } = new();
    public CardProperMasterAsset CardProperMasterAsset { get; } = new();
    /// <summary>
    /// Type and Id identify a row together, joined in its TypeId. Ask IsExpirationValid before
    /// using ExpireAtDate, which computes a date even from an ExpireAt of 0.
    /// </summary>
    public ItemMasterAsset ItemMasterAsset { get; } = new();
    /// <summary>
    /// Its rows build their TypeId with the same function as the items, so a cost and its item have
    /// equal keys.
    /// </summary>
    public ItemCostMasterAsset ItemCostMasterAsset { get; } = new();
    /// <summary>
    /// Teachers are in here too, marked by IsNpc. IsSameUnit answers false for heroine 0 and for a
    /// number without a row.
    /// </summary>
    public HeroineMasterAsset HeroineMasterAsset { get; } = new();
    public HeroineBondsSkillMasterAsset HeroineBondsSkillMasterAsset { get; } = new();
    /// <summary>
    /// Key joins id and level as id * 1000 + level: id 2 at level 15 is 2015. Levels must stay
    /// below 1000, or they run into the next id.
    /// </summary>
    public HeroineBondsSkillCostMasterAsset HeroineBondsSkillCostMasterAsset { get; } = new();
    public HeroineBondsLevelMasterAsset HeroineBondsLevelMasterAsset { get; } = new();
    public HeroineCostumeMasterAsset HeroineCostumeMasterAsset { get; } = new();
    public DegreeMasterAsset DegreeMasterAsset { get; } = new();
    public StepupMasterAsset StepupMasterAsset { get; } = new();
    public StepPanelMasterAsset StepPanelMasterAsset { get; } = new();
    public StepPanelEffectMasterAsset StepPanelEffectMasterAsset { get; } = new();
    public StepPanelCostMasterAsset StepPanelCostMasterAsset { get; } = new();
    public StepPanelCostItemMasterAsset StepPanelCostItemMasterAsset { get; } = new();
    public RecordingSkillMasterAsset RecordingSkillMasterAsset { get; } = new();
    public LessonSkillMasterAsset LessonSkillMasterAsset { get; } = new();
    public SkillLevelMasterAsset SkillLevelMasterAsset { get; } = new();
    public LinkBonusMasterAsset LinkBonusMasterAsset { get; } = new();
    /// <summary>
    /// A row's MaxLevel is the length of its NeedExpList, so one more entry there raises the
    /// highest level by one.
    /// </summary>
    public LinkBonusExpMasterAsset LinkBonusExpMasterAsset { get; } = new();
    public StoryMainMasterAsset StoryMainMasterAsset { get; } = new();
    public StoryCardMasterAsset StoryCardMasterAsset { get; } = new();
    public StoryLessonMasterAsset StoryLessonMasterAsset { get; } = new();
    public StoryLinkMasterAsset StoryLinkMasterAsset { get; } = new();
    public StoryEventMasterAsset StoryEventMasterAsset { get; } = new();
    public StoryStillMasterAsset StoryStillMasterAsset { get; } = new();
    public StoryEventManagerMasterAsset StoryEventManagerMasterAsset { get; } = new();
    public RecordingMasterAsset RecordingMasterAsset { get; } = new();
    public RecordingStageMasterAsset RecordingStageMasterAsset { get; } = new();
    public RecordingCastMasterAsset RecordingCastMasterAsset { get; } = new();
    public RecordingMissionMasterAsset RecordingMissionMasterAsset { get; } = new();
    /// <summary>
    /// A lesson stage finds its product through its lesson; without a row for the lesson the result
    /// is null.
    /// </summary>
    public ProductMasterAsset ProductMasterAsset { get; } = new();
    public ShowingMasterAsset ShowingMasterAsset { get; } = new();
    public ShowingCastMasterAsset ShowingCastMasterAsset { get; } = new();
    public ShowingAssetMasterAsset ShowingAssetMasterAsset { get; } = new();
    public HousingMusicMasterAsset HousingMusicMasterAsset { get; } = new();
    public HousingEquipmentMasterAsset HousingEquipmentMasterAsset { get; } = new();
    /// <summary>
    /// LessonMaster of a stage searches the list of lessons from the start at each access, so keep
    /// the result when it is needed in a loop.
    /// </summary>
    public LessonMasterAsset LessonMasterAsset { get; } = new();
    /// <summary>
    /// Key gives lesson, character and chapter their own digits: 3, 12 and 2 make 3012002.
    /// Character and chapter must stay below 1000, and since the key is an int, lessons up to 2146
    /// fit with every such pair.
    /// </summary>
    public LessonStageMasterAsset LessonStageMasterAsset { get; } = new();
    /// <summary>
    /// Which parameter holds the goal depends on the function: with parameters 4 and 30,
    /// TrainingMode and LessonSkillTrigger need 4, Piece needs 30, and Unit and Link need 1.
    /// </summary>
    public LessonMissionMasterAsset LessonMissionMasterAsset { get; } = new();
    public LessonAttributeMasterAsset LessonAttributeMasterAsset { get; } = new();
    public LessonFeverMasterAsset LessonFeverMasterAsset { get; } = new();
    public EventMasterAsset EventMasterAsset { get; } = new();
    /// <summary>
    /// Here LessonId is the number of an event, so a key can equal one among the ordinary stages;
    /// the two tables must not be merged under one key.
    /// </summary>
    public EventLessonStageMasterAsset EventLessonStageMasterAsset { get; } = new();
    public EventLessonMissionMasterAsset EventLessonMissionMasterAsset { get; } = new();
    public EventRecordingStageMasterAsset EventRecordingStageMasterAsset { get; } = new();
    public EventRecordingCastMasterAsset EventRecordingCastMasterAsset { get; } = new();
    public EventRecordingMissionMasterAsset EventRecordingMissionMasterAsset { get; } = new();
    public BroadcastScheduleMasterAsset BroadcastScheduleMasterAsset { get; } = new();
    public GradeFesRecordingStageMasterAsset GradeFesRecordingStageMasterAsset { get; } = new();
    public GradeFesRecordingCastMasterAsset GradeFesRecordingCastMasterAsset { get; } = new();
    /// <summary>
    /// The order of rows matters in tables that are drawn from: moving a row changes which one a
    /// given random number picks, and so the outcome of a lesson computed again from its seed.
    /// </summary>
    public LessonStateMasterAsset LessonStateMasterAsset { get; } = new();
    public LessonSuccessRateMasterAsset LessonSuccessRateMasterAsset { get; } = new();
    public LessonFeverGameMasterAsset LessonFeverGameMasterAsset { get; } = new();
    public LessonFeverContinueMasterAsset LessonFeverContinueMasterAsset { get; } = new();
    public LessonLinkBonusExpMasterAsset LessonLinkBonusExpMasterAsset { get; } = new();
    public LessonTalkMasterAsset LessonTalkMasterAsset { get; } = new();
    public LessonTalkNpcMasterAsset LessonTalkNpcMasterAsset { get; } = new();
    /// <summary>
    /// The weights of a row count against their own sum, not against 1000: with 50, 20, 15, 10 and
    /// 5 the sum is 100, and the cut-in has 5 chances in 100.
    /// </summary>
    public LessonProductionMasterAsset LessonProductionMasterAsset { get; } = new();
    public LessonTrainingJudgmentMasterAsset LessonTrainingJudgmentMasterAsset { get; } = new();
    public LessonFeverContinueEffectMasterAsset LessonFeverContinueEffectMasterAsset { get; } = new();
    /// <summary>
    /// A row needs at least one text other than "0", since GetStr picks among those. Giving a
    /// second text to a row that had one makes GetStr use up a random number, which shifts the
    /// later draws of the same lesson.
    /// </summary>
    public LessonLogMasterAsset LessonLogMasterAsset { get; } = new();
    /// <summary>
    /// Reasons are weighed against the sum of the four rates, so raising one makes the other three
    /// rarer.
    /// </summary>
    public LessonAbsenceLogMasterAsset LessonAbsenceLogMasterAsset { get; } = new();
    public NotificationTalkMasterAsset NotificationTalkMasterAsset { get; } = new();
    public StoryMainChapterMasterAsset StoryMainChapterMasterAsset { get; } = new();
    public BackgroundMasterAsset BackgroundMasterAsset { get; } = new();
    public MenuBackgroundMasterAsset MenuBackgroundMasterAsset { get; } = new();
    public BackgroundUnlockItemMasterAsset BackgroundUnlockItemMasterAsset { get; } = new();
    public BroadcastSystemVoiceMasterAsset BroadcastSystemVoiceMasterAsset { get; } = new();
    public BroadcastOthersLogEffectMasterAsset BroadcastOthersLogEffectMasterAsset { get; } = new();
    public RecordingVoiceMasterAsset RecordingVoieMasterAsset { get; } = new();
    public EventFesRequestRarityMasterAsset EventFesRequestRarityMasterAsset { get; } = new();
    public CyBRIOlingHeightInfoMasterAsset CyBRIOlingHeightInfoMasterAsset { get; } = new();
    public CyBRIOlingComboMasterAsset CyBRIOlingComboMasterAsset { get; } = new();
    /// <summary>
    /// A condition finds its title by dropping its last digit: 1234 belongs to title 123. That
    /// leaves room for ten conditions to a title, 0 to 9.
    /// </summary>
    public DegreeUnlockConditionMasterAsset DegreeUnlockConditionMasterAsset { get; } = new();

    public CheckinPlaceMasterAsset CheckinPlaceMasterAsset { get; } = new();

    // Only the server reads these.
    public CalendarMasterAsset CalendarMasterAsset { get; } = new();
    public EventRuleMasterAsset EventRuleMasterAsset { get; } = new();
    public EventProperMasterAsset EventProperMasterAsset { get; } = new();
    public EventPointRewardMasterAsset EventPointRewardMasterAsset { get; } = new();
    public EventPlaceRewardMasterAsset EventPlaceRewardMasterAsset { get; } = new();
    public EventBoxMasterAsset EventBoxMasterAsset { get; } = new();
    public DropMasterAsset DropMasterAsset { get; } = new();
    public LessonOrderMasterAsset LessonOrderMasterAsset { get; } = new();
    public LessonChapterMasterAsset LessonChapterMasterAsset { get; } = new();
    public RankRuleMasterAsset RankRuleMasterAsset { get; } = new();
    public RankRewardMasterAsset RankRewardMasterAsset { get; } = new();
    public MissionMasterAsset MissionMasterAsset { get; } = new();
    public MissionPartMasterAsset MissionPartMasterAsset { get; } = new();
    public CampaignMasterAsset CampaignMasterAsset { get; } = new();
    public CheckinMasterAsset CheckinMasterAsset { get; } = new();
    public BroadcastRuleMasterAsset BroadcastRuleMasterAsset { get; } = new();
    public BroadcastStampMasterAsset BroadcastStampMasterAsset { get; } = new();
    public GradeFesGradeMasterAsset GradeFesGradeMasterAsset { get; } = new();
    public EventFesRuleMasterAsset EventFesRuleMasterAsset { get; } = new();
    /// <summary>
    /// A request with Day 0 counts as free; one with another day is tied to that day of the event.
    /// </summary>
    public EventFesRequestMasterAsset EventFesRequestMasterAsset { get; } = new();
    public EventFesBorderMasterAsset EventFesBorderMasterAsset { get; } = new();
    public EventFesLevelMasterAsset EventFesLevelMasterAsset { get; } = new();
    public EventFesMissionRewardMasterAsset EventFesMissionRewardMasterAsset { get; } = new();
    public CounterMasterAsset CounterMasterAsset { get; } = new();
    public WareMasterAsset WareMasterAsset { get; } = new();
    public BundleMasterAsset BundleMasterAsset { get; } = new();
    public RackMasterAsset RackMasterAsset { get; } = new();
    public BoxItemMasterAsset BoxItemMasterAsset { get; } = new();
    public GachaMasterAsset GachaMasterAsset { get; } = new();
    public GachaOfferMasterAsset GachaOfferMasterAsset { get; } = new();
    public GachaStampMasterAsset GachaStampMasterAsset { get; } = new();
    public GachaPanelMasterAsset GachaPanelMasterAsset { get; } = new();
    public GachaPanelChanceMasterAsset GachaPanelChanceMasterAsset { get; } = new();
    public LoginGiftMasterAsset LoginGiftMasterAsset { get; } = new();
    public LoginTreatMasterAsset LoginTreatMasterAsset { get; } = new();
    public LoginRuleMasterAsset LoginRuleMasterAsset { get; } = new();
    public GreetingMasterAsset GreetingMasterAsset { get; } = new();
    public StartGiftMasterAsset StartGiftMasterAsset { get; } = new();
    public StoryRuleMasterAsset StoryRuleMasterAsset { get; } = new();
    public CardGiftMasterAsset CardGiftMasterAsset { get; } = new();
    public TrainingRuleMasterAsset TrainingRuleMasterAsset { get; } = new();
    public BondsRuleMasterAsset BondsRuleMasterAsset { get; } = new();
    public BondsRewardMasterAsset BondsRewardMasterAsset { get; } = new();
    public MachineLevelMasterAsset MachineLevelMasterAsset { get; } = new();
    public RecordingLevelMasterAsset RecordingLevelMasterAsset { get; } = new();
    public GuestRuleMasterAsset GuestRuleMasterAsset { get; } = new();

    /// <summary>
    /// Fills this object from the packed bytes. The calls on the reader must come in the order in
    /// which the values were packed, because none of them says where to read.
    /// </summary>
    protected override void Read(byte[] packed)
    {
        var from = new MasterReader(packed);
        // The cast does not check the number, so an unknown one becomes an undefined value here
        // instead of an error.
        Environment = (MasterAssetEnvironment)from.Int();
        UpdateTime = from.Text();
        // Must come last: only after the number and the text does the reader stand at the first
        // table.
        ReadTables(from);
    }
}
