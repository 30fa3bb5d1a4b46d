/*
 * Reads the finished bundles under the output folder and writes one catalogue of their names,
 * needs, hashes and sizes, with the same bytes under each platform's manifest name, so the bundles
 * must be there before it runs.
 */
using Engine;
using Quill.AssetBundle;

namespace ContentBuilder;

/// <summary>Lists all built bundles for the clients that download them.</summary>
internal static class BundleCatalogue
{
    private static readonly string[] Platforms = ["Linux", "OSX", "Windows"];

    public static void Build(string output)
    {
        var catalogue = new CustomAssetBundleManifest();
        // Ordinal order gives the entries the same sequence whatever the file system or culture.
        foreach (var file in Directory.EnumerateFiles(output, "*" + BundleShelf.Extension, SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var bytes = File.ReadAllBytes(file);
            var (name, needs) = Bundle.HeadOf(bytes);
            string[] needed = [.. needs.Select(static need => need.ToLowerInvariant())];
            catalogue.Add(name.ToLowerInvariant(), needed, BundleHash.Of(bytes), bytes.Length, byPlatform: false);
        }
        var packed = catalogue.Save();
        foreach (var platform in Platforms)
            Files.Write(Path.Combine(output, AssetBundleUtil.ManifestName(platform)), packed);
    }
}
