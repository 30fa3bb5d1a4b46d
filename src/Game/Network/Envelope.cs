using System.Buffers.Text;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace Quill.Network;

/// <summary>
/// How requests and answers travel: enciphered, in Base64, compressed, and signed beside the body. Client and server hold
/// the same key; all of it signs, its first 32 characters encipher.
/// </summary>
public static class Envelope
{
    private const int IvSize = 16;
    private const int KeyLength = 32;

    // Base64 of enciphered bytes never repeats itself, so looking for repetitions would only take time.
    private static readonly ZLibCompressionOptions Compression = new()
    {
        CompressionLevel = 1,
        CompressionStrategy = ZLibCompressionStrategy.HuffmanOnly,
    };

    /// <summary>The message as Base64 of its initial vector and what was enciphered with it.</summary>
    public static byte[] Encipher(ReadOnlySpan<byte> message, string sharedKey)
    {
        using var aes = Cipher(sharedKey);
        var enciphered = new byte[IvSize + aes.GetCiphertextLengthCbc(message.Length)];
        var iv = enciphered.AsSpan(0, IvSize);
        RandomNumberGenerator.Fill(iv);
        aes.EncryptCbc(message, iv, enciphered.AsSpan(IvSize));
        var text = new byte[Base64.GetMaxEncodedToUtf8Length(enciphered.Length)];
        Base64.EncodeToUtf8(enciphered, text, out _, out _);
        return text;
    }

    public static byte[] Compress(byte[] text)
    {
        // Four characters carry three bytes, and that is what remains of them.
        using var body = new MemoryStream(text.Length / 4 * 3 + text.Length / 100 + 256);
        using (var gzip = new GZipStream(body, Compression, leaveOpen: true))
            gzip.Write(text);
        return body.ToArray();
    }

    /// <summary>What stands beside the body as its signature.</summary>
    public static string Sign(ReadOnlySpan<byte> body, string sharedKey) =>
        Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(sharedKey), body));

    public static byte[] Decompress(byte[] body)
    {
        using var gzip = new GZipStream(new MemoryStream(body), CompressionMode.Decompress);
        using var text = new MemoryStream(body.Length / 3 * 4 + 256);
        gzip.CopyTo(text);
        return text.ToArray();
    }

    /// <summary>The message. The text is decoded in its place, so it is gone afterwards.</summary>
    public static byte[] Decipher(Span<byte> text, string sharedKey)
    {
        using var aes = Cipher(sharedKey);
        if (Base64.DecodeFromUtf8InPlace(text, out var length) != System.Buffers.OperationStatus.Done || length < IvSize)
            throw new CryptographicException("This is no enciphered message");
        return aes.DecryptCbc(text[IvSize..length], text[..IvSize]);
    }

    private static Aes Cipher(string sharedKey)
    {
        var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(sharedKey[..KeyLength]);
        return aes;
    }
}
