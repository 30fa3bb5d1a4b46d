using BRIO;
using BRIO.Menu.Broadcast;
using BRIO.Menu.Broadcast.Scenario;
using BRIO.Menu.Event;
using BRIO.Menu.Home;
using BRIO.Menu.Scenario;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>Live shows: the days of an event, and what happens on the air.</summary>
public static class Broadcasts
{
    private const int Roof = 3, Socks = 6;

    [Look("BroadcastTop")] public static void Top(Run run) => Visit(run, Socks, evening: 2);
    [Look("BroadcastTop/Before")] public static void Before(Run run) => Visit(run, Socks, evening: 0);

    [Look("BroadcastTop/Ranking")] public static void Ranking(Run run) => Open(run, "夜の順位", "leftButton");
    [Look("BroadcastTop/Schedule")] public static void Schedule(Run run) => Open(run, "夜の順位", "rightButton");
    [Look("BroadcastTop/Heroines")] public static void Heroines(Run run) => Open(run, "声優の順位");
    [Look("BroadcastTop/Rewards")] public static void Rewards(Run run) => Open(run, "報酬");

    [Look("BroadcastSelect")]
    public static void Select(Run run)
    {
        Visit(run, Socks, evening: 2);
        new Hand(run).Tap("放送を聞く");
        Playing.Await(run, SceneType.BroadcastSelect);
        run.Frames(30);
    }

    [Look("BroadcastSelect/Performance")]
    public static void Performance(Run run)
    {
        Select(run);
        new Hand(run).ScrollTo("雨の、おりた駅");
    }

    [Look("Debug/Broadcast")]
    public static void Debug(Run run)
    {
        Quill.BasicConfig.Instance.ForceDebugOn();
        OnAir(run);
    }

    [Look("BroadcastScenario")] public static void OnAir(Run run) => Listen(run, Socks, evening: 2, seconds: 20);

    /// <summary>The likes while the player holds the heart.</summary>
    [Look("BroadcastScenario/Likes")]
    public static void Likes(Run run)
    {
        Listen(run, Socks, evening: 2, seconds: 20);
        new Hand(run).Hold("goodButton", frames: 56);
    }

    /// <summary>The result after some likes, for a player who has heard enough.</summary>
    [Look("BroadcastScenario/Result")]
    public static void Result(Run run)
    {
        Likes(run);
        var hand = new Hand(run);
        hand.Tap("menuButton");
        hand.Tap("skipButton");
        hand.Tap("はい");
        run.Frames(150);
    }

    /// <summary>Opens the first page of an event in the first minutes of one of its evenings, or before all of them.</summary>
    private static void Visit(Run run, int held, int evening)
    {
        GoTo(Playing.Start(run, SceneType.Title, SampleAccount.Weeks), held, evening);
        Playing.Enter(run);
        Visit(run, held);
    }

    private static void Open(Run run, params ReadOnlySpan<string> buttons)
    {
        Visit(run, Socks, evening: 2);
        Playing.Tap(run, buttons);
        run.Frames(30);
    }

    /// <summary>Lets time pass until an evening of an event begins, or the event itself.</summary>
    public static void GoTo(World world, int held, int evening)
    {
        world.GoTo(held);
        var show = Array.Find(world.Master.BroadcastScheduleMasterAsset.ModelList, show => show.Id == held && show.StoryId == evening);
        world.TimeOffset += 60 + (show is null ? 0 : (show.Day * 24 + show.Hour) * 3600);
    }

    /// <summary>Opens an event from the home screen for the first time, so that it explains itself.</summary>
    public static void Visit(Run run, int held)
    {
        EventListPopup.Jump(HomeModel.Instance.GetEventInfoModel(held)!, static after => after());
        Playing.Await(run, SceneType.BroadcastTop);
        var hand = new Hand(run);
        hand.Tap("とじる");
        hand.Tap("OK");
        run.Frames(30);
    }

    /// <summary>Goes on from the event to what is on air.</summary>
    public static void Listen(Run run)
    {
        var hand = new Hand(run);
        hand.Tap("放送を聞く");
        Playing.Await(run, SceneType.BroadcastSelect);
        hand.Tap("liveObj");
        AwaitAir(run);
    }

    /// <summary>Hears one part of a show. Stops to look at each line, and every five seconds in which nothing else is said.</summary>
    public static void Watch(Run run, string name, Action look)
    {
        if (name.Split('_') is not [_, var held, var evening, var part])
            throw new ArgumentException($"no show is called '{name}'");
        Playing.Start(run, SceneType.Title, SampleAccount.Everything);
        Playing.Enter(run);
        var record = new BroadcastSaveData(int.Parse(held), int.Parse(evening), int.Parse(part), int.Parse(part));
        Go.To(new BroadcastScenario.To(new BroadcastScenarioModel(record, isWhole: false, isHistoryMode: true), new(SceneType.Home)));
        AwaitAir(run);
        var captions = Look.Root("BroadcastScenario").GetBelow<LiveScenarioSubTitle>(true)!.Object.GetAllBelow<Label>(true);
        var caption = captions.Find(static label => label.Object.Name == "messageText")!;
        for (var (seen, frames) = (caption.Text, 0); !PopupManager.Instance.IsOpenPopup; run.Frames(1))
        {
            if (caption.Text != seen)
                (seen, frames) = (caption.Text, 0);
            if (++frames % 150 == 20)
                look();
        }
    }

    public static void AwaitAir(Run run) =>
        run.Until(static () => SequenceManager.Instance.IsScene(SceneType.BroadcastScenario) && !LoadingManager.Instance.IsLoading, seconds: 60);

    private static void Listen(Run run, int held, int evening, float seconds)
    {
        Visit(run, held, evening);
        Listen(run);
        run.Frames((int)(seconds * 30));
    }
}
