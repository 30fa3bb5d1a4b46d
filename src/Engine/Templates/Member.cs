/*
 * Finds out by reflection which fields and properties of a class markup may fill, and reads and
 * writes them by name. Members.Of keeps the table of a type in a static concurrent dictionary, so
 * reflection over its members isn't repeated for later lookups. CanFill picks the entries, and
 * each becomes a Member, which hides whether a field or a property lies behind it.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>A field or property that can be filled by name.</summary>
internal sealed class Member
{
    private readonly FieldInfo? field;
    private readonly PropertyInfo? property;

    public Member(MemberInfo info)
    {
        field = info as FieldInfo;
        property = info as PropertyInfo;
        Info = info;
        Name = info.Name;
        // The info must be a field or a property; CanFill lets nothing else through.
        Type = field?.FieldType ?? property!.PropertyType;
        Owner = info.DeclaringType!;
        var authored = info.GetCustomAttribute<AuthoredAttribute>();
        // Without the attribute a member counts as copied, and TemplateBuilder.Put then writes it
        // at once instead of last.
        IsCopied = authored?.Copied ?? true;
        // A marked field of type Call is required, one of type Call? is not. Lists and strings are
        // exempt, so CheckFilled doesn't report them when they are null.
        IsRequired = authored is not null && field is not null && !Type.IsValueType && Type != typeof(string)
            && !Type.IsArray && !typeof(System.Collections.IEnumerable).IsAssignableFrom(Type)
            && new NullabilityInfoContext().Create(field).WriteState == NullabilityState.NotNull;
    }

    public MemberInfo Info { get; }
    public string Name { get; }
    public Type Type { get; }
    public Type Owner { get; }
    public bool IsCopied { get; }

    /// <summary>A reference that the class relies on.</summary>
    public bool IsRequired { get; }

    public object? Get(object target) => field is not null ? field.GetValue(target) : property!.GetValue(target);

    public void Set(object target, object? value)
    {
        if (field is not null)
            field.SetValue(target, value);
        else
            property!.SetValue(target, value);
    }
}

/// <summary>The members of a class that markup can fill: marked ones of components and data assets, all public ones of plain records.</summary>
internal sealed class Members
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    private static readonly ConcurrentDictionary<Type, Members> Known = new();

    private readonly Dictionary<string, Member> exact = [];
    private readonly Dictionary<string, Member> loose = new(StringComparer.OrdinalIgnoreCase);

    private Members(Type type)
    {
        var marked = typeof(Component).IsAssignableFrom(type) || typeof(Asset).IsAssignableFrom(type);
        var all = new List<Member>();
        foreach (var level in Levels(type))
            foreach (var info in level.GetMembers(Own))
                if (CanFill(info, marked))
                    all.Add(new Member(info));
        All = [.. all];
        // Later entries overwrite earlier ones: as base classes come first, a derived class's
        // member wins over one of the same name in its base.
        foreach (var member in all)
        {
            exact[member.Name] = member;
            loose[member.Name] = member;
        }
    }

    /// <summary>Base classes first, each in the order of its source.</summary>
    public Member[] All { get; }

    public static Members Of(Type type) => Known.GetOrAdd(type, static key => new Members(key));

    /// <summary>Finds a member by its exact name, else whatever its letters' case.</summary>
    public Member? Find(string name) => exact.GetValueOrDefault(name) ?? loose.GetValueOrDefault(name);

    private static IEnumerable<Type> Levels(Type type)
    {
        // A stack gives back last what was pushed first: for C derived from B derived from A it
        // yields A, B, C.
        var levels = new Stack<Type>();
        for (var level = type; level is not null && level != typeof(object) && level != typeof(ValueType); level = level.BaseType)
            levels.Push(level);
        return levels;
    }

    private static bool CanFill(MemberInfo info, bool marked)
    {
        // Both accessors are needed, of whatever visibility, because nested paths and lists read a
        // value before they write it.
        if (info is PropertyInfo property && (property.SetMethod is null || property.GetMethod is null || property.GetIndexParameters().Length > 0))
            return false;
        if (info is not (FieldInfo or PropertyInfo))
            return false;
        // The attribute admits private members too; public ones without it count only where the
        // class is neither a component nor an asset.
        if (info.IsDefined(typeof(AuthoredAttribute)))
            return true;
        return !marked && info switch
        {
            FieldInfo field => field.IsPublic && !field.IsInitOnly,
            PropertyInfo { SetMethod.IsPublic: true } => true,
            _ => false,
        };
    }
}
