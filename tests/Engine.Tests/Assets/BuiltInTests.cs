/*
 * Checks that a built-in asset can be had at once, without waiting for frames, even while its
 * bundle is already being opened. Two small bundles, one needing the other, and a settings file
 * are written to a temporary folder from which a Run starts. The asset must then combine the
 * values of its bundle with those of the settings, and be the same object the ordinary way of
 * opening ends up with.
 */
using System.IO.Compression;
using Xunit;

namespace Engine.Tests.Assets;

public sealed class BuiltInTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("built-in-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    public sealed class Prices : DataAsset
    {
        [Authored] public int tea = 1;
        [Authored] public int cake = 1;
        [Authored] public Menu? menu;
    }

    public sealed class Menu : DataAsset;

    /// <summary>
    /// The plus sign is how .NET names a nested class, and the markup looks classes up by that
    /// name.
    /// </summary>
    private const string Name = "Engine.Tests.Assets.BuiltInTests+";

    [Fact]
    public void Built_in_assets_are_there_at_once_and_the_installation_has_the_last_word()
    {
        Pack("Config/Prices", "Config/Menu", $"""<asset class="{Name}Prices" tea="2" cake="3" menu="Config/Menu"/>""");
        Pack("Config/Menu", "", $"""<asset class="{Name}Menu"/>""");
        // Only cake is set here, so tea keeps the 2 of the bundle while cake goes from 3 to 5.
        File.WriteAllText(Path.Combine(folder, "settings.xml"), """<settings><asset of="Config/Prices" cake="5"/></settings>""");
        using var run = new Run(new RunOptions { ContentFolder = folder, DataFolder = folder });
        // The same bundle is on its way already.
        var opened = 0;
        // No frame has run yet when BuiltIn is called below, so the request is still open at that
        // moment.
        Run.Bundles.Open("Config/Prices", () => opened++, e => throw e);

        var prices = Run.Assets.BuiltIn<Prices>("Config/Prices")!;
        Assert.Equal((2, 5, "Menu"), (prices.tea, prices.cake, prices.menu?.GetType().Name));
        Assert.Null(Run.Assets.BuiltIn<Prices>("Config/None"));
        run.Frames(2);
        // The earlier request must still be answered, and only once, though BuiltIn got ahead of
        // it.
        Assert.Equal(1, opened);
        Assert.Same(prices, Run.Assets.Find<Prices>("Config/Prices"));
    }

    private void Pack(string path, string needs, string markup)
    {
        var file = Path.Combine(folder, path.ToLowerInvariant() + BundleShelf.Extension);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using var archive = ZipFile.Open(file, ZipArchiveMode.Create);
        Put(Bundle.ManifestName, $"""<bundle name="{path}" needs="{needs}"><markup path="{path}"/></bundle>""");
        Put(path + ".xml", markup);

        // A zip being created takes one entry at a time, so the writer has to close before the
        // next Put.
        void Put(string name, string text)
        {
            using var writer = new StreamWriter(archive.CreateEntry(name).Open());
            writer.Write(text);
        }
    }
}
