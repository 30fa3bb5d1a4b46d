using System.Buffers.Binary;
using System.Security.Cryptography;

namespace LocalServer;

/// <summary>
/// The last answers, for clients that waited in vain and send the same request again. An answer may hold a new password, so
/// it is enciphered with the request, which only its sender has.
/// </summary>
internal sealed class StoredAnswers(Database database)
{
    private const int Kept = 500;

    private static readonly byte[] Start = new byte[16];

    public Reply? Find(SignedRequest request)
    {
        if (database.Value<byte[]>("SELECT answer FROM answers WHERE hash = $1", request.Hash) is not { } answer)
            return null;
        using var aes = Cipher(request.Body);
        var reply = aes.DecryptCbc(answer, Start);
        return new Reply(BinaryPrimitives.ReadInt32LittleEndian(reply), reply[sizeof(int)..]);
    }

    public void Keep(SignedRequest request, Reply reply)
    {
        byte[] answer = [0, 0, 0, 0, .. reply.Json];
        BinaryPrimitives.WriteInt32LittleEndian(answer, reply.Result);
        using var aes = Cipher(request.Body);
        database.Do("INSERT INTO answers (hash, answer) VALUES ($1, $2)", request.Hash, aes.EncryptCbc(answer, Start));
        database.Do("DELETE FROM answers WHERE number <= (SELECT max(number) FROM answers) - $1", Kept);
    }

    /// <summary>No key serves twice, for no two requests are the same.</summary>
    private static Aes Cipher(byte[] request)
    {
        var aes = Aes.Create();
        aes.Key = SHA256.HashData(request);
        return aes;
    }
}
