using System.Numerics;
using Quill;

namespace BRIO;

/// <summary>A channel of the log in a window of its own, which stays while the viewer shows another one.</summary>
public sealed class DebugWindow : Component
{
    private static readonly Vector2 Smallest = new(100);
    private static readonly Vector2 Largest = new(1000, 700);

    [Authored] private Label titleText;
    [Authored] private DebugLogList list;
    [Authored] private Button labelButton;
    [Authored] private Button resizeButton;
    [Authored] private Button closeButton;

    public void SetLog(QuillDebug debug)
    {
        titleText.Text = debug.LogName;
        list.Log = debug;
        labelButton.Drags.Subscribe(e => Place.Offset += Own(e)).AddTo(this);
        resizeButton.Drags.Subscribe(e => Place.Size = Vector2.Clamp(Place.Size + Own(e) * new Vector2(1, -1), Smallest, Largest)).AddTo(this);
        this.OnTap(closeButton, Object.Destroy);
    }

    /// <summary>How far the pointer has moved, as the window's parent measures it.</summary>
    private Vector2 Own(PointerEvent e) => e.Movement / Object.Parent!.Place.WorldScale;
}
