using System.Security.Cryptography;
using System.Text;

namespace LocalServer;

/// <summary>Keys and passwords. They never come from the world's own chance, which repeats itself.</summary>
internal static class Secret
{
    private const string Letters = "abcdefghijkmnpqrstuvwxyz23456789";
    private const int SaltSize = 16;
    private const int Rounds = 10_000;

    /// <summary>Long enough to encipher and to sign with.</summary>
    public static string NewKey() => RandomNumberGenerator.GetHexString(64, lowercase: true);

    public static string NewText(int length) => RandomNumberGenerator.GetString(Letters, length);

    /// <summary>The hash that is kept of a password: enough to know it again.</summary>
    public static string Hash(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(SaltSize);
        return Convert.ToBase64String([.. salt, .. Derive(password, salt)]);
    }

    public static bool IsRight(string password, string hash)
    {
        if (hash.Length == 0)
            return false;
        var kept = Convert.FromBase64String(hash);
        return CryptographicOperations.FixedTimeEquals(kept.AsSpan(SaltSize), Derive(password, kept[..SaltSize]));
    }

    private static byte[] Derive(string password, byte[] salt) =>
        Rfc2898DeriveBytes.Pbkdf2(Encoding.UTF8.GetBytes(password), salt, Rounds, HashAlgorithmName.SHA256, 32);
}
