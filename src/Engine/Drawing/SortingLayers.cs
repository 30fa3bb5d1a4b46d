namespace Engine;

/// <summary>The named layers of the drawing order, back to front.</summary>
public static class SortingLayers
{
    public const string Default = "Default";
    public const string Front = "Front";

    /// <summary>Above everything.</summary>
    public const string Error = "Error";

    private static readonly string[] Names = [Default, "Heroine", Front, "Overlay", Error];

    /// <summary>A name that no layer has counts as the default one.</summary>
    public static int Rank(string name) => Math.Max(0, Array.IndexOf(Names, name));
}
