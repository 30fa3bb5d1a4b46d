using System.Buffers;
using System.Security.Cryptography;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using Engine;

namespace LocalServer;

/// <summary>A request as it came, with the key that its sender should hold.</summary>
internal sealed record SignedRequest(string Session, string Hash, string Key, byte[] Body)
{
    public bool IsGenuine =>
        CryptographicOperations.FixedTimeEquals(Encoding.ASCII.GetBytes(Envelope.Sign(Body, Key)), Encoding.ASCII.GetBytes(Hash));

    public byte[] Open() => Envelope.Open(Body, Key);
}

/// <summary>The answer to a command: 0 or the id of an error, and a record in JSON.</summary>
internal sealed record Reply(int Result, byte[] Json);

internal static class Wire
{
    private static readonly JsonWriterOptions Plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static Reply Refuse(long time, Refusal refusal) => new(refusal.Id, Write(time, refusal.Message, "", null));

    /// <summary>An answer in JSON: what stands around the data is the same for all commands.</summary>
    public static byte[] Write(long time, string message, string resourceVersion, CommandBase.ResponseDataBase? data)
    {
        var record = Json.WriteBytes(data ?? new CommandBase.ResponseDataBase());
        var buffer = new ArrayBufferWriter<byte>(record.Length + 1024);
        using var json = new Utf8JsonWriter(buffer, Plain);
        json.WriteStartObject();
        json.WriteNumber("timestamp", time);
        json.WriteString("message", message);
        json.WriteString("res_ver", resourceVersion);
        json.WritePropertyName("data");
        json.WriteRawValue(record, skipInputValidation: true);
        json.WriteEndObject();
        json.Flush();
        return buffer.WrittenSpan.ToArray();
    }
}
