/*
 * Answers the portal's main screen, the details of one heroine, and the choice of the room where
 * she receives the player. The two that show things read bonds through Bonds.Find, which hands out
 * a blank heart without keeping it; only the change of room uses Open, which adds the heart to the
 * saved list. The item that resets skills is known here alone, so the skill reset goes through
 * Portal.Reset to pay.
 */
using BRIO;

namespace LocalServer;

/// <summary>All heroines at once: who has something new, and what the player can bring them.</summary>
internal sealed class Portal() : Handler("portal")
{
    private const int SkillReset = 3; // among the usable items

    /// <summary>
    /// Showing that a heroine has new lines does not mark them as heard. That happens when her
    /// voice list is asked for, so the sign stays until then.
    /// </summary>
    public override Api.Portal.Answer Answer(Call call)
    {
        var (purse, bonds) = (call.Account.Get<Purse>(), call.Account.Get<Bonds>());
        var dressed = call.Account.Get<Wardrobe>().NewFor(call.World);
        return new()
        {
            heroine_list = [.. call.Account.Get<Standing>().heroines.Select(heroine => new Api.Portal.Answer.HeroineData
            {
                heroine_id = heroine.id, has_new_costume = dressed.Contains(heroine.id),
                has_new_voice = call.World.HomeLines.NewFor(heroine, bonds.Find(heroine.id)).Any(),
            })],
            has_new_background = call.Account.Get<Places>().HasNew(purse),
            skill_reset_item = purse.Find(ItemType.Usable, SkillReset),
            gift_item_list = [.. purse.items.Where(static item => (ItemType)item.type == ItemType.PortalGift)],
            favorite_master_list = BondsRules.Likes,
        };
    }

    /// <summary>Takes the bonds skills back for one item.</summary>
    public static Common.ItemData Reset(Purse purse) => purse.Take(ItemType.Usable, SkillReset, 1);
}

internal sealed class PortalHeroineInfo() : Handler<Api.PortalHeroineInfo.RequestBody>("portal/heroine_info")
{
    protected override Api.PortalHeroineInfo.Answer Answer(Call call, Api.PortalHeroineInfo.RequestBody asked)
    {
        var (heroine, master) = (Bonds.Heroine(call, asked.heroine_id), call.World.Master);
        var heart = call.Account.Get<Bonds>().Find(heroine.id);
        // The first row of the level table is skipped, since rewards are for levels gained and she
        // starts on the first. The ranking's bounds are months written like 202604, the same form
        // in which PortalRanking is asked for one.
        return new()
        {
            bonds = new()
            {
                level = heroine.bonds_level, total_exp = heroine.bonds_exp, total_bonds_point = heart.Points,
                skill_point = BondsRules.SkillPoints(heroine, master),
                bonds_reward_list = [.. master.HeroineBondsLevelMasterAsset.ModelList.Skip(1)
                    .Select(row => new Api.CommonPortal.BondsRewardData { achieve_level = row.Level, item = BondsRules.RewardOf(row.Level, master) })],
                ranking_begin_at = BondsRules.FirstRanking, ranking_end_at = BondsRules.LastRanking(call.World),
            },
            background_detail = Places.RoomOf(heroine.id, heart.place),
            history = History(call, heroine.id),
            costume_id = call.Account.Get<Wardrobe>().WornBy(heroine.id),
            gift = new() { favorite_point_rate = master.BondsRule().FavoriteRate },
        };
    }

    /// <summary>
    /// Gathers what the player has done with one heroine: lessons, recordings, stories and cards.
    /// It changes nothing.
    /// </summary>
    private static Api.PortalHeroineInfo.Answer.HistoryData History(Call call, int heroine)
    {
        var (master, owned) = (call.World.Master, call.Account.Get<CardBox>().cards);
        // Pairs every card of the heroine in the master table with the player's own, or with null
        // where there is none. The length is thus the number there is to collect, and the pairs
        // with an Own are those collected.
        var cards = Array.ConvertAll(Array.FindAll(master.CardMasterAsset.ModelList, row => row.HeroineId == heroine), row =>
            (Row: row, Own: owned.Find(card => card.master_id == row.Id)));
        var library = new Library(call);
        // Besides the lessons counted in the heart, full runs are worked out from chapter progress
        // by whole division: 25 steps in a stage of length 10 count as 2. A chapter whose stage is
        // not found adds 0.
        var heart = call.Account.Get<Bonds>().Find(heroine);
        // Older worlds have counted nothing but how far her own chapters are.
        var learned = call.Account.Get<LessonBook>().chapters.Where(chapter => chapter.heroine_id == heroine)
            .Sum(chapter => LessonPlay.Find(master, chapter.lesson_id, heroine, chapter.chapter_no) is { } stage ? chapter.progress / stage.Length : 0);
        // Both browsing numbers come from this one array, so the stories read can't be more than
        // the maximum.
        CommonStory.StoryData[] stories =
        [
            .. library.Cards.Where(story => story.Row.Id == heroine).Select(static story => story.Story),
            .. library.Lessons.Where(story => story.Row.HeroineId == heroine).Select(static story => story.Story),
        ];
        // The larger lesson count is taken, not the sum, because the same lesson may be in both: 3
        // counted and 5 worked out show 5.
        return new()
        {
            lesson_count = Math.Max(heart.lessons, learned), recording_count = heart.recordings,
            browsing_episode_count = stories.Count(static story => !story.is_unread), browsing_episode_max = stories.Length,
            registered_books_count = cards.Count(static card => card.Own is not null), registered_books_max = cards.Length,
            card_list = Array.ConvertAll(cards, static card => new Api.PortalHeroineInfo.Answer.HistoryData.CardData
            {
                card_master_id = card.Row.Id, is_acquisition = card.Own is not null, is_blooming = card.Own?.is_blooming ?? false,
            }),
        };
    }
}

internal sealed class PortalBackgroundUpdate() : Handler<Api.PortalBackgroundUpdate.RequestBody>("portal/background_update")
{
    protected override Api.PortalBackgroundUpdate.Answer Answer(Call call, Api.PortalBackgroundUpdate.RequestBody asked)
    {
        var (heroine, place) = (Bonds.Heroine(call, asked.heroine_id), asked.manager_id);
        // Nothing is returned from this check, so only an exception can stop the change. It
        // therefore stands before Open, which would already add a heart to the list.
        call.Account.Get<Places>().CheckRoom(place, call.World);
        call.Account.Get<Bonds>().Open(heroine.id).place = place;
        return new() { background_detail = Places.RoomOf(heroine.id, place) };
    }
}
