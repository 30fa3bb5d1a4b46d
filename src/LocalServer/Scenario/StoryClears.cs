/*
 * Handles the commands sent when a player has finished a story, one class for each kind of story.
 * The base class StoryClear does the shared work in Read. A class here supplies the path, two
 * result codes and the names of the request's ids; From picks the open stories of its kind, and Is
 * finds the one that was asked for. Answer then copies the rewards and the present count from Read
 * into the reply type of its command.
 */
using BRIO;
using static Quill.Network.NetworkResultCode;

namespace LocalServer;

internal sealed class StoryMainClear()
    : StoryClear<StoryMainMasterModel>("story/main_clear", StoryMainReceivingEnd, StoryMainNotReleased, "part_id", "chapter_id", "story_id")
{
    protected override StoryMainMasterModel[] From(OpenStories open) => open.Main;
    /// <summary>
    /// All three numbers must agree, in the order of the names given to the base constructor:
    /// ids[0] is the part, ids[1] the chapter, ids[2] the story.
    /// </summary>
    protected override bool Is(Call call, StoryMainMasterModel story, int[] ids) => (story.Id, story.ChapterId, story.ScenarioId) == (ids[0], ids[1], ids[2]);

    public override Api.StoryMainClear.Answer Answer(Call call)
    {
        var (rewards, presents) = Read(call);
        var last = call.World.Master.StoryMainMasterAsset.ModelList[^1];
        // Asked after Read, so that what Read notes in the book already counts. Only the last row
        // of the master list matters here, and that list must not be empty.
        if (call.Account.Get<StoryBook>().HasRead(last.Address))
            call.Account.Get<Standing>().unlocked.is_unlock_credit = true;
        return new() { get_reward_list = rewards, present_count = presents };
    }
}

internal sealed class StoryCardClear()
    : StoryClear<StoryCardMasterModel>("story/card_clear", StoryCardReceivingEnd, StoryCardNotReleased, "heroine_id", "story_id")
{
    protected override StoryCardMasterModel[] From(OpenStories open) => open.Cards;
    protected override bool Is(Call call, StoryCardMasterModel story, int[] ids) => story.Id == ids[0] && story.ScenarioId == ids[1];

    /// <summary>
    /// A card story can carry three rewards. A costume has the fixed quantity 1, so its id alone
    /// decides whether it stays.
    /// </summary>
    protected override Common.ItemData[] Rewards(StoryCardMasterModel story, MasterAssets master)
    {
        Common.ItemData[] all =
        [
            Some(story.RewardItemType, story.RewardItemId, story.RewardItemQuantity),
            Some(ItemType.PortalGift, story.RewardBondsItemId, story.RewardBondsItemQuantity),
            Some(ItemType.Costume, story.RewardCostumeId, 1),
        ];
        // Drops unused slots: with item 5 × 3, bonds item 0 and costume 12, only the first and the
        // third remain.
        return Array.FindAll(all, static item => item.id > 0 && item.quantity > 0);
    }

    public override Api.StoryCardClear.Answer Answer(Call call)
    {
        var (rewards, presents) = Read(call);
        return new() { get_reward_list = rewards, present_count = presents };
    }
}

internal sealed class StoryLessonClear()
    : StoryClear<StoryLessonMasterModel>("story/lesson_clear", StoryLessonReceivingEnd, StoryLessonNotReleased, "heroine_id", "story_id")
{
    protected override StoryLessonMasterModel[] From(OpenStories open) => open.Lessons;
    /// <summary>
    /// Here the heroine is in HeroineId and the story in Id, while card stories use Id and
    /// ScenarioId for these.
    /// </summary>
    protected override bool Is(Call call, StoryLessonMasterModel story, int[] ids) => story.HeroineId == ids[0] && story.Id == ids[1];

    public override Api.StoryLessonClear.Answer Answer(Call call)
    {
        var (rewards, presents) = Read(call);
        return new() { get_reward_list = rewards, present_count = presents };
    }
}

internal sealed class StoryLinkClear()
    : StoryClear<StoryLinkMasterModel>("story/link_clear", StoryVoiceReceivingEnd, StoryVoiceNotReleased, "link_skill_id", "story_id")
{
    protected override StoryLinkMasterModel[] From(OpenStories open) => open.Links;
    protected override bool Is(Call call, StoryLinkMasterModel story, int[] ids) => story.LinkBonusId == ids[0] && story.ScenarioId == ids[1];

    public override Api.StoryLinkClear.Answer Answer(Call call)
    {
        var (rewards, presents) = Read(call);
        return new() { get_reward_list = rewards, present_count = presents };
    }
}

/// <summary>A story of an event was read, or an evening of live shows heard again.</summary>
internal sealed class StoryEventClear()
    : StoryClear<IStoryMaster>("story/event_clear", StoryEventReceivingEnd, StoryEventNotReleased, "event_id", "story_id")
{
    protected override IStoryMaster[] From(OpenStories open) => [.. open.Events, .. open.Broadcasts];

    /// <summary>
    /// The type of the row decides how ids[0] is read. For a broadcast it must first go through
    /// Archive.EventOf to become comparable with the row's Id.
    /// </summary>
    protected override bool Is(Call call, IStoryMaster story, int[] ids) => story switch
    {
        StoryEventMasterModel read => read.Id == ids[0] && read.ScenarioId == ids[1],
        BroadcastScheduleMasterModel heard => heard.Id == Archive.EventOf(call.World, ids[0]) && heard.StoryId == ids[1],
        _ => false,
    };

    public override Api.StoryEventClear.Answer Answer(Call call)
    {
        var (rewards, presents) = Read(call);
        return new() { get_reward_list = rewards, present_count = presents };
    }
}
