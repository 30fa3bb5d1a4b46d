namespace BRIO;

/// <summary>A list to choose from, with a button to each side that goes on to the next entry, and round at its ends.</summary>
public sealed class DemoPicker : Component
{
    [Authored] private Dropdown dropdown;
    [Authored] private Button prevButton;
    [Authored] private Button nextButton;

    public int Index { get => dropdown.Value; set => dropdown.Value = value; }

    /// <summary>The choice first, then each change.</summary>
    public Observable<int> Indexes => dropdown.Values;

    /// <summary>Told after a change by one of the buttons.</summary>
    public Action? Stepped { get; set; }

    protected override void Created()
    {
        prevButton.Clicks.Subscribe(_ => Step(-1)).AddTo(this);
        nextButton.Clicks.Subscribe(_ => Step(1)).AddTo(this);
    }

    public void Offer(IEnumerable<string> options) => dropdown.Options = [.. options];

    private void Step(int by)
    {
        if (dropdown.Options.Length is not (> 0 and var count))
            return;
        Index = (Index + by + count) % count;
        Stepped?.Invoke();
    }
}
