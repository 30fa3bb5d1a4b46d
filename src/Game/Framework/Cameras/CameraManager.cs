namespace BRIO;

public enum CameraType { UI, Background, Overlay, Blur }

/// <summary>
/// The four cameras that draw the window, back to front: the background, the screens, and what stands over them. The one for
/// blurred covers moves between the others.
/// </summary>
public sealed class CameraManager : SingletonComponent<CameraManager>
{
    [Authored] public Camera UICamera { get; private set; }
    [Authored] public Camera BackgroundCamera { get; private set; }
    [Authored] public Camera OverlayCamera { get; private set; }
    [Authored] public Camera BlurCamera { get; private set; }

    protected override void Created()
    {
        base.Created();
        Run.Scenes.Keep(Object);
    }

    public Camera? GetCamera(CameraType cameraType) => cameraType switch
    {
        CameraType.UI => UICamera,
        CameraType.Background => BackgroundCamera,
        CameraType.Overlay => OverlayCamera,
        CameraType.Blur => BlurCamera,
        _ => null,
    };
}
