using BRIO;
using BRIO.Menu;
using BRIO.Menu.Housing;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>The agency building, at some hours of its day.</summary>
public static class Housings
{
    [Look("Housing/Day")] public static void Day(Run run) => Open(run, 2, 14 * 60);
    [Look("Housing/Evening")] public static void Evening(Run run) => Open(run, 0, 17 * 60 + 30);
    [Look("Housing/Night")] public static void Night(Run run) => Open(run, 1, 21 * 60);

    [Look("Housing/Levelup")] public static void Levelup(Run run) => Touch(run, Button("coin", "levelupButton"));
    [Look("Housing/Posters")] public static void Posters(Run run) => Touch(run, Button("poster1", "button"));

    [Look("Housing/Collected")]
    public static void Collected(Run run)
    {
        Open(run, 2, 14 * 60);
        new Hand(run).Tap("まとめて受け取る");
        run.Frames(30);
    }

    [Look("Housing/Music")]
    public static void Music(Run run)
    {
        Open(run, 2, 14 * 60);
        foreach (var (slot, song) in new[] { (0, 301), (1, 2) })
            UserModelManager.Instance.MusicList[slot].RequestUpdate(song, static () => { });
        Go.To(SceneType.HousingMusicPlayer);
        Playing.Await(run, SceneType.HousingMusicPlayer);
        run.Frames(60);
    }

    [Look("Housing/Records")]
    public static void Records(Run run)
    {
        Music(run);
        new Hand(run).Tap("かえる");
        run.Frames(120);
    }

    private static Func<Button> Button(string thing, string name) => () => Run.Scenes.Find("Housing")!.Roots[0].GetAllBelow<Button>().First(button =>
        button.Object.Name == name && button.Object.Parent!.Name == thing);

    private static void Touch(Run run, Func<Button> button)
    {
        Open(run, 2, 14 * 60);
        new Hand(run).Tap(button());
        run.Frames(30);
    }

    /// <summary>As near as one gets.</summary>
    [Look("Housing/Near")]
    public static void Near(Run run)
    {
        Open(run, 2, 14 * 60);
        Run.Scenes.Find("Housing")!.Roots[0].GetBelow<ScrollRectScaler>()!.SetScale(1.75f);
        run.Frames(5);
    }

    /// <summary>Enters it at a minute of one of its days.</summary>
    private static void Open(Run run, int day, int minute)
    {
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.Enter(run);
        // The day's first message has gone.
        run.Frames(240);
        HousingScheduler.CreateInstance();
        var clock = HousingScheduler.Instance;
        while ((clock.GetDay(), clock.GetTotalMinutes()) != (day, minute))
            clock.AddTime(0.1);
        Go.To(SceneType.Housing);
        Playing.Await(run, SceneType.Housing);
        run.Frames(30);
    }
}
