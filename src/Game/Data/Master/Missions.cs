using BRIO.Menu.Mission;

namespace BRIO;

/// <summary>Deeds of players that missions count; the last two only in the event itself. Accounts know them by their numbers.</summary>
public enum Deed
{
    Come, TakePresent, Recover, OpenBox, ChangeCompany, Dress, Move, ChooseCards, UnlockPlace, ReadManual, FinishDaily, EditDeck, Train, Give, Learn, Record,
    LearnForEvent, RecordForEvent, Listen, Collect, Improve, Watch, Cast,
}

/// <summary>A mission, and its reward.</summary>
/// <param name="Id">The number of the mission, whose first digit names the kind.</param>
/// <param name="EventId">The event that it belongs to, or 0.</param>
/// <param name="Part">The part of the first steps that the mission is in, or 0.</param>
/// <param name="Title">The player title that comes with the reward, or 0.</param>
/// <param name="Link">Where it can be done, if a link leads there.</param>
public sealed partial record MissionMasterModel(
    int Id, int EventId, int Part, Deed Deed, int Times, string Name, string Description, RewardMasterModel Reward, int Title, MissionLinkMasterModel Link)
{
    public MissionType Kind => (MissionType)(Id / 10_000);

    /// <summary>The one that has to be rewarded before: what is there for good comes in steps.</summary>
    public int After => Kind == MissionType.Total && Id % 100 > 1 ? Id - 1 : 0;
}

public sealed partial record MissionLinkMasterModel(LinkType Type, string Location);

/// <summary>The reward for all of the first steps of a part.</summary>
public sealed partial record MissionPartMasterModel(int Id, RewardMasterModel Reward);
