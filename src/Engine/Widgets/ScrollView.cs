using System.Numerics;
using R3;

namespace Engine;

public enum ScrollBounds
{
    /// <summary>Gives way beyond the ends and springs back.</summary>
    Elastic,

    Clamped,

    /// <summary>Goes as far as somebody moves it.</summary>
    Free,
}

/// <summary>
/// A window on content that is larger than it. A group or a text as content grows with what is in it. Without that part the
/// children stand in a column, or in a row where only that can scroll, together with those that code adds to
/// <see cref="Content"/>. Parts: <c>content</c>, <c>verticalBar</c>, <c>horizontalBar</c>, and <c>viewport</c> where the
/// content is seen through less than the whole view.
/// </summary>
/// <remarks>
/// The content's place is the truth: code may set or tween it at any time. While nothing moves, the view costs nothing.
/// </remarks>
public class ScrollView : PointerTarget
{
    private const float Notch = 90;

    [Authored] private SceneObject? content;
    [Authored] private SceneObject? viewport;
    private ScrollAxis x;
    private ScrollAxis y;
    private (Vector2 Content, Vector2 View) settledFor;
    private Vector2 left;
    private Vector2 held;
    private bool isBuilt;
    private bool isDragged;
    private bool isMoving;
    private bool isSettling;

    [Authored] public bool Horizontal { get; set; }
    [Authored] public bool Vertical { get; set; } = true;

    /// <summary>Glides on after a drag.</summary>
    [Authored] public bool Inertia { get; set; } = true;

    [Authored] public ScrollBounds Bounds { get; set; }
    [Authored] public ScrollBar? HorizontalBar { get; set; }
    [Authored] public ScrollBar? VerticalBar { get; set; }

    /// <summary>The object that is scrolled. Another one can take its place; the old one stays where it is.</summary>
    public SceneObject Content
    {
        get
        {
            Build();
            return content!;
        }
        set
        {
            Build();
            if (content == value)
                return;
            content!.Place.Stirred = null;
            content = value;
            value.Parent = viewport;
            if (IsActive)
                Attend();
        }
    }

    /// <summary>The rectangle through which the content is seen.</summary>
    public SceneObject Viewport
    {
        get
        {
            Build();
            return viewport!;
        }
    }

    /// <summary>0 at the left end of the content, 1 at the right, beyond that while it gives way. 0 where all of it is seen.</summary>
    public float HorizontalPosition
    {
        get => Span.Position.X;
        set => MoveTo(value, null);
    }

    /// <summary>1 at the top of the content, 0 at the bottom and where all of it is seen.</summary>
    public float VerticalPosition
    {
        get => Span.Position.Y;
        set => MoveTo(null, value);
    }

    /// <summary>In design pixels a second.</summary>
    public Vector2 Velocity => new(x.Velocity, y.Velocity);

    public void StopMoving()
    {
        x.Stop();
        y.Stop();
    }

    protected override void Created() => Build();

    protected override void Activated()
    {
        if (HorizontalBar.Exists())
            HorizontalBar.Chosen = value => HorizontalPosition = value;
        if (VerticalBar.Exists())
            VerticalBar.Chosen = value => VerticalPosition = value;
        Attend();
    }

    protected override void Deactivated()
    {
        isDragged = false;
        if (content is not null)
            content.Place.Stirred = null;
    }

    private void Attend()
    {
        settledFor = default;
        content!.Place.Stirred = Stir;
        Stir();
    }

    // Fingers and wheel

    internal override void DragAwaited() => StopMoving();

    protected override void DragBegan(PointerEvent e)
    {
        Take();
        isDragged = true;
        Move();
    }

    private void Take()
    {
        var (at, low, high, view) = (Here, Span.Low, Span.High, viewport!.Place.Size);
        x.Take(at.X, low.X, high.X, view.X);
        y.Take(at.Y, low.Y, high.Y, view.Y);
        held = at;
    }

    protected override void Dragged(PointerEvent e)
    {
        // A content that somebody else has moved meanwhile, a pinch for example, stays there under the finger.
        if (Vector2.Distance(Here, held) > 0.5f)
            Take();
        var (span, view) = (Span, viewport!.Place);
        var way = view.FromWorld(e.World) - view.FromWorld(e.World - e.Movement);
        var at = Here;
        if (Horizontal)
            at.X = x.Drag(way.X, span.Low.X, span.High.X, view.Width, Bounds);
        if (Vertical)
            at.Y = y.Drag(way.Y, span.Low.Y, span.High.Y, view.Height, Bounds);
        Here = held = at;
    }

    protected override void DragEnded(PointerEvent e)
    {
        isDragged = false;
        if (!Inertia)
            StopMoving();
    }

    internal override void Receive(PointerAction action, in PointerEvent e)
    {
        base.Receive(action, e);
        // A class that ends its drags in its own way still ends them.
        if (action != PointerAction.DragEnded || !isDragged)
            return;
        isDragged = false;
        StopMoving();
    }

    /// <summary>
    /// A view that has nothing to scroll leaves the wheel to the one around it, and drags too unless its content gives way
    /// to them. A tap on one of its buttons may slip then.
    /// </summary>
    internal override bool Takes(PointerAction action)
    {
        var isDrag = action is PointerAction.DragBegan or PointerAction.Dragged or PointerAction.DragEnded;
        if (action != PointerAction.WheelTurned && (!isDrag || Bounds != ScrollBounds.Clamped))
            return true;
        var hidden = Span.Hidden;
        return (Vertical && hidden.Y > 0.5f) || (Horizontal && hidden.X > 0.5f);
    }

    protected override void WheelTurned(PointerEvent e)
    {
        var (span, at) = (Span, Here);
        if (Vertical && span.Hidden.Y > 0.5f)
            y.Send(at.Y, -e.Notches * Notch, span.Low.Y, span.High.Y);
        else
            x.Send(at.X, e.Notches * Notch, span.Low.X, span.High.X);
        Move();
    }

    // Movement

    private void Move()
    {
        if (isMoving || !IsActive)
            return;
        isMoving = true;
        left = Here;
        Run.Current.Animate.Register(new Mover(this));
    }

    private bool Glide()
    {
        var seconds = Math.Min(Run.Clock.RealDelta, 0.1f);
        var (span, at) = (Span, Here);
        if (isDragged)
        {
            x.Measure(at.X, seconds);
            y.Measure(at.Y, seconds);
            left = at;
            return true;
        }
        if (Vector2.Distance(at, left) > 0.5f)
        {
            // Somebody else moves the content now, a tween for example.
            StopMoving();
            return false;
        }
        var goesOn = false;
        if (Horizontal)
            goesOn |= x.Move(ref at.X, span.Low.X, span.High.X, seconds, Bounds);
        if (Vertical)
            goesOn |= y.Move(ref at.Y, span.Low.Y, span.High.Y, seconds, Bounds);
        Here = left = at;
        return goesOn;
    }

    private sealed class Mover(ScrollView view) : IFrameRunnerWorkItem
    {
        public bool MoveNext(long frame) => view.isMoving = view.IsActive && view.Glide();
    }

    // Settling

    /// <summary>Something has moved or changed its size: look at it once, when the frame is laid out.</summary>
    private void Stir()
    {
        if (isSettling || !IsActive)
            return;
        isSettling = true;
        Run.Current.EndOfFrame.Register(new Settler(this));
    }

    private void Settle()
    {
        var (span, at) = (Span, Here);
        var sizes = (content!.Place.Size, viewport!.Place.Size);
        if (!isMoving && Bounds != ScrollBounds.Free)
        {
            var place = Vector2.Clamp(at, span.Low, span.High);
            place = new Vector2(Horizontal ? place.X : at.X, Vertical ? place.Y : at.Y);
            if (sizes != settledFor || Bounds == ScrollBounds.Clamped)
                Here = place;
            else if (Vector2.Distance(place, at) > 0.5f)
                Move();
        }
        settledFor = sizes;
        ShowBar(HorizontalBar, span.Hidden.X, span.View.X, HorizontalPosition);
        ShowBar(VerticalBar, span.Hidden.Y, span.View.Y, VerticalPosition);
    }

    private static void ShowBar(ScrollBar? bar, float hidden, float view, float position)
    {
        if (!bar.Exists())
            return;
        bar.Object.Active = hidden > 0.5f;
        bar.Share = view / (view + Math.Max(0, hidden));
        bar.Value = position;
    }

    private sealed class Settler(ScrollView view) : IFrameRunnerWorkItem
    {
        public bool MoveNext(long frame)
        {
            if (view.IsActive)
                view.Settle();
            // Settling moves the content, which alone is no reason to settle again.
            view.isSettling = false;
            return false;
        }
    }

    // Geometry, in the viewport's own space

    private Vector2 Here
    {
        get => new(content!.Place.Position.X, content.Place.Position.Y);
        set
        {
            if (Vector2.DistanceSquared(value, Here) > 1e-6f)
                content!.Place.Position = new Vector3(value, content.Place.Z);
        }
    }

    /// <summary>How far the content can go, as places of its pivot.</summary>
    private Extent Span
    {
        get
        {
            Build();
            var place = content!.Place;
            var scale = new Vector2(place.Scale.X, place.Scale.Y);
            var view = viewport!.Place.Rectangle;
            var (size, corner) = (place.Size * scale, place.Rectangle.Min * scale);
            var hidden = size - view.Size;
            // Content that fits rests where its pivot is: at the top, the left, or the middle.
            var spare = Vector2.Max(-hidden, Vector2.Zero) * place.Pivot;
            var low = view.Min - Vector2.Max(hidden, Vector2.Zero) + spare - corner;
            var high = view.Min + spare - corner;
            var at = high - Here;
            return new Extent(low, high, hidden, view.Size, new Vector2(
                hidden.X > 0.01f ? at.X / hidden.X : 0,
                hidden.Y > 0.01f ? at.Y / hidden.Y : 0));
        }
    }

    private readonly record struct Extent(Vector2 Low, Vector2 High, Vector2 Hidden, Vector2 View, Vector2 Position);

    private void MoveTo(float? horizontal, float? vertical)
    {
        LayoutQueue.Catch(Viewport);
        var (span, at) = (Span, Here);
        var place = span.High - new Vector2(horizontal ?? 0, vertical ?? 0) * Vector2.Max(span.Hidden, Vector2.Zero);
        if (Bounds != ScrollBounds.Free)
            place = Vector2.Clamp(place, span.Low, span.High);
        place = new Vector2(horizontal is null ? at.X : place.X, vertical is null ? at.Y : place.Y);
        // Some set the same position in every frame; that must not hold a list that glides.
        if (Vector2.Distance(place, at) < 0.01f)
            return;
        StopMoving();
        Here = place;
    }

    // Parts

    private void Build()
    {
        if (isBuilt)
            return;
        isBuilt = true;
        content ??= MakeContent();
        if ((content.Get<LayoutGroup>() is not null || content.Get<Label>() is not null) && content.Get<Fit>() is null)
            LetGrow(content);
        viewport ??= MakeViewport();
        // Places in the content are measured from its upper left corner.
        viewport.Place.Offset += viewport.Place.SizeDelta * (Vector2.UnitY - viewport.Place.Pivot);
        viewport.Place.Pivot = Vector2.UnitY;
        viewport.GetOrAdd<Crop>();
        viewport.GetOrAdd<TouchArea>();
        viewport.MoveFirst();
        content.Parent = viewport;
    }

    private SceneObject MakeViewport()
    {
        var made = new SceneObject("Viewport", null) { Parent = Object };
        made.Place.Fill();
        return made;
    }

    /// <summary>Makes what is scrolled where nothing else says it.</summary>
    private protected virtual SceneObject MakeContent()
    {
        var rows = Object.ChildList.FindAll(child => child != viewport && child.Get<ScrollBar>() is null);
        var made = new SceneObject("Content", null) { Parent = Object };
        made.Add(Vertical ? typeof(Column) : typeof(Row));
        foreach (var row in rows)
            row.Parent = made;
        return made;
    }

    /// <summary>From the upper left corner, as far as it needs where it can scroll, and over the whole view where it can't.</summary>
    private protected void LetGrow(SceneObject item)
    {
        var (place, fit) = (item.Place, item.Add<Fit>());
        (fit.Width, fit.Height) = (Horizontal, Vertical);
        place.AnchorMin = new Vector2(0, Vertical ? 1 : 0);
        place.AnchorMax = new Vector2(Horizontal ? 0 : 1, 1);
        place.Pivot = new Vector2(0, 1);
        place.Offset = place.SizeDelta = Vector2.Zero;
    }
}
