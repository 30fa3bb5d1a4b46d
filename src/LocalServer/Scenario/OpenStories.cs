/*
 * Works out from the account and the master tables which stories are open at the moment of the
 * call. Nothing is stored here: Of builds a snapshot, which Library uses to mark stories as
 * unlocked and StoryClear uses to refuse closed ones. Since compares two such snapshots, so the
 * earlier one must be taken before the account changes.
 */
using BRIO;

namespace LocalServer;

/// <summary>The stories that a player may read, as far as rank, cards, lessons, links, events and keys have brought them.</summary>
internal sealed record OpenStories(
    StoryMainMasterModel[] Main, StoryCardMasterModel[] Cards, StoryLessonMasterModel[] Lessons, StoryLinkMasterModel[] Links, StoryEventMasterModel[] Events,
    BroadcastScheduleMasterModel[] Broadcasts)
{
    public static OpenStories Of(Call call)
    {
        var (account, master) = (call.Account, call.World.Master);
        var (rank, box, book) = (account.Get<Standing>().rank, account.Get<CardBox>(), account.Get<StoryBook>());
        // Stories that have been announced or read stay open, whatever the tables ask for by now.
        var opened = book.opened.Concat(book.announced).Concat(book.read.Select(static entry => entry.story)).ToHashSet();
        // A player may hold several cards with the same master_id; the highest friendship among
        // them counts.
        var friendships = box.cards.GroupBy(static card => card.master_id)
            .ToDictionary(static same => same.Key, same => same.Max(card => Friendship(card, master)));
        // Builds story ids from finished stages: lesson 2, character 3, chapter 4 gives 20304.
        // Character and chapter must stay below 100, or different stages could share a number. A
        // chapter the player hasn't begun yields null, which fails the comparison.
        var learned = master.LessonStageMasterAsset.ModelList
            .Where(stage => account.Get<LessonBook>().chapters.Find(chapter => chapter.Is(stage))?.progress >= stage.ClearProgress)
            .Select(static stage => 10000 * stage.LessonId + 100 * stage.CharacterId + stage.ChapterId).ToHashSet();
        var links = box.link_bonuses.Where(static link => link.level > 0).Select(static link => link.id).ToHashSet();
        var events = call.World.Events.Select(static round => round.Id).ToHashSet();
        // Event stories match the Id of the manager row, not the event's own id, so the running
        // events are translated first.
        var held = master.StoryEventManagerMasterAsset.ModelList.Where(stories => events.Contains(stories.EventId))
            .Select(static stories => stories.Id).ToHashSet();
        return new(
            Array.FindAll(master.StoryMainMasterAsset.ModelList, story => story.UnlockRank <= rank || IsOpened(story)),
            Array.FindAll(master.StoryCardMasterAsset.ModelList, story => IsFriend(story) || IsOpened(story)),
            Array.FindAll(master.StoryLessonMasterAsset.ModelList, story => learned.Contains(story.Id) || IsOpened(story)),
            Array.FindAll(master.StoryLinkMasterAsset.ModelList, story => links.Contains(story.LinkBonusId) || IsOpened(story)),
            // Whoever is here while an event is on takes part in it.
            Array.FindAll(master.StoryEventMasterAsset.ModelList, story => story.UnlockPoint == 0 && held.Contains(story.Id) || IsOpened(story)),
            Array.FindAll(master.BroadcastScheduleMasterAsset.ModelList, IsOpened));

        // The default of -1 keeps a story closed for a card the player doesn't own, even if it
        // asks for friendship 0.
        bool IsFriend(StoryCardMasterModel story) => friendships.GetValueOrDefault(story.CardMasterId, -1) >= story.Friendship;
        bool IsOpened(IStoryMaster story) => opened.Contains(story.Address.AssetPath);
    }

    /// <summary>The stories that the player could not read before, as far as they are written.</summary>
    public OpenStories Since(OpenStories before, World world)
    {
        return new(
            New(Main, before.Main), New(Cards, before.Cards), New(Lessons, before.Lessons), New(Links, before.Links), New(Events, before.Events),
            New(Broadcasts, before.Broadcasts));

        // Of also lists open stories whose content is absent; they are dropped here.
        TRow[] New<TRow>(TRow[] now, TRow[] before) where TRow : IStoryMaster =>
            [.. now.Except(before).Where(story => Content.Has(world, story.Address.AssetPath))];
    }

    private static int Friendship(Common.CardData card, MasterAssets master)
    {
        var row = master.Card(card.master_id);
        var rarity = master.Rarity(row.Rarity);
        // Whole steps only: intimacy 250 with 100 points a step gives 2. A step of 0 gives
        // friendship 0 instead of a division by zero.
        return rarity.NextFavorPoint == 0 ? 0 : card.intimacy / rarity.NextFavorPoint;
    }
}
