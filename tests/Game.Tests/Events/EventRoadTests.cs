/*
 * Takes events of several kinds through opening, closing and being too late. World.GoTo puts the
 * clock into an event's days before the game is entered, and later steps add days to end it.
 * FindInList turns an event's number into its row in the list, which a test may keep and tap after
 * time has passed. Some tests also set the client's clock; where they don't, the client has to
 * learn of the end from an answer.
 */
using BRIO;
using BRIO.Menu.Event;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Events;

/// <summary>Every kind of event, from its doors to its end.</summary>
public sealed class EventRoadTests : ScreenTest
{
    private const long Day = 24 * 3600;

    public EventRoadTests() : base(SampleAccount.Everything, downloads: false) { }

    [Theory]
    [InlineData(1, SceneType.EventTop)]
    [InlineData(2, SceneType.EventTop)]
    [InlineData(3, SceneType.BroadcastTop)]
    [InlineData(4, SceneType.EventGradeFesTop)]
    [InlineData(5, SceneType.EventExtraRecordingTop)]
    [InlineData(7, SceneType.EventTop)]
    [InlineData(10001, SceneType.CyclingTop)]
    public void It_opens_from_the_list_and_by_its_link_and_leads_out_when_it_is_over(int held, SceneType place)
    {
        World.GoTo(held);
        // First the link, then home, then the list: both doors must lead to the same scene.
        Playing.Enter(Run);
        LinkModel.DoLink(LinkType.Event, $"{held}", null);
        Playing.Await(Run, place);
        Settle();
        // The event explains itself the first time.
        while (Popups.IsOpenPopup)
            Tap(Popups.Object.GetAllBelow<Button>().OrderBy(static button => button.Object.Name == "nextButton").Last());
        Go.To(SceneType.Home);
        Playing.Await(Run, SceneType.Home);
        Settle();

        Tap(FindInList(held));
        Playing.Await(Run, place);
        Settle();
        // On the second visit the event must no longer explain itself.
        Assert.False(Popups.IsOpenPopup);

        // 40 days go beyond every end, and both clocks move, so the open screen itself has to
        // speak up.
        World.TimeOffset += 40 * Day;
        TimeManager.Instance.SetServerTime(World.Time);
        Run.Frames(15);
        Settle();
        Assert.NotNull(Popups.Object.GetAllBelow<Label>().Find(static label => label.Text.Contains("終了しました")));
        Tap("OK");
        Playing.Await(Run, SceneType.Home);
        // Frames at home would show a second popup, if the message were told twice.
        Run.Frames(60);
        Assert.False(Popups.IsOpenPopup);
    }

    /// <summary>The list was opened in time.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(31)]
    [InlineData(10001)]
    public void Who_chooses_it_too_late_hears_so_once_and_is_at_home(int held)
    {
        World.GoTo(held);
        Playing.Enter(Run);
        // The row is found while the event is still on. The clock moves afterwards, so the tap
        // comes from a list that is out of date.
        var row = FindInList(held);
        World.TimeOffset += 40 * Day;
        Tap(row);
        Hand.See("このイベントは終了しました");
        Tap("OK");
        Run.Frames(60);
        Assert.Equal((SceneType.Home, false), (SequenceManager.Instance.CurrentSceneType, Popups.IsOpenPopup));
    }

    [Fact]
    public void A_link_to_one_that_is_not_on_says_so_and_closes_what_it_stood_in()
    {
        // Counts the calls of the link's callback, which must come once and only after OK. Called
        // at once, it would close the place behind the message too early.
        var closed = 0;
        Playing.Enter(Run);
        LinkModel.DoLink(LinkType.Event, "7", () => closed++);
        Hand.See("このイベントは終了しました");
        Assert.Equal(0, closed);
        Tap("OK");
        Assert.Equal((1, SceneType.Home), (closed, SequenceManager.Instance.CurrentSceneType));
    }

    [Fact]
    public void What_a_mission_has_brought_leaves_the_page()
    {
        const string mission = "もぎり、一名さま";
        World.GoTo(5);
        Playing.Enter(Run);
        Tap(FindInList(5));
        Playing.Await(Run, SceneType.EventExtraRecordingTop);
        Tap("closeButton");
        // The mission is looked for before its reward is taken as well; without that, its absence
        // later would prove nothing.
        Assert.Contains(mission, Missions());
        Tap("見る", "受け取る", "OK", "closeButtonList");
        Assert.DoesNotContain(mission, Missions());

        // Reads the labels anew at each call, so the second look sees the page as it is after the
        // reward.
        static IEnumerable<string> Missions() => Run.Scenes.Find("EventExtraRecordingTop")!.Roots[0].GetAllBelow<EventMissionListItem>()
            .SelectMany(static row => row.Object.GetAllBelow<Label>()).Select(static label => label.Text);
    }

    [Fact]
    public void An_event_of_usual_lessons_leads_to_its_missions_and_marks_their_campaigns()
    {
        const int ghosts = 8;
        World.GoTo(ghosts);
        Playing.Enter(Run);
        Tap(FindInList(ghosts));
        Playing.Await(Run, SceneType.EventTop);
        Tap("closeButton");
        // The label must be there exactly when the campaign on normal lessons runs, so the test
        // holds on days with one and without.
        var isMarked = Run.Scenes.Find("EventTop")!.Roots[0].GetAllBelow<Label>().Exists(static label => label.Text == "キャンペーン");
        Assert.Equal(EventModel.Instance.Campaign.CheckActive(CampaignContentsType.NormalLesson), isMarked);
        Tap("見る");
        Assert.Single(Popups.Object.GetAllBelow<BRIO.Menu.Mission.MissionPopup>());
    }

    [Fact]
    public void After_its_last_day_nobody_is_promised_more_points()
    {
        World.GoTo(1);
        Playing.Enter(Run);
        // Most of the points are taken away, so that rewards remain ahead; a player who had them
        // all would see no next one in any case.
        Playing.Change(static account => account.Get<Purse>().Change((int)ItemType.EventPoint, 1, -49_000));
        // 15 days later the event can still be entered, but points no longer bring rewards. The
        // page says so and drops the label about the next one.
        World.TimeOffset += 15 * Day;
        Tap(FindInList(1));
        Playing.Await(Run, SceneType.EventTop);
        Hand.See("ポイントのごほうびは、しめきりました。");
        Assert.DoesNotContain(Run.Scenes.Find("EventTop")!.Roots[0].GetAllBelow<Label>(), static label => label.Text == "つぎまで");
    }

    /// <summary>
    /// Needs the menu to be within reach, and leaves the list open, so that the row can be tapped.
    /// </summary>
    private EventListItem FindInList(int held)
    {
        // The list is asked for apart from the popup only to learn the position of the event. The
        // rows must stand in the order of that answer; an event that is not in it gives -1 and
        // fails at the index.
        var events = Await(EventModel.RequestEventList());
        Tap("メニュー", "イベント");
        return Popups.Object.GetAllBelow<EventListItem>()[Array.FindIndex(events, one => one.Id == held)];
    }
}
