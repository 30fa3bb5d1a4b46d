/*
 * Fills the building with heroines and moves them frame by frame. Init links the areas, copies one
 * controller for each heroine with a timetable and waits until all are loaded; until then isReady
 * keeps Updated from stepping. Step sends heroines to new areas when the clock's minute changes,
 * moves them on, and then lets the reactive objects follow. Destroyed leaves a memory with the
 * scheduler, which the next Init takes up to replay the time in between.
 */
namespace BRIO.Menu.Housing;

/// <summary>The agency building, with everybody who is in it.</summary>
public sealed class HousingBuildingPresenter : Component
{
    /// <summary>
    /// In seconds. After an absence this long or longer the memory is dropped, and everybody starts
    /// where her timetable has her.
    /// </summary>
    private const double LongestAbsence = 120;
    private const float LongestStep = 0.1f;

    [Authored] private SceneObject heroineArea;
    [Authored] private HousingHeroineController heroinePrefab;
    [Authored] private HousingActionMasterAssets masterAssets;
    [Authored] private HousingEnviromentManager enviroment;
    [Authored] private HousingWeather weather;

    /// <summary>What is special about the days of this building.</summary>
    [Authored] private Occasion occasion;

    private readonly HousingRouting routing = new();
    private HousingActionArea[] areaList = [];
    private HousingReactiveObject[] reactiveList = [];
    private HousingHeroineController[] heroineList = [];
    private bool isReady;
    /// <summary>
    /// Below zero until the first step, which therefore sends nobody off: the heroines have only
    /// just been placed.
    /// </summary>
    private int lastMinutes = -1;

    public HousingActionArea[] AreaList => areaList;
    public HousingHeroineController[] HeroineList => heroineList;

    /// <summary>The hour and the weather of this moment, for all in the building.</summary>
    public Moment Now => new(HousingScheduler.Instance.GetTimeType(), occasion | (weather.IsRaining ? Occasion.Rain : 0));

    /// <summary>Lets everybody in.</summary>
    /// <param name="heroineModelList">The heroines. One without a timetable is not seen.</param>
    /// <param name="onCompleted">Called when all of them stand where they belong.</param>
    public void Init(HousingHeroineModel[] heroineModelList, Action onCompleted)
    {
        HousingScheduler.CreateInstance();
        foreach (var model in heroineModelList)
            if (masterAssets.GetHeroineAction(model.Id) is { } master)
                model.SetActionMaster(master);
        // GetHeroineAction finds a master by this same id, so the models that were given one above
        // pass.
        var models = Array.FindAll(heroineModelList, static model => model.ActionMaster.HeroineId == model.Id);

        areaList = [.. Object.GetAllBelow<HousingActionArea>()];
        reactiveList = [.. Object.GetAllBelow<HousingReactiveObject>(inactiveToo: true)];
        // Areas refer to each other by object name, so the whole list must be gathered before the
        // first is linked; a name that isn't in it throws. Routing gets the areas only once their
        // links are there.
        foreach (var area in areaList)
            area.Link(areaList, reactiveList);
        routing.Init(areaList);

        heroineList = Array.ConvertAll(models, model =>
        {
            var heroine = heroinePrefab.Copy(heroineArea);
            heroine.Object.SetLayer(Object.Layer);
            heroine.SetModel(model);
            return heroine;
        });
        foreach (var item in reactiveList)
            item.Init(heroineList);

        var memory = Recall();
        // Each heroine adds her own part before Then is called, and reports it from her loading
        // callback, whichever comes first.
        var pending = new Pending(this);
        foreach (var heroine in heroineList)
        {
            var loaded = pending.Add();
            if (memory?.Heroines.FirstOrDefault(before => before.Id == heroine.HeroineId) is { } before)
            {
                // A remembered lesson costume is kept only if it is still the one of her model. In
                // other cases she wears her present costume, even if she had another on when the
                // player left.
                heroine.Dress(before.Costume == heroine.Model.LessonCostumeId ? before.Costume : heroine.Model.CostumeId, () =>
                {
                    heroine.Restore(before, areaList);
                    loaded();
                });
                continue;
            }
            var area = GetTargetArea(heroine.Model);
            heroine.LoadSkeletonAnimation(area.Type == AreaType.LessonRoom, () =>
            {
                heroine.Init(area);
                loaded();
            });
        }
        pending.Then(() =>
        {
            isReady = true;
            // The replay comes before onCompleted, so the screen doesn't see it. Step(0) then
            // moves no time on, but gives heroines their drawing order and notes the minute even
            // when there was no memory.
            if (memory is not null)
                CatchUp(memory);
            Step(0);
            enviroment.Init();
            onCompleted();
        });
    }

    /// <summary>The area in which her timetable wants her now.</summary>
    public HousingActionArea GetTargetArea(HousingHeroineModel model)
    {
        var clock = HousingScheduler.Instance;
        var type = model.ActionMaster.Schedule.GetData(clock.GetDay(), clock.GetTotalMinutes()).AreaType;
        var area = Array.Find(areaList, area => area.Type == type);
        return area.Exists() ? area : throw new InvalidOperationException($"The building has no {type}");
    }

    protected override void Updated()
    {
        if (isReady)
            Step(Run.Clock.Delta);
    }

    /// <summary>Everybody goes on by one step, and everything notices it.</summary>
    public void Step(float seconds)
    {
        var minutes = HousingScheduler.Instance.GetTotalMinutes();
        // Timetables count in whole minutes, so one look per minute is enough, however many frames
        // it has.
        if (minutes != lastMinutes && lastMinutes >= 0)
            SendOff();
        lastMinutes = minutes;
        // Taken once, so that all heroines of this step act on the same hour and weather.
        var now = Now;
        foreach (var heroine in heroineList)
        {
            heroine.Step(seconds, now, routing);
            heroine.SetOrder(RevisionType.Heroine);
            heroine.UpdateOrder();
        }
        foreach (var item in reactiveList)
            item.Step(seconds);
    }

    private void SendOff()
    {
        // One who is still on her way is left alone and looked at again when the minute next
        // changes. One who already has the right target isn't sent twice.
        foreach (var heroine in heroineList)
            if (heroine.IsArrive && GetTargetArea(heroine.Model) is var target && heroine.TargetArea != target)
                heroine.SetRouteDelay(target);
    }

    // Nobody has jumped when the player comes back

    private HousingMemory? Recall()
    {
        var clock = HousingScheduler.Instance;
        var memory = clock.Memory;
        // Cleared as it is read, so a memory serves one visit at most, even if it turns out too
        // old.
        clock.Memory = null;
        return memory is not null && clock.Now - memory.Time < LongestAbsence ? memory : null;
    }

    /// <summary>Catches up with what went on while the player was away.</summary>
    private void CatchUp(HousingMemory memory)
    {
        var clock = HousingScheduler.Instance;
        var left = clock.Now - memory.Time;
        // The clock goes back by the whole absence and forward again by the same sum, so it ends
        // where it was. The steps are short so that nobody leaps: 0.25 seconds away become steps
        // of 0.1, 0.1 and 0.05.
        clock.AddTime(-left);
        for (; left > 0; left -= LongestStep)
        {
            var step = Math.Min(left, LongestStep);
            clock.AddTime(step);
            Step((float)step);
        }
    }

    protected override void Destroyed()
    {
        // Before isReady some heroines may not be loaded or placed yet, so there is nothing worth
        // remembering. Without a scheduler there is nowhere to leave it.
        if (!isReady || !HousingScheduler.IsValid)
            return;
        var heroines = Array.ConvertAll(heroineList, static heroine => heroine.Remember());
        HousingScheduler.Instance.Memory = new HousingMemory(HousingScheduler.Instance.Now, heroines);
    }
}
