/*
 * Feeds handmade answers to NetworkResponse and checks which error it settles on. Seal enciphers
 * and packs a JSON text the way the client expects it, Pack does only the packing, and Judge adds
 * the headers with a matching signature and builds the response. A test spoils one layer at a time
 * by passing another key, body, status or result. The responses read and change the activity of
 * the shared NetworkManager, which each test gets by way of a fresh ServerRun.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using Engine;
using Quill.Network;
using Xunit;

namespace Game.Tests.Network;

/// <summary>Answers made by hand, and what the client thinks is wrong with them.</summary>
public sealed class ResponseTests : IDisposable
{
    private const string Good = """{"timestamp":7,"message":"だめ","res_ver":"","data":{"rank":3}}""";

    /// <summary>
    /// Initialisers run from top to bottom, so the server run exists before NetworkManager.Instance
    /// is read in the next one.
    /// </summary>
    private readonly ServerRun server = new();
    private readonly NetworkManager manager = NetworkManager.Instance;

    public void Dispose() => server.Dispose();

    /// <summary>
    /// The reverse of what the client does: a fresh 16-byte IV in front of the ciphertext, the
    /// whole as Base64, then gzip. Only the first 32 characters of the key encipher, so a longer
    /// session key works as well.
    /// </summary>
    private static byte[] Seal(string json, string key)
    {
        using var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(key[..32]);
        return Pack(Convert.ToBase64String([.. aes.IV, .. aes.EncryptCbc(Encoding.UTF8.GetBytes(json), aes.IV)]));
    }

    private static byte[] Pack(string text)
    {
        using var body = new MemoryStream();
        // The inner block closes the gzip stream before the bytes are taken, because its last
        // block and trailer are written only then. ToArray still works on the memory stream that
        // this closes.
        using (var gzip = new GZipStream(body, CompressionLevel.Optimal))
            gzip.Write(Encoding.UTF8.GetBytes(text));
        return body.ToArray();
    }

    /// <summary>
    /// Signs the packed body, not the JSON, with the current shared key unless another is given. A
    /// null status leaves the STATUS header out altogether, which is not the same as an empty one.
    /// </summary>
    private NetworkResponse Judge(CommandBase command, byte[] body, string result = "0", string? status = "HTTP/1.1 200 OK", string error = "",
        string? key = null)
    {
        var headers = new Dictionary<string, string>
        {
            ["QUILLF_RESULT"] = result,
            ["QUILLFHASH"] = Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(key ?? manager.Activity.SharedKey), body)),
        };
        if (status is not null)
            headers["STATUS"] = status;
        return new NetworkResponse(headers, body, error, command, manager);
    }

    /// <summary>In this order: what is wrong with the body wins over the version, and that over the headers.</summary>
    [Theory]
    [InlineData("0", "HTTP/1.1 200 OK", "", Good, null)]
    [InlineData("0", "HTTP/1.1 200 ", "", Good, null)]
    [InlineData("abc", "HTTP/1.1 200 OK", "", Good, ClientErrorType.InvalidResultCode)]
    [InlineData("", null, "", Good, ClientErrorType.InvalidResultCode)]
    [InlineData("0", null, "", Good, ClientErrorType.InvalidStatusCode)]
    [InlineData("0", "HTTP/1.1 502 Bad Gateway", "", Good, ClientErrorType.GCPError)]
    [InlineData("0", "HTTP/1.1 404 Not Found", "HTTP/1.1 404 Not Found", Good, ClientErrorType.WWW)]
    [InlineData("3", "HTTP/1.1 200 OK", "", Good, ClientErrorType.MemcachedError)]
    [InlineData("3", "HTTP/1.1 200 OK", "", """{"res_ver":"2","data":{}}""", ClientErrorType.DisagreementResourceVersion)]
    [InlineData("0", "HTTP/1.1 200 OK", "", """{"res_ver":"2","data":{}}""", ClientErrorType.DisagreementResourceVersion)]
    [InlineData("0", "HTTP/1.1 502 Bad Gateway", "", "nonsense", ClientErrorType.FailedParse)]
    [InlineData("0", "HTTP/1.1 200 OK", "", """{"timestamp":7}""", ClientErrorType.FailedParse)]
    [InlineData("0", "HTTP/1.1 200 OK", "", """{"timestamp":7,"data":null}""", ClientErrorType.FailedParse)]
    [InlineData("0", "HTTP/1.1 200 OK", "", """{"data":{"player":{"rank":"x"}}}""", ClientErrorType.FailedParse)]
    public void The_gravest_mistake_is_the_one_that_counts(string result, string? status, string error, string json, ClientErrorType? expected)
    {
        // The rows pair mistakes to show the order: result 3 alone is MemcachedError, but with
        // res_ver "2" in the body it becomes DisagreementResourceVersion, and a 502 with an
        // unreadable body counts as FailedParse.
        var response = Judge(new Home(), Seal(json, manager.Activity.SharedKey), result, status, error);
        Assert.Equal(expected, response.Exception?.ClientErrorType);
    }

    [Fact]
    public void A_body_has_to_be_signed_packed_and_enciphered_with_the_key_of_the_session()
    {
        var key = manager.Activity.SharedKey;
        // The body itself is intact here; only the signature was made with a different key.
        Assert.Equal(ClientErrorType.InvalidResponseHash, Judge(new Home(), Seal(Good, key), key: "another").Exception?.ClientErrorType);
        Assert.Equal(ClientErrorType.FailedDecompress, Judge(new Home(), [1, 2, 3]).Exception?.ClientErrorType);
        // The signature and the gzip layer are right in these three, so the failure comes from
        // deciphering: no Base64 at all, then three bytes where an IV alone needs 16, then a
        // foreign key.
        Assert.Equal(ClientErrorType.FailedDecrypt, Judge(new Home(), Pack("!?")).Exception?.ClientErrorType);
        Assert.Equal(ClientErrorType.FailedDecrypt, Judge(new Home(), Pack("AAAA")).Exception?.ClientErrorType);
        Assert.Equal(ClientErrorType.FailedDecrypt, Judge(new Home(), Seal(Good, new string('x', 32))).Exception?.ClientErrorType);
        // Without a connection there are no headers, and null must be accepted for them.
        Assert.Equal(ClientErrorType.WWW, new NetworkResponse(null, [], "refused", new Home(), manager).Exception?.ClientErrorType);
    }

    /// <summary>
    /// The level follows from the id divided by 100000 and cut toward zero, so -150000 gives -1.
    /// Ids nearer to zero than 100000 are critical, and the message of the server is dropped for
    /// them.
    /// </summary>
    [Theory]
    [InlineData(300201, ErrorLevel.Others, "だめ")]
    [InlineData(99999, ErrorLevel.Critical, "")]
    [InlineData(-99999, ErrorLevel.Critical, "")]
    [InlineData(100000, ErrorLevel.Warning, "だめ")]
    [InlineData(-150000, (ErrorLevel)(-1), "だめ")]
    public void An_error_of_the_server_brings_its_level_and_its_message(int id, ErrorLevel level, string message)
    {
        var error = Judge(new Home(), Seal(Good, manager.Activity.SharedKey), id.ToString()).Exception!;
        Assert.Equal((id, level, message), (error.ErrorId, error.ErrorLevel, error.Message));
    }

    [Fact]
    public void A_server_that_forgot_the_session_answers_with_the_first_key()
    {
        // The client now holds a session key that the server does not use in its answer, so the
        // body can only be read by falling back to the initial key. Afterwards key and session id
        // must both be back at their start.
        manager.Activity.Update(new string('k', 40), "session", 1);
        var error = Judge(new Home(), Seal(Good, server.World.InitialKey), "800001", key: server.World.InitialKey).Exception!;
        Assert.Equal((ErrorLevel.BreakSharedKey, "だめ"), (error.ErrorLevel, error.Message));
        Assert.Equal((server.World.InitialKey, ""), (manager.Activity.SharedKey, manager.Activity.SessionId));
    }

    /// <summary>
    /// One bad address out of three is enough to refuse the answer: it may not be empty, relative
    /// or of a scheme other than http and https.
    /// </summary>
    [Theory]
    [InlineData("http://a/", "https://b/", "http://c/", true)]
    [InlineData("", "https://b/", "http://c/", false)]
    [InlineData("http://a/", "file:///etc", "http://c/", false)]
    [InlineData("http://a/", "https://b/", "c", false)]
    public void The_gate_leads_to_web_servers_only(string api, string resources, string pages, bool isGood)
    {
        // The spaces between the closing braces are needed, since two in a row would end an
        // interpolation in this kind of string.
        var json = $$"""{"data":{"ep_api":"{{api}}","ep_res":"{{resources}}","ep_webview":"{{pages}}" } }""";
        Assert.Equal(isGood, Judge(new GateOpen(), Seal(json, manager.Activity.SharedKey)).Exception is null);
    }
}
