using System.Numerics;

namespace BRIO;

/// <summary>The parts over a screen while it is explained: the darkness, the teacher who speaks in it, and a pointer.</summary>
public sealed class TutorialView : Component
{
    private const float FadeTime = 0.3f;

    /// <summary>How far down from her mouth the words go to make room for the pointer, or up: the first that will do.</summary>
    private static readonly float[] Lower = [0, -90, 200, -170, 324];

    /// <summary>The width that the helper takes at the left edge.</summary>
    private const float Room = 420;

    /// <summary>How much of the darkness lies over a dialog, which has to be read.</summary>
    private const float DialogShade = 0.35f;

    [Authored] private Button skipButton;
    [Authored] private Button nextButton;

    /// <summary>Says that the next words come with a tap.</summary>
    [Authored] private SceneObject nextSign;
    [Authored] private CanvasInfo[] canvasList = [];
    [Authored] private SceneObject words;
    [Authored] private SceneObject tail;
    [Authored] private Label characterName;
    [Authored] private Image namePlate;
    [Authored] private Label characterMessage;
    [Authored] private TutorialObjectHighlight highlightCircle;
    [Authored] private TutorialObjectHighlight highlightSquare;
    [Authored] private Image blackImage;
    private Color defaultBlackImageAlpha;
    private float wordsHeight;

    /// <summary>Whether she stands at the right edge, and the words beside her.</summary>
    public bool IsRight { get; private set; }

    /// <summary>The main ones show with any script, the others with who speaks.</summary>
    public sealed class CanvasInfo
    {
        public bool IsMain;
        public Canvas Canvas = null!;
        public Group CanvasGroup = null!;
        internal Tween? Fade;
    }

    [Authored] public TextureImage Character { get; private set; }

    public SceneObject NextButton => nextButton.Object;
    public Observable<Unit> NextAsObservable => nextButton.OnClickAsObservableWithTime(0.5f);
    public Observable<Unit> SkipAsObservable => skipButton.OnClickAsObservableWithTime(0.5f);

    protected override void Created()
    {
        (defaultBlackImageAlpha, wordsHeight) = (blackImage.Color, words.Place.OffsetY);
        Init();
    }

    /// <summary>Hides all parts, so that none is in the way.</summary>
    public void Init()
    {
        foreach (var canvas in canvasList)
        {
            canvas.Fade?.Stop();
            (canvas.CanvasGroup.Alpha, canvas.CanvasGroup.CatchesTouches) = (0, false);
        }
        UnHighlight();
        SetWaiting(false);
        Stand(isRight: false);
        words.Place.OffsetY = wordsHeight;
        SetLayer(Layers.UI, CameraManager.Instance.UICamera);
    }

    /// <summary>The darkness comes, or goes and takes along whoever speaks in it.</summary>
    public void Show(bool isShow)
    {
        foreach (var canvas in canvasList)
            if (canvas.IsMain || !isShow)
                Fade(canvas, isShow);
    }

    /// <summary>Shows or hides the teacher who speaks.</summary>
    public void ShowUI(bool isShow)
    {
        foreach (var canvas in canvasList)
            if (!canvas.IsMain)
                Fade(canvas, isShow);
    }

    private static void Fade(CanvasInfo canvas, bool isShow)
    {
        canvas.Fade?.Stop();
        canvas.CanvasGroup.CatchesTouches = isShow;
        canvas.Fade = canvas.CanvasGroup.FadeTo(isShow ? 1 : 0, FadeTime);
    }

    public void SetCharacter(HeroineMasterModel heroine) =>
        (characterName.Text, characterName.Color, namePlate.Color) = (heroine.FullName, heroine.FontColor, heroine.ImageColor);

    public void SetMessage(string message) => characterMessage.Text = message;

    /// <summary>While the player reads, a tap anywhere goes on.</summary>
    public void SetWaiting(bool isWaiting) => nextButton.Object.Active = nextSign.Active = skipButton.Object.Active = isWaiting;

    /// <summary>Lifts an object above the darkness, where it can be tapped, and points at it.</summary>
    /// <param name="target">The object to tap.</param>
    /// <param name="isCircle">The object is round.</param>
    /// <param name="isHide">The light stays on, and nothing frames it.</param>
    public void SetHighlight(SceneObject target, bool isCircle, bool isHide)
    {
        // The target stands between two canvases of the overlay, so all of them have to be seen by the same camera.
        var canvas = TutorialObjectHighlight.CanvasAround(target);
        SetLayer(canvas.Object.Layer, canvas.Camera);
        var shade = isHide ? 0 : target.GetAbove<BasePopup>().Exists() ? DialogShade : 1;
        blackImage.Color = defaultBlackImageAlpha with { A = defaultBlackImageAlpha.A * shade };
        var pointer = isCircle ? highlightCircle : highlightSquare;
        pointer.SetHighlight(target, isHide);
        Stand(pointer.Place.Position.X - pointer.Place.Width / 2 < Room - GameModel.IdealScreenSize.X / 2);
        MakeRoom(pointer.Areas);
    }

    private void MakeRoom(Rectangle[] pointer)
    {
        var own = words.Place;
        foreach (var lower in Lower)
        {
            own.OffsetY = wordsHeight - lower;
            var (min, max) = (own.ToWorld(own.Rectangle.Min), own.ToWorld(own.Rectangle.Max));
            if (Array.TrueForAll(pointer, part => max.X < part.X || min.X > part.Right || max.Y < part.Y || min.Y > part.Top))
                return;
        }
        own.OffsetY = wordsHeight;
    }

    /// <summary>Goes to the edge where she hides nothing.</summary>
    private void Stand(bool isRight)
    {
        if (isRight == IsRight)
            return;
        IsRight = isRight;
        foreach (var place in (Placement[])[Character.Place, words.Place, tail.Place])
        {
            (place.AnchorMin, place.AnchorMax, place.Pivot) = (Mirror(place.AnchorMin), Mirror(place.AnchorMax), Mirror(place.Pivot));
            (place.OffsetX, place.Angle) = (-place.OffsetX, -place.Angle);
        }

        static Vector2 Mirror(Vector2 anchor) => anchor with { X = 1 - anchor.X };
    }

    /// <summary>The target goes back to its place, and the overlay below popups.</summary>
    public void UnHighlight()
    {
        highlightCircle.UnHighlight();
        highlightSquare.UnHighlight();
        blackImage.Color = defaultBlackImageAlpha;
        SetLayer(Layers.UI, CameraManager.Instance.UICamera);
    }

    private void SetLayer(int layer, Camera? camera)
    {
        Object.SetLayer(layer);
        foreach (var canvas in Object.GetAllBelow<Canvas>(inactiveToo: true))
            canvas.Camera = camera;
    }
}

/// <summary>Frames an object and taps beside it with a finger, wherever it goes.</summary>
public sealed class TutorialObjectHighlight : Component
{
    /// <summary>Between the darkness and the words.</summary>
    private const int Order = 201;

    /// <summary>Turned by half for what lies in the upper half: the finger comes from below.</summary>
    [Authored] private SceneObject rotateRoot;

    /// <summary>Stays upright.</summary>
    [Authored] private SceneObject tapObject;
    [Authored] private SceneObject resizeObject;
    [Authored] private Vector2 sizeOffset;
    private Canvas? canvas;
    private IDisposable? watch;
    private bool isFlipped;

    /// <summary>The object that the pointer frames now.</summary>
    public SceneObject? Target => canvas.Exists() ? canvas.Object : null;

    /// <summary>The places of the frame and of the finger beside it.</summary>
    public Rectangle[] Areas
    {
        get
        {
            var (own, frame, finger) = (Object.Place, Object.Place.Rectangle, rotateRoot.Children[0].Place);
            var above = isFlipped ? frame.Y - finger.OffsetY : frame.Top;
            return [ToWorld(frame), ToWorld(new(frame.Center.X - finger.Width / 2, above, finger.Width, finger.OffsetY))];

            Rectangle ToWorld(Rectangle part)
            {
                var least = own.ToWorld(part.Min);
                var size = own.ToWorld(part.Max) - least;
                return new(least.X, least.Y, size.X, size.Y);
            }
        }
    }

    /// <summary>The outermost canvas that an object stands on.</summary>
    public static Canvas CanvasAround(SceneObject target)
    {
        var canvas = target.Parent!.GetAbove<Canvas>()!;
        return canvas.IsRoot ? canvas : CanvasAround(canvas.Object);
    }

    public void SetHighlight(SceneObject target, bool isHide)
    {
        UnHighlight();
        // A target that was made after its popup may still stand on another layer, and would be invisible.
        target.Layer = CanvasAround(target).Object.Layer;
        canvas = target.GetOrAdd<Canvas>();
        (canvas.SortingLayer, canvas.Order, canvas.OwnOrder) = (SortingLayers.Front, Order, true);
        Object.Active = true;
        resizeObject.Active = !isHide;
        watch = this.Watch(() => target.Exists() ? (target.Place.World, target.Place.Size) : default, _ =>
        {
            if (target.Exists())
                Follow(target.Place);
        });
    }

    private void Follow(Placement target)
    {
        var (least, most) = (target.ToWorld(target.Rectangle.Min), target.ToWorld(target.Rectangle.Min + target.Rectangle.Size));
        var (own, middle) = (Object.Place, (least + most) / 2);
        own.WorldPosition = new(middle, own.WorldPosition.Z);
        own.Size = Vector2.Abs(most - least) / own.WorldScale + sizeOffset;
        isFlipped = middle.Y > 0;
        (rotateRoot.Place.Angle, tapObject.Place.Angle) = isFlipped ? (180, -180) : (0, 0);
    }

    public void UnHighlight()
    {
        watch?.Dispose();
        if (canvas.Exists())
            canvas.OwnOrder = false;
        (canvas, watch) = (null, null);
        Object.Active = false;
    }
}
