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

    /// <summary>Changes with the file and with the program that builds from it.</summary>
    public string Stamp => stamp ??= Convert.ToHexString(SHA256.HashData([.. System.IO.File.ReadAllBytes(File), .. Builder]))[..32];

    private string? stamp;

    /// <summary>The program that builds: what it made before it changed is made anew.</summary>
    internal static readonly byte[] Builder = typeof(Source).Module.ModuleVersionId.ToByteArray();
}
