using System.Buffers.Binary;
using System.Security.Cryptography;

namespace LocalServer;

/// <summary>
/// The last answers to each player, for clients that waited in vain and send the same request again. An answer may hold a new
/// password, so it is enciphered with the request, which only its sender has.
/// </summary>
internal sealed class StoredAnswers(Database database)
{
    /// <summary>A client has one request on its way at a time, but those who have no account yet are many.</summary>
    private const int Kept = 20, KeptOfStrangers = 500;

    private static readonly byte[] Start = new byte[16];

    public Reply? Find(SignedRequest request)
    {
        if (database.Value<byte[]>("SELECT answer FROM answers WHERE hash = $1", request.Hash) is not { } answer)
            return null;
        using var aes = Cipher(request.Body);
        var reply = aes.DecryptCbc(answer, Start);
        return new Reply(BinaryPrimitives.ReadInt32LittleEndian(reply), reply[sizeof(int)..]);
    }

    /// <param name="account">0 for who has none.</param>
    /// <param name="request">The request.</param>
    /// <param name="reply">The reply, which stays the same however often the request comes.</param>
    public void Keep(long account, SignedRequest request, Reply reply)
    {
        byte[] answer = [0, 0, 0, 0, .. reply.Json];
        BinaryPrimitives.WriteInt32LittleEndian(answer, reply.Result);
        using var aes = Cipher(request.Body);
        database.Do("INSERT INTO answers (account, hash, answer) VALUES ($1, $2, $3)", account, request.Hash, aes.EncryptCbc(answer, Start));
        database.Do("""
            DELETE FROM answers WHERE account = $1
            AND number <= (SELECT number FROM answers WHERE account = $1 ORDER BY number DESC LIMIT 1 OFFSET $2)
            """, account, account == 0 ? KeptOfStrangers : Kept);
    }

    /// <summary>No key serves twice, for no two requests are the same.</summary>
    private static Aes Cipher(byte[] request)
    {
        var aes = Aes.Create();
        aes.Key = SHA256.HashData(request);
        return aes;
    }
}
