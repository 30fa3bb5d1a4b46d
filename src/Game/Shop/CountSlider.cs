namespace BRIO.Menu;

/// <summary>Chooses how many: a slider between a button for one less and one for one more.</summary>
public sealed class CountSlider : Component
{
    private const int RepeatInterval = 4, FirstRepeat = 20;

    [Authored] private Slider slider;
    [Authored] private Button minusButton;
    [Authored] private Button plusButton;

    public int Count => (int)slider.Value;

    /// <summary>Begins with one, and tells each number that is chosen, the first one too.</summary>
    public void Init(int most, Action<int> onChange)
    {
        (slider.WholeNumbers, slider.Minimum, slider.Maximum) = (true, 0, most);
        slider.Value = 1;
        slider.Values.Select(static value => (int)value).DistinctUntilChanged().Subscribe(count =>
        {
            (minusButton.Interactable, plusButton.Interactable) = (count > 0, count < most);
            onChange(count);
        }).AddTo(this);
        minusButton.SetRepeat(() => slider.Value--, RepeatInterval, FirstRepeat);
        plusButton.SetRepeat(() => slider.Value++, RepeatInterval, FirstRepeat);
    }
}
