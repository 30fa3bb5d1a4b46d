using System.Globalization;
using System.Numerics;

namespace BRIO.Menu.Housing;

/// <summary>How somebody who comes into an area gets her way through it: one that few others take, or the one that is hers.</summary>
public enum RouteSelectType { Random, Asset }

public enum PointType { None, Entry, Relay, Exit, Action }

/// <summary>A room of the building, or a way between rooms. All lengths are those of the building's picture, from its lower left corner.</summary>
public sealed class HousingActionArea : Component
{
    [Authored] private AreaType type;
    [Authored] private RouteSelectType routeSelectType;
    [Authored] private HousingActionRoute[] routeList = [];

    /// <summary>The names of those that can be entered from here.</summary>
    [Authored] private string next = "";

    // Heroines who stand farther back are drawn smaller.
    [Authored] private float endScale = 0.8f;
    [Authored] private float scaleBaseLine;
    [Authored] private float scaleEndLine;

    private readonly List<HousingHeroineController> heroineList = [];
    private readonly List<HousingReactiveObject> objectList = [];

    public AreaType Type => type;
    public HousingActionArea[] NextLinkAreaList { get; private set; } = [];
    public HousingActionArea[] BackLinkAreaList { get; private set; } = [];
    internal HousingActionRoute[] RouteList => routeList;

    /// <summary>Learns of its neighbours, and of what reacts to those who come.</summary>
    internal void Link(HousingActionArea[] all, HousingReactiveObject[] objects)
    {
        NextLinkAreaList = Array.ConvertAll(next.Split(' ', StringSplitOptions.RemoveEmptyEntries), name =>
        {
            var found = Array.Find(all, area => area.Object.Name == name);
            return found.Exists() ? found : throw new InvalidOperationException($"{Object.Name} leads to '{name}', which is nowhere");
        });
        BackLinkAreaList = Array.FindAll(all, area => area.next.Split(' ').Contains(Object.Name));
        objectList.AddRange(objects.Where(item => item.IsIn(Object.Name)));
    }

    /// <summary>Her way through the area. It stays hers until she leaves.</summary>
    public HousingActionRoute GetRoute(HousingHeroineController heroine)
    {
        if (Array.Find(routeList, route => route.HeroineList.Contains(heroine)) is { } own)
            return own;
        var found = routeSelectType == RouteSelectType.Asset
            ? Array.Find(routeList, route => route.Id == heroine.Model.GetRouteId(type, HousingScheduler.Instance.GetDay() + 1))
            : LeastUsed();
        found ??= routeList[0];
        found.HeroineList.Add(heroine);
        return found;
    }

    private HousingActionRoute LeastUsed()
    {
        var least = routeList.Min(static route => route.HeroineList.Count);
        var free = Array.FindAll(routeList, route => route.HeroineList.Count == least);
        return free[Run.Random.Range(0, free.Length)];
    }

    public void AddHeroine(HousingHeroineController heroine)
    {
        heroineList.Add(heroine);
        foreach (var item in objectList)
            item.AddHeroine(heroine);
    }

    public void RemoveHeroine(HousingHeroineController heroine)
    {
        heroineList.Remove(heroine);
        foreach (var item in objectList)
            item.RemoveHeroine(heroine);
        foreach (var route in routeList)
            route.HeroineList.Remove(heroine);
    }

    public float GetScale(Vector2 position)
    {
        if (scaleEndLine <= scaleBaseLine)
            return 1;
        return 1 + (endScale - 1) * Math.Clamp((position.Y - scaleBaseLine) / (scaleEndLine - scaleBaseLine), 0, 1);
    }
}

/// <summary>A way through an area, point by point, with at most one place to do something.</summary>
public sealed class HousingActionRoute
{
    public int Id { get; set; }

    /// <summary>Whether she looks to the left while she does something.</summary>
    public bool IsLeftAction { get; set; } = true;

    public HousingActionPoint[] PointList { get; private set; } = [];

    internal List<HousingHeroineController> HeroineList { get; } = [];

    /// <summary>Written as "Entry 380 118, Relay -60 118 hidden, Exit 380 118".</summary>
    public string Points
    {
        get => string.Join(", ", PointList.Select(static point => $"{point.Type} {point.Position.X} {point.Position.Y}"));
        set => PointList = Array.ConvertAll(value.Split(','), static text =>
        {
            var words = text.Trim().Split(' ');
            return new HousingActionPoint(Enum.Parse<PointType>(words[0]),
                new Vector2(float.Parse(words[1], CultureInfo.InvariantCulture), float.Parse(words[2], CultureInfo.InvariantCulture)),
                IsAppear: !words.Contains("hidden"), IsWarp: words.Contains("warp"));
        });
    }

    public bool HasPoint(PointType type) => Array.Exists(PointList, point => point.Type == type);
    public int GetPointIndex(PointType type) => Math.Max(0, Array.FindIndex(PointList, point => point.Type == type));
    public Vector2 GetPoint(PointType type) => PointList[GetPointIndex(type)].Position;
}

/// <param name="Type">The kind of place.</param>
/// <param name="Position">In the building's picture.</param>
/// <param name="IsAppear">Whether she can be seen from there on.</param>
/// <param name="IsWarp">She is put there and does not walk.</param>
public sealed record HousingActionPoint(PointType Type, Vector2 Position, bool IsAppear, bool IsWarp);
