using System.Globalization;
using System.Numerics;

namespace BRIO;

public enum ScreenShotRotateType
{
    None,

    /// <summary>A quarter clockwise.</summary>
    Right,
    Left,
}

/// <summary>
/// A small stage beside the screen: what is placed on it is photographed in a size of its own, whatever the window's is, and
/// saved for the player. Its template is Common/ScreenShot.
/// </summary>
public class ScreenShotController : Component
{
    [Authored] private Camera camera;
    [Authored] private Canvas canvas;
    [Authored] private SceneObject objectRoot;

    private SceneObject? instantiateObject;
    private bool isBackgroundAdjust;

    public SceneObject ObjectRoot => objectRoot;

    /// <param name="size">The size of the picture, in pixels.</param>
    /// <param name="isBackgroundAdjust">Whether the present background stands behind it, which the screen does without until <see cref="Release"/>.</param>
    public void Init(Vector2 size, bool isBackgroundAdjust)
    {
        this.isBackgroundAdjust = isBackgroundAdjust;
        canvas.Reference = size;
        MoveBackground(camera);
    }

    /// <summary>Places a copy in the middle of the stage.</summary>
    public SceneObject Instantiate(SceneObject original)
    {
        instantiateObject = original.Copy(objectRoot);
        (instantiateObject.Place.Scale, instantiateObject.Place.Position) = (Vector3.One, Vector3.Zero);
        return instantiateObject;
    }

    /// <summary>A picture that belongs to the caller.</summary>
    public Texture DoScreenShot(ScreenShotRotateType rotate = ScreenShotRotateType.None)
    {
        var picture = ImageCaptureManager.CaptureTexture2D(camera, (int)canvas.Reference.X, (int)canvas.Reference.Y);
        if (rotate == ScreenShotRotateType.None)
            return picture;
        using (picture)
            return picture.Turn(clockwise: rotate == ScreenShotRotateType.Right);
    }

    public void Release()
    {
        if (instantiateObject.Exists())
            instantiateObject.Destroy();
        MoveBackground(CameraManager.Instance.BackgroundCamera);
        isBackgroundAdjust = false;
    }

    /// <summary>Takes a picture and saves it. The player can't touch anything from the picture to the answer.</summary>
    /// <param name="format">The file's name, with {0} for the time.</param>
    /// <param name="onSaveEnd">The player has read the answer.</param>
    /// <param name="onBeforeScreenShot">Comes a frame before the picture.</param>
    /// <param name="onAfterScreenShot">Gets the picture, and what goes on with saving it.</param>
    /// <param name="rotate">How the picture is turned.</param>
    public void SaveImage(
        string format, Action? onSaveEnd, Action? onBeforeScreenShot = null, Action<Texture, Action>? onAfterScreenShot = null,
        ScreenShotRotateType rotate = ScreenShotRotateType.None) =>
        ImageCaptureManager.CheckWriteFilePermission(() =>
        {
            onBeforeScreenShot?.Invoke();
            this.AfterFrames(1, () =>
            {
                var picture = DoScreenShot(rotate);
                Own(picture);
                var touches = UIManager.Instance.Block(this);
                if (onAfterScreenShot is null)
                    Save();
                else
                    onAfterScreenShot(picture, Save);

                void Save() => SaveImage(NameNow(format), picture, touches, onSaveEnd);
            });
        });

    /// <summary>Saves a picture that the caller has, and tells the player what came of it.</summary>
    public void SaveImage(string format, Texture texture, Action onSaved) =>
        ImageCaptureManager.CheckWriteFilePermission(() => SaveImage(NameNow(format), texture, UIManager.Instance.Block(this), null, onSaved));

    private static void SaveImage(string fileName, Texture texture, IDisposable touches, Action? onCompleted, Action? onSaved = null)
    {
        ImageCaptureManager.SaveImageToGallery(fileName, texture, _ =>
        {
            onSaved?.Invoke();
            Tell("画像を保存しました");
        }, Tell);

        void Tell(string message)
        {
            touches.Dispose();
            PopupManager.Instance.OpenOKSS(message, onCompleted);
        }
    }

    private static string NameNow(string format) =>
        string.Format(CultureInfo.InvariantCulture, format, Run.Clock.UtcNow.ToLocalTime().ToString("yyyyMMddHHmmss", CultureInfo.InvariantCulture));

    private void MoveBackground(Camera eye)
    {
        var background = BackgroundManager.Instance.CurrentBackground;
        if (isBackgroundAdjust && background.Exists())
            background.SetCanvasCamera(eye);
    }
}
