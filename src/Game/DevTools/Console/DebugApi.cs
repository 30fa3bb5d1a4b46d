using System.Reflection;
using Quill.Network;

namespace BRIO;

/// <summary>A command of the game server as the console knows it: its path and what it wants to be told.</summary>
public sealed class DebugApi
{
    private static readonly RunLocal<Dictionary<string, DebugApi>> Known = new(static () =>
        typeof(CommandBase).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(CommandBase)) && !type.IsAbstract)
            .Select(static type => new DebugApi(type)).ToDictionary(static api => api.ClassName));

    private readonly Type type;
    private readonly ConstructorInfo constructor;
    private readonly ParameterInfo[] parameters;

    private DebugApi(Type type)
    {
        this.type = type;
        ClassName = type.Name;
        constructor = type.GetConstructors().MaxBy(static one => one.GetParameters().Length)!;
        parameters = constructor.GetParameters();
        Path = Create().ApiName;
    }

    public static IEnumerable<DebugApi> All => Known.Value.Values;

    public string ClassName { get; }
    public string Path { get; }

    /// <summary>The command's parameters, with their types.</summary>
    public string Usage => string.Join(' ', parameters.Select(static parameter => $"{parameter.Name}:{NameOf(parameter.ParameterType)}").Prepend(Path));

    public static DebugApi? Find(string path) => Known.Value.GetValueOrDefault(ClassNameOf(path));

    /// <summary>The class of a path: <c>DebugPresent</c> for <c>debug/present</c>.</summary>
    public static string ClassNameOf(string path)
    {
        var parts = path.Split('/', '_', '@');
        return parts.Contains("") ? throw new FormatException($"'{path}' はコマンドの名前になりません。")
            : string.Concat(parts.Where(static part => part != "index").Select(static part => char.ToUpperInvariant(part[0]) + part[1..]));
    }

    /// <summary>Makes the command with an empty request.</summary>
    public CommandBase Create() => (CommandBase)Activator.CreateInstance(type)!;

    /// <summary>Makes the command. A value that does not fit is left at its default, and said.</summary>
    public CommandBase Create(object[] values)
    {
        if (values.Length < parameters.Length)
            throw new ArgumentException($"値が足りません。 {Usage}");
        return (CommandBase)constructor.Invoke([.. parameters.Select((parameter, i) => Fit(parameter, values[i]))]);
    }

    private object? Fit(ParameterInfo parameter, object value)
    {
        var type = parameter.ParameterType;
        switch (value)
        {
            case var _ when value.GetType() == type:
                return value;
            case int number when type == typeof(long):
                return (long)number;
            case int[] numbers when type == typeof(long[]):
                return Array.ConvertAll(numbers, static number => (long)number);
            // An empty list, or a record that is made of one or two numbers
            case int[] { Length: 0 }:
                return Activator.CreateInstance(type, 0);
            case int[] { Length: <= 2 } numbers:
                return Activator.CreateInstance(type, [.. numbers]);
            case int[]:
                return null;
            default:
                Run.Log.Error($"{parameter.Name} : type is not match {type.Name}\n{Usage}");
                return null;
        }
    }

    private static string NameOf(Type type) => type.IsArray ? $"{{{NameOf(type.GetElementType()!)},…}}" : type.Name switch
    {
        nameof(Int32) => "int",
        nameof(Int64) => "long",
        nameof(String) => "text",
        var name => name,
    };
}
