namespace Engine;

/// <summary>
/// Brings touches to the objects under them, and what is typed to the field that has the focus. It hits by touch flags in
/// the order of drawing; see <see cref="PointerTarget"/> for who receives what.
/// </summary>
public sealed class Pointers
{
    private readonly List<Finger> fingers = [];

    /// <summary>
    /// Off, no touch reaches an object, and those under way end as cancelled. A finger that was down meanwhile counts again
    /// after it has been lifted.
    /// </summary>
    public bool Enabled { get; set; } = true;

    /// <summary>How far a finger moves before it drags, in screen pixels.</summary>
    public float DragThreshold { get; set; } = 10;

    /// <summary>The field that is being typed into.</summary>
    internal TextInput? Focus { get; set; }

    internal void Step(Input input)
    {
        Focus?.Type(input);
        if (!Enabled)
        {
            foreach (var finger in fingers)
            {
                finger.Cancel();
                finger.Leave();
            }
            fingers.Clear();
            return;
        }
        foreach (var touch in input.Touches)
            Follow(touch, input);
        if (input.Hovering is not { } place)
            return;
        var mouse = Find(0);
        if (input.Notches != 0)
            mouse.Turn(place, input.Notches);
        else if (place != mouse.Position && !input.Pointer.IsDown)
            mouse.Hover(place);
    }

    private void Follow(Touch touch, Input input)
    {
        if (touch.Phase == TouchPhase.Began)
        {
            Find(touch.Id).Press(touch.Position);
            return;
        }
        // A finger that came down while touches were off has no business here.
        if (fingers.Find(known => known.Id == touch.Id) is not { } finger)
            return;
        if (touch.Phase is TouchPhase.Moved or TouchPhase.Stationary)
        {
            finger.Move(touch.Position);
            return;
        }
        if (touch.Phase == TouchPhase.Ended)
            finger.Release(touch.Position);
        else
            finger.Cancel();
        if (touch.Id == 0 && input.Hovering is not null)
            return;
        finger.Leave();
        fingers.Remove(finger);
    }

    private Finger Find(int id)
    {
        if (fingers.Find(known => known.Id == id) is { } finger)
            return finger;
        fingers.Add(finger = new Finger(id));
        return finger;
    }
}
