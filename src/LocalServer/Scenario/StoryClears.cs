using BRIO;

namespace LocalServer;

internal sealed class StoryMainClear() : StoryClear("story/main_clear", 302801, "part_id", "chapter_id", "story_id")
{
    protected override (string, Common.ItemData[])? Find(Call call, int[] ids) =>
        Array.Find(call.World.Master.StoryMainMasterAsset.ModelList, row => row.Id == ids[0] && row.ChapterId == ids[1] && row.ScenarioId == ids[2]) is { } row
            && row.UnlockRank <= call.Account.Get<Standing>().rank ? Usual(row.Title) : null;

    public override Api.StoryMainClear.Answer Answer(Call call)
    {
        var (rewards, presents) = Read(call);
        return new() { get_reward_list = rewards, present_count = presents };
    }
}

internal sealed class StoryCardClear() : StoryClear("story/card_clear", 302802, "heroine_id", "story_id")
{
    /// <summary>Her card must know the player well enough.</summary>
    protected override (string, Common.ItemData[])? Find(Call call, int[] ids)
    {
        var master = call.World.Master;
        if (Array.Find(master.StoryCardMasterAsset.ModelList, row => row.Id == ids[0] && row.ScenarioId == ids[1]) is not { } row
            || Array.Find(master.CardMasterAsset.ModelList, card => card.Id == row.CardMasterId) is not { } card
            || Array.Find(master.CardRarityMasterAsset.ModelList, rarity => rarity.Id == (int)card.Rarity) is not { } rarity
            || !call.Account.Get<CardBox>().cards.Exists(own => own.master_id == card.Id && own.intimacy >= row.Friendship * rarity.NextFavorPoint))
            return null;
        Common.ItemData[] all =
        [
            Some(row.RewardItemType, row.RewardItemId, row.RewardItemQuantity), Some(ItemType.PortalGift, row.RewardBondsItemId, row.RewardBondsItemQuantity),
            Some(ItemType.Costume, row.RewardCostumeId, 1),
        ];
        return (row.Title, Array.FindAll(all, static item => item.id > 0 && item.quantity > 0));
    }

    public override Api.StoryCardClear.Answer Answer(Call call)
    {
        var (rewards, presents) = Read(call);
        return new() { get_reward_list = rewards, present_count = presents };
    }
}

internal sealed class StoryLessonClear() : StoryClear("story/lesson_clear", 302803, "heroine_id", "story_id")
{
    protected override (string, Common.ItemData[])? Find(Call call, int[] ids) =>
        Usual(Array.Find(call.World.Master.StoryLessonMasterAsset.ModelList, row => row.HeroineId == ids[0] && row.Id == ids[1])?.Title);

    public override Api.StoryLessonClear.Answer Answer(Call call)
    {
        var (rewards, presents) = Read(call);
        return new() { get_reward_list = rewards, present_count = presents };
    }
}

internal sealed class StoryLinkClear() : StoryClear("story/link_clear", 302804, "link_skill_id", "story_id")
{
    protected override (string, Common.ItemData[])? Find(Call call, int[] ids) =>
        Usual(Array.Find(call.World.Master.StoryLinkMasterAsset.ModelList, row => row.LinkBonusId == ids[0] && row.ScenarioId == ids[1])?.Title);

    public override Api.StoryLinkClear.Answer Answer(Call call)
    {
        var (rewards, presents) = Read(call);
        return new() { get_reward_list = rewards, present_count = presents };
    }
}

internal sealed class StoryEventClear() : StoryClear("story/event_clear", 302805, "event_id", "story_id")
{
    protected override (string, Common.ItemData[])? Find(Call call, int[] ids) =>
        Usual(Array.Find(call.World.Master.StoryEventMasterAsset.ModelList, row => row.Id == ids[0] && row.ScenarioId == ids[1])?.Title);

    public override Api.StoryEventClear.Answer Answer(Call call)
    {
        var (rewards, presents) = Read(call);
        return new() { get_reward_list = rewards, present_count = presents };
    }
}
