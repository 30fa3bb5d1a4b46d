/*
 * Lets the agency building live at high speed and watches where its heroines are, what they can do
 * in the rooms, and how weather and time behave. HousingScheduler keeps the one clock that these
 * tests read and push forward; Live moves it together with the building, while the rain test moves
 * the clock alone. Enter must come before Building is used, because that looks into the loaded
 * "Housing" scene.
 */
using System.Numerics;
using BRIO;
using BRIO.Menu.Housing;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Housing;

/// <summary>The agency building with its real timetables, and everybody in it.</summary>
public sealed class HousingTests : ScreenTest
{
    private const float Step = 1 / 15f;
    /// <summary>
    /// Length of a day in seconds on the building's clock.
    /// </summary>
    private const int Day = 600;

    /// <summary>Where one can be: floors, stairs, the way to the bus, and the slide. From the lower left corner of the picture.</summary>
    private static readonly Rectangle[] Floors =
    [
        new(796, 214, 1434, 61), new(0, 60, 2668, 146), new(796, 544, 1434, 61), new(796, 874, 1434, 61), new(440, 1204, 1796, 61),
        new(440, 214, 356, 1051), new(-200, 60, 700, 146), new(1280, 60, 60, 214), new(380, 60, 300, 214), new(2170, 60, 200, 1200),
    ];

    public HousingTests() : base(SampleAccount.Weeks, downloads: false) => Playing.Enter(Run);

    /// <summary>
    /// Looked up at each use, so that it also finds the building after the scene was left and
    /// entered again.
    /// </summary>
    private static HousingBuildingPresenter Building => Run.Scenes.Find("Housing")!.Roots[0].GetBelow<HousingBuildingPresenter>()!;

    private void Enter()
    {
        Go.To(SceneType.Housing);
        Playing.Await(Run, SceneType.Housing);
    }

    /// <summary>Lets the building live without drawing it.</summary>
    private void Live(float seconds, Action<HousingHeroineController>? look = null)
    {
        var building = Building;
        // A week of 4200 seconds makes about 63,000 steps. Real frames run only once in 900 steps,
        // which is one minute on the building's clock.
        for (var i = 0; i < seconds / Step; i++)
        {
            // The clock goes first, so the building takes its step at the new time.
            HousingScheduler.Instance.AddTime(Step);
            building.Step(Step);
            if (look is not null)
                foreach (var heroine in building.HeroineList)
                    look(heroine);
            // Objects that were taken off are thrown away at the end of a frame.
            if (i % 900 == 0)
                Run.Frames(1);
        }
    }

    [Fact]
    public void In_a_week_nobody_stands_in_a_wall_or_still_for_good()
    {
        Enter();
        // All clothes are at hand, so that nobody waits for hers between two steps.
        var (waiting, building) = (0, Building);
        // The array makes the commands once; the same ones are loaded here and released at the
        // end. A lazy query would make others for the release.
        var held = building.HeroineList.Select(static heroine => heroine.Model).SelectMany(static heroine =>
        {
            int[] costumes = heroine.IsNpc ? [heroine.CostumeId] : [heroine.CostumeId, heroine.LessonCostumeId];
            return costumes.Distinct().Select(heroine.GetSpineCmd);
        }).ToArray();
        foreach (var command in held)
        {
            // Counts up before loading, so the number is right even if the answer comes at once.
            // It is zero again when all have answered.
            waiting++;
            command.LoadPrefab(_ => waiting--);
        }
        Run.Until(() => waiting == 0);
        Assert.True(building.HeroineList.Length >= 16);

        var (late, seen, alone) = (new Dictionary<int, float>(), new HashSet<(int, AreaType)>(), new HashSet<int>());
        Live(7 * Day, heroine =>
        {
            var (at, id) = (heroine.Mover.Position, heroine.HeroineId);
            var (room, time) = (heroine.CurrentArea.Object.Name, HousingScheduler.Instance.GetTimeString());
            Assert.True(Array.Exists(Floors, floor => floor.Contains(at)), $"{id} is at {at} in {room} at {time}");
            // She is in place only if she has arrived and the area is the one her timetable wants
            // now.
            var isThere = heroine.IsArrive && heroine.CurrentArea == building.GetTargetArea(heroine.Model);
            // Adds up the time since she was last in place, starting from zero for a heroine not
            // seen before. Being there sets it back, so only one unbroken stretch of 100 seconds
            // fails.
            late[id] = isThere ? 0 : late.GetValueOrDefault(id) + Step;
            Assert.True(late[id] < 100, $"{id} has been on her way for long, and is at {at} in {heroine.CurrentArea.Object.Name}");
            seen.Add((id, heroine.CurrentArea.Type));
            if (heroine.IsForceAction)
                alone.Add(id);
        });
        // Everybody gets around, and finds somebody to talk to.
        Assert.All(building.HeroineList.Where(static heroine => !heroine.Model.IsNpc), heroine =>
        {
            // Within the week she must have been in at least five kinds of area; the bounds
            // themselves and what lies beyond do not count.
            Assert.True(seen.Count(pair => pair.Item1 == heroine.HeroineId && pair.Item2 is > AreaType.Invalid and < AreaType.RouteOutToEntrance) >= 5);
            Assert.Contains(heroine.HeroineId, alone);
        });
        foreach (var command in held)
            command.ReleasePrefab();
        Assert.Empty(Complaints);
    }

    [Fact]
    public void In_every_room_one_sees_at_least_four_things_some_together_and_some_seldom()
    {
        Enter();
        var timetable = Run.Assets.Find<HousingActionMasterAssets>("Housing/Building/Timetable")!;
        var talks = Building.Object.GetAllBelow<HousingReactiveTalk>().ToArray();
        // The mirror lies outside the range and is let in by name, then counted as part of the
        // changing room. That leaves seven rooms.
        var rooms = Building.AreaList.Where(static area => area.Type is > AreaType.Out and < AreaType.RouteOutToEntrance or AreaType.Mirror)
            .GroupBy(static area => area.Type == AreaType.Mirror ? AreaType.ChangingRoom : area.Type).ToArray();
        Assert.Equal(7, rooms.Length);
        Assert.All(rooms, room =>
        {
            var actions = room.SelectMany(area => timetable.HeroineActionlist.Select(heroine => heroine.Action.GetActionInfo(area.Type)!));
            var things = actions.SelectMany(static action => action.actionLotInfo).ToArray();
            Assert.True(things.DistinctBy(static thing => thing.Action).Count() >= 4);
            // A thing whose When is not the default is tied to some moment, so it is not on offer
            // all the time.
            Assert.Contains(things, static thing => thing.When != default);
            Assert.Contains(talks, talk => room.Any(area => talk.IsIn(area.Object.Name)));
        });
    }

    [Fact]
    public void Nobody_has_jumped_when_the_player_comes_back()
    {
        Enter();
        // Some are on their way.
        Run.Until(static () => Building.HeroineList.Count(static heroine => !heroine.IsArrive) >= 3, seconds: Day);
        // Kept by id, because the heroines are looked up in a new building after the return.
        var before = Building.HeroineList.ToDictionary(static heroine => heroine.HeroineId, static heroine => (heroine.Mover.Position, heroine.IsStop));
        var left = HousingScheduler.Instance.Seconds;
        Go.To(SceneType.Item);
        Playing.Await(Run, SceneType.Item);
        Enter();
        // One second is added as leeway. With two seconds away the limit is 230 * 3 = 690 units,
        // measured in a straight line.
        var away = HousingScheduler.Instance.Seconds - left + 1;
        Assert.All(Building.HeroineList, heroine =>
            Assert.True(Vector2.Distance(before[heroine.HeroineId].Position, heroine.Mover.Position) <= 230 * away, $"{heroine.HeroineId} has jumped"));
        // No block on touches may be left over from the scene changes.
        Assert.Equal(0, UI.BlockCount);
    }

    [Fact]
    public void It_rains_on_some_afternoons_and_everybody_notices()
    {
        Enter();
        var (building, clock) = (Building, HousingScheduler.Instance);
        var (rainy, dry) = (0, 0);
        // Adding a whole day lands at the same hour, so the search for the afternoon has work to
        // do only at the start.
        for (var day = 0; day < 30; day++, clock.AddTime(Day))
        {
            // In the middle of an afternoon.
            while (clock.GetTotalMinutes() is < 900 or > 930)
                clock.AddTime(5);
            var isRaining = (building.Now.Occasions & Occasion.Rain) != 0;
            Assert.Equal(HousingWeather.IsWet(), isRaining);
            _ = isRaining ? rainy++ : dry++;
        }
        Assert.InRange(rainy, 6, 12);
        // A moment with both a time and an occasion fits only when both agree: neither a dry night
        // nor a rainy day will do.
        var wetNights = new Moment(TimeType.Night, Occasion.Rain);
        Assert.True(wetNights.Fits(new(TimeType.Night, Occasion.Rain)));
        Assert.False(wetNights.Fits(new(TimeType.Night, 0)) || wetNights.Fits(new(TimeType.Day, Occasion.Rain)));
    }

    /// <summary>
    /// The hours are not equally long: midnight to six takes 51.43 seconds, while 13 to 16 takes
    /// 150. In the last row 1,800,000,000 is a multiple of three days (1800), 1200 more gives day
    /// 2, and 221.5 is 50 seconds past 13:00, thus 14:00.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 0)]
    [InlineData(51.43, 0, 6, 0)]
    [InlineData(171.43, 0, 13, 0)]
    [InlineData(321.43, 0, 16, 0)]
    [InlineData(441.43, 0, 19, 0)]
    [InlineData(599.99, 0, 23, 59)]
    [InlineData(600, 1, 0, 0)]
    [InlineData(1_800_000_000 + 1200 + 221.5, 2, 14, 0)]
    public void A_day_takes_ten_minutes_and_three_come_round(double seconds, int day, int hour, int minutes) =>
        Assert.Equal((day, hour, minutes), HousingScheduler.TimeAt(seconds));
}
