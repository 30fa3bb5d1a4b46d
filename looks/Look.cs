using System.Reflection;
using BRIO;
using Engine;

namespace Looks;

/// <summary>Marks a method that brings a run to a state worth seeing.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class LookAttribute(string name) : Attribute
{
    public string Name { get; } = name;

    /// <summary>Whether it shows a player who has yet to download the game's content. Others have it beside the program.</summary>
    public bool Downloads { get; init; }
}

/// <summary>All looks by name. A scene without one is simply opened, and so is a template with a canvas, by its path.</summary>
public static class Look
{
    private static readonly SortedDictionary<string, (Action<Run> Show, bool Downloads)> All = new(
        typeof(Look).Assembly.GetTypes()
            .SelectMany(static type => type.GetMethods(BindingFlags.Static | BindingFlags.Public))
            .Select(static method => (Method: method, Look: method.GetCustomAttribute<LookAttribute>()!))
            .Where(static method => method.Look is not null)
            .ToDictionary(static look => look.Look.Name, static look => (look.Method.CreateDelegate<Action<Run>>(), look.Look.Downloads)),
        StringComparer.Ordinal);

    // Markup names the game's classes.
    static Look() => Assembly.Load("Game");

    /// <summary>Where the built content lies, seen from the project's folder.</summary>
    public const string Content = "build/content";

    /// <summary>All looks, and the scenes of a content folder that have none of their own.</summary>
    public static IEnumerable<string> Names(string content) =>
        Directory.EnumerateFiles(Path.Combine(content, "scenes"), "*" + BundleShelf.Extension)
            .Select(static file => Bundle.NameOf(file)["Scenes/".Length..])
            .Concat(All.Keys).Distinct().Order(StringComparer.Ordinal);

    public static void Open(Run run, string name)
    {
        var isLook = All.TryGetValue(name, out var look);
        if (run.Options.ContentFolder is not null && !look.Downloads)
            ResourcesConfig.UseOwnContent();
        if (isLook)
            look.Show(run);
        else if (name.Contains('/'))
            OpenTemplate(run, name);
        else
            OpenScene(run, name);
    }

    /// <summary>The object that holds all others of an open scene.</summary>
    public static SceneObject Root(string scene) => Run.Scenes.Find(scene)!.Roots[0];

    private static void OpenTemplate(Run run, string path)
    {
        Exception? error = null;
        Run.Bundles.Open(path, () => Run.Assets.Find<Template>(path)?.Make(), e => error = e);
        run.Until(() => Run.Bundles.IsOpen(path) || error is not null);
        if (error is not null)
            throw new InvalidOperationException($"'{path}' is neither a look nor a template that opens: {error.Message}", error);
    }

    public static void OpenScene(Run run, string name)
    {
        Exception? error = null;
        var isOpen = false;
        Run.Scenes.Load(name, alone: true, _ => isOpen = true, e => error = e);
        run.Until(() => isOpen || error is not null);
        if (error is not null)
            throw new InvalidOperationException($"'{name}' is neither a look nor a scene that opens: {error.Message}", error);
    }
}
