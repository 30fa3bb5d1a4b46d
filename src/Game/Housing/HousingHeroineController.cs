namespace BRIO.Menu.Housing;

/// <summary>Something that is stronger than what a heroine would do by herself.</summary>
public enum ForceActionType { None, Talk }

public enum MoveMotionType { Idle, LeftWalk, RightWalk, BackWalk }

/// <summary>
/// A heroine in the building. She walks the way that she is given, does something where it ends, and changes her clothes where
/// it leads through the changing room. The building moves her, step by step.
/// </summary>
public sealed class HousingHeroineController : Component
{
    private const float FigureScale = 0.5f;
    private const float LongestDelay = 3;
    private const float DressingTime = 1.5f;
    private const float PassingTalk = 5;

    // Seconds after which whoever stays somewhere thinks of something else to do.
    private const float ShortestPatience = 25, LongestPatience = 50;
    private const float LongestSurprise = 4;

    /// <summary>Right behind the figure: her shadow. Its order is hers.</summary>
    [Authored] private Canvas backCanvas;

    private ResourceCommand<Figure>? spineResourceCmd;
    private Figure? skeletonAnimation;
    private int clothId;
    private bool isLoading;
    private List<HousingActionArea> routeAreaList = [];
    private HousingHeroineActionInfo? actionInfo;
    private MoveMotionType moveMotionType;
    private HousingActionArea? wishedArea;
    private float untilRoute;

    // Seconds until what she does is over; without an end, she goes on with it.
    private float untilDone = float.PositiveInfinity;
    private float untilBored;
    private Moment now;

    public HousingHeroineController() => Mover = new HousingHeroineMover(this);

    public HousingHeroineModel Model { get; private set; } = null!;
    public HousingHeroineMover Mover { get; }
    public int HeroineId => Model.Id;
    public HousingActionArea CurrentArea => routeAreaList[0];
    public HousingActionArea TargetArea => routeAreaList[^1];

    /// <summary>She is where she wanted to go, or does something on her way.</summary>
    public bool IsArrive { get; private set; }

    /// <summary>She stands still for the action of the area where she is.</summary>
    public bool IsStop { get; private set; }

    public ForceActionType ForceActionType { get; private set; }
    public bool IsForceAction => ForceActionType != ForceActionType.None;
    internal ActionType Action { get; private set; }

    public void SetModel(HousingHeroineModel model) => Model = model;

    public bool CheckNeedChanginRoom() => !Model.IsNpc && Model.CostumeId != Model.LessonCostumeId;

    // Her figure

    public void LoadSkeletonAnimation(bool isLessonCostume, Action? onCompleted) =>
        LoadSkeletonAnimation(isLessonCostume && !Model.IsNpc ? Model.LessonCostumeId : Model.CostumeId, onCompleted);

    private void LoadSkeletonAnimation(int costume, Action? onCompleted)
    {
        if (costume == clothId)
        {
            onCompleted?.Invoke();
            return;
        }
        Undress();
        isLoading = true;
        var command = spineResourceCmd = Model.GetSpineCmd(costume);
        command.LoadPrefab(Object, template =>
        {
            (isLoading, clothId) = (false, costume);
            skeletonAnimation = template.Copy(Object);
            skeletonAnimation.Place.Zoom = FigureScale;
            skeletonAnimation.Object.SetLayer(Object.Layer);
            Show();
            onCompleted?.Invoke();
        }, static error => PopupManager.Instance.ErrorCritical(error));
    }

    private void Undress()
    {
        if (skeletonAnimation.Exists())
            skeletonAnimation.Object.Destroy();
        skeletonAnimation = null;
        spineResourceCmd?.ReleasePrefab();
        spineResourceCmd = null;
    }

    protected override void Destroyed() => spineResourceCmd?.ReleasePrefab();

    // Ways

    /// <summary>Puts her where she belongs by now, as if she had been there for long.</summary>
    public void Init(HousingActionArea area)
    {
        routeAreaList = [area];
        Mover.Init(area);
        Mover.Done(Mover.Route.HasPoint(PointType.Action) ? PointType.Action : PointType.Exit);
        IsArrive = true;
        area.AddHeroine(this);
        Show();
    }

    /// <summary>Sends her off in a moment, so that not all of them leave at the stroke of the clock.</summary>
    public void SetRouteDelay(HousingActionArea target)
    {
        if (wishedArea.Exists())
            return;
        (wishedArea, untilRoute) = (target, Run.Random.Range(0, LongestDelay));
    }

    public void SetRoute(List<HousingActionArea> areaList)
    {
        var stays = areaList.Count == 1 && areaList[0] == Mover.Area;
        (IsStop, IsArrive) = (false, stays);
        routeAreaList = areaList;
        if (stays)
            return;
        // A heroine who leaves has finished talking.
        EndForceAction();
        (actionInfo, untilDone) = (null, float.PositiveInfinity);
        Mover.SetArea(areaList[0]);
    }

    /// <summary>One step of her life.</summary>
    /// <param name="seconds">The length of the step.</param>
    /// <param name="moment">The time of day and the weather, on which her actions depend.</param>
    /// <param name="routing">Finds her way once she sets off.</param>
    internal void Step(float seconds, Moment moment, HousingRouting routing)
    {
        Notice(moment);
        if (wishedArea.Exists() && (untilRoute -= seconds) <= 0)
        {
            // Her way starts where she is by now.
            var target = wishedArea;
            wishedArea = null;
            SetRoute(routing.GetRoute(this, CurrentArea, target));
        }
        if (isLoading)
            return;
        if (IsStop && (untilDone -= seconds) <= 0)
            (IsStop, IsArrive, untilDone) = (false, false, float.PositiveInfinity);
        if (!IsStop && !IsArrive)
            Walk(seconds);
        if (IsArrive)
            Act();
        if (IsStop && float.IsPositiveInfinity(untilDone) && (untilBored -= seconds) <= 0 && !IsForceAction)
            Lot();
        Show();
    }

    /// <summary>When it gets dark or starts to rain, she soon does something that suits it.</summary>
    private void Notice(Moment moment)
    {
        if (moment != now && now != default)
            untilBored = Math.Min(untilBored, Run.Random.Range(0, LongestSurprise));
        now = moment;
    }

    private void Walk(float seconds)
    {
        if (Mover.Move(seconds))
        {
            if (routeAreaList.Count < 2 || Mover.PointType == PointType.Action)
            {
                IsArrive = true;
                return;
            }
            CurrentArea.RemoveHeroine(this);
            routeAreaList.RemoveAt(0);
            CurrentArea.AddHeroine(this);
            Mover.SetArea(CurrentArea);
        }
        var (isLeft, isBack) = (Mover.Dir.X < 0, Mover.Dir.Y > 0.01f && Mover.IsAppear);
        var walk = isBack ? MoveMotionType.BackWalk : isLeft ? MoveMotionType.LeftWalk : MoveMotionType.RightWalk;
        var wanted = Mover.Speed < 0.003f ? MoveMotionType.Idle : walk;
        if (skeletonAnimation.Exists())
            skeletonAnimation.Mirrored = isBack && !isLeft;
        if (wanted == moveMotionType)
            return;
        moveMotionType = wanted;
        if (wanted != MoveMotionType.Idle)
            PlayMotion(SpineMotionType.Walk, isLeft || isBack, isBack, loop: true);
    }

    // Actions

    private void Act()
    {
        var info = Model.ActionMaster.Action.GetActionInfo(CurrentArea.Type);
        if (info is null || info == actionInfo)
        {
            // Nobody walks on the spot.
            if (moveMotionType != MoveMotionType.Idle && !IsStop)
                PlayMotion(SpineMotionType.Wait, Mover.Route.IsLeftAction, isBack: false, loop: true);
            moveMotionType = MoveMotionType.Idle;
            return;
        }
        EndForceAction();
        (IsStop, actionInfo) = (true, info);
        Lot();
    }

    private void Lot()
    {
        actionInfo!.Lot(now);
        // On her way she does everything once.
        DoAction(actionInfo.Action, actionInfo.IsLoop && routeAreaList.Count == 1);
    }

    /// <summary>Does something else than before. When it has an end, she walks on after it.</summary>
    private void DoAction(ActionType type, bool isLoop)
    {
        (Action, moveMotionType, untilDone) = (type, MoveMotionType.Idle, float.PositiveInfinity);
        untilBored = Run.Random.Range(ShortestPatience, LongestPatience);
        if (type == ActionType.ChangeCostume)
        {
            untilDone = DressingTime;
            LoadSkeletonAnimation(TargetArea.Type == AreaType.LessonRoom, null);
        }
        else if (MotionOf(type) is var motion and not SpineMotionType.Invalid)
        {
            var length = PlayMotion(motion, Mover.Route.IsLeftAction, isBack: false, isLoop);
            if (!isLoop)
                untilDone = length;
        }
    }

    /// <summary>Makes her do something for as long as others want it.</summary>
    public void DoForceAction(ForceActionType type, ActionType actionType)
    {
        if (IsForceAction && ForceActionType != type)
            return;
        var isOnHerWay = !float.IsPositiveInfinity(untilDone);
        DoAction(actionType, isLoop: true);
        ForceActionType = type;
        if (isOnHerWay)
            untilDone = PassingTalk;
    }

    public void EndForceAction() => ForceActionType = ForceActionType.None;

    /// <summary>Lets her think of something to do again.</summary>
    public void ReLotAction()
    {
        if (IsStop && actionInfo is not null)
            Lot();
    }

    private static SpineMotionType MotionOf(ActionType type) => type switch
    {
        ActionType.Dance => SpineMotionType.Dance,
        ActionType.Sleep => SpineMotionType.Sleep,
        ActionType.Knead => SpineMotionType.Knead,
        ActionType.Fish => SpineMotionType.Fish,
        < ActionType.Dance => (SpineMotionType)type,
        _ => SpineMotionType.Invalid,
    };

    /// <summary>Answers how many seconds it takes.</summary>
    private float PlayMotion(SpineMotionType type, bool isLeft, bool isBack, bool loop)
    {
        if (!skeletonAnimation.Exists())
            return 0;
        if (type != SpineMotionType.Walk)
            skeletonAnimation.Mirrored = false;
        return skeletonAnimation.Play(SpineMotionName.Get(type, isLeft, isBack), loop).Motion?.Length ?? 0;
    }

    // Looks and order

    private void Show()
    {
        backCanvas.Object.Active = Mover.IsAppear;
        if (skeletonAnimation.Exists())
            skeletonAnimation.Object.Active = Mover.IsAppear;
    }

    /// <summary>Into another band of the picture, at the same place within it.</summary>
    public void SetOrder(RevisionType type) => SetOrder(backCanvas.Order % HousingCanvasRevision.HeroineOffset + HousingCanvasRevision.GetOrder(type));

    public void SetOrder(int order)
    {
        backCanvas.Order = order;
        if (skeletonAnimation.Exists())
            skeletonAnimation.Canvas.Order = order + 1;
    }

    /// <summary>Puts heroines who stand lower in the picture before those who stand higher.</summary>
    public void UpdateOrder()
    {
        const int band = HousingCanvasRevision.HeroineOffset;
        SetOrder(backCanvas.Order / band * band + band / 2 - (int)Mover.Position.Y / 5);
    }

    // While the player is elsewhere

    internal HousingMemory.Heroine Remember() =>
        new(HeroineId, clothId, [.. routeAreaList.Select(static area => area.Object.Name)], Mover.Route.Id, Mover.State, IsArrive, IsStop, Action, untilDone);

    internal void Restore(HousingMemory.Heroine before, HousingActionArea[] areas)
    {
        routeAreaList = [.. before.Areas.Select(name => Array.Find(areas, area => area.Object.Name == name)!)];
        Mover.Init(CurrentArea);
        if (Mover.Route.Id != before.Route && Array.Find(CurrentArea.RouteList, route => route.Id == before.Route) is { } route)
        {
            Mover.Route.HeroineList.Remove(this);
            route.HeroineList.Add(this);
            Mover.SetArea(CurrentArea);
        }
        Mover.State = before.Way;
        CurrentArea.AddHeroine(this);
        (IsArrive, IsStop) = (before.IsArrive, before.IsStop);
        if (IsStop && !IsBusyDressing(before))
        {
            actionInfo = Model.ActionMaster.Action.GetActionInfo(CurrentArea.Type);
            DoAction(before.Action, float.IsPositiveInfinity(before.UntilDone));
        }
        else if (IsStop)
        {
            (actionInfo, untilDone) = (Model.ActionMaster.Action.GetActionInfo(CurrentArea.Type), Math.Max(0, before.UntilDone));
        }
        Show();
    }

    private static bool IsBusyDressing(HousingMemory.Heroine before) => before.Action == ActionType.ChangeCostume;

    internal void Dress(int costume, Action onCompleted) => LoadSkeletonAnimation(costume, onCompleted);
}

/// <summary>How the building was when the player left it, so that nobody has jumped when they come back.</summary>
/// <param name="Time">The time of the building's clock.</param>
/// <param name="Heroines">Everybody in it.</param>
internal sealed record HousingMemory(double Time, HousingMemory.Heroine[] Heroines)
{
    public sealed record Heroine(
        int Id, int Costume, string[] Areas, int Route, (int Point, float Speed, System.Numerics.Vector2 Position, PointType Type, bool IsAppear) Way,
        bool IsArrive, bool IsStop, ActionType Action, float UntilDone);
}
