using System.Numerics;

namespace BRIO;

/// <summary>Brings a part of a screen in and out.</summary>
public abstract class MoverBase : Component
{
    /// <summary>Calls back when it is there; at once, if it takes no time.</summary>
    public abstract void PlayIn(float time, Action? completed = null);
    public abstract void PlayOut(float time, Action? completed = null);
    public abstract void Show();
    public abstract void Hide();
}

/// <summary>Fades and slides its object, to its place from one side and out to another.</summary>
[Needs(typeof(Group))]
public sealed class Mover : MoverBase
{
    public enum DirectionType { None, Up, Right, Down, Left }

    [Authored] private DirectionType inType;
    [Authored] private DirectionType outType;

    /// <summary>In design pixels.</summary>
    [Authored] private float distance = 100;
    [Authored] private Curve fadeCurve = Curve.Smooth;

    private Group canvasGroup = null!;
    private Vector2 defaultPos;

    protected override void Created()
    {
        canvasGroup = Get<Group>()!;
        defaultPos = Place.Offset;
    }

    /// <summary>The place that lies on this side of where the object belongs.</summary>
    public Vector2 GetRevisionPos(DirectionType type) => defaultPos + distance * type switch
    {
        DirectionType.Up => Vector2.UnitY,
        DirectionType.Right => Vector2.UnitX,
        DirectionType.Down => -Vector2.UnitY,
        DirectionType.Left => -Vector2.UnitX,
        _ => Vector2.Zero,
    };

    public override void PlayIn(float time, Action? completed = null)
    {
        Hide();
        Move(GetRevisionPos(inType), defaultPos, time, static eased => eased, () =>
        {
            Show();
            completed?.Invoke();
        });
    }

    public override void PlayOut(float time, Action? completed = null)
    {
        canvasGroup.CatchesTouches = false;
        var to = GetRevisionPos(outType);
        Move(defaultPos, to, time, static eased => 1 - eased, () =>
        {
            Place.Offset = to;
            canvasGroup.Alpha = 0;
            completed?.Invoke();
        });
    }

    /// <summary>Goes on while the object is hidden: whoever waits for the end is not kept.</summary>
    private void Move(Vector2 from, Vector2 to, float time, Func<float, float> alpha, Action end) =>
        this.Tween(0, 1, time, progress =>
        {
            var eased = Math.Clamp(fadeCurve.At(progress), 0, 1);
            Place.Offset = Vector2.Lerp(from, to, eased);
            canvasGroup.Alpha = alpha(eased);
        }).Ease(Curve.Linear).Then(end);

    public override void Show()
    {
        Place.Offset = defaultPos;
        canvasGroup.Alpha = 1;
        canvasGroup.CatchesTouches = true;
    }

    public override void Hide()
    {
        canvasGroup.Alpha = 0;
        canvasGroup.CatchesTouches = false;
    }
}

/// <summary>Plays an animation with the states In and Out.</summary>
public sealed class AnimationMover : MoverBase
{
    public const string InAnimeName = "In";
    public const string OutAnimeName = "Out";

    [Authored] private Animator animator = null!;

    public override void PlayIn(float time, Action? completed = null) => Play(InAnimeName, completed);
    public override void PlayOut(float time, Action? completed = null) => Play(OutAnimeName, completed);
    public override void Show() => animator.Play(InAnimeName, 0, 1);
    public override void Hide() => animator.Play(OutAnimeName, 0, 1);

    /// <summary>An animator that can't play, or is switched off meanwhile, keeps nobody waiting.</summary>
    private void Play(string state, Action? completed) =>
        animator.PlayAsObservable(state).Subscribe(static _ => { }, _ => completed?.Invoke()).AddTo(this);
}
