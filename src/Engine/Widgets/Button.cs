using R3;

namespace Engine;

/// <summary>
/// Something to tap. It gives way under the finger and fades while it can't be used, on real time. Its own image is what a
/// touch hits. Parts: <c>label</c>, and <c>image</c> where another picture stands for the button.
/// </summary>
[Needs(typeof(Image))]
public class Button : PointerTarget, IFrameRunnerWorkItem
{
    private const float HoveredScale = 1.02f;

    /// <summary>How much wider the pointer makes a button at most: a row of a list keeps its border within the list.</summary>
    private const float HoveredGrowth = 4;

    private const float Haste = 25;

    private bool interactable = true;
    private bool isPressed;
    private bool isHovered;
    private bool isChanging;
    private long shownSince;
    private Color tint = Color.White;
    private Image? image;
    private Subject<PointerEvent>? presses;

    [Authored] public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value)
                return;
            interactable = value;
            Restate();
        }
    }

    [Authored] public Image? Image { get => image.Exists() ? image : Object.Get<Image>(); set => image = value; }
    [Authored] public Label? Label { get; set; }

    /// <summary>Writes the label.</summary>
    [Authored(Copied = false)] public string Text
    {
        get => Label.Exists() ? Label.Text : "";
        set
        {
            if (Label.Exists())
                Label.Text = value;
            else
                Run.Log.Error($"{this} has no label to show '{value}'");
        }
    }

    /// <summary>A method for each click; code listens to <see cref="PointerTarget.Clicks"/>.</summary>
    [Authored] public Call? Click { get; set; }

    [Authored] public Color PressedTint { get; set; } = new(0.9f, 0.93f, 0.95f);
    [Authored] public Color DisabledTint { get; set; } = new(0.85f, 0.88f, 0.9f, 0.5f);

    /// <summary>The size under the finger.</summary>
    [Authored] public float PressedScale { get; set; } = 0.96f;

    /// <summary>Whether a tap counts now: the button and all groups around it are interactable.</summary>
    public bool CanClick => interactable && IsActive && Group.Allows(Object);

    /// <summary>One value for each press, in the first update after the finger came down.</summary>
    public Observable<PointerEvent> Presses => presses ??= NewStream<PointerEvent>();

    private float Scale => !isPressed && !isHovered || !CanClick ? 1 : isPressed ? PressedScale : MathF.Min(HoveredScale, 1 + HoveredGrowth / Place.Width);

    private Color StateTint => !interactable ? DisabledTint : isPressed && CanClick ? PressedTint : Color.White;

    protected override void Activated()
    {
        shownSince = Run.Clock.Frame;
        Restate();
    }

    protected override void Deactivated()
    {
        isHovered = false;
        Restate();
    }

    protected override void PointerDown(PointerEvent e)
    {
        isPressed = true;
        Restate();
        if (presses is not null && CanClick)
            Run.Current.Update.Register(new Press(this, e));
    }

    protected override void PointerUp(PointerEvent e)
    {
        isPressed = false;
        Restate();
    }

    protected override void PointerEntered(PointerEvent e)
    {
        isHovered = !Run.Input.Pointer.IsDown;
        Restate();
    }

    protected override void PointerLeft(PointerEvent e)
    {
        isHovered = false;
        Restate();
    }

    protected override void PointerClicked(PointerEvent e) => Click?.Invoke();

    internal override void Receive(PointerAction action, in PointerEvent e)
    {
        // A button that can't be used still keeps the tap from what lies behind it.
        if (action != PointerAction.PointerClicked || CanClick)
            base.Receive(action, e);
    }

    // Looks

    private void Restate()
    {
        if (isChanging || Object is null || (Place.Squeeze == Scale && tint == StateTint))
            return;
        // A screen shows its buttons as they are, and not how they became so.
        if (!IsActive || shownSince == Run.Clock.Frame)
        {
            Paint(StateTint);
            Place.Squeeze = Scale;
            return;
        }
        isChanging = true;
        Run.Current.Animate.Register(this);
    }

    bool IFrameRunnerWorkItem.MoveNext(long frame)
    {
        var (scale, aim) = (Scale, StateTint);
        var step = 1 - MathF.Exp(-Haste * Run.Clock.RealDelta);
        isChanging = IsActive && (MathF.Abs(Place.Squeeze - scale) > 0.002f || Distance(tint, aim) > 0.01f);
        Place.Squeeze = isChanging ? Place.Squeeze + (scale - Place.Squeeze) * step : scale;
        Paint(isChanging ? Color.Lerp(tint, aim, step) : aim);
        return isChanging;
    }

    private static float Distance(Color a, Color b) =>
        MathF.Abs(a.R - b.R) + MathF.Abs(a.G - b.G) + MathF.Abs(a.B - b.B) + MathF.Abs(a.A - b.A);

    private void Paint(Color value)
    {
        tint = value;
        Paint(Object, value);
    }

    /// <summary>All that belongs to the button changes with it, save for buttons within.</summary>
    private static void Paint(SceneObject item, Color value)
    {
        foreach (var component in item.ComponentList)
            if (component is Graphic graphic)
                graphic.Tint = value;
        foreach (var child in item.ChildList)
            if (child.Get<Button>() is null)
                Paint(child, value);
    }

    private sealed class Press(Button button, PointerEvent e) : IFrameRunnerWorkItem
    {
        public bool MoveNext(long frame)
        {
            if (button.IsActive)
                button.presses!.OnNext(e);
            return false;
        }
    }
}
