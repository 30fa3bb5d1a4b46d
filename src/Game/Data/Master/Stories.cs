using BRIO.Menu.Scenario;

namespace BRIO;

/// <summary>A story of any kind.</summary>
public interface IStoryMaster
{
    string Title { get; }

    /// <summary>The address of the story's script.</summary>
    ScenarioAddress Address { get; }
}

/// <summary>An episode of the main story.</summary>
public sealed partial record StoryMainMasterModel(
    int Id, // the part
    int ChapterId, int ScenarioId, string Title, int UnlockRank) : IStoryMaster
{
    public ScenarioAddress Address => new(ScenarioType.Main, Id, ChapterId, ScenarioId);

    public static int Key(int id, int chapterId, int scenarioId) => id * 10000 + chapterId * 100 + scenarioId;
}

public sealed partial record StoryMainChapterMasterModel(
    int Id, // the part
    int ChapterId, string Title)
{
    public static int Key(int id, int chapterId) => id * 100 + chapterId;
}

/// <summary>A story of a card, and what reading it first brings.</summary>
public sealed partial record StoryCardMasterModel(
    int Id, // the heroine
    int ScenarioId, int CardMasterId,
    int Friendship, // the card's intimacy rank that opens it
    string Title, ItemType RewardItemType, int RewardItemId, int RewardItemQuantity,
    int RewardBondsItemId, int RewardBondsItemQuantity, int RewardCostumeId, bool IsVoice) : IStoryMaster
{
    public ScenarioAddress Address => new(ScenarioType.Card, 0, Id, ScenarioId, CardMasterId, Friendship);

    public ItemModel Reward => new(RewardItemType, RewardItemId, RewardItemQuantity);
    public ItemModel BondsReward => new(ItemType.PortalGift, RewardBondsItemId, RewardBondsItemQuantity);

    public string GetCardName()
    {
        var card = MasterModelManager.Instance.GetCard(CardMasterId)!;
        var heroine = MasterModelManager.Instance.GetHeroine(card.HeroineId)!;
        return card.HasAlias ? card.Alias + heroine.FullName : heroine.FullName;
    }

    public static int Key(int id, int scenarioId) => id * 10000 + scenarioId;
}

public sealed partial record StoryLessonMasterModel(
    int Id, // the content, a number of two digits, and the story's number of two digits
    int HeroineId, string Title, bool IsVoice) : IStoryMaster
{
    public ScenarioAddress Address => new(ScenarioType.LessonTalk, 0, HeroineId, Id);

    public HeroineMasterModel? HeroineMaster => MasterModelManager.Instance.GetHeroine(HeroineId);

    /// <summary>The work that was rehearsed.</summary>
    public int ProductId => Id / 10000;

    /// <summary>The chapter that opens it.</summary>
    public int LessonChapterId => Id % 100;
}

public sealed partial record StoryLinkMasterModel(int LinkBonusId, int ScenarioId, string Title) : IStoryMaster
{
    public ScenarioAddress Address => new(ScenarioType.LinkSkill, 0, LinkBonusId, ScenarioId);

    public static int Key(int linkBonusId, int scenarioId) => linkBonusId * 10000 + scenarioId;
}

public sealed partial record StoryEventMasterModel(
    int Id, // the event
    int Type, // only those of type 1 can be voiced
    int ScenarioId, string Title, int UnlockPoint, bool IsVoice) : IStoryMaster
{
    public ScenarioAddress Address => new(ScenarioType.Event, 0, Id, ScenarioId);

    public static int Key(int id, int scenarioId) => id * 100 + scenarioId;
}

/// <summary>The stories of an event under the number by which scenarios are loaded.</summary>
public sealed partial record StoryEventManagerMasterModel(int Id, int EventId);

/// <summary>A picture of the album.</summary>
public sealed partial record StoryStillMasterModel(
    int Id, string Title,
    string Story); // whose script shows it

/// <summary>An anime in the theatre.</summary>
public sealed partial record ShowingMasterModel(int Id, string Name, string Description, string Outline);

/// <summary>A character of an anime.</summary>
public sealed partial record ShowingCastMasterModel(
    int Id, int ShowingId, string CastName, string CastShortName, string JobName,
    int HeroineId, // the heroine who voices the character at first
    string Description)
{
    public HeroineMasterModel? OriginalHeroine => MasterModelManager.Instance.GetHeroine(HeroineId);
}

/// <summary>Another heroine who can voice a character.</summary>
public sealed partial record ShowingAssetMasterModel(int ShowingId, int CastId, int HeroineId, int VoiceId, int SampleVoiceId, int ImageId)
{
    public static int Key(int showingId, int castId, int heroineId) => showingId * 100000 + castId * 100 + heroineId;
}

/// <summary>The rewards for reading or watching something the first time.</summary>
/// <param name="Gems">For a story that has no rewards of its own.</param>
/// <param name="FilmTickets">Sheets to cast with, for each chapter in the theatre.</param>
/// <param name="FilmGems">For the whole film.</param>
public sealed partial record StoryRuleMasterModel(int Gems, int FilmTickets, int FilmGems);
