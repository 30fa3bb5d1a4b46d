using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Finds classes by the names that markup uses: the engine's own by their simple name, all others by the full one.</summary>
internal static class TypeNames
{
    private static readonly ConcurrentDictionary<string, Type?> Known = new(StringComparer.OrdinalIgnoreCase);
    private static readonly ConcurrentDictionary<string, Type?> KnownFull = new();

    /// <summary>The engine's component for an element, if the element is named like one.</summary>
    public static Type? Widget(string tag) => Known.GetOrAdd(tag, static name =>
        Array.Find(typeof(TypeNames).Assembly.GetExportedTypes(), type =>
            typeof(Component).IsAssignableFrom(type) && !type.IsAbstract && type.Name.Equals(name, StringComparison.OrdinalIgnoreCase)));

    public static Type? Find(string name)
    {
        if (name.Length == 0)
            return null;
        return (name.Contains('.') ? null : Widget(name)) ?? KnownFull.GetOrAdd(name, Search);
    }

    private static Type? Search(string name)
    {
        var engine = typeof(TypeNames).Assembly;
        foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
            if ((assembly == engine || Uses(assembly, engine)) && assembly.GetType(name.Replace("..", "+")) is { } type)
                return type;
        return engine.GetType($"{nameof(Engine)}.{name}");
    }

    private static bool Uses(Assembly assembly, Assembly engine) =>
        !assembly.IsDynamic && assembly.GetReferencedAssemblies().Any(reference => reference.Name == engine.GetName().Name);
}
