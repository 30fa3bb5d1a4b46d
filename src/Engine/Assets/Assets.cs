namespace Engine;

/// <summary>The assets that are loaded in a run, by their paths below the content folder.</summary>
public sealed class Assets
{
    private readonly Dictionary<string, Asset> loaded = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, Asset> drawings = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, Markup> markup = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<(string Tag, string Name), Markup> styles = [];
    private readonly Dictionary<string, Markup> values = [];
    private readonly Settings settings = new();

    /// <summary>The loaded asset of this type and path. A template or data asset is built when it is first asked for.</summary>
    public T? Find<T>(string path) where T : Asset => Find(typeof(T), path) as T;

    /// <summary>An asset that comes with the program and is there within this call, before anything is downloaded.</summary>
    public T? BuiltIn<T>(string path) where T : Asset
    {
        if (Find<T>(path) is { } found)
            return found;
        return Run.Bundles.OpenNow(path) ? Find<T>(path) : null;
    }

    internal Asset? Find(Type type, string path)
    {
        Asked?.Invoke(path);
        // A picture or a character may be named like the template that shows it.
        if (drawings.TryGetValue(path, out var drawing) && As(type, drawing) is { } shown)
            return shown;
        if (loaded.TryGetValue(path, out var asset))
            return As(type, asset);
        if (!markup.TryGetValue(path, out var text))
            return null;
        var mistakes = new List<Mistake>();
        asset = Build(text, path, mistakes);
        asset.Name = Asset.NameOf(path);
        foreach (var mistake in mistakes)
            Run.Log.Error(mistake.ToString());
        return As(type, asset);
    }

    /// <summary>A picture serves as a sprite and as the texture that it is cut from.</summary>
    private static Asset? As(Type type, Asset asset) =>
        type.IsInstanceOfType(asset) ? asset : type == typeof(Texture) && asset is Sprite sprite ? sprite.Texture : null;

    internal Asset Build(Markup text, string path, List<Mistake> mistakes)
    {
        var name = Asset.NameOf(path);
        return loaded[path] = text.Tag switch
        {
            "asset" => new TemplateBuilder(this, mistakes).BuildData(text, settings.For(path)),
            "animation" or "clip" => new AnimationBuilder(this, mistakes).Build(text, name),
            "timeline" => new TimelineBuilder(this, mistakes).Build(text, name),
            "motions" => SkeletonMotions.Read(text, name, mistakes),
            "material" => Material.Read(text, name, this, mistakes),
            _ => BuildTemplate(text, path, mistakes),
        };
    }

    private Asset BuildTemplate(Markup text, string path, List<Mistake> mistakes)
    {
        var root = new TemplateBuilder(this, mistakes).Build(text, root => loaded[path] = new Template { Name = Asset.NameOf(path), Root = root });
        foreach (var animator in root.GetAllBelow<Animator>(inactiveToo: true))
            animator.Check(mistakes);
        return loaded[path];
    }

    internal void Add(Bundle bundle)
    {
        foreach (var (path, asset) in bundle.Assets)
            Add(path, asset);
        foreach (var (path, file) in bundle.Files)
            Add(path, file);
    }

    internal void Add(string path, Asset asset)
    {
        if (asset is Sprite or CharacterModel or Skeleton)
            drawings[path] = asset;
        else
            loaded[path] = asset;
    }

    internal void Add(string path, Markup file)
    {
        if (file.Tag != "theme")
        {
            markup[KeyOf(path, file)] = file;
            return;
        }
        foreach (var entry in file.Children)
            if (IsNamedValue(entry))
                values[entry["name"]!] = entry;
            else
                styles[(entry["for"] ?? "", entry["name"] ?? "")] = entry;
    }

    /// <summary>Whether this entry of a theme names a colour or a size, such as <c>&lt;color name="teal" value="#13A0A1"/></c>, and is no style.</summary>
    internal static bool IsNamedValue(Markup entry) => entry["name"] is not null && entry["value"] is not null;

    /// <summary>Scenes are found by their name alone.</summary>
    internal static string KeyOf(string path, Markup file) => file.Tag == "scene" ? Scenes.PathOf(Asset.NameOf(path)) : path;

    internal void Remove(Bundle bundle, bool forGood)
    {
        foreach (var path in bundle.Paths)
        {
            markup.Remove(path);
            if (drawings.Remove(path, out var drawing))
                drawing.IsGone = forGood;
            if (loaded.Remove(path, out var asset))
                asset.IsGone = forGood;
        }
        foreach (var (_, file) in bundle.Files)
            if (file.Tag == "theme")
            {
                Forget(styles, file);
                Forget(values, file);
            }

        static void Forget<T>(Dictionary<T, Markup> entries, Markup theme) where T : notnull
        {
            foreach (var (key, entry) in entries)
                if (theme.Children.Contains(entry))
                    entries.Remove(key);
        }
    }

    internal Markup? FindMarkup(string path)
    {
        Asked?.Invoke(path);
        return markup.GetValueOrDefault(path);
    }

    internal Markup? FindStyle(string tag, string name)
    {
        if (!styles.TryGetValue((tag, name), out var style))
            return null;
        Asked?.Invoke(style.File);
        return style;
    }

    /// <summary>The value of a name of the theme, as it would be written in its place.</summary>
    internal string? FindValue(string name)
    {
        if (!values.TryGetValue(name, out var entry))
            return null;
        Asked?.Invoke(entry.File);
        return entry["value"];
    }

    /// <summary>Told of every path that something refers to: how the builder of the content learns who needs whom.</summary>
    internal Action<string>? Asked { get; set; }
}
