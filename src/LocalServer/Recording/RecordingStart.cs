/*
 * Makes a recording for a player and books everything that follows from it. Record checks the
 * stage, the guest and the deck, lets Play take the stamina and compute the cuts, then updates the
 * player's best results, orders, gifts, friend points and unlocks. Play can also be called alone
 * with a company that is already built; it knows nothing of guests' thanks or the RecordingBook.
 * The refusals thrown here all come before the stamina is spent, so a refused recording costs
 * nothing.
 */
using BRIO;

namespace LocalServer;

/// <summary>Records a stage from its first cut to its last, and pays for it. The client only plays it back.</summary>
internal sealed class RecordingStart() : Handler("recording/start")
{
    public override Api.RecordingStart.Answer Answer(Call call) => Record(call, Studio.Stage(call));

    public static Api.RecordingStart.Answer Record(Call call, RecordingStageMasterModel stage) => Record(call, stage, out _);

    public static Api.RecordingStart.Answer Record(Call call, RecordingStageMasterModel stage, out Company company)
    {
        var (book, purse) = (call.Account.Get<RecordingBook>(), call.Account.Get<Purse>());
        if (!Studio.IsOpen(call, stage))
            throw new Refusal(NetworkResultCode.RecordingNotReleased, "この収録はまだ解放されていません");
        // The guest is checked against the card that the client saw, because what a manager lends
        // depends on the player's present rank.
        var guest = Colleagues.Guest(call, stage);
        company = Assemble(call, stage, guest);
        var boost = Studio.BoostOf(call, stage);
        // Without a boost the recording counts once. The factor multiplies stamina, counts and
        // rewards, but neither orders nor friend points.
        var times = boost?.rate ?? 1;
        var film = FilmOf(call, stage);
        // Taken before OpenNext can open a chapter, since Screen finds the new one by comparing
        // with this list.
        var shown = film is null ? [] : Films.OpenChapters(call, film.LocationId);
        var start = Play(call, stage, company, times);
        // Without a boost, the id saved last stays.
        book.boost_id = boost?.boost_id ?? book.boost_id;

        var (rank, orders) = (start.result_log.clear_rank, Studio.Orders(call.World.Master, stage));
        // Must come before Enter, which adds the stage to the book whatever the rank: the title is
        // only for the best rank at the first recording of a stage.
        if (rank == Studio.BestRank && book.Find(stage) is null)
            call.Account.Get<Titles>().Earn(Titles.TakeOne);
        // Enter also fits the saved orders to the present number of orders, so that Complete can
        // use the same index for both.
        var done = book.Enter(stage, orders.Length);
        done.rank = Math.Max(done.rank, rank);
        start.result_info.order_list = Complete(call, orders, done, rank, company.FittingRoles);
        // Both the reward and the letter come once for each stage, even if the best rank is
        // reached only on a later attempt.
        if (rank == Studio.BestRank && !done.has_reward)
        {
            done.has_reward = true;
            start.result_info.srank_reward = RewardBest(call, stage);
            call.Give(BondsRules.LetterTo(company.Main[0].HeroineId), "収録を聴いた方から届きました");
        }
        // The player gets these points, and so does the lender if the guest is a Fellow.
        var thanks = Colleagues.FriendPoint(call, guest);
        purse.friend_point += thanks;
        (guest as Fellow)?.Friends.Lend(thanks);
        // A failed recording, with rank 0, opens nothing.
        if (film is not null && rank > 0 && stage.StageEventType == EventRecordingType.Add)
            Films.OpenNext(call, film.LocationId);
        if (Studio.IsOfEvent(stage))
            new Missions(call).Count(Deed.RecordForEvent, times, stage.EventId);

        var unlocked = call.Account.Get<Standing>().unlocked;
        // True only in the answer to the recording that unlocks the festival; the saved flag then
        // stays set and makes this false from then on.
        var isFestivalNew = rank > 0 && !Studio.IsOfEvent(stage) && stage.Level == LevelType.Expert && !unlocked.is_unlock_gradefes;
        unlocked.is_unlock_gradefes |= isFestivalNew;
        // Read after the letter and the rewards have been given, so that the number includes them.
        start.present_count = call.PresentCount;
        return new()
        {
            start = start,
            unlock_showing_info = film is null ? new() : Screen(call, film, shown),
            is_unlock_gradefes = isFestivalNew,
        };
    }

    /// <summary>Takes the stamina for a recording, makes it, and gives what it brings each time.</summary>
    /// <param name="call">The player's.</param>
    /// <param name="stage">The stage.</param>
    /// <param name="company">The cast.</param>
    /// <param name="times">The number of recordings as which this one counts.</param>
    public static CommonRecording.StartData Play(Call call, RecordingStageMasterModel stage, Company company, int times)
    {
        // Paying comes first, because it refuses when the stamina is short, and nothing may have
        // been counted by then.
        var stamina = Pay(call, times * Campaigns.StaminaFor(call.World, stage));
        // The guest stands last in Main, behind one card for each role, so this leaves her out:
        // only the player's own cast gets the credit.
        foreach (var member in company.Main.Take(company.Roles.Length))
            call.Account.Get<Bonds>().Open(member.HeroineId).recordings += times;
        // The constructor computes the whole recording, so Turns and Log are ready at once.
        var take = new RecordingTake(company, stage, call.World.Random);
        new Missions(call).Count(Deed.Record, times);
        call.Account.Get<Career>().Add(Work.Recording, times);
        return new()
        {
            stamina = stamina, turn_list = take.Turns, result_log = take.Log,
            result_info = new()
            {
                reward_list = Reward(call, stage, take.Log.clear_rank, times), stamina_campaign = StaminaCampaign.Tell(call, StaminaKind.Recording),
            },
        };
    }

    /// <summary>Puts into the box what the best rank brings once.</summary>
    public static Common.ItemData RewardBest(Call call, RecordingStageMasterModel stage)
    {
        var reward = Studio.BestReward(call.World, stage);
        call.Give(reward, "Sランク達成報酬");
        return reward;
    }

    /// <summary>A deck that can record, whose cast is without a heroine twice, the guest among them.</summary>
    private static Company Assemble(Call call, RecordingStageMasterModel stage, IManager guest)
    {
        var (deck, box) = (RecordingDecks.Of(call, RecordingDecks.Find(call, call["deck_id"].GetInt64())), call.Account.Get<CardBox>());
        if (!RecordingDecks.CanRecord(deck))
            throw new Refusal(NetworkResultCode.RecordingAssignMainNotEnough, "編成が不足しています");
        var (main, sub, standing) = (box.In(deck.main_card_ids), box.In(deck.sub_card_ids), call.Account.Get<Standing>());
        var company = new Company(call.World.Master, stage, main, sub, guest.Lend(call, stage), box.link_bonuses, standing);
        // Compares heroines rather than cards, so two different cards of the same heroine are
        // refused too. Supporters are not compared.
        return company.Main.DistinctBy(static member => member.HeroineId).Count() == company.Main.Length ? company
            : throw new Refusal(NetworkResultCode.AssignRecodingMainAndGuest, "ゲストと同じ声優が編成されています");
    }

    private static Common.StaminaData Pay(Call call, int cost)
    {
        // The saved staminas are indexed from 0, the kinds from 1.
        const int rp = (int)StaminaKind.Recording - 1;
        var (purse, now) = (call.Account.Get<Purse>(), call.World.Time);
        // Compares the cost with the stamina as of now, not as it was when last saved.
        var stamina = Stamina.At(purse.staminas[rp], now);
        if (stamina.current < cost)
            throw new Refusal(NetworkResultCode.RecordingRpShortage, "RPが足りません");
        StaminaCampaign.Count(call, StaminaKind.Recording, cost);
        return purse.staminas[rp] = Stamina.Spend(stamina, cost, now);
    }

    /// <summary>Answers with the orders that got further.</summary>
    private static CommonRecording.OrderData[] Complete(Call call, RecordingMissionMasterModel[] orders, RecordingBook.Stage done, int rank, int fittingRoles)
    {
        List<CommonRecording.OrderData> news = [];
        for (var i = 0; i < orders.Length; i++)
        {
            var (order, before, now) = (orders[i], done.orders[i], Studio.Progress(orders[i], rank, fittingRoles));
            // Only progress beyond the saved best counts, so repeating a result reports and
            // rewards nothing.
            if (rank == 0 || now <= before)
                continue;
            done.orders[i] = now;
            // The progress is saved above even when Tell has nothing to show for it yet.
            if (Studio.Tell(order, now) is not { progress: > 0 } told)
                continue;
            news.Add(told);
            var reward = Some(order.RewardItemType, order.RewardItemId, order.RewardItemQuantity);
            if (told.is_clear)
                call.Give(reward, $"オーダー「{order.Name}」のごほうび");
        }
        return [.. news];
    }

    /// <summary>Coins by rank, and one find for each rank.</summary>
    private static Common.ItemData[] Reward(Call call, RecordingStageMasterModel stage, int rank, int times)
    {
        var (coins, finds, purse) = (Studio.Coins(call.World, stage), Studio.Finds(call.World, stage), call.Account.Get<Purse>());
        // Coins grow evenly from Least at rank 0 to Most at the best rank, rounded down before the
        // factor applies. With 100 to 200 coins, half the best rank and a factor of 2, this gives
        // 2 * 150 = 300.
        List<Common.ItemData> rewards = [Some(ItemType.Currency, 1, times * (coins.Least + (coins.Most - coins.Least) * rank / Studio.BestRank))];
        // One draw for each rank, so none at rank 0. The same find can be drawn again.
        for (var i = 0; i < rank; i++)
        {
            var find = finds[call.World.Random.Range(0, finds.Length)];
            // Equal items are merged into one entry, and the factor multiplies the quantity, not
            // the number of draws.
            if (rewards.Find(reward => (reward.type, reward.id) == (find.type, find.id)) is { } same)
                same.quantity += times * find.quantity;
            else
                rewards.Add(Some((ItemType)find.type, find.id, times * find.quantity));
        }
        // These go straight into the purse, unlike the order rewards, which go through call.Give.
        rewards.ForEach(purse.Add);
        return [.. rewards];
    }

    /// <summary>The work of a stage, if the theatre can show it.</summary>
    private static ProductMasterModel? FilmOf(Call call, RecordingStageMasterModel stage)
    {
        var master = call.World.Master;
        // An event names one work for all its stages; otherwise the recording names it.
        var work = Studio.IsOfEvent(stage) ? master.EventMasterAsset.ModelList.Get(held => held.Id == stage.EventId).ProductId
            : master.Recording(stage.RecordingId).ProductId;
        // Null if no such work exists, if it is of another type, or if its location is not there;
        // Record then skips all that concerns the theatre.
        return Array.Find(master.ProductMasterAsset.ModelList,
            row => row.Id == work && row.Type == ProductType.Normal && Films.IsThere(call.World, row.LocationId));
    }

    /// <summary>The film that the theatre shows now and did not show before.</summary>
    private static CommonRecording.UnlockShowingInfoData Screen(Call call, ProductMasterModel film, int[] before)
    {
        var open = Films.OpenChapters(call, film.LocationId);
        // Chapter 0 stands for nothing new, which is what FirstOrDefault gives when the two lists
        // hold the same chapters.
        var news = open.Except(before).FirstOrDefault();
        if (news == 0)
            return new();
        call.Account.Get<Standing>().unlocked.is_unlock_showing = true;
        return new() { unlock_id = film.Id, unlock_chapter_number = news, is_unlock_all = open.Length == Theatre.Chapters };
    }
}
