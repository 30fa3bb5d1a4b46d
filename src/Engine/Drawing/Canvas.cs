using System.Numerics;

namespace Engine;

public enum CanvasSpace
{
    /// <summary>Fills what its camera shows, whatever the window's shape.</summary>
    Camera,

    /// <summary>Stands in the world like any other object.</summary>
    World,
}

public enum CanvasFit
{
    /// <summary>At least the reference size both ways: the longer side of the window gains room.</summary>
    Expand,

    /// <summary>At most the reference size both ways.</summary>
    Shrink,

    /// <summary>Between the reference width (0) and its height (1), as <see cref="Canvas.Match"/> says.</summary>
    Match,
}

/// <summary>
/// A part of the scene that is drawn as one piece: everything below it, in the order of the tree. All canvases of a run, whatever they show,
/// stand in one order: sorting layer, order, distance.
/// </summary>
public sealed partial class Canvas : Component
{
    [Authored] private Camera? camera;
    private CanvasSpace space;
    private string sortingLayer = SortingLayers.Default;
    private int rank;
    private bool ownOrder;
    private int index;

    [Authored] public CanvasSpace Space { get => space; set => Restand(ref space, value); }

    /// <summary>The camera that draws it; without one, the camera of <see cref="CameraName"/>.</summary>
    public Camera? Camera
    {
        get => camera.Exists() ? camera : Cameras.Named(CameraName);
        set => Restand(ref camera, value);
    }

    [Authored] public string CameraName { get; set; } = Cameras.UI;

    [Authored] public string SortingLayer
    {
        get => sortingLayer;
        set => (sortingLayer, rank) = (value, SortingLayers.Rank(value));
    }

    /// <summary>Decides within the sorting layer. It may be set in every frame.</summary>
    [Authored] public int Order { get; set; }

    /// <summary>At equal order the farther canvas lies behind.</summary>
    [Authored] public float Distance { get; set; } = 100;

    /// <summary>A canvas inside another one is drawn with it, unless it has an order of its own.</summary>
    [Authored] public bool OwnOrder { get => ownOrder; set => Restand(ref ownOrder, value); }

    [Authored] public CanvasFit Fit { get; set; }
    [Authored] public float Match { get; set; }
    [Authored] public Vector2 Reference { get; set; } = Screen.Design;

    /// <summary>The canvas is not inside another one.</summary>
    public bool IsRoot => Object.Parent is not { } parent || Above(parent) is null;

    /// <summary>Drawn on its own and not with the canvas around it.</summary>
    internal bool IsPiece => OwnOrder || IsRoot;

    /// <summary>The outermost canvas around this one, or itself.</summary>
    internal Canvas Top { get; private set; } = null!;

    internal void Stand(Canvas top, int number) => (Top, index) = (top, number);

    /// <summary>Back to front.</summary>
    internal static int Compare(Canvas a, Canvas b)
    {
        var result = a.rank.CompareTo(b.rank);
        if (result == 0)
            result = a.Order.CompareTo(b.Order);
        if (result == 0)
            result = b.Depth.CompareTo(a.Depth);
        return result != 0 ? result : a.index.CompareTo(b.index);
    }

    /// <summary>How far away it lies, the canvases of a camera as a whole.</summary>
    private float Depth => Place.WorldPosition.Z + (Top.Space == CanvasSpace.Camera ? Top.Distance : 0);

    internal static Canvas? Above(SceneObject item)
    {
        for (var at = item; at is not null; at = at.Parent)
            if (at.Canvas is { } canvas)
                return canvas;
        return null;
    }

    protected override void Created()
    {
        Object.Canvas = this;
        Top = this;
    }

    protected override void Activated()
    {
        Run.Drawing.Add(this);
        Refit();
    }

    protected override void Deactivated() => Run.Drawing.Remove(this);

    protected override void Destroyed()
    {
        Object.Canvas = null;
        Erase();
    }

    /// <summary>Takes the size that the window, or its camera's texture, and the fit give it.</summary>
    public void Refit()
    {
        if (Space != CanvasSpace.Camera || !IsRoot || Camera is not { } eye)
            return;
        var target = eye.TargetSize;
        var ratio = target / Reference;
        var scale = Fit switch
        {
            CanvasFit.Expand => MathF.Min(ratio.X, ratio.Y),
            CanvasFit.Shrink => MathF.Max(ratio.X, ratio.Y),
            _ => MathF.Pow(ratio.X, 1 - Match) * MathF.Pow(ratio.Y, Match),
        };
        Place.AnchorMin = Place.AnchorMax = Place.Pivot = new Vector2(0.5f);
        Place.SizeDelta = target / scale;
        Place.Zoom = eye.ViewSize.Y * scale / target.Y;
        var centre = eye.Place.WorldPosition with { Z = 0 };
        if (Vector3.DistanceSquared(Place.WorldPosition, centre) > 1e-6f)
            Place.WorldPosition = centre;
    }

    private void Restand<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (Object is null || !IsCreated)
            return;
        Refit();
        Change();
        if (Object.Parent is { } parent)
            Above(parent)?.Change();
        Run.Drawing.Restructure();
    }
}
