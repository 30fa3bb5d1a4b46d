/*
 * Runs a component's method that markup names as text. Invoke looks the method up by reflection
 * through Find at the time of the call, reads the written argument into the type of the first
 * parameter and logs what goes wrong inside the method. TemplateBuilder.FindCall asks the same
 * Find while a template is built, so a binding is accepted under the rules that later run it.
 */
using System.Reflection;

namespace Engine;

/// <summary>A component's method, bound by markup: <c>click="OnNextMessage"</c>, <c>click="#panel.Select 2"</c>.</summary>
public sealed class Call
{
    public Component? Target { get; set; }
    public string Method { get; set; } = "";
    public string? Argument { get; set; }

    public void Invoke()
    {
        if (!Target.Exists())
            return;
        if (Find(Target.GetType(), Method) is not { } method)
        {
            Run.Log.Error($"{Target} has no method {Method} that takes this");
            return;
        }
        var parameters = method.GetParameters();
        try
        {
            var values = new object?[parameters.Length];
            // With OptionalParamBinding, Type.Missing stands for a parameter's default value; a
            // written argument replaces just the first one.
            Array.Fill(values, Type.Missing);
            if (Argument is not null && values.Length > 0)
                values[0] = ValueText.Read(parameters[0].ParameterType, Argument);
            method.Invoke(Target, BindingFlags.OptionalParamBinding, null, values, null);
        }
        catch (TargetInvocationException e)
        {
            Run.Log.Exception(e.InnerException ?? e);
        }
    }

    /// <summary>A method of that name that needs no more than one argument, which can be written as text.</summary>
    internal static MethodInfo? Find(Type type, string name)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        // DeclaredOnly and the walk upwards also find private methods of base classes, and a
        // derived class's method is met before its base's.
        for (var level = type; level is not null; level = level.BaseType)
            foreach (var method in level.GetMethods(own))
                if (method.Name == name && method.GetParameters() is var parameters && parameters.Skip(1).All(static other => other.IsOptional)
                    && (parameters.Length == 0 || parameters[0].IsOptional || ValueText.CanRead(parameters[0].ParameterType)))
                    return method;
        return null;
    }
}
