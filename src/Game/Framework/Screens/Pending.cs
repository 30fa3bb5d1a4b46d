namespace BRIO;

/// <summary>Several things under way at the same time.</summary>
internal sealed class Pending(Component owner)
{
    private int count;

    /// <summary>Waits for one more thing; what this answers is called at its end.</summary>
    public Action Add()
    {
        count++;
        var hasEnded = false;
        return () =>
        {
            count -= hasEnded ? 0 : 1;
            hasEnded = true;
        };
    }

    /// <summary>Calls back in the first frame in which all have ended, but never in this one.</summary>
    public void Then(Action completedEvent) => owner.Once(() => count == 0, completedEvent);
}
