/*
 * Compares the master tables of stories with what an account has reached, and keeps the rows that
 * are open. Of builds the four lists afresh on each call, and Since takes an earlier result away
 * from a later one by Except. To learn what a change has opened, call Of before and after it and
 * compare the two.
 */
using BRIO;

namespace LocalServer;

/// <summary>The stories that a player may read, as far as rank, cards, lessons and links have brought them.</summary>
internal sealed record OpenStories(StoryMainMasterModel[] Main, StoryCardMasterModel[] Cards, StoryLessonMasterModel[] Lessons, StoryLinkMasterModel[] Links)
{
    public static OpenStories Of(Call call)
    {
        var (account, master) = (call.Account, call.World.Master);
        var (rank, box) = (account.Get<Standing>().rank, account.Get<CardBox>());
        // Several copies of a card count as one, by the copy with the highest friendship.
        var friendships = box.cards.GroupBy(static card => card.master_id).ToDictionary(static same => same.Key, same => same.Max(card => Friendship(card, master)));
        // Lesson 12 with character 3 and chapter 4 gives story 120304. A chapter not in the book
        // has null progress, which fails the comparison even if ClearProgress is 0.
        var learned = master.LessonStageMasterAsset.ModelList
            .Where(stage => account.Get<LessonBook>().chapters.Find(chapter => chapter.Is(stage))?.progress >= stage.ClearProgress)
            .Select(static stage => 10000 * stage.LessonId + 100 * stage.CharacterId + stage.ChapterId).ToHashSet();
        var links = box.link_bonuses.Where(static link => link.level > 0).Select(static link => link.id).ToHashSet();
        // A card that is not owned counts as -1, so its stories stay shut even where they ask for
        // friendship 0.
        return new(
            Array.FindAll(master.StoryMainMasterAsset.ModelList, story => story.UnlockRank <= rank),
            Array.FindAll(master.StoryCardMasterAsset.ModelList, story => friendships.GetValueOrDefault(story.CardMasterId, -1) >= story.Friendship),
            Array.FindAll(master.StoryLessonMasterAsset.ModelList, story => learned.Contains(story.Id)),
            Array.FindAll(master.StoryLinkMasterAsset.ModelList, story => links.Contains(story.LinkBonusId)));
    }

    /// <summary>Those that the player could not read before.</summary>
    public OpenStories Since(OpenStories before) =>
        new([.. Main.Except(before.Main)], [.. Cards.Except(before.Cards)], [.. Lessons.Except(before.Lessons)], [.. Links.Except(before.Links)]);

    /// <summary>
    /// Whole steps of intimacy: 250 points at 100 a step make 2. A step of 0 gives 0 instead of a
    /// division by zero.
    /// </summary>
    private static int Friendship(Common.CardData card, MasterAssets master)
    {
        var row = Array.Find(master.CardMasterAsset.ModelList, row => row.Id == card.master_id)!;
        var rarity = Array.Find(master.CardRarityMasterAsset.ModelList, rarity => rarity.Id == row.Rarity)!;
        return rarity.NextFavorPoint == 0 ? 0 : card.intimacy / rarity.NextFavorPoint;
    }
}
