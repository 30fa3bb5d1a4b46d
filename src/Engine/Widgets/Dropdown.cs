using System.Numerics;
using R3;

namespace Engine;

/// <summary>
/// One choice out of a list that opens on a tap. Parts: <c>label</c>, which shows the choice; <c>list</c>, a scroll view that
/// is shown while the list is open and no taller than its entries; <c>option</c>, a button with a label from which the
/// entries are copied.
/// </summary>
public sealed class Dropdown : Button
{
    private const int InFront = 30000;

    private readonly ReactiveProperty<int> values = new(0);
    private readonly List<Button> shown = [];
    private string[] options = [];
    private SceneObject? outside;
    private float tallest;
    private float raised;

    [Authored] public ScrollView? List { get; set; }
    [Authored] public Button? Option { get; set; }

    /// <summary>Other options keep the choice's number as far as they reach.</summary>
    [Authored] public string[] Options
    {
        get => options;
        set
        {
            Close();
            options = value;
            Value = values.Value;
            Show();
        }
    }

    /// <summary>The number of the choice, always one of the options.</summary>
    [Authored] public int Value
    {
        get => values.Value;
        set
        {
            // Markup may write the choice before the options.
            var next = options.Length == 0 && Object?.Scene is null ? value : Math.Clamp(value, 0, Math.Max(0, options.Length - 1));
            if (next == values.Value)
                return;
            values.Value = next;
            Show();
        }
    }

    /// <summary>A method for each change.</summary>
    [Authored] public Call? Changed { get; set; }

    /// <summary>The present choice first, then each change, whoever makes it.</summary>
    public Observable<int> Values => values;

    public bool IsOpen => outside.Exists();

    protected override void Created()
    {
        if (Option.Exists())
            Option.Object.Active = false;
        if (List.Exists())
        {
            List.Object.Active = false;
            tallest = List.Place.Height;
        }
        Value = values.Value;
        Show();
        values.Skip(1).Subscribe(this, static (_, dropdown) => dropdown.Changed?.Invoke());
    }

    protected override void Deactivated()
    {
        Close();
        base.Deactivated();
    }

    protected override void Destroyed() => values.OnCompleted();

    protected override void PointerClicked(PointerEvent e)
    {
        base.PointerClicked(e);
        if (IsOpen)
            Close();
        else
            Open();
    }

    public void Open()
    {
        if (IsOpen || !List.Exists() || !Option.Exists())
            return;
        // A tap anywhere else closes the list and does nothing more.
        outside = new SceneObject("Outside") { Parent = Object, Layer = Object.Layer };
        outside.Place.SizeDelta = new Vector2(10000);
        outside.Add<TouchArea>();
        outside.Add<PointerTarget>().Downs.Subscribe(this, static (_, dropdown) => dropdown.Close());
        Raise(outside, InFront);
        for (var i = 0; i < options.Length; i++)
        {
            var button = Option.Copy(List.Content);
            button.Object.Name = $"Option{i}";
            button.Text = options[i];
            var index = i;
            button.Clicks.Subscribe(_ =>
            {
                Close();
                Value = index;
            });
            button.Object.Active = true;
            shown.Add(button);
        }
        List.Place.Height = MathF.Min(tallest, options.Length * Option.Place.Height);
        List.Object.Active = true;
        Raise(List.Object, InFront + 1);
        raised = ReachesOutBelow(List.Place) ? 2 * (Place.Rectangle.Center.Y - List.Place.Position.Y - List.Place.Rectangle.Center.Y) : 0;
        List.Place.OffsetY += raised;
        List.VerticalPosition = options.Length > 1 ? 1 - Value / (options.Length - 1f) : 1;
    }

    public void Close()
    {
        if (!IsOpen)
            return;
        outside!.Destroy();
        foreach (var button in shown)
            if (button.Exists())
                button.Object.Destroy();
        shown.Clear();
        if (!List.Exists())
            return;
        List.Object.Active = false;
        List.Place.OffsetY -= raised;
    }

    /// <summary>At the lower edge of the screen the list opens upwards.</summary>
    private bool ReachesOutBelow(Placement list) =>
        Canvas.Above(Object)?.Top.Place is { } screen && list.ToWorld(list.Rectangle.Min).Y < screen.ToWorld(screen.Rectangle.Min).Y;

    private static void Raise(SceneObject item, int order)
    {
        var canvas = item.GetOrAdd<Canvas>();
        (canvas.OwnOrder, canvas.SortingLayer, canvas.Order) = (true, SortingLayers.Front, order);
    }

    private void Show()
    {
        if (Label.Exists())
            Label.Text = Value < options.Length ? options[Value] : "";
    }
}
