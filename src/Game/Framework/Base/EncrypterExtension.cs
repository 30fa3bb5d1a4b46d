/*
 * Enciphers texts and bytes with AES under a key and an initialisation vector that Derive computes
 * from a password and a salt. Neither is stored with the result, so deciphering needs the same
 * password, salt, key size and block size. The text overloads wrap the byte overloads in UTF-8 and
 * Base64.
 */
using System.Security.Cryptography;
using System.Text;

namespace Quill;

/// <summary>The cipher of saved records, with a key and an initialisation vector made from a password.</summary>
public static class EncrypterExtension
{
    /// <summary>
    /// Part of the derivation: with another count, data enciphered before can no longer be read.
    /// </summary>
    private const int Iterations = 1000;

    public static string EncryptByPassword(string password, string salt, string prmToEncrypt, int keySize, int blockSize) =>
        Convert.ToBase64String(EncryptByPassword(password, salt, Encoding.UTF8.GetBytes(prmToEncrypt), keySize, blockSize));

    public static byte[] EncryptByPassword(string password, string salt, byte[] toEncrypt, int keySize, int blockSize)
    {
        var (key, iv) = Derive(password, salt, keySize, blockSize);
        return Encrypter.Encrypt(toEncrypt, key, iv, blockSize, PaddingMode.Zeros);
    }

    /// <summary>
    /// The zeros that filled the last block stay in the text: 5 bytes come back as 16 with blocks
    /// of 128 bits.
    /// </summary>
    public static string DecryptByPassword(string password, string salt, string prmToDecrypt, int keySize, int blockSize) =>
        Encoding.UTF8.GetString(DecryptByPassword(password, salt, Convert.FromBase64String(prmToDecrypt), keySize, blockSize));

    public static byte[] DecryptByPassword(string password, string salt, byte[] toDecrypt, int keySize, int blockSize)
    {
        var (key, iv) = Derive(password, salt, keySize, blockSize);
        return Encrypter.Decrypt(toDecrypt, key, iv, blockSize, PaddingMode.Zeros);
    }

    private static (byte[] Key, byte[] IV) Derive(string password, string salt, int keySize, int blockSize)
    {
        // Sizes are in bits. For a key of 256 and a block of 128 this derives 48 bytes: the first
        // 32 are the key, the last 16 the vector.
        var bytes = Rfc2898DeriveBytes.Pbkdf2(password, Encoding.UTF8.GetBytes(salt), Iterations, HashAlgorithmName.SHA1, (keySize + blockSize) / 8);
        return (bytes[..(keySize / 8)], bytes[(keySize / 8)..]);
    }
}
