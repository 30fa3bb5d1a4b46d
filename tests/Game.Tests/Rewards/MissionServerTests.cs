/*
 * Sends commands straight to a server run and checks how missions count, pay out, expire and
 * follow each other; the second class checks the client models that sort and lock them. Each
 * server test has its own run, logged in by the constructor, and reads state back through List and
 * Find, which ask the server again on each call. Time passes by changing World.TimeOffset, and
 * some tests write deeds directly into the account's MissionBook instead of playing for them.
 */
using BRIO;
using BRIO.Menu.Mission;
using LocalServer;
using Quill.Network;
using Xunit;

namespace Game.Tests.Rewards;

/// <summary>Missions as the server keeps them.</summary>
public sealed class MissionServerTests : IDisposable
{
    private const int Day = 24 * 3600;
    /// <summary>
    /// Greeting is a daily mission whose reward already waits in this sample account, and Coins is
    /// the currency that reward brings.
    /// </summary>
    private const int Greeting = 20_001, Coins = 1000;

    /// <summary>
    /// xUnit creates a new instance for each test, so no test sees missions or time changed by
    /// another.
    /// </summary>
    private readonly ServerRun run = new(account: SampleAccount.Weeks);

    public MissionServerTests() => run.LogIn();

    public void Dispose() => run.Dispose();

    /// <summary>
    /// Asks the server each time, so the result fits the current time and deeds. A kind without a
    /// group in the answer ends in a null reference.
    /// </summary>
    private CommonMission.MissionData[] List(MissionType type) =>
        Array.Find(run.Play(new Quill.Network.Mission()).ResponseData.mission_group_list, group => group.type == (int)type)!.mission_list;

    /// <summary>
    /// The leading digit of an id is its kind: 30_002 / 10_000 gives 3. The mission must still be
    /// listed, since a missing one comes back as null.
    /// </summary>
    private CommonMission.MissionData Find(int id) => Array.Find(List((MissionType)(id / 10_000)), mission => mission.id == id)!;

    [Fact]
    public void What_players_do_counts_as_often_as_they_do_it()
    {
        // Each row below names a command, the mission it moves and by how much. The same present
        // named twice counts once, so three ids give 2; two boxes opened by one command give 2;
        // and recovery paid with gems leaves the item mission at 0 more.
        var presents = run.Play(new Present(1, 0, 0, [])).ResponseData.present_list;
        (CommandBase Command, int Mission, int Times)[] deeds =
        [
            (new PresentGet([presents[0].id, presents[0].id, presents[4].id]), 30_002, 2),
            (new PlayerStaminaRecovery((int)StaminaKind.Lesson, (int)StaminaRecoveryCostType.Item, 1, (int)ItemType.StaminaRecovery, 1), 40_302, 1),
            (new PlayerStaminaRecovery((int)StaminaKind.Lesson, (int)StaminaRecoveryCostType.Gem, 0, 0, 1), 40_302, 0),
            (new ItemBoxUsing((int)ItemType.RandomItemBox, 1, 2), 40_402, 2),
            (new PortalCostumeUpdate(1, 1), 30_003, 1),
            (new HomeBackgroundUpdate(4), 30_004, 1),
            (new DeckHomeHeroineMain(2), 20_005, 1),
            (new DeckLessonUpdate(1, run.Play(new Player()).ResponseData.lesson_deck_list[1].card_ids), 30_005, 1),
        ];
        foreach (var (command, mission, times) in deeds)
        {
            // Only the difference is compared, so the sample account may come with progress of its
            // own.
            var before = Find(mission).progress;
            run.Play(command);
            Assert.True(before + times == Find(mission).progress, $"{command.ApiName}: {before} + {times} is not {Find(mission).progress}");
        }
        // What was refused has not happened.
        Assert.Throws<InvalidOperationException>(() => run.Play(new HomeBackgroundUpdate(99)));
        // Still 1 from the accepted background change in the list above.
        Assert.Equal(1, Find(30_004).progress);
    }

    [Fact]
    public void Players_hear_of_each_mission_when_it_is_done()
    {
        run.Play(new Home());
        var present = run.Play(new Present(1, 0, 0, [])).ResponseData.present_list[0].id;
        Assert.Equal([(1, "「郵便当番」達成！")], Told(run.Play(new PresentGet([present])).ResponseData.app_notification));
        // This command says nothing, so the next one does. It is the third mission of the day, which is a mission too.
        run.Play(new DeckHomeHeroineMain(2));
        var deck = run.Play(new Player()).ResponseData.lesson_deck_list[1];
        Assert.Equal([(1, "「席がえ」達成！"), (1, "「きょうの花まる」達成！")], Told(run.Play(new DeckLessonUpdate(1, deck.card_ids)).ResponseData.app_notification));
        // Home carries notifications too, so an empty list here shows that each was told only
        // once.
        Assert.Empty(run.Play(new Home()).ResponseData.app_notification.notification_list);

        // Tuples compare by value, which lets the expected lists be written as literals.
        static (int, string)[] Told(Common.AppNotificationData news) => Array.ConvertAll(news.notification_list, static one => (one.type, one.message));
    }

    [Fact]
    public void A_title_comes_with_the_reward_of_its_mission()
    {
        const int mission = 42_001, title = 39;
        // Marks the mission as done but leaves its reward to be taken by the next command.
        run.Play(new DebugMissionClear([mission]));
        Assert.Equal(1, Find(mission).has_degree);
        var gifts = run.Play(new MissionGetReward(mission)).ResponseData.get_item_list;
        Assert.Contains(gifts, static item => (item.type, item.id) == ((int)ItemType.Degree, title));
        // The title must not only be named among the gifts but also be unlocked in the player's
        // own list.
        Assert.Equal(1, Array.Find(run.Play(new Degree()).ResponseData.degree_list, static degree => degree.id == title)!.is_unlock);
    }

    [Fact]
    public void A_reward_is_given_once_and_only_if_there_is_room()
    {
        var before = run.Play(new Player()).ResponseData.player.currency;
        var room = 999_999_999 - before;
        // Leaves room for Coins - 1: filling up room - 1000 + 1 of the currency keeps 999 free,
        // one too few for the reward of 1000.
        run.Play(new DebugPresent((int)ItemType.Currency, 1, room - Coins + 1));
        // A lack of room is no error: the command answers with mission id 0 and the reward goes on
        // waiting.
        Assert.Equal(0, run.Play(new MissionGetReward(Greeting)).ResponseData.get_mission_id);
        // The others fit, and the one that doesn't is left.
        var all = run.Play(new MissionGetRewardAll()).ResponseData;
        Assert.DoesNotContain(all.get_item_list, static item => item.type == (int)ItemType.Currency);
        Assert.Empty(Array.Find(all.mission_group_list, static group => group.type == (int)MissionType.Daily)!.get_mission_id_list);
        // The greeting still waits, but a reward that doesn't fit must not make a group appear in
        // the answer.
        Assert.Empty(run.Play(new MissionGetRewardAll()).ResponseData.mission_group_list);

        // Brings back the sample account with its former currency, so there is room again. The
        // command takes the enum value plus one.
        run.Play(new DebugCopyUser((int)SampleAccount.Weeks + 1));
        var got = run.Play(new MissionGetReward(Greeting)).ResponseData;
        Assert.Equal((Greeting, before + Coins), (got.get_mission_id, got.item_get_result.player.currency));
        // Unlike a lack of room, taking a reward twice is refused with an exception.
        Assert.Throws<InvalidOperationException>(() => run.Play(new MissionGetReward(Greeting)));
        Assert.Throws<InvalidOperationException>(() => run.Play(new MissionGetReward(20_002)));
        Assert.Single(run.Play(new MissionHistory((int)MissionType.Daily)).ResponseData.history_list);
    }

    [Fact]
    public void Each_kind_begins_anew_in_its_own_time_and_nothing_earned_is_lost()
    {
        // Taken now so that the end of the test can show that a claimed lasting mission does not
        // return with the new day.
        run.Play(new MissionGetReward(40_103));
        Assert.Equal((0, Greeting), (Find(30_001).limit_at % 3600, Find(Greeting).id));
        // Kept from before the clock moves; the assertions below compare against them.
        var (week, limit) = (Find(30_001), Find(Greeting).limit_at);
        // Puts the clock on limit - 1, the last second of the day, where nothing may have changed
        // yet. One more second below starts the next day.
        run.World.TimeOffset = limit - run.World.Time - 1;
        Assert.Equal(limit, Find(Greeting).limit_at);
        var presents = run.Play(new Present(1, 0, 0, [])).ResponseData.present_count;
        run.World.TimeOffset += 1;
        Assert.Equal(limit + Day, Find(Greeting).limit_at);
        // The daily reward nobody took has moved into the present box.
        Assert.Equal(presents + 1, run.Play(new Present(1, 0, 0, [])).ResponseData.present_count);
        // If the week ends together with this day, the weekly mission starts again and the new day
        // makes it 1; otherwise the new day adds one to the old progress. So the test holds on any
        // weekday.
        Assert.Equal(week.limit_at == limit ? 1 : week.progress + 1, Find(30_001).progress);
        Assert.DoesNotContain(List(MissionType.Total), static mission => mission.id == 40_103);
        // Weeks begin on Monday.
        Assert.Equal(DayOfWeek.Monday, DateTimeOffset.FromUnixTimeSeconds(Find(30_001).limit_at).ToOffset(TimeSpan.FromHours(9)).DayOfWeek);
    }

    [Fact]
    public void All_steps_follow_each_other_and_the_game_knows_what_they_bring()
    {
        // This is the server's own book, not an answer, so what is written into it counts for the
        // commands that follow.
        var book = run.World.Accounts.Find(long.Parse(run.Play(new UserLogin()).ResponseData.user_code))!.Get<MissionBook>();
        // Takes what already waits in the sample account, so that the loop below starts from an
        // empty table.
        run.Play(new MissionGetRewardAll());
        // One counter for each Deed, in enum order, and high enough to finish all steps of every
        // mission.
        foreach (var page in book.pages)
            page.done = Array.ConvertAll(Enum.GetValues<Deed>(), static _ => 1000);
        // Beginner rewards are gathered from their own list, both those of the missions and the
        // one for completing each part, to be checked with the others at the end.
        List<Common.ItemData> rewards = [.. run.Play(new MissionBeginnerList()).ResponseData.mission_group_list
            .SelectMany(static part => part.mission_list.Select(static mission => mission.reward_item).Append(part.complete_reward))];
        HashSet<int> received = [];
        // Taking a step uncovers the next one, which the high counters have already finished, so
        // it takes several rounds until no group is left. Add returns false for an id seen before,
        // so a step paid twice fails the test.
        while (run.Play(new MissionGetRewardAll()).ResponseData is { mission_group_list.Length: > 0 } all)
        {
            rewards.AddRange(all.get_item_list);
            Assert.All(all.mission_group_list.SelectMany(static group => group.get_mission_id_list), id => Assert.True(received.Add(id)));
        }
        Assert.Contains(40_106, received);
        Assert.All(run.Play(new Quill.Network.Mission()).ResponseData.mission_group_list, static group => Assert.Empty(group.mission_list));
        // Type and id together must name a row of the item master, or the game could not show the
        // reward.
        Assert.All(rewards, item => Assert.Contains(run.World.Master.ItemMasterAsset.ModelList, row => (int)row.Type == item.type && row.Id == item.id));
    }

    [Fact]
    public void The_day_is_done_when_its_last_reward_is_taken()
    {
        var present = run.Play(new Present(1, 0, 0, [])).ResponseData.present_list[0];
        run.Play(new PresentGet([present.id]));
        run.Play(new DeckHomeHeroineMain(2));
        // Stands in for lessons and recordings: the deeds go straight into the book. The stamina
        // command below adds the last one that the day needs.
        foreach (var page in run.World.Accounts.Find(long.Parse(run.Play(new UserLogin()).ResponseData.user_code))!.Get<MissionBook>().pages)
        {
            page.Add(Deed.Learn, 3);
            page.Add(Deed.Record, 1);
        }
        run.Play(new PlayerStaminaRecovery((int)StaminaKind.Lesson, (int)StaminaRecoveryCostType.Item, 1, (int)ItemType.StaminaRecovery, 1));
        Assert.All(List(MissionType.Daily), static mission => Assert.Equal(mission.progress_max, mission.progress));
        // All progress is full, yet the day has no completion time, because that is set only by
        // taking the last reward.
        Assert.Equal(0, run.Play(new Player()).ResponseData.complete_time_info.daily_mission_complete_at);
        run.Play(new MissionGetRewardAll());
        Assert.Empty(List(MissionType.Daily));
        Assert.Equal(run.World.Time, run.Play(new Player()).ResponseData.complete_time_info.daily_mission_complete_at);
        Assert.DoesNotContain((int)NoticeId.Mission, run.Play(new Home()).ResponseData.notice_id_list);
    }
}

/// <summary>
/// Feeds hand-made answers to the client's mission models; no server takes part.
/// </summary>
public sealed class MissionModelTests
{
    /// <summary>
    /// A mission needs one step, so it is either 1 of 1 or 0 of 1.
    /// </summary>
    private static CommonMission.MissionData Mission(int id, bool isClear) => new() { id = id, progress = isClear ? 1 : 0, progress_max = 1 };
    private static int[] Ids(MissionGroupModel group) => Array.ConvertAll(group.MissionList, static mission => mission.Id);

    [Fact]
    public void Rewards_that_wait_come_first_and_changed_missions_take_their_places()
    {
        using var run = new Engine.Run();
        // Done missions come first, then the rest, each by id: 3 and 9, then 1 and 5.
        var group = new MissionGroupModel(MissionType.Daily, [Mission(5, false), Mission(3, true), Mission(9, true), Mission(1, false)]);
        Assert.Equal([3, 9, 1, 5], Ids(group));
        // Takes the reward of mission 3, the first in order. The answer adds 4 as undone and
        // replaces 5 by a done one, which gives 5 and 9, then 1 and 4.
        group.SetGetReward(group.MissionList[0], new() { mission_list = [Mission(4, false), Mission(5, true)] }, null);
        Assert.Equal([5, 9, 1, 4], Ids(group));
        Assert.Equal((1, 2), (group.Version, group.GettableRewardCount));
        // One of two rewards was left.
        Assert.False(group.SetGetRewardAllResult(new() { get_mission_id_list = [9], mission_list = [] }, null));
        // The result says whether no reward waits any more: false while 5 was left, true once it
        // is taken.
        Assert.True(group.SetGetRewardAllResult(new() { get_mission_id_list = [5], mission_list = [] }, null));
        Assert.Equal([1, 4], Ids(group));
    }

    /// <summary>Each part is a word of its missions: o done, x not, ! done with a reward to see.</summary>
    [Theory]
    [InlineData("ox xx xx", 0, 2)]
    [InlineData("oo xo xx", 1, 1)]
    [InlineData("oo - x", 2, 0)]
    [InlineData("o! xx", 0, 0)]
    [InlineData("oo oo", 1, 0)]
    public void The_ladder_opens_where_there_is_something_to_see_or_to_do(string parts, int first, int locked)
    {
        using var run = new Engine.Run();
        var model = new BeginnerMissionSceneModel();
        // Turns each word into a part and each letter into a mission; a dash gives a part without
        // missions.
        model.SetData(new()
        {
            mission_group_list = [.. parts.Split(' ').Select(static (part, i) => new MissionBeginnerList.Answer.MissionGroupData
            {
                difficulty = i + 1,
                mission_list = [.. part.Where(static c => c != '-').Select(static c => new MissionBeginnerList.Answer.MissionGroupData.MissionData
                {
                    progress = c == 'x' ? 0 : 1, progress_max = 1, is_get_reward = c == '!',
                })],
            })],
        });
        // In "ox xx xx" the first part is unfinished, so it opens and locks two. In "oo xo xx" the
        // second opens and one is locked. An empty part is passed over. In "o! xx" the unseen
        // reward holds the view on the first part, but since all there is done the next is not
        // locked. When everything is done the last part opens.
        Assert.Equal(first, model.GetFirstGroupIndex());
        Assert.Equal(locked, model.GroupList.Count(static group => group.IsLocked));
        Assert.True(model.GroupList[^1].IsLastPart);
    }
}
