namespace Engine;

/// <summary>
/// Settings of this installation that differ from the packed data assets. They stand in <c>settings.xml</c> in the data
/// folder: <c>&lt;asset of="Config/Services" attribute="value"/&gt;</c>, written like the asset itself.
/// </summary>
internal sealed class Settings
{
    private IReadOnlyList<Markup>? all;

    public Markup? For(string path)
    {
        all ??= Read();
        return all.FirstOrDefault(own => path.Equals(own["of"], StringComparison.OrdinalIgnoreCase));
    }

    private static IReadOnlyList<Markup> Read()
    {
        if (Run.Current.Options.DataFolder is not { } folder)
            return [];
        var file = Path.Combine(folder, "settings.xml");
        try
        {
            return File.Exists(file) ? Markup.Read(File.ReadAllText(file), file).Children : [];
        }
        catch (Exception e) when (e is MarkupException or IOException or UnauthorizedAccessException)
        {
            Run.Log.Error($"The settings can't be read: {e.Message}");
            return [];
        }
    }
}
