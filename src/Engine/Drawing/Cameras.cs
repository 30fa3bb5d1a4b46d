namespace Engine;

/// <summary>Finds cameras by the names of their objects.</summary>
public static class Cameras
{
    public const string UI = "UI";

    /// <summary>The active camera of this name; where none stands yet, one that simply shows the window.</summary>
    public static Camera Named(string name)
    {
        foreach (var camera in Run.Drawing.CameraList)
            if (camera.Object.Name == name)
                return camera;
        return Run.Drawing.PlainCamera;
    }
}
