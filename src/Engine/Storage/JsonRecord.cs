/*
 * Turns an object into a JSON object and back by reflection over its stored fields, which the
 * constructor gathers once. Write and Read hand field values to the shape of the field's type, so
 * nested records recurse through JsonShape. Reading fills the record passed in, or a new one from
 * Unset, whose nulls Complete has replaced. The field list stays as built and the search position
 * is a local of Read, so calls share no changing state here.
 */
using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Engine;

/// <summary>A class or struct, field by field.</summary>
internal sealed class JsonRecord : JsonShape
{
    /// <summary>
    /// FieldsOf visits the levels itself, so DeclaredOnly keeps an inherited public field from
    /// turning up twice.
    /// </summary>
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private readonly Type type;
    private readonly bool hasConstructor;
    private readonly Field[] fields;

    private sealed record Field(FieldInfo Info, JsonShape Shape)
    {
        public readonly JsonEncodedText Name = JsonEncodedText.Encode(Info.Name, JavaScriptEncoder.UnsafeRelaxedJsonEscaping);
        public readonly byte[] Key = Encoding.UTF8.GetBytes(Info.Name);
        public readonly bool CanBeUnset = !Info.FieldType.IsValueType;
    }

    public JsonRecord(Type type)
    {
        this.type = type;
        hasConstructor = type.IsValueType || type.GetConstructor(Own, []) is not null;
        // Must run before the next line: asking for the shape of a field's type builds that shape
        // at once, so a type that holds itself would recurse without end.
        RefuseEndless(type, []);
        fields = [.. FieldsOf(type).Select(static info => new Field(info, Of(info.FieldType)))];
    }

    private static IEnumerable<FieldInfo> FieldsOf(Type type)
    {
        var levels = new Stack<Type>();
        for (var level = type; level is not null && level != typeof(object) && level != typeof(ValueType); level = level.BaseType)
            levels.Push(level);
        // Reflection promises no order, so the metadata token fixes it within a level. The stack
        // puts the base class first.
        return levels.SelectMany(static level => level.GetFields(Own).OrderBy(static field => field.MetadataToken)).Where(IsStored);
    }

    private static bool IsStored(FieldInfo field) =>
        (field.IsPublic && !field.IsInitOnly && !field.IsDefined(typeof(NonSerializedAttribute)))
        || field.IsDefined(typeof(StoredAttribute))
        || (field.Name[0] == '<' && PropertyOf(field)?.IsDefined(typeof(StoredAttribute)) == true);

    /// <summary>The property that a field named like &lt;Name&gt;… stands behind.</summary>
    private static PropertyInfo? PropertyOf(FieldInfo field) =>
        field.DeclaringType!.GetProperty(field.Name[1..field.Name.IndexOf('>')], Own);

    /// <summary>A record that holds one of its own kind would never be complete.</summary>
    private static void RefuseEndless(Type type, Type[] around)
    {
        if (around.Contains(type))
            throw new NotSupportedException($"{type} holds a {type} and so on without end; a list of them can be saved");
        // With A holding B and B holding A, the path grows to A, B and the second A is refused.
        // Lists end the search because JsonList asks for its element's shape only when used.
        foreach (var field in FieldsOf(type))
            if (field.FieldType.IsClass && !typeof(IEnumerable).IsAssignableFrom(field.FieldType))
                RefuseEndless(field.FieldType, [.. around, type]);
    }

    public override void Write(Utf8JsonWriter writer, object? value)
    {
        value ??= Unset();
        writer.WriteStartObject();
        foreach (var field in fields)
        {
            writer.WritePropertyName(field.Name);
            // The shape follows the field's declared type, so what a subclass adds is not written.
            field.Shape.Write(writer, field.Info.GetValue(value));
        }
        writer.WriteEndObject();
    }

    public override object Read(ref Utf8JsonReader reader, object? present, bool isOld)
    {
        if (reader.TokenType != JsonTokenType.StartObject)
            throw new JsonException($"A {type.Name} was expected instead of {reader.TokenType}");
        // A struct arrives as a boxed copy. It is filled in its box, and the caller must store the
        // returned object back into the field.
        var record = present ?? Unset();
        var next = 0;
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            var field = Find(ref reader, ref next);
            reader.Read();
            // An unknown name is skipped with its whole value, and a null leaves the field as it
            // is.
            if (field is null)
                reader.Skip();
            else if (reader.TokenType != JsonTokenType.Null)
                Read(ref reader, field, record, isOld);
        }
        return record;
    }

    private void Read(ref Utf8JsonReader reader, Field field, object record, bool isOld)
    {
        // The reader is a struct, so this copy is a bookmark. If an old text holds "abc" for an
        // int, the reader goes back, skips the value and the field stays. Malformed JSON fails
        // again in Skip, so it is still reported.
        var start = reader;
        try
        {
            field.Info.SetValue(record, field.Shape.Read(ref reader, field.Info.GetValue(record), isOld));
        }
        catch (Exception e) when (isOld && e is (FormatException or InvalidOperationException or JsonException))
        {
            reader = start;
            reader.Skip();
        }
        catch (Exception e) when (e is FormatException or InvalidOperationException)
        {
            throw new JsonException($"{type.Name}.{field.Info.Name} can't be read: {e.Message}", e);
        }
    }

    /// <summary>Texts mostly hold the fields in their order, so the search begins behind the last one found.</summary>
    private Field? Find(ref Utf8JsonReader reader, ref int next)
    {
        // For fields a, b, c and a text with b, c, a, the search passes a once and then hits at
        // first try, wrapping round before the last. A miss tries each field once and ends at the
        // place where it began.
        for (var i = 0; i < fields.Length; i++)
        {
            if (next == fields.Length)
                next = 0;
            if (reader.ValueTextEquals(fields[next].Key))
                return fields[next++];
            next++;
        }
        return null;
    }

    public override object Unset()
    {
        // Without a parameterless constructor no constructor runs, so fields start as zero or null
        // before Complete.
        var record = hasConstructor ? Activator.CreateInstance(type, nonPublic: true)! : RuntimeHelpers.GetUninitializedObject(type);
        Complete(record);
        return record;
    }

    public override void Complete(object record)
    {
        foreach (var field in fields)
        {
            if (!field.CanBeUnset)
                continue;
            if (field.Info.GetValue(record) is { } value)
                field.Shape.Complete(value);
            else
                field.Info.SetValue(record, field.Shape.Unset());
        }
    }
}
