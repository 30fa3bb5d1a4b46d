/*
 * Maps a type to its shape, which converts values between objects and JSON tokens. Of looks in a
 * shared table, and Make builds what is missing there or refuses the type. Enumerations, lists and
 * records get the shapes of their parts through Of again, so a whole record is handled by
 * recursion. Values travel boxed, and the reader goes by reference: a shape moves its caller's
 * position and must stop on the last token of its value, because the caller's next Read steps on
 * from there.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Numerics;
using System.Text.Json;

namespace Engine;

/// <summary>One type of value in a record: how it is written and read, and what stands for an unset one.</summary>
internal abstract class JsonShape
{
    /// <summary>
    /// Shared by all threads. The entries given here need no call to Of, which could not work
    /// before this table exists.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, JsonShape> Known = new(new Dictionary<Type, JsonShape>
    {
        [typeof(string)] = new JsonText(),
        [typeof(bool)] = new JsonValue<bool>((w, v) => w.WriteBooleanValue(v), (ref r) => r.GetBoolean()),
        [typeof(int)] = new JsonValue<int>((w, v) => w.WriteNumberValue(v), (ref r) => r.GetInt32()),
        [typeof(long)] = new JsonValue<long>((w, v) => w.WriteNumberValue(v), (ref r) => r.GetInt64()),
        [typeof(uint)] = new JsonValue<uint>((w, v) => w.WriteNumberValue(v), (ref r) => r.GetUInt32()),
        [typeof(ulong)] = new JsonValue<ulong>((w, v) => w.WriteNumberValue(v), (ref r) => r.GetUInt64()),
        [typeof(short)] = new JsonValue<short>((w, v) => w.WriteNumberValue(v), (ref r) => r.GetInt16()),
        [typeof(ushort)] = new JsonValue<ushort>((w, v) => w.WriteNumberValue(v), (ref r) => r.GetUInt16()),
        [typeof(byte)] = new JsonValue<byte>((w, v) => w.WriteNumberValue(v), (ref r) => r.GetByte()),
        [typeof(sbyte)] = new JsonValue<sbyte>((w, v) => w.WriteNumberValue(v), (ref r) => r.GetSByte()),
        // JSON has no word for what is not a number.
        [typeof(float)] = new JsonValue<float>((w, v) => w.WriteNumberValue(float.IsFinite(v) ? v : 0), (ref r) => r.GetSingle()),
        [typeof(double)] = new JsonValue<double>((w, v) => w.WriteNumberValue(double.IsFinite(v) ? v : 0), (ref r) => r.GetDouble()),
        [typeof(Color)] = new JsonFloats<Color>(["r", "g", "b", "a"], c => [c.R, c.G, c.B, c.A], f => new(f[0], f[1], f[2], f[3])),
        [typeof(Vector2)] = new JsonFloats<Vector2>(["x", "y"], v => [v.X, v.Y], f => new(f[0], f[1])),
        [typeof(Vector3)] = new JsonFloats<Vector3>(["x", "y", "z"], v => [v.X, v.Y, v.Z], f => new(f[0], f[1], f[2])),
    });

    /// <summary>
    /// A type enters the table only after Make returns, so a refused type is refused again at the
    /// next call. Two threads may both build a shape, but GetOrAdd gives both the one that was
    /// kept.
    /// </summary>
    public static JsonShape Of(Type type) => Known.TryGetValue(type, out var shape) ? shape : Known.GetOrAdd(type, Make);

    private static JsonShape Make(Type type)
    {
        if (type.IsEnum)
            return new JsonEnumeration(type);
        // Arrays and lists must be picked out before the test below, which refuses other
        // enumerable types, such as dictionaries and int[,].
        if (type.IsSZArray)
            return new JsonList(type, type.GetElementType()!);
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
            return new JsonList(type, type.GetGenericArguments()[0]);
        // The usual numbers and bool never get here, so IsPrimitive catches the rest, such as
        // char. IsAbstract covers interfaces too.
        if (type.IsPrimitive || type.IsAbstract || type.IsPointer || typeof(IEnumerable).IsAssignableFrom(type)
            || typeof(Delegate).IsAssignableFrom(type) || Nullable.GetUnderlyingType(type) is not null
            || typeof(Asset).IsAssignableFrom(type) || typeof(Component).IsAssignableFrom(type) || type == typeof(SceneObject))
            throw new NotSupportedException($"{type} can't be part of a saved record");
        return new JsonRecord(type);
    }

    /// <summary>
    /// Null can come from a field or item of a reference type; the shapes for texts, lists and
    /// records then write what stands for it.
    /// </summary>
    public abstract void Write(Utf8JsonWriter writer, object? value);

    /// <param name="reader">Stands on the value's first token, afterwards on its last.</param>
    /// <param name="present">What the field holds so far: what the text leaves out of it stays.</param>
    /// <param name="isOld">The text may come from an earlier version: a field that can't be read stays as it is, instead of failing.</param>
    public abstract object Read(ref Utf8JsonReader reader, object? present, bool isOld);

    /// <summary>The value that stands for an unset one.</summary>
    public abstract object Unset();

    /// <summary>Gives everything that is unset inside the value what stands for it.</summary>
    public virtual void Complete(object value) { }
}

/// <summary>
/// Func can't take its argument by reference, and with a copy of the reader the caller's position
/// would not move.
/// </summary>
internal delegate T JsonGetter<out T>(ref Utf8JsonReader reader);

internal sealed class JsonValue<T>(Action<Utf8JsonWriter, T> write, JsonGetter<T> read) : JsonShape where T : struct
{
    public override void Write(Utf8JsonWriter writer, object? value) => write(writer, (T)value!);
    /// <summary>
    /// The getter throws on a wrong kind of token or a number out of range, such as 300 for a byte.
    /// JsonRecord catches that and either names the field or keeps its old value.
    /// </summary>
    public override object Read(ref Utf8JsonReader reader, object? present, bool isOld) => read(ref reader);
    public override object Unset() => default(T);
}

internal sealed class JsonText : JsonShape
{
    public override void Write(Utf8JsonWriter writer, object? value) => writer.WriteStringValue((string?)value ?? "");
    /// <summary>
    /// Records and lists deal with a null token themselves and don't pass it on to here.
    /// </summary>
    public override object Read(ref Utf8JsonReader reader, object? present, bool isOld) => reader.GetString()!;
    public override object Unset() => "";
}

internal sealed class JsonEnumeration(Type type) : JsonShape
{
    private readonly JsonShape number = Of(type.GetEnumUnderlyingType());

    /// <summary>
    /// Written as a number, so members may be renamed, but a changed number alters the meaning of
    /// saved texts.
    /// </summary>
    public override void Write(Utf8JsonWriter writer, object? value) =>
        number.Write(writer, Convert.ChangeType(value, type.GetEnumUnderlyingType()));

    /// <summary>
    /// A number that no member has is accepted and kept.
    /// </summary>
    public override object Read(ref Utf8JsonReader reader, object? present, bool isOld) => Enum.ToObject(type, number.Read(ref reader, null, isOld));
    public override object Unset() => Enum.ToObject(type, 0);
}

/// <summary>A small value made of named floats.</summary>
internal sealed class JsonFloats<T>(string[] names, Func<T, float[]> split, Func<float[], T> join) : JsonShape where T : struct
{
    public override void Write(Utf8JsonWriter writer, object? value)
    {
        writer.WriteStartObject();
        var parts = split((T)value!);
        // The names, the split array and the join function must agree in order, as only the index
        // connects them.
        for (var i = 0; i < names.Length; i++)
            writer.WriteNumber(names[i], float.IsFinite(parts[i]) ? parts[i] : 0);
        writer.WriteEndObject();
    }

    public override object Read(ref Utf8JsonReader reader, object? present, bool isOld)
    {
        // Starts from the present parts: (1, 2, 3) read with only y as 5 becomes (1, 5, 3). Inside
        // a list nothing is present, so it becomes (0, 5, 0).
        var parts = split(present is T value ? value : default);
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            var index = Array.IndexOf(names, reader.GetString());
            reader.Read();
            if (index >= 0)
                parts[index] = reader.GetSingle();
            else
                reader.Skip();
        }
        return join(parts);
    }

    public override object Unset() => default(T);
}

/// <summary>An array or a list.</summary>
internal sealed class JsonList(Type type, Type elementType) : JsonShape
{
    /// <summary>
    /// One empty array can serve many records, since it has no items to change.
    /// </summary>
    private readonly Array none = Array.CreateInstance(elementType, 0);
    /// <summary>
    /// Threads may race to set this, but Of gives them the same shape.
    /// </summary>
    private JsonShape? element;

    // Found late, because a record may hold a list of its own kind.
    private JsonShape Element => element ??= Of(elementType);

    public override void Write(Utf8JsonWriter writer, object? value)
    {
        writer.WriteStartArray();
        if (value is IList list)
            for (var i = 0; i < list.Count; i++)
                Element.Write(writer, list[i]);
        writer.WriteEndArray();
    }

    /// <summary>
    /// The present list is not merged: 1, 2, 3 read with 4 alone becomes just 4.
    /// </summary>
    public override object Read(ref Utf8JsonReader reader, object? present, bool isOld)
    {
        if (reader.TokenType != JsonTokenType.StartArray)
            throw new JsonException($"A list was expected instead of {reader.TokenType}");
        var read = new List<object>();
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            read.Add(reader.TokenType == JsonTokenType.Null ? Element.Unset() : Element.Read(ref reader, null, isOld));
        if (type.IsArray)
        {
            // The items are boxed, and CopyTo unboxes them into the typed array, so each must have
            // exactly the element type.
            var array = Array.CreateInstance(elementType, read.Count);
            ((ICollection)read).CopyTo(array, 0);
            return array;
        }
        var list = (IList)Unset();
        foreach (var item in read)
            list.Add(item);
        return list;
    }

    /// <summary>
    /// A list can grow, so each caller needs its own.
    /// </summary>
    public override object Unset() => type.IsArray ? none : Activator.CreateInstance(type)!;
}
