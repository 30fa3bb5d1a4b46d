/*
 * Plays the broadcast event as a player would, on a local server whose clock the tests move.
 * World.TimeOffset and Broadcasts.GoTo set the time, Playing and Hand lead through the screens,
 * and Purse and Season show what the server has booked. Likes are first kept on the device in
 * BroadcastSaveData and reach the server with a BroadcastResult, so many tests compare the two.
 * Others send requests directly, or drive BroadcastScenarioModel without any screen.
 */
using BRIO;
using BRIO.Menu.Broadcast.Scenario;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.Network;
using Xunit;

namespace Game.Tests.Broadcast;

/// <summary>Somebody who is some weeks in listens to a live show.</summary>
public sealed class LiveShowTests() : ScreenTest(SampleAccount.Weeks)
{
    private const int Socks = 6, Evening = 2, MinutesOnAir = 8;

    private Purse Purse => Account.Get<Purse>();
    /// <summary>
    /// Fails unless the account has exactly one season, so a second one opened by mistake would
    /// show up in any test that reads it.
    /// </summary>
    private BroadcastBook.Season Season => Assert.Single(Account.Get<BroadcastBook>().seasons);
    /// <summary>
    /// The record is loaded anew at every use, so it shows what has been saved and would survive a
    /// restart, not what the screen holds.
    /// </summary>
    private static BroadcastSaveData Record => BroadcastSaveData.Load(0);

    private void Visit()
    {
        // The time is set before the player enters, so that the game starts with the evening on
        // air.
        Broadcasts.GoTo(World, Socks, Evening);
        Playing.Enter(Run);
        Broadcasts.Visit(Run, Socks);
    }

    private void Skip()
    {
        Hand.Tap("menuButton");
        Hand.Tap("skipButton");
        Hand.Tap("はい");
    }

    [Fact]
    public void Whoever_loses_the_server_on_the_way_to_an_event_gets_there_all_the_same()
    {
        Broadcasts.GoTo(World, Socks, Evening);
        Playing.Enter(Run);
        var left = 0;
        // Just the broadcast calls are cut. The link has to recover once OK is tapped, and its
        // callback must run once in spite of the second attempt.
        Run.Web.Trouble = static address => address.Contains("/api/broadcast/") ? new WebTrouble { Cut = true } : null;
        LinkModel.DoLink(LinkType.Broadcast, $"{Socks}", () => left++);
        Hand.See("[3]\n通信エラーが発生しました");
        Run.Web.Trouble = static _ => null;
        Hand.Tap("OK");
        Playing.Await(Run, SceneType.BroadcastTop);
        Assert.Equal(1, left);
    }

    [Fact]
    public void Whoever_is_torn_away_goes_on_from_there_and_each_like_counts_once()
    {
        Visit();
        Broadcasts.Listen(Run);
        var claps = Purse.Find(ItemType.Broadcast, 1).quantity;
        Run.Frames(300);
        Hand.Hold("goodButton", frames: 70);
        // Both values are taken before the restart, as they are what the show has to take up
        // again.
        var (time, likes) = (Record.CurrentTime, Record.HeroinePoints.Sum(static heroine => heroine.Point));
        Assert.True(time > 8 && likes > 100, $"{likes} likes after {time} s");

        GameManager.Instance.Restart();
        Playing.Await(Run, SceneType.Title);
        Playing.Enter(Run);
        Hand.Tap("もどる");
        Broadcasts.AwaitAir(Run);
        Hand.See($"{likes}<size=28>Pt</size>");
        Run.Frames(150);
        // The show must go on from the saved time: 150 frames later it is 3 to 12 seconds further,
        // and not back at its beginning.
        Assert.InRange(Record.CurrentTime, time + 3, time + 12);

        Skip();
        Hand.See($"{likes}Pt");
        Run.Until(() => Season.Likes > 0);
        Assert.Equal(likes, Season.Likes);
        // Stamps that the evening lends are thrown before the player's own.
        Assert.Equal((claps, (likes - 40 * (likes / 140)) / 10), (Purse.Find(ItemType.Broadcast, 1).quantity, Season.Find(Evening).ThrownOf(1)));
        Assert.False(BroadcastSaveData.IsExist(0));
        Hand.See("touchScreenObj");
        Hand.Tap("touchButton");
        Playing.Await(Run, SceneType.BroadcastTop);

        // A client that sends the result again gets nothing for it.
        var again = new BroadcastResult(Socks, Evening, ["33,1,50,5"], [], 1000);
        again.Play(static () => { }, static error => throw error);
        Run.Until(() => again.ResponseData is not null);
        Assert.Equal((0, likes), (again.ResponseData.get_item_list.Length, Season.Likes));
    }

    [Fact]
    public void An_evening_lends_its_stamps_once_however_often_it_is_heard()
    {
        Visit();
        Purse.Find(ItemType.Broadcast, 1).quantity = 300;
        Purse.Find(ItemType.Broadcast, 2).quantity = Purse.Find(ItemType.Broadcast, 3).quantity = 0;
        Assert.Null(Start(Evening));
        Throw("33,1,400,40", "33,2,20,2");
        var likes = Season.Likes;
        // Stamp 1 brings 3600 + 2000 and stamp 2 brings 540 + 300, in all 6440. The purse falls by
        // 100 for 400 throws, so the evening lent 300.
        Assert.Equal((360 * 10 + 40 * 50 + 18 * 30 + 2 * 150, 200), (likes, Purse.Find(ItemType.Broadcast, 1).quantity));
        Assert.Null(Start(Evening));
        Throw("33,1,400,0", "33,2,20,2", "33,3,5,0");
        // Nothing of stamps 1 and 2 is lent a second time: of 400 throws the 200 left in the purse
        // count, and of stamp 2 none. The five of stamp 3 were still unused, so 2000 + 500 likes
        // are added.
        Assert.Equal((likes + 200 * 10 + 5 * 100, 0), (Season.Likes, Purse.Find(ItemType.Broadcast, 1).quantity));

        void Throw(params string[] stamps) => Await(new BroadcastResult(Socks, Evening, stamps, [], 0).Send());
    }

    [Fact]
    public void What_likes_bring_can_be_spent_as_long_as_the_event_pays_it()
    {
        const int roof = 3;
        World.GoTo(roof);
        Playing.Enter(Run);
        var show = Await(new Quill.Network.Broadcast(roof).Send());
        // A shop that closed before the event's own closing time would leave the player with likes
        // that can't be spent.
        Assert.Equal(show.event_info.close_at, Array.Find(Await(new Exchange().Send()).exchange_list, shop => shop.id == show.exchange_id)!.end_at);
    }

    [Fact]
    public void Whoever_waits_before_a_closed_door_gets_in_when_the_show_begins()
    {
        Broadcasts.GoTo(World, Socks, Evening);
        // The offset is in seconds, so the player arrives four minutes early. It has to follow
        // GoTo, which sets the time of the show.
        World.TimeOffset -= 4 * 60;
        Playing.Enter(Run);
        Broadcasts.Visit(Run, Socks);
        Hand.Tap("放送を聞く");
        Playing.Await(Run, SceneType.BroadcastSelect);
        // A very short patience proves that the door is still closed; the 300 of the next line
        // outlasts the 240 seconds of waiting.
        Assert.Throws<HandException>(() => new Hand(Run) { Patience = 0.1f }.See("liveObj"));
        new Hand(Run) { Patience = 300 }.Tap("liveObj");
        Broadcasts.AwaitAir(Run);
    }

    [Fact]
    public void Likes_of_the_last_minutes_count_when_the_player_comes_back_after_the_end()
    {
        Visit();
        Broadcasts.Listen(Run);
        Hand.Hold("goodButton", frames: 300);
        // The sum has to be read now, because the record is deleted once its likes are delivered.
        var likes = Record.HeroinePoints.Sum(static heroine => heroine.Point);
        // Nine days put the return after the end of the event, so the likes must be delivered on
        // entering and not through the show.
        World.TimeOffset += 9 * 24 * 3600;
        GameManager.Instance.Restart();
        Playing.Await(Run, SceneType.Title);
        Playing.Enter(Run);
        Hand.See($"放送のとちゅうでおくった\nいいね{likes:#,0}Ptが、とどきました。\n\n達成報酬をプレゼントボックスに送りました。\n花ふぶきスタンプ×10");
        Assert.Equal((likes, false), (Season.Likes, BroadcastSaveData.IsExist(0)));
    }

    [Fact]
    public void An_evening_once_on_air_stays_listed_when_its_event_comes_again()
    {
        Visit();
        var heard = Listed();
        World.TimeOffset += 30 * 24 * 3600;
        World.GoTo(Socks);
        Await(new Quill.Network.Broadcast(Socks).Send());
        // Evenings one and two are listed at first. If the event's return began the list anew, it
        // would be shorter instead of growing to three.
        Assert.Equal((2, 3), (heard, Listed())); // the third one was on air later

        // The id of a story is 100 plus that of its event, here 106.
        int Listed() => Await(new StoryBroadcastList(100 + Socks).Send()).broadcast_list.Length;
    }

    [Fact]
    public void An_evening_that_is_over_costs_a_ticket_and_one_that_is_to_come_stays_closed()
    {
        Visit();
        Hand.Tap("放送を聞く");
        Playing.Await(Run, SceneType.BroadcastSelect);
        Assert.Equal((int)NetworkResultCode.EventBroadcastNotOpen, Start(Evening + 1)!.ErrorId);

        var tickets = Purse.Find(ItemType.BroadcastTicket, 1).quantity;
        Hand.Tap("ticketObj");
        Hand.Tap("useButton");
        Broadcasts.AwaitAir(Run);
        Assert.Equal(tickets - 1, Purse.Find(ItemType.BroadcastTicket, 1).quantity);
        // The ticket has paid for evening 1, so starting it again succeeds and takes no other.
        Assert.Null(Start(1));
        Assert.Equal(tickets - 1, Purse.Find(ItemType.BroadcastTicket, 1).quantity);

        Purse.Find(ItemType.BroadcastTicket, 1).quantity = 0;
        // A day later the evening that was on air is over. It was not started in time, so without
        // a ticket it is refused.
        World.TimeOffset += 24 * 3600;
        Assert.NotNull(Start(Evening));
    }

    [Fact]
    public void Whoever_is_let_in_just_when_new_content_comes_finds_the_way_back_to_it()
    {
        Visit();
        Hand.Tap("放送を聞く");
        Playing.Await(Run, SceneType.BroadcastSelect);
        // The version changes between the list and the tap, so the server lets the player in while
        // the client has to go back for new content. The evening must still be there afterwards,
        // with no likes yet.
        World.ResourceVersion = "2";
        Hand.Tap("liveObj");
        Hand.Tap("okButton");
        Playing.Await(Run, SceneType.Title);
        Playing.Enter(Run);
        Hand.Tap("もどる");
        Broadcasts.AwaitAir(Run);
        Assert.Equal((Socks, Evening, 0), (Record.EventId, Record.DayCount, Record.HeroinePoints.Count));
    }

    [Theory]
    [InlineData(0, SceneType.BroadcastTop)]
    [InlineData(30, SceneType.Home)]
    public void A_performance_leads_back_to_the_event_or_home_if_that_is_over(int days, SceneType back)
    {
        Visit();
        Hand.Tap("放送を聞く");
        Playing.Await(Run, SceneType.BroadcastSelect);
        Hand.ScrollTo("雨の、おりた駅");
        Hand.Tap("雨の、おりた駅");
        Playing.Await(Run, SceneType.LiveScenario);
        // The clock moves while the performance is playing, so the way back is decided by the time
        // at its end and not at its start.
        World.TimeOffset += days * 24 * 3600;
        // A popup may come before the scene changes, so either one ends the wait.
        Run.Until(() => Popups.IsOpenPopup || SequenceManager.Instance.IsScene(back), seconds: 120);
        if (Popups.IsOpenPopup)
            Hand.Tap("okButton");
        Playing.Await(Run, back);
    }

    [Fact]
    public void Quick_likes_make_combos_and_whoever_is_liked_answers_in_ever_other_words()
    {
        // The seconds before each like, and what they come to.
        (float[] Pauses, int Points, int Combos)[] cases =
        [
            ([0, 0.5f, 0.5f], 70, 1), ([0, 0.1f, 0.1f, 0.1f, 0.1f, 0.1f], 140, 2), ([0, 1.1f, 1.1f], 30, 0), ([0, 0.5f, 1.1f, 0.5f, 0.5f], 90, 1),
            ([0, 0.9f, 0.9f, 0.9f, 0.9f, 0.9f, 0.9f, 0.1f, 0.1f], 150, 2), // there are only seven
        ];
        foreach (var (pauses, points, combos) in cases)
        {
            var model = Show();
            foreach (var pause in pauses)
            {
                // The pause has to run out before the like it precedes, or a broken combo would
                // still count.
                model.CountdownComboContinueCounter(pause);
                model.DoGood();
            }
            Assert.Equal((points, combos), (model.TotalGoodPoint, model.CurrentStamp!.ComboSuccessCount));
        }

        var show = Show();
        Assert.Equal((2, null), (show.GetHighestGoodHeroine(), show.GetBroadcastSystemVoiceData(2)));
        show.SetCurrentStamp(show.StampItemModels[1]);
        show.DoGood();
        Assert.Equal(5, show.GetHighestGoodHeroine());
        // 600 points pass the thresholds of 100 and 500 but not 1000, so the answers alternate
        // between reactions 2 and 1.
        Assert.Equal([2, 1, 2], Enumerable.Range(0, 3).Select(_ => (int)show.GetBroadcastSystemVoiceData(5)!.Reaction));
        Assert.Equal(["33,105,1,0", "5,600"], [.. show.UsedItemArray, .. show.HeroinePointArray]);

        // Every call builds a new model, so stamps and combos of one case do not carry over to the
        // next.
        static BroadcastScenarioModel Show() => new(Json.Read<BroadcastSaveData>("""
            {
                "comboDefineCount": 3, "comboContinueThreshold": 1000, "partCount": 1, "heroineIds": [2, 5],
                "smallReaction": 100, "mediumReaction": 500, "largeReaction": 1000,
                "stampItems": [
                    {"ItemType": 33, "ItemId": 1, "Quantity": 7, "Point": 10, "SuccessPoint": 50},
                    {"ItemType": 33, "ItemId": 105, "HeroineId": 5, "Quantity": 2, "Point": 600}
                ]
            }
            """));
    }

    /// <summary>
    /// Returns null when the server lets the player in, else the error, so tests can check for
    /// either without a callback.
    /// </summary>
    private NetworkException? Start(int evening)
    {
        var (start, isOver, failure) = (new BroadcastStart(Socks, evening, 1), false, (NetworkException?)null);
        start.Play(() => isOver = true, error => (failure, isOver) = (error, true));
        Run.Until(() => isOver);
        return failure;
    }

    [Fact]
    public void Without_voices_and_pictures_it_plays_by_the_clock_and_without_a_script_it_leads_back()
    {
        Visit();
        Run.Web.Trouble = static address => address.Contains("scenario/broadcast", StringComparison.OrdinalIgnoreCase) ? new WebTrouble { Status = 404 } : null;
        Hand.Tap("放送を聞く");
        Playing.Await(Run, SceneType.BroadcastSelect);
        Hand.Tap("liveObj");
        Hand.See("アセット読み込みエラーです。");
        Hand.Tap("okButton");
        Playing.Await(Run, SceneType.BroadcastSelect);

        string[] missing = ["voice", "live2d", "stamp"];
        // This replaces the earlier trouble, so the script can now be loaded while voices, figures
        // and stamps still fail.
        Run.Web.Trouble = address =>
            Array.Exists(missing, kind => address.Contains(kind, StringComparison.OrdinalIgnoreCase)) ? new WebTrouble { Status = 404 } : null;
        Hand.Tap("liveObj");
        Broadcasts.AwaitAir(Run);
        Run.Frames(30 * MinutesOnAir);
        // With no voice to set the pace, 240 frames must still bring the show to between 4 and 8
        // seconds.
        Assert.InRange(Record.CurrentTime, 4, MinutesOnAir);
    }
}
