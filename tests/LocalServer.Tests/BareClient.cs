/*
 * Sends commands to the server and reads its answers, building the format by hand. A body is JSON,
 * encrypted, written as base64 and compressed, and a signature of the compressed bytes travels in
 * a header. The current key and session are kept between calls: they begin with the shared initial
 * key, change with a successful login, and fall back when the server ends the session. Calls on
 * one client must therefore follow one another.
 */
using System.IO.Compression;
using System.Net.Http.Headers;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;

namespace LocalServer.Tests;

/// <summary>
/// Speaks to the server with nothing but the standard library's AES, gzip and HMAC, so that it would notice if server and game
/// changed the format together.
/// </summary>
internal sealed class BareClient
{
    private static readonly HttpClient Http = new();

    private readonly string initialKey;

    public BareClient(World world) : this(world.Address, world.InitialKey) { }

    public BareClient(string address, string key) => (Address, initialKey, Key) = (address, key, key);

    /// <summary>Changes when the server is started anew.</summary>
    public string Address { get; set; }

    public string Key { get; private set; }
    public string Session { get; private set; } = "";

    public sealed record Answer(int Result, JsonNode Body)
    {
        public JsonNode Data => Body["data"]!;
    }

    public async Task<Answer> Send(string path, JsonObject? fields = null) => await Post(path, Seal(fields ?? []));

    /// <summary>
    /// Fills in the api and user parts only if the caller left them out, so that a test can send
    /// its own. The given object itself is changed.
    /// </summary>
    public byte[] Seal(JsonObject fields)
    {
        fields["api"] ??= new JsonObject { ["atime"] = "", ["platform"] = 2, ["cver"] = "1" };
        fields["user"] ??= new JsonObject();
        using var aes = Aes.Create();
        // Encryption takes the first 32 characters of the key, which make the 32 bytes of AES-256
        // if they are ASCII, while the signature uses the whole key. A shorter key throws here.
        aes.Key = Encoding.UTF8.GetBytes(Key[..32]);
        // The IV is random for each Aes object and stands before the encrypted text, where the
        // receiver finds it in the first 16 bytes.
        var text = Convert.ToBase64String([.. aes.IV, .. aes.EncryptCbc(Encoding.UTF8.GetBytes(fields.ToJsonString()), aes.IV)]);
        using var body = new MemoryStream();
        // The compressor has to be closed before the bytes are taken, as it writes its last block
        // and its checksum only then.
        using (var gzip = new GZipStream(body, CompressionLevel.Optimal))
            gzip.Write(Encoding.ASCII.GetBytes(text));
        return body.ToArray();
    }

    /// <param name="body">What is sent.</param>
    /// <param name="signed">What the signature is made of, if it is not the same.</param>
    public async Task<Answer> Post(string path, byte[] body, byte[]? signed = null)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, $"{Address}api/{path}/") { Content = new ByteArrayContent(body) };
        request.Content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
        request.Headers.Add("hash", Sign(signed ?? body, Key));
        // No session header is sent before login, as the session is empty until then.
        if (Session.Length > 0)
            request.Headers.Add("sid", Session);
        using var answer = await Http.SendAsync(request);
        var result = int.Parse(answer.Headers.GetValues("QUILLF_RESULT").Single());
        // Results from 800000 to 899999 end the session: 800001 / 100000 is 8, while 300001 gives
        // 3 and keeps it. The keys have to be reset before the lines below, because such an answer
        // is signed and encrypted with the initial key.
        if (result / 100000 == 8)
            (Key, Session) = (initialKey, "");
        var bytes = await answer.Content.ReadAsByteArrayAsync();
        // The body is compressed as part of the format, not of HTTP. A Content-Encoding header
        // would let an HTTP client unpack it on its own, and the signature would no longer fit.
        Xunit.Assert.Empty(answer.Content.Headers.ContentEncoding);
        Xunit.Assert.Equal(Sign(bytes, Key), answer.Headers.GetValues("QUILLFHASH").Single());
        return new Answer(result, JsonNode.Parse(Open(bytes))!);
    }

    private string Open(byte[] body)
    {
        using var gzip = new StreamReader(new GZipStream(new MemoryStream(body), CompressionMode.Decompress));
        var bytes = Convert.FromBase64String(gzip.ReadToEnd());
        using var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(Key[..32]);
        return Encoding.UTF8.GetString(aes.DecryptCbc(bytes.AsSpan(16), bytes.AsSpan(0, 16)));
    }

    private static string Sign(byte[] body, string key) =>
        Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(key), body));

    public async Task<(string Uid, string Pwd)> Enter()
    {
        var entry = await Send("user/entry");
        return ((string)entry.Data["uid"]!, (string)entry.Data["pwd"]!);
    }

    /// <summary>
    /// Goes back to the initial key first, so that it also works during a session. The answer is
    /// still read with that key, and only a result of 0 brings the new key and session. After a
    /// refusal the client stays logged out.
    /// </summary>
    public async Task<Answer> LogIn(string uid, string pwd)
    {
        (Key, Session) = (initialKey, "");
        var login = await Send("user/login", new JsonObject { ["user"] = new JsonObject { ["uid"] = uid, ["pwd"] = pwd } });
        if (login.Result == 0)
            (Key, Session) = ((string)login.Data["shared_key"]!, (string)login.Data["sessionid"]!);
        return login;
    }

    /// <summary>A new player, logged in.</summary>
    public async Task<(string Uid, string Pwd)> Begin()
    {
        var account = await Enter();
        await LogIn(account.Uid, account.Pwd);
        return account;
    }
}
