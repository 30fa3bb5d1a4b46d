/*
 * Starts tweens that carry a value of an object or component from where it stands to a target over
 * time. The public methods differ mainly in the getter and setter they hand to a private Start,
 * which picks the owner, builds a Change and calls Go on it. Change reads the start value in Begin
 * and writes a blend in Set, with floats, vectors and colors all passing through a Vector4.
 * StopTweens finds running tweens through the Owned lists of an object's components, so the choice
 * of owner decides what it reaches.
 */
using System.Numerics;

namespace Engine;

/// <summary>
/// Everything that can change over time, each in a short line: <c>panel.MoveTo(new(0, 84), 0.3f)</c>,
/// <c>group.FadeTo(1, 0.2f, delay: 0.1f).Then(Open)</c>. A time of 0 sets the end at once.
/// </summary>
public static class Tweens
{
    /// <summary>The offset from the anchors.</summary>
    public static Tween MoveTo(this IPlaced item, Vector2 to, float seconds, float delay = 0) =>
        Start(item, static place => place.Offset, static (place, value) => place.Offset = value, to, seconds, delay);
    public static Tween MoveXTo(this IPlaced item, float to, float seconds, float delay = 0) =>
        Start(item, static place => place.OffsetX, static (place, value) => place.OffsetX = value, to, seconds, delay);
    public static Tween MoveYTo(this IPlaced item, float to, float seconds, float delay = 0) =>
        Start(item, static place => place.OffsetY, static (place, value) => place.OffsetY = value, to, seconds, delay);

    /// <summary>The place seen from the parent's pivot.</summary>
    public static Tween MoveLocalTo(this IPlaced item, Vector3 to, float seconds, float delay = 0) =>
        Start(item, static place => place.Position, static (place, value) => place.Position = value, to, seconds, delay);
    /// <summary>
    /// The setter reads the whole position again at each step and replaces only X, so a tween of Y
    /// can run at the same time without either undoing the other.
    /// </summary>
    public static Tween MoveLocalXTo(this IPlaced item, float to, float seconds, float delay = 0) =>
        Start(item, static place => place.Position.X, static (place, value) => place.Position = place.Position with { X = value }, to, seconds, delay);
    public static Tween MoveLocalYTo(this IPlaced item, float to, float seconds, float delay = 0) =>
        Start(item, static place => place.Position.Y, static (place, value) => place.Position = place.Position with { Y = value }, to, seconds, delay);

    /// <summary>
    /// Start and steps are both in world space, so a parent that moves meanwhile doesn't bend the
    /// path.
    /// </summary>
    public static Tween MoveWorldTo(this IPlaced item, Vector3 to, float seconds, float delay = 0) =>
        Start(item, static place => place.WorldPosition, static (place, value) => place.WorldPosition = value, to, seconds, delay);
    public static Tween MoveWorldXTo(this IPlaced item, float to, float seconds, float delay = 0) =>
        Start(item, static place => place.WorldPosition.X,
            static (place, value) => place.WorldPosition = place.WorldPosition with { X = value }, to, seconds, delay);

    /// <summary>One scale for both axes.</summary>
    public static Tween ScaleTo(this IPlaced item, float to, float seconds, float delay = 0) =>
        Start(item, static place => place.Zoom, static (place, value) => place.Zoom = value, to, seconds, delay);
    public static Tween ScaleTo(this IPlaced item, Vector3 to, float seconds, float delay = 0) =>
        Start(item, static place => place.Scale, static (place, value) => place.Scale = value, to, seconds, delay);

    /// <summary>To an angle in degrees, the way the numbers go: from 0 to 360 is one turn.</summary>
    public static Tween TurnTo(this IPlaced item, float to, float seconds, float delay = 0) =>
        Start(item, static place => place.Angle, static (place, value) => place.Angle = value, to, seconds, delay);
    /// <summary>
    /// The three numbers are blended as they are, with no search for the shorter way: from 350 to
    /// 10 goes down by 340, not up by 20.
    /// </summary>
    public static Tween TurnTo(this IPlaced item, Vector3 to, float seconds, float delay = 0) =>
        Start(item, static place => place.Rotation, static (place, value) => place.Rotation = value, to, seconds, delay);

    /// <summary>
    /// The graphic is both owner and target, so this takes the Start that needs no Placement.
    /// </summary>
    public static Tween FadeTo(this Graphic graphic, float to, float seconds, float delay = 0) =>
        Start(graphic, graphic, static graphic => graphic.Alpha, static (graphic, value) => graphic.Alpha = value, to, seconds, delay);
    public static Tween FadeTo(this Group group, float to, float seconds, float delay = 0) =>
        Start(group, group, static group => group.Alpha, static (group, value) => group.Alpha = value, to, seconds, delay);
    public static Tween ColorTo(this Graphic graphic, Color to, float seconds, float delay = 0) =>
        Start(graphic, graphic, static graphic => graphic.Color, static (graphic, value) => graphic.Color = value, to, seconds, delay);

    /// <summary>Any number; its first value is set at once.</summary>
    public static Tween Tween(this Component owner, float from, float to, float seconds, Action<float> set, float delay = 0)
    {
        set(from);
        // The target is the setter itself, and the getter returns the given number because there
        // is no property to read the start from.
        return Start(owner, set, _ => from, static (set, value) => set(value), to, seconds, delay);
    }

    /// <summary>Stops all tweens of an object and its components, without what follows them or, completing, with it.</summary>
    public static void StopTweens(this IPlaced item, bool complete = false)
    {
        // Both lists are copied because stopping a tween, above all completing it, can run code
        // that adds or removes components or owned things, which would break a walk over the live
        // list.
        foreach (var component in item.Place.Owner.ComponentList.ToArray())
            foreach (var tween in component.Owned.OfType<Tween>().ToArray())
                tween.Stop(complete);
    }

    /// <summary>
    /// A component owns its own tween; for anything else an Owner component on the object does,
    /// added if missing. The target is the Placement either way.
    /// </summary>
    private static Tween Start<T>(IPlaced item, Func<Placement, T> get, Action<Placement, T> set, T to, float seconds, float delay) =>
        Start(item as Component ?? item.Place.Owner.GetOrAdd<Owner>(), item.Place, get, set, to, seconds, delay);

    private static Tween Start<TTarget, T>(
        Component owner, TTarget target, Func<TTarget, T> get, Action<TTarget, T> set, T to, float seconds, float delay) =>
        new Change<TTarget, T>(owner, target, get, set, to, seconds, delay).Go();

    private sealed class Change<TTarget, T>(
        Component owner, TTarget target, Func<TTarget, T> get, Action<TTarget, T> set, T to, float seconds, float delay)
        : Tween(owner, seconds, delay)
    {
        private Vector4 from;

        /// <summary>
        /// Read here and not in the constructor, so the tween sets out from the value found when it
        /// begins.
        /// </summary>
        private protected override void Begin() => from = Four.From(get(target));

        /// <summary>
        /// From 10 to 30, an eased value of 0.25 gives 10 + 20 * 0.25 = 15. Exactly 1 writes the
        /// target itself, so no rounding from the blend remains at the end.
        /// </summary>
        private protected override void Set(float eased) =>
            set(target, eased == 1 ? to : Four.To<T>(from + (Four.From(to) - from) * eased));
    }
}
