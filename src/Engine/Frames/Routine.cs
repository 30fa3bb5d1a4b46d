using System.Collections;
using R3;

namespace Engine;

/// <summary>
/// A method that runs step by step, with its component as owner. It yields what to wait for: null for one frame, a number
/// for seconds of game time, a condition, another routine, an enumerator or <see cref="EndOfFrame"/>.
/// </summary>
public sealed class Routine : Subscription, IFrameRunnerWorkItem
{
    /// <summary>Waits until this frame is laid out and about to be drawn, or the next one if it is so already.</summary>
    public static readonly object EndOfFrame = new();

    private readonly Stack<IEnumerator> steps = new();
    private Func<bool>? wait;

    private Routine(IEnumerator steps) => this.steps.Push(steps);

    /// <summary>Runs the first step at once and the others frame by frame.</summary>
    public static Routine Start(Component owner, IEnumerator steps)
    {
        var routine = new Routine(steps).AddTo(owner);
        if (routine.Step())
            Run.Current.Update.Register(routine);
        return routine;
    }

    bool IFrameRunnerWorkItem.MoveNext(long frame) => Step();

    /// <summary>Goes on to the next wait; false when the end is reached.</summary>
    public bool Step()
    {
        while (!Ended && steps.Count > 0)
        {
            if (wait is not null)
            {
                if (!wait())
                    return true;
                wait = null;
            }
            bool more;
            try
            {
                more = steps.Peek().MoveNext();
            }
            catch (Exception e)
            {
                Run.Log.Exception(e);
                Dispose();
                return false;
            }
            if (!more)
            {
                steps.Pop();
                continue;
            }
            if (!WaitFor(steps.Peek().Current))
                return true;
        }
        Ended = true;
        return false;
    }

    /// <summary>Answers whether the wait may be over within this frame already.</summary>
    private bool WaitFor(object? what)
    {
        switch (what)
        {
            case IEnumerator inner:
                steps.Push(inner);
                return true;
            case Routine other:
                wait = () => other.Ended;
                return true;
            case Func<bool> condition:
                wait = condition;
                return false;
            case float seconds:
                var due = Run.Current.ScaledTime.GetTimestamp() + (long)(seconds * TimeSpan.TicksPerSecond);
                wait = () => Run.Current.ScaledTime.GetTimestamp() >= due;
                return false;
            case not null when what == EndOfFrame:
                wait = static () => false;
                Run.Current.EndOfFrame.Register(new Ending(this));
                return false;
            default:
                return false;
        }
    }

    private sealed class Ending(Routine routine) : IFrameRunnerWorkItem
    {
        public bool MoveNext(long frame)
        {
            routine.wait = null;
            routine.Step();
            return false;
        }
    }
}
