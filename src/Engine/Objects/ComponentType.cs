using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Another component that stands on the same object; it is added where it is missing.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class NeedsAttribute(Type type) : Attribute
{
    public Type Type { get; } = type;
}

/// <summary>The hooks and needs of a component class, found out once.</summary>
internal sealed class ComponentType
{
    private static readonly ConcurrentDictionary<Type, ComponentType> Known = new();

    private ComponentType(Type type)
    {
        Needs = type.GetCustomAttributes<NeedsAttribute>(inherit: true).Select(static needs => needs.Type).ToArray();
        Starts = Overrides("Started");
        Updates = Overrides("Updated");
        UpdatesLate = Overrides("LateUpdated");
        StepsFixed = Overrides("FixedStep");

        bool Overrides(string hook) =>
            type.GetMethod(hook, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, [])!.DeclaringType != typeof(Component);
    }

    public Type[] Needs { get; }
    public bool Starts { get; }
    public bool Updates { get; }
    public bool UpdatesLate { get; }
    public bool StepsFixed { get; }

    public static ComponentType Of(Component component) => Known.GetOrAdd(component.GetType(), static type => new ComponentType(type));
}
