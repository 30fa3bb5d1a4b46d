namespace Engine;

/// <summary>The named layers by which cameras choose what they see.</summary>
public static class Layers
{
    private static readonly string[] Names = ["Default", "UI", "Overlay", "Invisible", "Local", "Heroine", "Background", "Blur"];

    public const int Default = 0;
    public const int UI = 1;
    public const int Overlay = 2;
    public const int Invisible = 3;

    /// <summary>The number of a named layer, -1 for a name that none has.</summary>
    public static int Of(string name) => Array.IndexOf(Names, name);

    public static string Name(int layer) => Names[layer];
}
