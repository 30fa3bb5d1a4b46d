namespace Engine;

/// <summary>Remembers which groups have to place their children again, and does it once before the frame is drawn.</summary>
public sealed class LayoutQueue
{
    // Sizes that follow each other down the tree take one each; those that chase each other are left alone after these.
    private const int MostRounds = 16;

    private readonly HashSet<Arranger> waiting = [];
    private readonly List<Arranger> round = [];

    /// <summary>
    /// Places everything in this subtree at once, inner groups before outer ones, so that sizes can be read in the next
    /// line. Works for inactive objects and for rows made in this frame too.
    /// </summary>
    public static void Rebuild(SceneObject root)
    {
        foreach (var child in root.Children)
            if (child.Active)
                Rebuild(child);
        foreach (var component in root.ComponentList)
            if (component is Arranger arranger)
                arranger.Arrange();
    }

    /// <summary>Places what has changed in this subtree, where something has or where nobody looks after it.</summary>
    internal static void Catch(SceneObject root)
    {
        if (!root.ActiveInScene || Run.Current.Layout.AwaitsBelow(root))
            Rebuild(root);
    }

    private bool AwaitsBelow(SceneObject root)
    {
        foreach (var arranger in waiting)
            for (var at = arranger.Object; at is not null; at = at.Parent)
                if (at == root)
                    return true;
        return false;
    }

    /// <summary>The object has another size, place in the order or activity: who arranges it or is fitted to it must look.</summary>
    internal static void Changed(SceneObject item)
    {
        if (!Run.IsHere)
            return;
        var queue = Run.Current.Layout;
        queue.Add(item);
        if (item.Parent is { } parent)
            queue.Add(parent);
    }

    /// <summary>The object has another size, and with it all that is held to its sides or fitted into it.</summary>
    internal static void Resized(SceneObject item)
    {
        Changed(item);
        if (Run.IsHere)
            Run.Current.Layout.AddHeld(item);
    }

    private void AddHeld(SceneObject item)
    {
        foreach (var child in item.ChildList)
        {
            if (child.Place.AnchorMin == child.Place.AnchorMax && child.Get<SizeLimit>() is null && child.Get<Cover>() is null)
                continue;
            Add(child);
            AddHeld(child);
        }
    }

    private void Add(SceneObject item)
    {
        foreach (var component in item.ComponentList)
            if (component is Arranger { IsArranging: false } arranger)
                waiting.Add(arranger);
    }

    internal void Settle()
    {
        for (var i = 0; i < MostRounds && waiting.Count > 0; i++)
        {
            round.AddRange(waiting);
            waiting.Clear();
            round.Sort(static (a, b) => Depth(b).CompareTo(Depth(a)));
            foreach (var arranger in round)
                if (!arranger.IsGone && arranger.Object.ActiveInScene)
                    arranger.Arrange();
            round.Clear();
        }
        waiting.Clear();
    }

    private static int Depth(Component component)
    {
        var depth = 0;
        for (var at = component.Object.Parent; at is not null; at = at.Parent)
            depth++;
        return depth;
    }
}
