using System.Security.Cryptography;
using System.Text;

namespace Quill;

/// <summary>
/// AES in CBC mode. Keys are texts of 16, 24 or 32 bytes; the initialisation vector is the caller's to keep. What is
/// deciphered comes in a buffer as long as the cipher text, with zeros behind the plain text.
/// </summary>
public static class Encrypter
{
    // Padded with zeros: saved records.

    public static string Encrypt(string prmTextToEncrypt, string prmKey, byte[]? prmIV, int defaultBlockSize) =>
        Convert.ToBase64String(Encrypt(Encoding.UTF8.GetBytes(prmTextToEncrypt), prmKey, prmIV, defaultBlockSize));

    public static byte[] Encrypt(byte[] toEncrypt, string prmKey, byte[]? prmIV, int defaultBlockSize) =>
        Encrypt(toEncrypt, Encoding.UTF8.GetBytes(prmKey), prmIV, defaultBlockSize, PaddingMode.Zeros);

    /// <summary>The text keeps the zeros that filled up its last block.</summary>
    public static string Decrypt(string prmTextToDecrypt, string prmKey, byte[]? prmIV, int defaultBlockSize) =>
        Encoding.UTF8.GetString(Decrypt(Convert.FromBase64String(prmTextToDecrypt), prmKey, prmIV, defaultBlockSize));

    public static byte[] Decrypt(byte[] toDecrypt, string prmKey, byte[]? prmIV, int defaultBlockSize) =>
        Decrypt(toDecrypt, Encoding.UTF8.GetBytes(prmKey), prmIV, defaultBlockSize, PaddingMode.Zeros);

    public static byte[] GetIV(int defaultBlockSize)
    {
        using var cipher = Cipher(null, defaultBlockSize);
        return cipher.IV;
    }

    // Padded by PKCS #7: messages to and from the server.

    public static byte[] EncryptByAES(byte[] toEncrypt, string prmKey, byte[]? prmIV, int defaultBlockSize) =>
        Encrypt(toEncrypt, Encoding.UTF8.GetBytes(prmKey), prmIV, defaultBlockSize, PaddingMode.PKCS7);

    public static byte[] DecryptByAES(byte[] toDecrypt, string prmKey, byte[]? prmIV, int defaultBlockSize) =>
        Decrypt(toDecrypt, Encoding.UTF8.GetBytes(prmKey), prmIV, defaultBlockSize, PaddingMode.PKCS7);

    public static byte[] GetIVForAES(int defaultBlockSize) => GetIV(defaultBlockSize);

    internal static byte[] Encrypt(byte[] plain, byte[] key, byte[]? iv, int blockSize, PaddingMode padding)
    {
        using var cipher = Cipher(key, blockSize);
        return cipher.EncryptCbc(plain, iv ?? cipher.IV, padding);
    }

    internal static byte[] Decrypt(byte[] enciphered, byte[] key, byte[]? iv, int blockSize, PaddingMode padding)
    {
        using var cipher = Cipher(key, blockSize);
        var plain = new byte[enciphered.Length];
        cipher.DecryptCbc(enciphered, iv ?? cipher.IV, plain, padding);
        return plain;
    }

    /// <summary>A size that AES does not know is refused.</summary>
    private static Aes Cipher(byte[]? key, int blockSize)
    {
        var cipher = Aes.Create();
        cipher.BlockSize = blockSize;
        if (key is not null)
            cipher.Key = key;
        return cipher;
    }
}
