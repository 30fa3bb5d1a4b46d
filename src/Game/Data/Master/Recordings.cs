using BRIO.Menu.Recording;

namespace BRIO;

public enum LevelType { None, Beginner, Standard, Expert, Special }

/// <summary>The price and the rewards of recordings of a level.</summary>
/// <param name="Coins">The worst recording brings them once, and once more for each chapter up to its own; the best brings three times as many.</param>
/// <param name="Gems">For the first one of rank S.</param>
/// <param name="Finds">The items of which chance picks one for each rank.</param>
public sealed partial record RecordingLevelMasterModel(LevelType Level, int Stamina, int Coins, int Gems, RewardMasterModel[] Finds);

/// <summary>The friend points for a guest: for one whom the player follows, and for any other.</summary>
public sealed partial record GuestRuleMasterModel(int FollowedPoints, int OtherPoints);

public enum EventRecordingType { Invalid, Normal, Add }

public sealed partial record RecordingMasterModel(int Id, int ProductId, int DisplayOrder);

/// <summary>A level of a chapter to record.</summary>
public sealed partial record RecordingStageMasterModel(
    RecordingType RecordingType,
    int Id, // of the recording, the event, or the stage itself in the grade festival
    int GradeFesProductId, int ChapterId, LevelType Level, EventRecordingType StageEventType,
    string SubName, AttributeType AttributeType, int RecommendPoint,
    AttributeType[] TurnAttributeTypes, int CastGroupId, int SubDraw, int[] BorderPoints)
{
    public int RecordingId => RecordingType == RecordingType.Normal ? Id : 0;
    public int EventId => RecordingType == RecordingType.Event ? Id : 0;
    public int ProductId => RecordingType == RecordingType.GradeFes ? GradeFesProductId : 0;
    public EventRecordingType EventRecordingType => RecordingType == RecordingType.Event ? StageEventType : EventRecordingType.Invalid;

    public static int Key(int recordingId, int chapterId, int level) => recordingId * 1000 + chapterId * 10 + level;
    public static int KeyEvent(int eventId, int chapterId, int level, int type) => eventId * 10000 + chapterId * 100 + level * 10 + type;

    public string GetLevelString() => GetLevelString((int)Level);

    public static string GetLevelString(int levelType) => (LevelType)levelType switch
    {
        LevelType.Beginner => "BEGINNER",
        LevelType.Standard => "STANDARD",
        LevelType.Expert => "EXPERT",
        LevelType.Special => "SPECIAL",
        _ => "",
    };
}

/// <summary>A role of a stage.</summary>
public sealed partial record RecordingCastMasterModel(
    int Id, int CastGroupId, int CastType,
    int MovieCastId, // the character of the anime
    int[] ProperIds); // the aptitudes that it asks for

/// <summary>A mission of a recording's stage, and its reward.</summary>
public sealed partial record RecordingMissionMasterModel(
    int Id, int ShowingId, int ChapterId, int DefficultyLevel, int MissionId, string Name,
    ItemType RewardItemType, int RewardItemId, int RewardItemQuantity, string Description);

/// <summary>The line that a character speaks in a turn.</summary>
public sealed partial record RecordingVoiceMasterModel(
    int CharaId, int Turn,
    int VoiceId, // 0 for none
    int StartTime, int PlayMilliseconds) // from where, and how long; 0 to the end
{
    public int Key => CreateKey(CharaId, Turn);
    public float PlayTime => PlayMilliseconds / 1000f;
    public bool IsNeedStop => PlayMilliseconds != 0;

    public static int CreateKey(int castId, int turn) => turn | castId << 16;
}

/// <summary>How a request of the grade festival looks from an effect on.</summary>
public sealed partial record EventFesRequestRarityMasterModel(int Id, int AssetBg, int Threshold);
