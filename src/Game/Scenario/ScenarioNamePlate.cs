namespace BRIO.Menu.Scenario;

/// <summary>Writes the names of those who speak, so that they can be read on the colours of all heroines.</summary>
internal static class ScenarioNamePlate
{
    /// <summary>A plate without a name is not seen.</summary>
    public static void Show(Label text, Image plate, string? name, Color font, Color color)
    {
        plate.Object.Active = !string.IsNullOrEmpty(name);
        (text.Text, text.Color, plate.Color) = (name ?? "", font, color);
        // Heroines write in a dark tone of their plate's colour, the others in white, also on pale grey.
        text.OutlineColor = font == Color.White ? Color.Lerp(color, Color.Black, 0.5f) : Color.White;
    }
}
