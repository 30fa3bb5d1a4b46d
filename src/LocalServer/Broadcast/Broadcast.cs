/*
 * Answers what the client asks about an event with live shows: its main page, the schedule,
 * manuals that were read, letting the player into an evening, counting its result, and the
 * rankings. Every handler starts from LiveShow.Of, which throws if the world has no such live
 * event, and works on the season in the player's BroadcastBook and on their Purse. A start has to
 * come before a result, because Close counts stamps only for a night that Enter has opened.
 * Rankings join the saved likes of accounts with those of made-up managers, which are computed
 * from the time and stored nowhere.
 */
using BRIO;
using BRIO.Menu;

namespace LocalServer;

internal sealed class Broadcast() : Handler<Api.Broadcast.RequestBody>("broadcast")
{
    // What the player can read about so many heroines on air
    private const int IsLocked = 1, IsUnread = 2, IsRead = 3;

    protected override Api.Broadcast.Answer Answer(Call call, Api.Broadcast.RequestBody asked)
    {
        var (show, world, purse) = (LiveShow.Of(call, asked.event_id), call.World, call.Account.Get<Purse>());
        // Goes before the purse is read below, so that the counts already hold the gift. It also
        // marks the season as visited, so a second request gets two empty items and nothing is
        // added again.
        var (stamps, tickets) = show.Welcome();
        var (rule, schedule, manual) = (show.Rule, show.Schedule, Manuals.Of(world, ManualId.Broadcast, 2));
        manual.is_reading = show.Season.manuals_read.Contains(manual.id);
        return new()
        {
            event_info = Events.Info(world, show.Round), top_heroine_list = show.TopHeroines, heroine_id_list = show.Heroines, total_point = show.Season.Likes,
            good_item = purse.Find(ItemType.Broadcast, 1), good_item_list = [.. purse.items.Where(static item => item.type == (int)ItemType.Broadcast)],
            broadcast_ticket_item = purse.Find(ItemType.BroadcastTicket, 1), good_item_present = stamps, ticket_present = tickets,
            achieve_reward_list = Array.ConvertAll(show.Rewards, reward => new Api.Broadcast.Answer.AchieveRewardData
            {
                achieve_point = reward.Point, item = reward.Reward.Item, is_completed = reward.Point <= show.Season.Likes,
            }),
            achieve_loop_reward = new() { loop_achieve_point = rule.LoopPoints, to_next_point = show.ToNextLoop, item = rule.LoopReward.Item },
            manual = manual, tactics_manual_list = [Tactics(show, world, ManualId.BroadcastThree, 3), Tactics(show, world, ManualId.BroadcastFour, 4)],
            broadcast_list = schedule, now_day_count = show.NowEvening, is_new = Array.Exists(schedule, static evening => evening.is_new),
            exchange_id = world.Master.CounterFor(ItemType.EventExchangePoint).Id, present_count = call.PresentCount,
            combo_define_count = rule.Combo, combo_continue_threshold = rule.ComboTime, success_point_rate = 1000,
            small_reaction = rule.SmallReaction, medium_reaction = rule.MediumReaction, large_reaction = rule.LargeReaction,
        };
    }

    private static Api.Broadcast.Answer.TacticsManualData Tactics(LiveShow show, World world, ManualId id, int heroines)
    {
        // The season keeps manuals as plain numbers, hence the cast.
        var (pages, isRead) = (Manuals.Of(world, id, 1), show.Season.manuals_read.Contains((int)id));
        // Needs an evening with exactly this many heroines that has had its turn. If the first
        // trio is on evening 4, the page is locked while NowEvening is 3 and unread from 4 on.
        // Having read it outranks both.
        var isOpen = Array.Exists(show.Evenings, evening => evening.Number <= show.NowEvening && evening.Row.HeroineIds.Length == heroines);
        return new()
        {
            id = pages.id, image_list = pages.image_list, heroine_count = heroines,
            is_reading = isRead, manual_status = isRead ? IsRead : isOpen ? IsUnread : IsLocked,
        };
    }
}

internal sealed class BroadcastManualCompleted() : Handler<Api.BroadcastManualCompleted.RequestBody>("broadcast/manual_completed")
{
    private static readonly int[] OfShows = [(int)ManualId.Broadcast, (int)ManualId.BroadcastThree, (int)ManualId.BroadcastFour];

    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.BroadcastManualCompleted.RequestBody asked)
    {
        var season = LiveShow.Of(call, asked.event_id).Season;
        // Intersect drops numbers that are not manuals of live shows, and Union keeps each number
        // once, so sending the same ones again changes nothing. The list lasts only if
        // LiveShow.Settle has put this season into the book; otherwise Season is a fresh object
        // that belongs to nobody.
        season.manuals_read = [.. season.manuals_read.Union(asked.manual_ids.Intersect(OfShows))];
        return null;
    }
}

internal sealed class BroadcastSelectList() : Handler<Api.BroadcastSelectList.RequestBody>("broadcast/select_list")
{
    protected override Api.BroadcastSelectList.Answer Answer(Call call, Api.BroadcastSelectList.RequestBody asked) =>
        new() { broadcast_list = LiveShow.Of(call, asked.event_id).Schedule };
}

internal sealed class BroadcastStart() : Handler<Api.BroadcastStart.RequestBody>("broadcast/start")
{
    protected override Api.BroadcastStart.Answer Answer(Call call, Api.BroadcastStart.RequestBody asked)
    {
        var show = LiveShow.Of(call, asked.event_id);
        // Throws before the evening begins and after the event. Outside the hours on air it takes
        // a ticket, unless the night is still open from an earlier start, so asking again after a
        // break costs nothing.
        var evening = show.Enter(asked.day_count);
        return new()
        {
            part_count = evening.Row.PartCount, heroine_id_list = evening.Row.HeroineIds,
            item_list = show.StampsOf(evening), others_point_list = Listeners.At(evening.Number),
        };
    }
}

internal sealed class BroadcastResult() : Handler<Api.BroadcastResult.RequestBody>("broadcast/result")
{
    /// <summary>The likes follow from the stamps that were thrown; the sums of the client are not needed.</summary>
    protected override Api.BroadcastResult.Answer Answer(Call call, Api.BroadcastResult.RequestBody asked)
    {
        var show = LiveShow.Of(call, asked.event_id);
        // All stamps are read before Close runs, so a single malformed one refuses the request
        // while nothing has been counted. Close caps the numbers at what the player had and closes
        // the night; the same result sent twice brings an empty list the second time.
        var earned = show.Close(asked.day_count, Array.ConvertAll(asked.used_item_list, Read));
        return new()
        {
            get_item_list = earned, broadcast_ticket_item = call.Account.Get<Purse>().Find(ItemType.BroadcastTicket, 1), present_count = call.PresentCount,
            manual = asked.used_item_list.Length == 0 ? Manuals.Of(call.World, ManualId.Broadcast, 1) : new(),
        };
    }

    /// <summary>Reads what was thrown of a stamp: the kind of item and its number, how many, and how many full combos.</summary>
    private static (int Id, int Used, int Combos) Read(string stamp)
    {
        // Text that is no int, or too large for one, becomes -1, which the pattern refuses as a
        // count. Exactly four numbers must be there: with the right kind in front, "5,30,2" after
        // it means stamp 5, thrown 30 times with 2 full combos. The stamp's number is not checked
        // here, as Close skips those that the evening does not have.
        var numbers = Array.ConvertAll(stamp.Split(','), static number => int.TryParse(number, out var value) ? value : -1);
        return numbers is [(int)ItemType.Broadcast, var id, >= 0 and var used, >= 0 and var combos] ? (id, used, combos)
            : throw new Refusal(Refusal.BadInput, "いいねの数が正しくありません");
    }
}

internal sealed class BroadcastRanking() : Handler<Api.BroadcastRanking.RequestBody>("broadcast/ranking")
{
    private const int ByHeroine = 2;

    protected override Api.BroadcastRanking.Answer Answer(Call call, Api.BroadcastRanking.RequestBody asked)
    {
        var (show, now, part) = (LiveShow.Of(call, asked.event_id), call.World.Time, (RankingRequestType)asked.rank_type);
        // The sub parameter is a heroine for ByHeroine and the number of an evening for any other
        // display type.
        return new() { ranking = asked.display_type == ByHeroine ? OfHeroine(asked.sub_parameter) : OfEvening(asked.sub_parameter) };

        Common.RankingData OfEvening(int number)
        {
            var evenings = Array.FindAll(show.Evenings, evening => evening.Number == number);
            return Rankings.Of(call, account => SeasonOf(account).Find(number).Likes,
                colleague => evenings.Sum(evening => LikesOf(colleague, evening, now)), part);
        }

        // All evenings count on which she is on air.
        Common.RankingData OfHeroine(int heroine)
        {
            // The likes of a made-up manager are split evenly among the heroines on air, rounded
            // down for each evening: 100 likes with three heroines count 33 for her. Accounts
            // count just the likes saved under her number, not those for all heroines.
            var evenings = Array.FindAll(show.Evenings, evening => evening.Row.HeroineIds.Contains(heroine));
            return Rankings.Of(call, account => SeasonOf(account).LikesFor(heroine),
                colleague => evenings.Sum(evening => LikesOf(colleague, evening, now) / evening.Row.HeroineIds.Length), part);
        }

        // Looks for this very run of the event, by number and beginning. An account without one
        // ranks with 0 likes.
        BroadcastBook.Season SeasonOf(Account account) => account.Get<BroadcastBook>().Find(show.Round) ?? new();
    }

    /// <summary>The likes of a made-up manager for an evening: not all have time each evening, and each listens at an hour of their own.</summary>
    private static int LikesOf(Colleague colleague, Evening evening, long now)
    {
        // Nothing here is random: the same numbers give the same likes at every request, so
        // rankings hold still. Over three successive evenings a colleague misses one.
        var isAway = (colleague.Number + evening.Number + evening.Row.Id) % 3 == 0;
        // A minute within the time on air, so the row's hours must not be 0. Colleague 4 on
        // evening 2 of a two-hour show gets 198 % 120 = 78.
        var minute = (colleague.Number * 41 + evening.Number * 17) % (evening.Row.Hours * 60);
        // Likes come in one piece when the show has been heard to its end, which can be after the
        // evening has gone off air.
        var heardAt = evening.StartAt + minute * 60 + evening.Row.Duration;
        // With rank 50, colleague 4 gives (30 + 50) * (5 + 110 % 37) = 80 * 41 = 3280 on evening
        // 2.
        return isAway || now < heardAt ? 0 : (30 + colleague.Rank) * (5 + (colleague.Number * 13 + evening.Number * 29) % 37);
    }
}
