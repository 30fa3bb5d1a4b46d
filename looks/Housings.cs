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

    [Look("Housing/Rain")] public static void Rain(Run run) => Open(run, 1, 15 * 60, rain: true);
    [Look("Housing/RainySeason")] public static void RainySeason(Run run) => Open(run, 2, 16 * 60 + 30, season: (6, 20));
    [Look("Housing/Ghosts")] public static void Ghosts(Run run) => Open(run, 0, 20 * 60, season: (10, 25));
    [Look("Housing/Snow")] public static void Snow(Run run) => Open(run, 1, 13 * 60 + 30, season: (12, 24));

    [Look("Housing/Levelup")] public static void Levelup(Run run) => Touch(run, Button("coin", "levelupButton"));
    [Look("Housing/Posters")] public static void Posters(Run run) => Touch(run, Button("poster1", "button"));

    /// <summary>For somebody who has made machines better.</summary>
    [Look("Housing/Interiors")]
    public static void Interiors(Run run)
    {
        Open(run, 2, 14 * 60);
        Playing.Change(static account => account.Get<Purse>().Add(new() { type = (int)ItemType.HousingInterior, id = 3, quantity = 1 }));
        new Hand(run).Tap(Button("lesson", "button")());
        run.Frames(30);
    }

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
            Playing.Await(run, UserModelManager.Instance.MusicList[slot].RequestUpdate(song));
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

    private static Func<Button> Button(string thing, string name) => () => Look.Root("Housing").GetAllBelow<Button>().First(button =>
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
        var house = Look.Root("Housing");
        house.GetBelow<ScrollRectScaler>()!.SetScale(1.75f);
        run.Frames(5);
        var view = house.GetBelow<ScrollView>()!;
        (view.HorizontalPosition, view.VerticalPosition) = (0.65f, 0.3f);
        run.Frames(5);
    }

    /// <summary>Two are on their way to a lesson, and there is one mirror.</summary>
    [Look("Housing/Mirror")]
    public static void Mirror(Run run)
    {
        Open(run, 2, 14 * 60);
        var building = Look.Root("Housing").GetBelow<HousingBuildingPresenter>()!;
        foreach (var heroine in building.HeroineList.Where(static heroine => heroine.CurrentArea.Type == AreaType.Office))
            heroine.SetRouteDelay(Array.Find(building.AreaList, static area => area.Type == AreaType.LessonRoom)!);
        run.Until(() => building.HeroineList.Count(static heroine => heroine.IsStop && heroine.CurrentArea.Type == AreaType.Mirror) > 1, seconds: 60);
        run.Frames(30);
    }

    /// <summary>Everybody has set off for another floor.</summary>
    public static HousingHeroineController[] LetWalk()
    {
        var building = Look.Root("Housing").GetBelow<HousingBuildingPresenter>()!;
        foreach (var heroine in building.HeroineList)
        {
            var elsewhere = heroine.CurrentArea.Type == AreaType.Cafe ? AreaType.StrageRoom : AreaType.Cafe;
            heroine.SetRouteDelay(Array.Find(building.AreaList, area => area.Type == elsewhere)!);
        }
        return building.HeroineList;
    }

    /// <summary>Enters the building at a minute of one of its days.</summary>
    /// <param name="run">In this run.</param>
    /// <param name="day">One of the three days of the building's cycle.</param>
    /// <param name="minute">The minute of that day.</param>
    /// <param name="rain">A day with a shower.</param>
    /// <param name="season">A month and a day of the year; an ordinary one if there is none.</param>
    public static void Open(Run run, int day, int minute, bool rain = false, (int Month, int Day)? season = null)
    {
        var world = Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.SetDate(world, season ?? (2, 1));
        Playing.Enter(run);
        // The day's first message has gone.
        run.Frames(240);
        HousingScheduler.CreateInstance();
        var clock = HousingScheduler.Instance;
        while ((clock.GetDay(), clock.GetTotalMinutes()) != (day, minute) || season is null && HousingWeather.IsWet() != rain)
            clock.AddTime(0.1);
        Go.To(SceneType.Housing);
        Playing.Await(run, SceneType.Housing);
        run.Frames(30);
    }
}
