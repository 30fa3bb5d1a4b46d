using System.Numerics;

namespace BRIO.Menu;

/// <summary>Enlarges what a scroll view shows, between two fingers or under the wheel, and keeps in place what lies there.</summary>
public sealed class ScrollRectScaler : Component
{
    private const float Notch = 1.15f;

    [Authored] private float maxScale = 1;
    [Authored] private float minScale = 0.5f;

    /// <summary>The content always fills the view, whatever the window's shape.</summary>
    [Authored] private bool covers;
    [Authored] private ScrollView scroll = null!;

    /// <summary>Takes the fingers, and is scaled.</summary>
    [Authored] private Graphic target = null!;

    private readonly CompositeDisposable scalerStartDisposable = [];
    private IDisposable? scalerDisposable;
    private (Vector2 First, Vector2 Second)? previous;
    private Vector3 place;

    private Placement Rt => target.Place;

    public float Scale => scroll.Content.Place.Zoom;
    public float ScaleRate => (Scale - minScale) / (maxScale - minScale);

    private float LeastScale => covers ? Math.Max(minScale, Math.Max(scroll.Place.Width / Rt.Width, scroll.Place.Height / Rt.Height)) : minScale;

    /// <summary>Whether exactly two fingers are on the screen, and no popup is open.</summary>
    public bool IsEnable() => IsFree && Run.Input.Touches.Count == 2;

    private static bool IsFree => PopupManager.IsValid && !PopupManager.Instance.IsOpenPopup;

    public void SetScale(float scale) => Rt.Scale = new Vector3(scale);

    /// <summary>Follows two fingers in each frame, until it is disposed or one of them leaves.</summary>
    public IDisposable SetScaler()
    {
        previous = null;
        return this.EachUpdate().Subscribe(_ => Pinch());
    }

    public void StopObservable()
    {
        EndPinch();
        scalerStartDisposable.Clear();
    }

    protected override void Created()
    {
        var touches = target.GetOrAdd<PointerTarget>();
        scalerStartDisposable.Add(touches.Downs.Where(_ => IsEnable()).Subscribe(_ =>
        {
            EndPinch();
            scalerDisposable = SetScaler();
        }));
        scalerStartDisposable.Add(touches.WheelTurns.Where(static _ => IsFree).Subscribe(e =>
        {
            place = Rt.Position;
            Zoom(MathF.Pow(Notch, e.Notches), e.World, e.World);
        }));
    }

    protected override void Started()
    {
        if (covers)
            this.Watch(() => LeastScale, least => SetScale(Math.Max(least, Scale)));
    }

    protected override void Deactivated() => EndPinch();
    protected override void Destroyed() => StopObservable();

    private void EndPinch()
    {
        scalerDisposable?.Dispose();
        scalerDisposable = null;
    }

    private void Pinch()
    {
        if (!IsEnable())
        {
            EndPinch();
            scroll.StopMoving();
            return;
        }
        var camera = Cameras.Named(Cameras.UI);
        var (first, second) = (camera.ToWorld(Run.Input.Touches[0].Position), camera.ToWorld(Run.Input.Touches[1].Position));
        var (first0, second0) = previous ?? (first, second);
        if (previous is null)
            place = Rt.Position;
        previous = (first, second);
        var ratio = Vector2.Distance(first, second) / Vector2.Distance(first0, second0);
        if (float.IsFinite(ratio))
            Zoom(ratio, (first0 + second0) / 2, (first + second) / 2);
    }

    /// <summary>Zooms so that one point of the world comes to lie at the other.</summary>
    private void Zoom(float ratio, Vector2 from, Vector2 to)
    {
        var scale = Math.Clamp(Scale * ratio, LeastScale, Math.Max(LeastScale, maxScale));
        ratio = scale / Scale;
        SetScale(scale);
        // The scroll view has followed each finger by itself: what counts is where the last step left the content.
        var (above, at) = (Rt.Parent!, new Vector2(place.X, place.Y));
        Rt.Position = new Vector3(above.FromWorld(to) + (at - above.FromWorld(from)) * ratio, place.Z);
        scroll.HorizontalPosition = Math.Clamp(scroll.HorizontalPosition, 0, 1);
        scroll.VerticalPosition = Math.Clamp(scroll.VerticalPosition, 0, 1);
        place = Rt.Position;
    }
}
