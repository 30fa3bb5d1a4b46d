namespace Engine;

/// <summary>The typeface of the whole game, M PLUS 1. It travels with the program, so that every system shows the same.</summary>
public static class FontFiles
{
    /// <summary>The file of the nearest weight.</summary>
    public static Stream Open(int weight) => Open($"Mplus1-{(weight < 600 ? "Medium" : weight < 800 ? "Bold" : "Black")}.otf");

    /// <summary>Notes, arrows, stars and the like, which it lacks.</summary>
    public static Stream OpenSigns() => Open("Signs.ttf");

    private static Stream Open(string name) => typeof(FontFiles).Assembly.GetManifestResourceStream(name)!;
}
