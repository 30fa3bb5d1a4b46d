using System.Numerics;

namespace BRIO.Menu.Housing;

/// <summary>Walks a heroine along the points of her route, through one area after the other.</summary>
public sealed class HousingHeroineMover
{
    private const float Accel = 45;

    // In 157ths: how fast each of them walks, by her id.
    private static readonly float[] Paces = [157, 157, 162, 152, 167, 148, 153, 150, 149, 164, 178, 154, 160, 154, 164, 155, 153];

    private readonly HousingHeroineController heroine;
    private float maxSpeed = 200;
    private int pointIndex;

    internal HousingHeroineMover(HousingHeroineController heroine) => this.heroine = heroine;

    /// <summary>In lengths of the building's picture a second, before the depth of the room makes her smaller.</summary>
    public float Speed { get; private set; }

    public Vector2 Dir { get; private set; }
    public Vector2 Position { get; private set; }
    public HousingActionArea Area { get; private set; } = null!;
    public HousingActionRoute Route { get; private set; } = null!;
    public bool IsAppear { get; private set; } = true;

    /// <summary>The kind of the point that she reached last.</summary>
    public PointType PointType { get; private set; }

    public void Init(HousingActionArea area)
    {
        (IsAppear, Dir, Speed) = (true, Vector2.Zero, 0);
        SetArea(area);
        Speed = 0;
        maxSpeed *= GetSpeedRate(heroine.HeroineId);
    }

    public void SetArea(HousingActionArea area)
    {
        if (area != Area)
            pointIndex = 0;
        Area = area;
        Route = area.GetRoute(heroine);
        Speed /= 10;
    }

    /// <summary>Puts her on a point, as if she had walked there.</summary>
    public void Done(PointType type)
    {
        var index = Route.GetPointIndex(type);
        PointType = type;
        SetPosition(Route.PointList[index].Position);
        pointIndex = Math.Min(index + 1, Route.PointList.Length - 1);
        // What hides her on her way out hides her there, too.
        IsAppear = Route.PointList[pointIndex].IsAppear;
    }

    /// <summary>Walks for one step. Answers whether it led to a place to do something, or to the area's exit.</summary>
    public bool Move(float seconds)
    {
        if (PointType == PointType.Exit)
            PointType = PointType.None;
        Speed = Math.Clamp(Speed + Accel * seconds, 0, maxSpeed);
        var point = Route.PointList[pointIndex];
        var way = point.Position - Position;
        Dir = way == Vector2.Zero ? Vector2.Zero : Vector2.Normalize(way);
        var step = Speed * seconds * Area.GetScale(Position);
        SetPosition(point.IsWarp ? point.Position : Position + Dir * step);
        if (way.Length() >= step && way != Vector2.Zero)
            return false;
        SetPosition(point.Position);
        (PointType, IsAppear) = (point.Type == PointType.Exit ? PointType.None : point.Type, point.IsAppear);
        pointIndex = Math.Min(pointIndex + 1, Route.PointList.Length - 1);
        return point.Type is PointType.Action or PointType.Exit;
    }

    private void SetPosition(Vector2 position)
    {
        Position = position;
        (heroine.Place.Offset, heroine.Place.Zoom) = (position, Area.GetScale(position));
    }

    public static float GetSpeedRate(int heroineId) => heroineId >= 0 && heroineId < Paces.Length ? Paces[heroineId] / 157 : 1;

    // Her state when the player left the building

    internal (int Point, float Speed, Vector2 Position, PointType Type, bool IsAppear) State
    {
        get => (pointIndex, Speed, Position, PointType, IsAppear);
        set
        {
            (pointIndex, Speed, _, PointType, IsAppear) = value;
            pointIndex = Math.Min(pointIndex, Route.PointList.Length - 1);
            SetPosition(value.Position);
        }
    }
}
