using System.Collections;

namespace Engine;

/// <summary>Arrays and lists as markup fills them.</summary>
internal static class Lists
{
    /// <summary>The type of the elements of an array or list; null for any other type.</summary>
    public static Type? ElementOf(Type type) =>
        type.IsArray ? type.GetElementType()
        : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0]
        : null;

    public static object Make(Type type, Type of, IReadOnlyList<object?> values)
    {
        var array = Array.CreateInstance(of, values.Count);
        for (var i = 0; i < values.Count; i++)
            array.SetValue(values[i], i);
        return type.IsArray ? array : Activator.CreateInstance(type, array)!;
    }

    public static void Append(object owner, Member member, Type of, object? value)
    {
        var values = ((IEnumerable?)member.Get(owner))?.Cast<object?>().ToList() ?? [];
        values.Add(value);
        member.Set(owner, Make(member.Type, of, values));
    }

    public static void Put(object owner, Member member, int index, object? value) => ((IList)member.Get(owner)!)[index] = value;
}
