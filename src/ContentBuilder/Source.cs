using System.Reflection;
using System.Security.Cryptography;

namespace ContentBuilder;

/// <summary>A file below content/, known by its path without the ending.</summary>
internal sealed class Source
{
    public required string File { get; init; }
    public required string Path { get; init; }
    public required string Kind { get; init; }

    public static List<Source> All(string root)
    {
        var files = Directory.EnumerateFiles(root, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal);
        return [.. files.Select(file => new Source
        {
            File = file,
            Path = System.IO.Path.ChangeExtension(System.IO.Path.GetRelativePath(root, file), null).Replace('\\', '/'),
            Kind = System.IO.Path.GetExtension(file).ToLowerInvariant(),
        })];
    }

    /// <summary>Changes with the file and with the code that draws from it.</summary>
    public string Stamp => stamp ??= Convert.ToHexString(SHA256.HashData([.. System.IO.File.ReadAllBytes(File), .. Builder]))[..32];

    private string? stamp;

    /// <summary>Changes with the code that draws, and not with the rest of the program.</summary>
    internal static readonly byte[] Builder = Convert.FromHexString(CodeStamp("DrawingCode"));

    /// <summary>The state of a part of this program's code, as its project file names it.</summary>
    internal static string CodeStamp(string craft) =>
        typeof(Source).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(data => data.Key == craft).Value!;
}
