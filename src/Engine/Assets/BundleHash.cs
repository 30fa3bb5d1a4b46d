using System.Buffers.Binary;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Engine;

/// <summary>
/// 128 bits that stand for what a bundle holds, or for its name. All zero stands for none. Written as 32 hexadecimal digits.
/// </summary>
public readonly record struct BundleHash(UInt128 Value)
{
    public bool IsValid => Value != 0;

    public static BundleHash Of(ReadOnlySpan<byte> content)
    {
        Span<byte> hash = stackalloc byte[SHA256.HashSizeInBytes];
        SHA256.HashData(content, hash);
        return OfDigest(hash);
    }

    /// <summary>From the content's SHA-256.</summary>
    internal static BundleHash OfDigest(ReadOnlySpan<byte> digest) => new(BinaryPrimitives.ReadUInt128BigEndian(digest));

    /// <summary>The file name of a bundle, wherever it is served or kept.</summary>
    public static BundleHash OfName(string bundle) => Of(Encoding.UTF8.GetBytes($"_{bundle}_"));

    public static bool TryParse(string text, out BundleHash hash)
    {
        var isHash = UInt128.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value) && text.Length == 32;
        hash = isHash ? new BundleHash(value) : default;
        return isHash;
    }

    public override string ToString() => Value.ToString("x32", CultureInfo.InvariantCulture);
}
