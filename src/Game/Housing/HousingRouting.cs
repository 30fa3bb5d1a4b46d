namespace BRIO.Menu.Housing;

/// <summary>Finds the areas through which one gets from one to another. Of equally short ways, that through the areas listed first wins.</summary>
public sealed class HousingRouting
{
    private readonly Dictionary<HousingActionArea, Dictionary<HousingActionArea, int>> distances = [];

    public void Init(HousingActionArea[] areaList)
    {
        foreach (var area in areaList)
            distances[area] = From(area);
    }

    private static Dictionary<HousingActionArea, int> From(HousingActionArea start)
    {
        var found = new Dictionary<HousingActionArea, int> { [start] = 0 };
        var waiting = new Queue<HousingActionArea>([start]);
        while (waiting.TryDequeue(out var area))
            foreach (var next in area.NextLinkAreaList)
                if (found.TryAdd(next, found[area] + 1))
                    waiting.Enqueue(next);
        return found;
    }

    /// <summary>
    /// From the area where she is to the other, both included. She passes the changing room by if she has nothing to change,
    /// unless she is in it.
    /// </summary>
    public List<HousingActionArea> GetRoute(HousingHeroineController heroine, HousingActionArea current, HousingActionArea target)
    {
        var weights = distances[current];
        if (!weights.TryGetValue(target, out var limit))
            throw new InvalidOperationException($"Nothing leads from {current.Object.Name} to {target.Object.Name}");
        var needsChange = heroine.CheckNeedChanginRoom();
        List<HousingActionArea> route = [target];
        for (var at = target; at != current;)
        {
            limit--;
            at = Array.Find(at.BackLinkAreaList, area => weights.TryGetValue(area, out var weight) && weight == limit)!;
            if (at == current || at.Type != AreaType.ChangingRoom || needsChange)
                route.Add(at);
        }
        route.Reverse();
        return route;
    }
}
