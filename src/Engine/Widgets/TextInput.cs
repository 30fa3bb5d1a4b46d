using System.Numerics;
using R3;

namespace Engine;

/// <summary>Characters that can be typed into a field. Full-width digits and letters become plain ones where others are not allowed.</summary>
public enum AllowedText { Any, Digits, Alphanumeric }

/// <summary>
/// A field that is typed into. What an input method is composing shows underlined at the caret and is no part of the text yet.
/// Parts: <c>label</c>, <c>hint</c>, which shows while the field is empty, and <c>focusMark</c>, which shows while it is typed
/// into.
/// </summary>
[Needs(typeof(TouchArea))]
public partial class TextInput : PointerTarget
{
    private readonly EditedText edited = new();
    private Subject<string>? changes;
    private Subject<string>? ends;

    [Authored] private Label label = null!;
    [Authored] private Label? hint;
    [Authored] private SceneObject? focusMark;

    [Authored] public bool Interactable { get; set; } = true;
    [Authored] public AllowedText Allowed { get; set; }

    /// <summary>The most UTF-16 units that can be typed; 0 for any number.</summary>
    [Authored] public int Limit { get; set; }

    /// <summary>Enter begins a new line instead of ending the edit.</summary>
    [Authored] public bool Lines { get; set; }

    /// <summary>Code may replace it while the player types, by a cleaned form for example: the caret stays where it makes
    /// sense, and what is being composed is left alone.</summary>
    [Authored] public string Text
    {
        get => edited.Text;
        set
        {
            value ??= "";
            if (edited.Text == value)
                return;
            edited.Replace(value);
            Report();
        }
    }

    /// <summary>Writes the hint.</summary>
    [Authored(Copied = false)] public string Placeholder
    {
        get => hint.Exists() ? hint.Text : "";
        set
        {
            if (hint.Exists())
                hint.Text = value;
        }
    }

    /// <summary>A method for each change of the text.</summary>
    [Authored] public Call? Changed { get; set; }

    /// <summary>A method for the end of each edit.</summary>
    [Authored] public Call? Ended { get; set; }

    /// <summary>The text after each change, whoever makes it.</summary>
    public Observable<string> Changes => changes ??= NewStream<string>();

    /// <summary>The text when the player has finished: by Enter, by a tap elsewhere, or because the field is hidden.</summary>
    public Observable<string> Ends => ends ??= NewStream<string>();

    public bool IsFocused => Run.Pointers.Focus == this;

    protected override void Created()
    {
        label.Literal = true;
        label.Wrap = Lines;
        if (Lines)
            label.VerticalAlign = VerticalAlign.Top;
        label.Touchable = false;
        if (label.Object.Parent!.Get<Crop>() is null)
        {
            // A long text moves behind a frame of its own, so that the caret is always seen.
            var frame = new SceneObject("Frame", null) { Parent = label.Object.Parent, Layer = Object.Layer };
            frame.Place.CopyFrom(label.Place);
            frame.SiblingIndex = label.Object.SiblingIndex;
            frame.Add<Crop>();
            label.Object.Parent = frame;
            label.Place.Fill();
        }
        Show();
    }

    protected override void Deactivated() => Blur();

    public void Focus()
    {
        if (IsFocused || !Interactable || !IsActive)
            return;
        Run.Pointers.Focus?.Blur();
        Run.Pointers.Focus = this;
        edited.MoveTo(edited.Text.Length, selects: false);
        Show();
        Run.Current.Animate.Register(new Blinking(this));
    }

    /// <summary>Ends the edit; what was still being composed stays as it is.</summary>
    public void Blur()
    {
        if (!IsFocused)
            return;
        var composed = composition;
        composition = "";
        Run.Input.Compose("", 0);
        Run.Input.TextArea = null;
        if (this.Exists() && composed.Length > 0)
            Insert(composed);
        Run.Pointers.Focus = null;
        if (!this.Exists())
            return;
        Show();
        Ended?.Invoke();
        ends?.OnNext(Text);
    }
}
