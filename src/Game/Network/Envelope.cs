using System.Buffers;
using System.Buffers.Binary;
using System.Buffers.Text;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace Quill.Network;

/// <summary>
/// How requests and answers travel: enciphered, as Base64, compressed, and signed beside the body. Client and server hold the
/// same key; all of it signs, its first 32 characters encipher.
/// </summary>
public static class Envelope
{
    private const int IvSize = 16;
    private const int KeyLength = 32;

    // Base64 of enciphered bytes never repeats itself, so looking for repetitions would only take time.
    private static readonly ZLibCompressionOptions Packed = new()
    {
        CompressionLevel = 1,
        CompressionStrategy = ZLibCompressionStrategy.HuffmanOnly,
    };

    private static readonly ZLibCompressionOptions Loose = new() { CompressionLevel = 0 };

    /// <param name="message">Any bytes.</param>
    /// <param name="sharedKey">At least 32 letters or digits.</param>
    /// <param name="isNear">Nothing is gained by making small what never leaves this machine.</param>
    public static byte[] Seal(ReadOnlySpan<byte> message, string sharedKey, bool isNear = false)
    {
        using var aes = Cipher(sharedKey);
        var size = IvSize + aes.GetCiphertextLengthCbc(message.Length);
        // The bytes are enciphered at the start of the buffer and spread into text where they are.
        var buffer = ArrayPool<byte>.Shared.Rent(Base64.GetMaxEncodedToUtf8Length(size));
        try
        {
            var iv = buffer.AsSpan(0, IvSize);
            RandomNumberGenerator.Fill(iv);
            aes.EncryptCbc(message, iv, buffer.AsSpan(IvSize));
            Base64.EncodeToUtf8InPlace(buffer, size, out var length);
            using var body = new MemoryStream(length + 256);
            using (var gzip = new GZipStream(body, isNear ? Loose : Packed, leaveOpen: true))
                gzip.Write(buffer, 0, length);
            return body.ToArray();
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(buffer);
        }
    }

    /// <summary>The message. It fails with a <see cref="CryptographicException"/> if it could be unpacked but not deciphered.</summary>
    public static byte[] Open(byte[] body, string sharedKey)
    {
        // A packed text ends with its length. Base64 never shrinks to less than three quarters.
        var size = body.Length > 4 ? BinaryPrimitives.ReadInt32LittleEndian(body.AsSpan(^4..)) : -1;
        if (size < 0 || size > body.Length * 2L)
            throw new InvalidDataException("This is no packed message");
        var buffer = ArrayPool<byte>.Shared.Rent(size);
        try
        {
            var text = buffer.AsSpan(0, size);
            using (var gzip = new GZipStream(new MemoryStream(body), CompressionMode.Decompress))
                gzip.ReadExactly(text);
            if (Base64.DecodeFromUtf8InPlace(text, out var length) != OperationStatus.Done || length < IvSize)
                throw new CryptographicException("This is no enciphered message");
            using var aes = Cipher(sharedKey);
            return aes.DecryptCbc(text[IvSize..length], text[..IvSize]);
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(buffer);
        }
    }

    /// <summary>What stands beside the body as its signature.</summary>
    public static string Sign(ReadOnlySpan<byte> body, string sharedKey) =>
        Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(sharedKey), body));

    private static Aes Cipher(string sharedKey)
    {
        var key = Encoding.UTF8.GetBytes(sharedKey[..KeyLength]);
        var aes = Aes.Create();
        aes.Key = key;
        return aes;
    }
}
