using System.Runtime.CompilerServices;
using R3;

namespace Engine;

/// <summary>
/// A change that takes its time, started by a line like <c>panel.MoveTo(new(0, 84), 0.3f)</c> (see <see cref="Tweens"/>).
/// A tween ends with what it changes, and never stops another one.
/// </summary>
/// <remarks>
/// Tweens that go along with it and steps that follow are said in the same line and belong to the same handle:
/// <c>panel.FadeTo(0, 0.2f).With(panel.MoveYTo(-40, 0.2f)).Then(Refill).Then(() => panel.FadeTo(1, 0.2f))</c>.
/// A tween can be awaited too; when it is stopped before its end, that throws a cancellation.
/// </remarks>
public abstract class Tween : Subscription, IFrameRunnerWorkItem
{
    // Frame lengths add up to a round time only almost.
    private const float Near = 1e-4f;
    private const int MostSteps = 1000;

    private readonly Component owner;
    private readonly float duration;
    private float elapsed;
    private bool hasBegun;
    private Curve ease = Curve.Smooth;

    private List<Tween>? along;
    private Queue<Func<Tween?>>? steps;
    private Tween? step;
    private TaskCompletionSource? awaited;

    private bool isReal;
    private bool isLate;
    private bool isStopped;
    private bool isLed;
    private Ticks? phase;
    private long start;

    private protected Tween(Component owner, float seconds, float delay) =>
        (this.owner, duration, elapsed) = (owner, seconds, -delay);

    private protected abstract void Begin();
    private protected abstract void Set(float eased);

    public Tween Ease(Curve curve)
    {
        ease = curve;
        return this;
    }

    /// <summary>Runs on while the game is paused, and no faster when it is hurried.</summary>
    public Tween InRealTime()
    {
        isReal = true;
        return this;
    }

    /// <summary>Moves after everything else has moved, for what has to follow.</summary>
    public Tween InLatePass()
    {
        isLate = true;
        return this;
    }

    /// <summary>Takes the other one along: both run now, and what follows waits for both.</summary>
    public Tween With(Tween other)
    {
        if (isStopped)
            other.Stop();
        other.isLed = true;
        (along ??= []).Add(other);
        return Go();
    }

    /// <summary>Calls the action when all so far is over; at once, if it is.</summary>
    public Tween Then(Action action) => Then(() =>
    {
        action();
        return null;
    });

    /// <summary>Goes on with another tween when all so far is over.</summary>
    public Tween Then(Func<Tween?> next)
    {
        (steps ??= new()).Enqueue(next);
        return Ended ? Go() : this;
    }

    /// <summary>
    /// Leaves everything as it stands and what follows undone; or, completing, brings everything to its end within this call.
    /// </summary>
    public void Stop(bool complete = false)
    {
        if (complete)
            Move(float.MaxValue);
        Dispose();
    }

    public override void Dispose()
    {
        if (Ended)
            return;
        Ended = isStopped = true;
        foreach (var other in along ?? [])
            other.Dispose();
        step?.Dispose();
        awaited?.TrySetCanceled();
    }

    public TaskAwaiter GetAwaiter()
    {
        awaited ??= new TaskCompletionSource();
        if (isStopped)
            awaited.TrySetCanceled();
        else if (Ended)
            awaited.TrySetResult();
        return ((Task)awaited.Task).GetAwaiter();
    }

    /// <summary>Does at once what takes no time, and the rest frame by frame, from the next one on.</summary>
    internal Tween Go()
    {
        if (isStopped)
            return this;
        Ended = false;
        if (Move(0) >= 0 || phase is not null)
            return this;
        start = Run.Clock.Frame;
        owner.Own(this);
        Join(Run.Current.Animate);
        return this;
    }

    private void Join(Ticks ticks)
    {
        phase = ticks;
        ticks.Register(this);
    }

    bool IFrameRunnerWorkItem.MoveNext(long frame)
    {
        if (isLate && phase != Run.Current.Late)
        {
            Join(Run.Current.Late);
            return false;
        }
        if (!isLed && frame > start)
        {
            try
            {
                Move(isReal ? Run.Clock.RealDelta : Run.Clock.Delta);
            }
            catch
            {
                Dispose();
                throw;
            }
        }
        if (!Ended && !isLed)
            return true;
        phase = null;
        return false;
    }

    /// <summary>Answers how much of the time is left after the end; less than nothing while something still runs.</summary>
    private float Move(float seconds)
    {
        if (owner.IsGone)
            Dispose();
        if (Ended)
            return seconds;
        var left = MoveSelf(seconds);
        for (var i = 0; i < along?.Count; i++)
            left = MathF.Min(left, along[i].Move(seconds));
        for (var taken = 0; left >= 0 && !Ended; taken++)
        {
            if (step is null && !(steps?.Count > 0))
            {
                Ended = true;
                awaited?.TrySetResult();
            }
            else if (taken == MostSteps)
            {
                Run.Log.Error($"The tweens of {owner} follow each other for ever and take no time");
                Dispose();
            }
            else
            {
                step ??= Take(steps!.Dequeue());
                left = step?.Move(left) ?? left;
                if (left >= 0)
                    step = null;
            }
        }
        return left;
    }

    private float MoveSelf(float seconds)
    {
        if (hasBegun && elapsed >= duration)
            return seconds;
        elapsed += seconds;
        if (elapsed < -Near)
            return -1;
        if (!hasBegun)
            Begin();
        hasBegun = true;
        if (elapsed < duration - Near)
        {
            Set(ease.At(MathF.Max(0, elapsed) / duration));
            return -1;
        }
        var left = MathF.Max(0, elapsed - duration);
        elapsed = duration;
        Set(ease.At(1));
        return left;
    }

    private Tween? Take(Func<Tween?> make)
    {
        Tween? next = null;
        try
        {
            next = make();
        }
        catch (Exception e)
        {
            Run.Log.Exception(e);
        }
        if (next is null)
            return null;
        next.isLed = true;
        // Its own next steps are led from here, so that a round without end does not grow.
        if (next.steps?.Count > 0)
        {
            steps = new([.. next.steps, .. steps!]);
            next.steps.Clear();
        }
        return next;
    }
}
