using BRIO.Menu.Scenario;

namespace BRIO;

// Live shows and the mini-game.

/// <summary>The live show of an evening.</summary>
public sealed partial record BroadcastScheduleMasterModel(
    int Id, // the event
    int StoryId, string Title,
    int Day, int Hour, // from the event's beginning, when it goes on air
    int Hours, // how long it stays there
    int PartCount, int[] HeroineIds,
    int Duration) : IStoryMaster // in seconds
{
    /// <summary>Of its first part, under which it is kept among the stories.</summary>
    public ScenarioAddress Address => new(ScenarioType.Broadcast, 1, Id, StoryId);

    public static int Key(int id, int storyId) => id * 100 + storyId;
}

/// <summary>How likes count in live shows. Only the server reads it, and tells it to clients.</summary>
/// <param name="Combo">The likes that are a combo.</param>
/// <param name="ComboTime">The milliseconds in which the next like has to come.</param>
/// <param name="SmallReaction">The points at which a heroine reacts, as for the others.</param>
/// <param name="Stamps">For the first visit to an event, like the tickets.</param>
/// <param name="LoopPoints">After the last reward for likes, as many bring another, again and again.</param>
public sealed partial record BroadcastRuleMasterModel(
    int Combo, int ComboTime, int SmallReaction, int MediumReaction, int LargeReaction,
    RewardMasterModel Stamps, RewardMasterModel Tickets, int LoopPoints, RewardMasterModel LoopReward);

/// <summary>Something to throw at a live show. Only the server reads it.</summary>
/// <param name="Id">The number of the item, or <see cref="OfHeroine"/> for those with heroines on them.</param>
/// <param name="Lent">By each evening, beside what the player owns.</param>
/// <param name="ComboPoints">In place of the usual points, for the last like of a combo.</param>
public sealed partial record BroadcastStampMasterModel(int Id, int Lent, int Points, int ComboPoints)
{
    /// <summary>A heroine's stamp has her number and this much more.</summary>
    public const int OfHeroine = 100;

    public bool IsOfHeroine => Id == OfHeroine;
}

/// <summary>How a heroine reacts to the likes of the audience.</summary>
public sealed partial record BroadcastSystemVoiceMasterModel(
    int Id, int HeroineId, int VoiceId, BroadcastSystemVoiceMasterModel.ReactionType Reaction,
    int MotionId, int FacialId, bool CloseEye, float LipSpeed, float MouthScale)
{
    public enum ReactionType { Small = 1, Medium, Large }
}

/// <summary>How others' likes are shown from a number on.</summary>
public sealed partial record BroadcastOthersLogEffectMasterModel(int Id, BroadcastOthersLogEffectMasterModel.EffectType Effect, int Threshold)
{
    public enum EffectType { Normal = 1, High, VeryHigh }
}

/// <summary>The score in per cent from a combo on.</summary>
public sealed partial record CyBRIOlingComboMasterModel(int Id, int Combo, int ScoreRate);

/// <summary>Words about a jump, from a height on.</summary>
public sealed partial record CyBRIOlingHeightInfoMasterModel(int Id, int Height, string Description1, string Description2, string Description3)
{
    public List<string> DescriptionList => field ??= [.. new[] { Description1, Description2, Description3 }.Where(static text => text != "")];

    /// <summary>Any of the texts, without a draw from the game's generators.</summary>
    public string? RandomDescription =>
        DescriptionList.Count == 0 ? null : DescriptionList[new SeededRandom((int)Run.Clock.Frame).Range(0, DescriptionList.Count)];
}
