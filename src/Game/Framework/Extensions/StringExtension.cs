namespace BRIO;

public static class StringExtension
{
    /// <summary>Reads a colour's code or name; any other text gives a colour that does not show.</summary>
    public static Color ToColor(this string self)
    {
        if (!Color.TryParse(self, out var color))
            Run.Log.Warning("Unknown color code..." + self);
        return color;
    }
}
