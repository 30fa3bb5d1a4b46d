using System.Numerics;

namespace Engine;

/// <summary>
/// A small jointed figure as it was built: bones, and drawings that hang on them. It never changes, so any number of figures
/// can share it.
/// </summary>
public sealed class Skeleton : Asset
{
    private readonly Dictionary<string, SkeletonView> views;

    internal Skeleton(IReadOnlyList<SkeletonView> views)
    {
        Views = views;
        this.views = views.ToDictionary(static view => view.Name);
    }

    internal IReadOnlyList<SkeletonView> Views { get; }

    /// <summary>From this side, or from the first if there is no such side.</summary>
    internal SkeletonView From(string view) => views.GetValueOrDefault(view) ?? Views[0];
}

/// <summary>The figure as seen from one side. Bones of the same name move alike in all views.</summary>
/// <param name="Bones">Parents first.</param>
/// <param name="Slots">Back to front.</param>
internal sealed record SkeletonView(string Name, SkeletonBone[] Bones, SkeletonSlot[] Slots)
{
    private bool isPainted;

    public int Find(string bone) => Array.FindIndex(Bones, other => other.Name == bone);

    /// <summary>Has all drawings painted beside the frame loop, once.</summary>
    public void Paint()
    {
        if (isPainted)
            return;
        isPainted = true;
        var drawings = Slots.SelectMany(static slot => slot.Drawings).ToArray();
        Run.Errands.Send("paint figure", () => Array.ConvertAll(drawings, static drawing => drawing.Paint()), pictures =>
        {
            for (var i = 0; i < drawings.Length; i++)
                drawings[i].Picture = pictures[i];
        }, Run.Log.Exception);
    }
}

/// <param name="At">In the space of its parent, y down.</param>
/// <param name="Spring">Lets the bone, with all that hangs on it, swing after the others.</param>
internal sealed record SkeletonBone(string Name, int Parent, Vector2 At, SkeletonSpring? Spring = null);

internal sealed record SkeletonSpring(float Stiffness, float Damping, float Reach);

/// <summary>A place in the drawing order where one of several drawings hangs, the first one at rest.</summary>
internal sealed record SkeletonSlot(string Name, int Bone, SkeletonDrawing[] Drawings);
