using R3;

namespace Engine;

/// <summary>
/// A switch; inside a <see cref="ToggleGroup"/>, one of several choices. Parts: <c>mark</c>, which shows while it is on,
/// <c>offMark</c>, which shows while it is not, and <c>label</c>.
/// </summary>
public class Toggle : Button
{
    private readonly ReactiveProperty<bool> values = new(false);
    private Color labelColor;

    [Authored] public SceneObject? Mark { get; set; }
    [Authored] public SceneObject? OffMark { get; set; }

    /// <summary>The label's colour while the toggle is on.</summary>
    [Authored] public Color? OnColor { get; set; }

    [Authored] public bool On
    {
        get => values.Value;
        set
        {
            if (values.Value == value)
                return;
            values.Value = value;
            Show();
            if (value && Choice.Exists())
                Choice.Choose(this);
        }
    }

    /// <summary>A method for each change.</summary>
    [Authored] public Call? Changed { get; set; }

    /// <summary>A method for each time that it goes on.</summary>
    [Authored] public Call? Chosen { get; set; }

    /// <summary>Whether it is on now, then each change, whoever makes it.</summary>
    public Observable<bool> Values => values;

    private ToggleGroup? Choice => Object?.GetAbove<ToggleGroup>();

    protected override void Created()
    {
        if (Label.Exists())
            labelColor = Label.Color;
        Show();
        values.Skip(1).Subscribe(this, static (on, toggle) =>
        {
            toggle.Changed?.Invoke();
            if (on)
                toggle.Chosen?.Invoke();
        });
    }

    protected override void Destroyed() => values.OnCompleted();

    protected override void PointerClicked(PointerEvent e)
    {
        base.PointerClicked(e);
        // The last choice of a group can only be left for another.
        if (!On || !Choice.Exists() || Choice.AllowNone)
            On = !On;
    }

    private void Show()
    {
        if (Mark.Exists())
            Mark.Active = On;
        if (OffMark.Exists())
            OffMark.Active = !On;
        if (OnColor is { } color && Label.Exists() && IsCreated)
            Label.Color = On ? color : labelColor;
    }
}

/// <summary>Lets one of the toggles below it be on at a time.</summary>
public sealed class ToggleGroup : Component
{
    [Authored] public bool AllowNone { get; set; }

    /// <summary>The toggle that is on.</summary>
    public Toggle? Chosen
    {
        get
        {
            foreach (var toggle in Object.GetAllBelow<Toggle>(inactiveToo: true))
                if (toggle.On)
                    return toggle;
            return null;
        }
    }

    protected override void Started()
    {
        if (!AllowNone && !Chosen.Exists() && Object.GetBelow<Toggle>() is { } first)
            first.On = true;
    }

    internal void Choose(Toggle chosen)
    {
        foreach (var toggle in Object.GetAllBelow<Toggle>(inactiveToo: true))
            if (toggle != chosen)
                toggle.On = false;
    }
}
