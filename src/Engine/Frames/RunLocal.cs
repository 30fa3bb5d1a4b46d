namespace Engine;

/// <summary>
/// A static field with one value for each run. It is how the game keeps a singleton: whatever hangs on it ends with
/// its run, and runs side by side never see each other.
/// </summary>
public sealed class RunLocal<T>(Func<T>? make = null)
{
    private readonly int slot = Run.NewSlot();

    public T Value
    {
        get
        {
            var value = Run.Current.Slot(slot);
            if (value is null && make is not null)
            {
                // Not in one line: it may need others, for which all slots move.
                value = make();
                Run.Current.Slot(slot) = value;
            }
            return value is null ? default! : (T)value;
        }
        set => Run.Current.Slot(slot) = value;
    }
}
