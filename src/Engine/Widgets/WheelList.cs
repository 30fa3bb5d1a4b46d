using System.Numerics;
using R3;

namespace Engine;

/// <summary>One of the few cells in which a <see cref="WheelList{T}"/> shows its many entries.</summary>
public abstract class WheelCell<T> : Component
{
    /// <summary>The place on the wheel from 0, the top, to 1; 0.5 is the middle. Comes before the entry, at each movement.</summary>
    public virtual void UpdatePosition(float position) { }

    public abstract void UpdateContent(T entry);
}

/// <summary>
/// A wheel of entries that always comes to rest with one of them in the middle. Only as many cells exist as can be seen.
/// Part: <c>cell</c>, from which the others are copied.
/// </summary>
[Needs(typeof(TouchArea)), Needs(typeof(Crop))]
public abstract class WheelList<T> : PointerTarget
{
    private const float Haste = 7;

    [Authored] private WheelCell<T> cell = null!;
    private readonly List<WheelCell<T>> cells = [];
    private IReadOnlyList<T> entries = [];
    private Subject<int>? selections;
    private ScrollAxis finger;
    private float at;
    private float from;
    private float goal;
    private float duration;
    private float elapsed;
    private bool isDragged;
    private bool isMoving;

    /// <summary>The number of entries that fit below each other.</summary>
    [Authored] public int Visible { get; set; } = 5;

    /// <summary>The first entry follows the last.</summary>
    [Authored] public bool Loop { get; set; }

    /// <summary>The entry in the middle, or the one on its way there; -1 before the first choice.</summary>
    public int Selected { get; private set; } = -1;

    /// <summary>Each new choice, as soon as it is clear where the wheel will stop.</summary>
    public Observable<int> Selections => selections ??= NewStream<int>();

    /// <summary>Other entries take the place of the present ones; the wheel stands where it was.</summary>
    public IReadOnlyList<T> Entries
    {
        get => entries;
        set
        {
            entries = value;
            Selected = -1;
            Refresh();
        }
    }

    /// <summary>Turns the wheel to an entry, on real time; 0 seconds put it there at once.</summary>
    public void ScrollTo(int index, float seconds)
    {
        if (entries.Count == 0)
            return;
        goal = Nearest(Math.Clamp(index, 0, entries.Count - 1));
        (from, elapsed, duration) = (at, 0, seconds);
        if (seconds <= 0 || !IsActive)
            at = goal;
        Choose();
        Refresh();
        if (at != goal)
            Move();
    }

    /// <summary>Shows all visible cells anew.</summary>
    public void Refresh()
    {
        if (!IsActive)
            return;
        while (cells.Count <= Visible + 1)
        {
            var copy = cell.Copy(Object);
            copy.Object.Name = $"Cell{cells.Count}";
            cells.Add(copy);
        }
        var first = (int)MathF.Floor(at - Visible / 2f - 0.5f) + 1;
        for (var i = first; i < first + cells.Count; i++)
        {
            var shown = cells[Wrap(i, cells.Count)];
            var position = 0.5f + (i - at) / Visible;
            var isThere = entries.Count > 0 && (Loop || (i >= 0 && i < entries.Count)) && position is > -0.2f and < 1.2f;
            shown.Object.Active = isThere;
            if (!isThere)
                continue;
            shown.Place.OffsetY = (0.5f - position) * Place.Height;
            shown.UpdatePosition(position);
            shown.UpdateContent(entries[Wrap(i, entries.Count)]);
        }
    }

    protected override void Activated()
    {
        cell.Object.Active = false;
        Refresh();
    }

    protected override void DragBegan(PointerEvent e)
    {
        isDragged = true;
        finger.Take(at, Low, High, Visible);
        Move();
    }

    protected override void Dragged(PointerEvent e)
    {
        var way = Place.FromWorld(e.World) - Place.FromWorld(e.World - e.Movement);
        at = finger.Drag(way.Y / Step, Low, High, Visible, Loop ? ScrollBounds.Free : ScrollBounds.Elastic);
        Refresh();
    }

    protected override void DragEnded(PointerEvent e)
    {
        isDragged = false;
        // The wheel slows down from the finger's speed and stops where an entry is.
        SnapTo(at + finger.Velocity / Haste);
    }

    /// <summary>An entry that is tapped comes to the middle.</summary>
    protected override void PointerClicked(PointerEvent e) => SnapTo(at - Place.FromWorld(e.World).Y / Step - (Place.Pivot.Y - 0.5f) * Visible);

    protected override void WheelTurned(PointerEvent e) => SnapTo(goal - e.Notches);

    private float Step => Place.Height / Visible;
    private float Low => Loop ? float.MinValue : 0;
    private float High => Loop ? float.MaxValue : Math.Max(0, entries.Count - 1);

    private void SnapTo(float place)
    {
        if (entries.Count == 0)
            return;
        goal = MathF.Round(Math.Clamp(place, Low, High));
        duration = 0;
        Choose();
        Move();
    }

    private void Choose()
    {
        var index = Wrap((int)goal, entries.Count);
        if (index == Selected)
            return;
        Selected = index;
        selections?.OnNext(index);
    }

    /// <summary>On an endless wheel an entry stands in many places.</summary>
    private float Nearest(int index) => Loop ? index + MathF.Round((at - index) / entries.Count) * entries.Count : index;

    private static int Wrap(int index, int count) => (index % count + count) % count;

    private void Move()
    {
        if (isMoving || !IsActive)
            return;
        isMoving = true;
        Run.Current.Animate.Register(new Mover(this));
    }

    private bool Turn()
    {
        var seconds = Math.Min(Run.Clock.RealDelta, 0.1f);
        if (isDragged)
        {
            finger.Measure(at, seconds);
            return true;
        }
        elapsed += seconds;
        var left = Math.Max(0, 1 - elapsed / duration);
        at = duration > 0 ? goal + (from - goal) * left * left * left : at + (goal - at) * (1 - MathF.Exp(-Haste * seconds));
        if (MathF.Abs(goal - at) < 0.004f)
            at = goal;
        Refresh();
        return at != goal;
    }

    private sealed class Mover(WheelList<T> list) : IFrameRunnerWorkItem
    {
        public bool MoveNext(long frame) => list.isMoving = list.IsActive && list.Turn();
    }
}
