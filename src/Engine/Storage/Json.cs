using System.Buffers;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Engine;

/// <summary>Marks a private field, or the value behind a property, as part of its record.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class StoredAttribute : Attribute;

/// <summary>
/// Records as JSON by their fields: the public ones and those marked <see cref="StoredAttribute"/>, under their exact
/// names, the base class first. Saved records and messages to the server use it alike.
/// </summary>
/// <remarks>
/// Everything is written. What is unset becomes an empty text, an empty list or what the record's constructor makes at
/// that moment; what a text leaves out keeps the value that the constructor gave it. So nothing is null after reading.
/// </remarks>
public static class Json
{
    private static readonly JsonWriterOptions Compact = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        MaxDepth = 64,
        SkipValidation = true,
    };

    public static string Write(object record) => Encoding.UTF8.GetString(Encode(record).WrittenSpan);

    public static byte[] WriteBytes(object record) => Encode(record).WrittenSpan.ToArray();

    public static T Read<T>(string text) => (T)Read(typeof(T), Encoding.UTF8.GetBytes(text));

    public static T Read<T>(ReadOnlySpan<byte> text) => (T)Read(typeof(T), text);

    public static object Read(Type type, ReadOnlySpan<byte> text) => Read(JsonShape.Of(type), text, null);

    /// <summary>Reads what an earlier version may have saved: a field whose kind has changed begins anew, and all others are kept.</summary>
    public static T ReadSaved<T>(ReadOnlySpan<byte> text) => (T)Read(JsonShape.Of(typeof(T)), text, null, isOld: true);

    /// <summary>Overwrites those fields of the record that the text holds.</summary>
    public static void ReadInto(object record, string text)
    {
        var shape = JsonShape.Of(record.GetType());
        shape.Complete(record);
        Read(shape, Encoding.UTF8.GetBytes(text), record);
    }

    private static ArrayBufferWriter<byte> Encode(object record)
    {
        var buffer = new ArrayBufferWriter<byte>(1024);
        using var writer = new Utf8JsonWriter(buffer, Compact);
        JsonShape.Of(record.GetType()).Write(writer, record);
        writer.Flush();
        return buffer;
    }

    private static object Read(JsonShape shape, ReadOnlySpan<byte> text, object? present, bool isOld = false)
    {
        // Deciphered texts come with the zeros that filled up their last block.
        var reader = new Utf8JsonReader(text.TrimEnd((byte)0));
        reader.Read();
        var value = shape.Read(ref reader, present, isOld);
        if (reader.Read())
            throw new JsonException("There is more after the end of the record");
        return value;
    }
}
