namespace Quill;

/// <summary>The class of the device, by its power.</summary>
public enum Spec { Low, Medium, High }

/// <summary>The class that a family of graphics devices earns from some model number on.</summary>
public struct GpuData(Spec spec, string gpuName, int modelNumber)
{
    public Spec spec = spec;

    /// <summary>A regular expression for the beginning of the device's name.</summary>
    public string gpuName = gpuName;

    public int modelNumber = modelNumber;
}
