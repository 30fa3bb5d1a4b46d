/// <summary>Widens a camera's view on screens narrower than the design, so that it still sees as much from side to side.</summary>
public sealed class CalcCameraFieldOfView : Component
{
    /// <summary>At which the width is kept.</summary>
    private const float Distance = 60;

    [Authored] private Camera parsCamera;
    [Authored] private float defaultHeightRatio = 0.5622189f;

    protected override void Created()
    {
        var ratio = (float)Run.Screen.Height / Run.Screen.Width;
        if (ratio <= defaultHeightRatio)
            return;
        var height = 2 * Distance * MathF.Tan(parsCamera.FieldOfView * MathF.PI / 360) * (ratio / defaultHeightRatio);
        parsCamera.FieldOfView = 2 * MathF.Atan(height / 2 / Distance) * 180 / MathF.PI;
        Run.Log.Info($"FOV: {parsCamera.FieldOfView}");
    }
}
