using System.Reflection;

namespace Engine;

/// <summary>The name under which records of a class are saved. It stays, whatever the class is called and wherever it moves.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class SavedAsAttribute(string name) : Attribute
{
    public string Name => name;

    public static string NameOf(Type type) =>
        type.GetCustomAttribute<SavedAsAttribute>()?.Name ?? throw new InvalidOperationException($"{type} is saved and has no name for that: [SavedAs(\"…\")]");
}
