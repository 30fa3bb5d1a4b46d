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
        var enciphered = ArrayPool<byte>.Shared.Rent(size);
        var text = ArrayPool<byte>.Shared.Rent(Base64.GetMaxEncodedToUtf8Length(size));
        var packed = ArrayPool<byte>.Shared.Rent(text.Length + 1024);
        try
        {
            var iv = enciphered.AsSpan(0, IvSize);
            RandomNumberGenerator.Fill(iv);
            aes.EncryptCbc(message, iv, enciphered.AsSpan(IvSize));
            Base64.EncodeToUtf8(enciphered.AsSpan(0, size), text, out _, out var length);
            using var body = new MemoryStream(packed);
            using (var gzip = new GZipStream(body, isNear ? Loose : Packed, leaveOpen: true))
                gzip.Write(text, 0, length);
            return packed[..(int)body.Position];
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(enciphered);
            ArrayPool<byte>.Shared.Return(text);
            ArrayPool<byte>.Shared.Return(packed);
        }
    }

    /// <summary>The message. It fails with a <see cref="CryptographicException"/> if it could be unpacked but not deciphered.</summary>
    public static byte[] Open(byte[] body, string sharedKey)
    {
        // A packed text ends with its length. Base64 never shrinks to less than three quarters.
        var size = body.Length > 4 ? BinaryPrimitives.ReadInt32LittleEndian(body.AsSpan(^4..)) : -1;
        if (size < 0 || size > body.Length * 2L)
            throw new InvalidDataException("This is no packed message");
        var text = ArrayPool<byte>.Shared.Rent(size);
        var enciphered = ArrayPool<byte>.Shared.Rent(size);
        try
        {
            using (var gzip = new GZipStream(new MemoryStream(body), CompressionMode.Decompress))
                gzip.ReadExactly(text, 0, size);
            if (Base64.DecodeFromUtf8(text.AsSpan(0, size), enciphered, out _, out var length) != OperationStatus.Done || length < IvSize)
                throw new CryptographicException("This is no enciphered message");
            using var aes = Cipher(sharedKey);
            return aes.DecryptCbc(enciphered.AsSpan(IvSize..length), enciphered.AsSpan(0, IvSize));
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(text);
            ArrayPool<byte>.Shared.Return(enciphered);
        }
    }

    /// <summary>The signature that stands beside the body.</summary>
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
