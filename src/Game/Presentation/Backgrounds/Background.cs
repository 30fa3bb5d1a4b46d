using System.Globalization;
using System.Numerics;

namespace BRIO.BG;

/// <summary>
/// The root of a background's template. Its content lies in up to three canvases; what is called movable holds all of one
/// canvas and can be moved, turned and scaled. A fourth canvas stands before the heroines.
/// </summary>
public class Background : Component
{
    /// <summary>From the far one to the near one.</summary>
    public enum CanvasId { Canvas, SubCanvas, FrontCanvas }

    [Authored] private Canvas canvas;
    [Authored] private Canvas? subCanvas;
    [Authored] private Canvas? frontCanvas;
    [Authored] private Placement canvasMovable;
    [Authored] private Placement? subCanvasMovable;
    [Authored] private Placement? frontCanvasMovable;

    /// <summary>The things that heroines stand behind: they are drawn with the heroines, and fade with their place.</summary>
    [Authored] private Group? foreground;
    [Authored] private Placement? foregroundMovable;
    [Authored] private TextureImage? fitImage;
    [Authored] private TextureImage? fullImage;

    /// <summary>Gives heroines the light of this place.</summary>
    [Authored] private Material? live2dMaterial;

    public string AssetPath { get; private set; } = "";
    public string BackgroundName => AssetPath[(AssetPath.LastIndexOf('/') + 1)..];

    /// <summary>0 for one that shows a picture from elsewhere.</summary>
    public int BackgroundId => Number(0);
    public int BackgroundSubId => Number(1);
    public bool IsTextureBackground => BackgroundId == 0;

    /// <summary>The background has been deleted and is only waiting for its end.</summary>
    public bool IsLeaving { get; private set; }

    public Texture? MainTexture => fullImage.Exists() ? fullImage.Texture : null;

    private IEnumerable<Canvas> Canvases => Enum.GetValues<CanvasId>().Where(HasCanvas).Select(id => GetCanvas(id)!);
    private IEnumerable<Placement> Movables => Enum.GetValues<CanvasId>().Select(GetMovable).Append(foregroundMovable).OfType<Placement>();

    /// <summary>Shows what a story asks for; 0 is the usual state.</summary>
    public virtual void SetActionId(int actionId) { }

    /// <summary>Keeps its template as long as it lives.</summary>
    public void Hold(ResourceCommand<Background> template)
    {
        AssetPath = template.AssetPath;
        Own(Disposable.Create(template.Release));
    }

    /// <summary>Fades in from under a still, which it takes over.</summary>
    public void ComeOutOf(Texture still, float seconds)
    {
        var cover = new SceneObject("CrossFadeOverlayImage") { Parent = Canvases.Last().Object }.Add<TextureImage>();
        (cover.Place.AnchorMin, cover.Place.AnchorMax, cover.Place.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
        (cover.Texture, cover.Touchable) = (still, false);
        cover.Own(still);
        cover.FadeTo(0, seconds).Ease(Curve.Linear).Then(cover.Object.Destroy);
        if (foreground.Exists())
        {
            foreground.Alpha = 0;
            foreground.FadeTo(1, seconds).Ease(Curve.Linear);
        }
    }

    /// <summary>Another background stands here now; only what heroines stand behind still fades away.</summary>
    public void GiveWay(float seconds)
    {
        if (seconds <= 0 || !foreground.Exists() || foreground.Object.GetAllBelow<Graphic>() is [])
        {
            Object.Destroy();
            return;
        }
        foreach (var layer in Canvases)
            layer.Object.Active = false;
        foreground.FadeTo(0, seconds).Ease(Curve.Linear).Then(Object.Destroy);
    }

    public void Leave(float seconds)
    {
        IsLeaving = true;
        if (seconds > 0)
            this.After(seconds, Object.Destroy);
        else
            Object.Destroy();
    }

    // Pictures from elsewhere, for the plain background

    /// <summary>Shows a picture as large as the design.</summary>
    public void SetTexture(Texture texture) => Show(texture, fitImage, fullImage);

    /// <summary>Shows a picture over the whole screen.</summary>
    public void SetTextureFull(Texture texture) => Show(texture, fullImage, fitImage);

    private static void Show(Texture texture, TextureImage? shown, TextureImage? hidden)
    {
        if (!shown.Exists() || !hidden.Exists())
            return;
        hidden.Object.Active = false;
        shown.Object.Active = true;
        shown.Texture = texture;
    }

    // Heroines

    /// <summary>None to save power, unless forced.</summary>
    public Material? GetLive2dMaterial(bool forceGet) => forceGet || !GameManager.Instance.SaveData.PowerSaving ? live2dMaterial : null;

    /// <summary>A copy that may be changed.</summary>
    public Material? GetTempLive2dMaterial() => GetLive2dMaterial(false)?.Copy();

    // Canvases

    public Canvas? GetCanvas(CanvasId id) => Choose(id, canvas, subCanvas, frontCanvas);
    public bool HasCanvas(CanvasId id) => GetCanvas(id).Exists();
    public Placement? GetMovable(CanvasId id) => Choose(id, canvasMovable, subCanvasMovable, frontCanvasMovable);
    public bool HasMovable(CanvasId id) => GetMovable(id) is not null;

    public void SetCanvasCamera(Camera camera)
    {
        foreach (var layer in Canvases)
            layer.Camera = camera;
    }

    public void SetMovableLocalRotation(Vector3 degrees) => Move(movable => movable.Rotation = degrees);
    public void SetMovableLocalScale(Vector3 scale) => Move(movable => movable.Scale = scale);
    public void SetMovableLocalPosition(Vector3 position) => Move(movable => movable.Position = position);

    public void ResetMovable() => Move(static movable => (movable.Rotation, movable.Scale, movable.Position) = (Vector3.Zero, Vector3.One, Vector3.Zero));

    public void SetScale(float scale) => Place.Scale = new Vector3(scale);

    private void Move(Action<Placement> change)
    {
        foreach (var movable in Movables)
            change(movable);
    }

    private static T Choose<T>(CanvasId id, T main, T sub, T front) => id switch
    {
        CanvasId.Canvas => main,
        CanvasId.SubCanvas => sub,
        CanvasId.FrontCanvas => front,
        _ => throw new ArgumentOutOfRangeException(nameof(id)),
    };

    private int Number(int place) =>
        BackgroundName.Replace("Background", "").Split('_') is var parts && place < parts.Length
            && int.TryParse(parts[place], CultureInfo.InvariantCulture, out var number) ? number : place;
}
