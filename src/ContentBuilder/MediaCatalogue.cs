using System.Security.Cryptography;
using BRIO.Movie;
using BRIO.Sound;
using Engine;

namespace ContentBuilder;

/// <summary>Lists the sounds and movies that were built, so that the game knows what there is and in which version.</summary>
internal static class MediaCatalogue
{
    /// <summary>Sounds and movies that the game needs before it has asked a server for anything; the rest is fetched.</summary>
    private static readonly string[] Shipped = ["se/SE_Common", "voice/system/title/", "logo"];

    public static bool IsOne(string file) =>
        Path.GetFileName(file) is var name && (name == FileOf(typeof(CriSoundManifest)) || name == FileOf(typeof(CriMovieManifest)));

    private static string FileOf(Type catalogue) => catalogue.Name.ToLowerInvariant() + BundleShelf.Extension;

    public static void Write(string output)
    {
        WriteBundle<CriSoundManifest>(output, Built(Path.Combine(output, "sound")).GroupBy(static file => file.Name)
            .Select(static sheet => new CriSoundModel(sheet.Key, [.. sheet])).ToArray());
        WriteBundle<CriMovieManifest>(output, Built(Path.Combine(output, "movie"))
            .Select(static file => new CriMovieModel(file.Name, file.Hash, file.FileSize, file.IsLoadFromStreamingAssets, file.ByPlatform)).ToArray());
    }

    private static IEnumerable<CriSoundFileModel> Built(string folder)
    {
        foreach (var source in Source.All(folder))
        {
            var bytes = File.ReadAllBytes(source.File);
            yield return new CriSoundFileModel(source.Path, source.Kind, Convert.ToHexStringLower(MD5.HashData(bytes)), bytes.Length,
                Array.Exists(Shipped, name => source.Path.StartsWith(name, StringComparison.Ordinal)), byPlatform: false);
        }
    }

    private static void WriteBundle<T>(string output, object catalogue) where T : DataAsset
    {
        var file = Path.Combine(output, FileOf(typeof(T)));
        var bytes = Packer.Pack(typeof(T).Name, typeof(T).FullName!, Json.WriteBytes(catalogue));
        if (!File.Exists(file) || !File.ReadAllBytes(file).AsSpan().SequenceEqual(bytes))
            Files.Write(file, bytes);
    }
}
