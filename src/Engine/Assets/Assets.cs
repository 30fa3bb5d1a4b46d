namespace Engine;

/// <summary>What is loaded in a run, by its path below the content folder.</summary>
public sealed class Assets
{
    private readonly Dictionary<string, Asset> loaded = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, Markup> markup = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<(string Tag, string Name), Markup> styles = [];

    /// <summary>The loaded asset of this type and path. A template or data asset is built when it is first asked for.</summary>
    public T? Find<T>(string path) where T : Asset => Find(typeof(T), path) as T;

    internal Asset? Find(Type type, string path)
    {
        if (loaded.TryGetValue(path, out var asset))
            return type.IsInstanceOfType(asset) ? asset : null;
        if (!markup.TryGetValue(path, out var text))
            return null;
        var mistakes = new List<Mistake>();
        asset = Build(text, path, mistakes);
        foreach (var mistake in mistakes)
            Run.Log.Error(mistake.ToString());
        return type.IsInstanceOfType(asset) ? asset : null;
    }

    private Asset Build(Markup text, string path, List<Mistake> mistakes)
    {
        var name = path[(path.LastIndexOf('/') + 1)..];
        var builder = new TemplateBuilder(this, mistakes);
        var asset = text.Tag == "asset" ? builder.BuildData(text) : new Template { Name = name, Root = builder.Build(text) } as Asset;
        return loaded[path] = asset;
    }

    internal void Add(string path, Asset asset) => loaded[path] = asset;

    internal void Add(string path, Markup file)
    {
        if (file.Tag != "theme")
        {
            markup[path] = file;
            return;
        }
        foreach (var style in file.Children)
            styles[(style["for"] ?? "", style["name"] ?? "")] = style;
    }

    internal Markup? FindMarkup(string path) => markup.GetValueOrDefault(path);

    internal Markup? FindStyle(string tag, string name) => styles.GetValueOrDefault((tag, name));

    /// <summary>Builds everything there is, to see whether it can be built.</summary>
    internal List<Mistake> Check()
    {
        var mistakes = new List<Mistake>();
        foreach (var (path, text) in markup)
            if (!loaded.ContainsKey(path))
                Build(text, path, mistakes);
        return mistakes;
    }
}
