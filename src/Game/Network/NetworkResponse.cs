using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Quill.Network;

/// <summary>
/// Judges what came back. The body is read whatever the headers say, for an error's message stands in it; so what is wrong
/// with the body counts before what is wrong with the headers.
/// </summary>
public sealed partial class NetworkResponse
{
    private const string ResultKey = "QUILLF_RESULT";
    private const string StatusCodeKey = "STATUS";
    private const string HashKey = "QUILLFHASH";
    private const int BadGateway = 502;
    private const int NoMemcached = 3;

    /// <param name="headers">None if there was no answer at all.</param>
    /// <param name="body">As it came.</param>
    /// <param name="error">The error on the way, if there was one.</param>
    /// <param name="command">Gets the answer as its record.</param>
    /// <param name="manager">Knows the session that the answer belongs to.</param>
    public NetworkResponse(IReadOnlyDictionary<string, string>? headers, byte[] body, string error, CommandBase command, NetworkManager manager)
    {
        if (headers is null)
        {
            Exception = new NetworkException(ClientErrorType.WWW);
            return;
        }
        Exception = CheckHeader(headers, error);
        // The server has forgotten the session, so it answers with the key that everyone starts with.
        if (Exception?.ErrorLevel == ErrorLevel.BreakSharedKey)
            manager.RefreshActivity();
        try
        {
            Read(Open(headers, body, manager.Activity.SharedKey), command);
        }
        catch (NetworkException e)
        {
            Exception = e;
        }
        if (Exception is { ClientErrorType: ClientErrorType.None } refusal)
            refusal.SetMessage(command.ResponseBase!.Message);
    }

    /// <summary>None if all is well.</summary>
    public NetworkException? Exception { get; private set; }

    private static NetworkException? CheckHeader(IReadOnlyDictionary<string, string> headers, string error)
    {
        if (!int.TryParse(headers.GetValueOrDefault(ResultKey), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var result))
            return new NetworkException(ClientErrorType.InvalidResultCode);
        if (!headers.TryGetValue(StatusCodeKey, out var status))
            return new NetworkException(ClientErrorType.InvalidStatusCode);
        if (int.TryParse(StatusLine.Match(status).Groups[1].Value, out var code) && code == BadGateway)
            return new NetworkException(ClientErrorType.GCPError);
        switch (result)
        {
            case 0 when error.Length == 0:
                return null;
            case 0:
                NetworkLog.Error(error);
                return new NetworkException(ClientErrorType.WWW);
            case NoMemcached:
                return new NetworkException(ClientErrorType.MemcachedError);
            default:
                return new NetworkException(result);
        }
    }

    [GeneratedRegex(@"^HTTP/[0-9]\.[0-9]\s([0-9]+)\s.*$")]
    private static partial Regex StatusLine { get; }

    private static byte[] Open(IReadOnlyDictionary<string, string> headers, byte[] body, string sharedKey)
    {
        var (sent, own) = (headers.GetValueOrDefault(HashKey), Envelope.Sign(body, sharedKey));
        if (sent != own)
        {
            QuillDebug.LogError($"Conflicted Hash: [Server] != [Client]\n{sent} != {own}");
            throw new NetworkException(ClientErrorType.InvalidResponseHash);
        }
        try
        {
            return Envelope.Open(body, sharedKey);
        }
        catch (Exception e)
        {
            QuillDebug.LogError(e.Message);
            throw new NetworkException(e is CryptographicException or ArgumentException ? ClientErrorType.FailedDecrypt : ClientErrorType.FailedDecompress);
        }
    }

    private void Read(byte[] json, CommandBase command)
    {
        try
        {
            command.SetResponseBody(new JsonAnswer(json));
        }
        catch (Exception e)
        {
            QuillDebug.LogError(e.Message);
            throw new NetworkException(ClientErrorType.FailedParse);
        }
        // An error needs no more than its message.
        if (Exception is null && !(HasData(json) && IsUsable(command)))
            throw new NetworkException(ClientErrorType.FailedParse);
        if (command.ResponseBase!.ResVer is { Length: > 0 } version && version != NetworkManager.ResourceVersion)
            Exception = new NetworkException(ClientErrorType.DisagreementResourceVersion);
    }

    /// <summary>Records are never null once they are read, so this has to be looked up in the text.</summary>
    private static bool HasData(ReadOnlySpan<byte> json)
    {
        var reader = new Utf8JsonReader(json);
        reader.Read();
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            var isData = reader.ValueTextEquals("data");
            reader.Read();
            if (isData)
                return reader.TokenType == JsonTokenType.StartObject;
            reader.Skip();
        }
        return false;
    }

    /// <summary>Every later command would be lost on the way to a gate that leads nowhere.</summary>
    private static bool IsUsable(CommandBase command) =>
        command is not GateOpen { ResponseData: var gate } || new[] { gate.EpApi, gate.EpRes, gate.EpWebview }.All(static address =>
            Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps));

    private sealed class JsonAnswer(byte[] json) : IDecodedData
    {
        public T Get<T>() where T : new() => Json.Read<T>(json);
    }
}
