namespace Quill;

/// <summary>Pictures that a development tool takes with the camera on this object.</summary>
public sealed class EncodePngFromCamera : Component
{
    [Authored] public int width = 1280;
    [Authored] public int height = 720;
    [Authored] public bool saveColor = true;
    [Authored] public bool saveEXR = true;
    [Authored] public bool saveDepth = true;
    [Authored] public float minColor;
    [Authored] public float maxColor = 1;
    [Authored] public string folderPath = "";
    [Authored] public string baseFilename = "";
}
