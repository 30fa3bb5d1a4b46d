/*
 * Builds requests through NetworkRequest and undoes each layer by hand: the signature over the
 * body, then gzip, Base64 and AES-CBC, down to the JSON. The NetworkActivity supplies key and
 * session, the Sender supplies who is asking. A key that is too short must end in a stored
 * exception, not in a body.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using Engine;
using Quill.Network;
using Xunit;

namespace Game.Tests.Network;

/// <summary>Takes requests apart with nothing but the standard library.</summary>
public class RequestTests
{
    /// <summary>
    /// Its first 32 characters are the AES key, while the whole string signs.
    /// </summary>
    private const string Key = "0123456789abcdef0123456789ABCDEF and this only signs";

    private static readonly Sender Sender = new() { ClientVersion = "1.2.3", Uuid = "device", UserId = "me", Password = "secret" };

    [Theory]
    [InlineData("あ", "")]
    [InlineData("x", "session")]
    [InlineData("seventeen letters", "session")]
    public void Anyone_who_knows_the_key_can_read_a_request(string password, string session)
    {
        using var run = new Run();
        NetworkManager.BaseApiUrl = "Http://Example/Api/";
        var activity = new NetworkActivity(Key);
        activity.Update("", session, 5);
        var request = new NetworkRequest(new UserTransferConfirm("CODE", password), Sender, activity);

        Assert.Null(request.Exception);
        Assert.Equal("http://example/api/user/transfer_confirm/", request.Url);
        Assert.Equal(Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(Key), request.Body)), request.Headers["hash"]);
        Assert.Equal(("application/json", "gzip"), (request.Headers["Content-Type"], request.Headers["Accept-Encoding"]));
        // An empty session may leave the header out or send it empty; both pass here.
        Assert.Equal(session, request.Headers.GetValueOrDefault("sid", ""));

        using var text = new StreamReader(new GZipStream(new MemoryStream(request.Body), CompressionMode.Decompress));
        var enciphered = Convert.FromBase64String(text.ReadToEnd());
        using var aes = Aes.Create();
        aes.Key = Encoding.ASCII.GetBytes(Key[..32]);
        var json = Encoding.UTF8.GetString(aes.DecryptCbc(enciphered[16..], enciphered[..16], PaddingMode.PKCS7));
        Assert.Matches($$"""^{"api":{"atime":"[^"]+","platform":2,"cver":"1\.2\.3"},"user":{},"transfer_code":"CODE","transfer_pwd":"{{password}}"}$""", json);
        // The right side counts UTF-8 bytes: あ is one char but three bytes, hence two more for
        // each such letter. PKCS7 fills up to the next multiple of 16 and the IV adds 16, so 100
        // bytes of JSON become 96 + 32 = 128.
        Assert.Equal((json.Length + password.Length * 2 * (password[0] > 127 ? 1 : 0)) / 16 * 16 + 32, enciphered.Length);

        Assert.NotEqual(request.Body, new NetworkRequest(new UserTransferConfirm("CODE", password), Sender, activity).Body);
    }

    [Fact]
    public void Nothing_is_sent_with_a_key_that_is_too_short()
    {
        using var run = new Run();
        // One character short of the 32 that the cipher takes.
        var request = new NetworkRequest(new Home(), Sender, new NetworkActivity(Key[..31]));
        Assert.Equal(ClientErrorType.CreateHash, request.Exception?.ClientErrorType);
        Assert.Empty(request.Body);
    }
}
