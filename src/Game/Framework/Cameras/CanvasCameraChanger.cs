namespace BRIO;

/// <summary>Shows a canvas through one of the game's cameras, as soon as they are there.</summary>
[Needs(typeof(Canvas))]
public sealed class CanvasCameraChanger : Component
{
    [Authored] private CameraType cameraType;

    protected override void Created() =>
        this.Once(static () => CameraManager.IsValid, () =>
        {
            var canvas = Get<Canvas>()!;
            canvas.Space = CanvasSpace.Camera;
            canvas.Camera = CameraManager.Instance.GetCamera(cameraType);
        });
}
