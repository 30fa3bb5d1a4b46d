using R3;

namespace Engine;

/// <summary>Someone who waits until a state has ended, or any state if no name is given.</summary>
internal sealed class EndOfState(Observer<AnimatorState> observer, string? state) : Subscription
{
    private bool isReached;

    public void SawEnd(string name) => isReached |= string.IsNullOrEmpty(state) || name == state;

    /// <summary>Another state has taken its place before its end.</summary>
    public void SawLeaving(string name) => isReached |= name == state;

    public void Test(AnimatorState now)
    {
        if (now.Time >= 1)
            SawEnd(now.Name);
        if (isReached)
            Report(now);
    }

    public void Report(AnimatorState now)
    {
        if (Ended)
            return;
        Ended = true;
        observer.OnNext(now);
        observer.OnCompleted();
    }
}
