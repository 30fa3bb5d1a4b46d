/*
 * Checks the life of downloaded bundles, from the cache through opening to closing. A bundle is
 * packed in memory, its hash is taken from the bytes, and it is written to the cache under its
 * name and hash; only then can it be opened. The tests go on to look up its assets, close it and
 * see which of them remain. Others cover a damaged file, the clearing of old versions and the text
 * form of a hash.
 */
using System.IO.Compression;
using Xunit;

namespace Engine.Tests.Assets;

public sealed class BundleTests : IDisposable
{
    private readonly Run run = new();

    public void Dispose() => run.Dispose();

    public sealed class Prices : DataAsset
    {
        [Authored] public int tea = 1;
    }

    private static readonly Dictionary<string, string> Files = new()
    {
        ["Tea/Shop.xml"] = "<image sprite='Tea/Shop'/>",
        ["Tea/Prices.xml"] = $"<asset class='{typeof(Prices).FullName}' tea='3'/>",
        ["Tea/Credits.txt"] = "お茶",
    };

    private static byte[] Pack(string name)
    {
        using var memory = new MemoryStream();
        // The archive writes its directory only when disposed, so it has to close before the bytes
        // are taken, and leaveOpen keeps the memory stream usable after that.
        using (var archive = new ZipArchive(memory, ZipArchiveMode.Create, leaveOpen: true))
        {
            // Both endings are four characters long, so cutting four gives the asset path:
            // "Tea/Shop.xml" becomes "Tea/Shop".
            var list = string.Concat(Files.Keys.Select(static file => $"<{(file.EndsWith("xml") ? "markup" : "text")} path='{file[..^4]}'/>"));
            Put(Bundle.ManifestName, System.Text.Encoding.UTF8.GetBytes($"<bundle name='{name}'>{list}<sprite path='Tea/Shop'/></bundle>"));
            foreach (var (file, text) in Files)
                Put(file, System.Text.Encoding.UTF8.GetBytes(text));
            Put("Tea/Shop" + Bundle.PictureEnding, Texture.FromPixels(1, 1, [new Pixel(1, 2, 3)]).ToPng());

            void Put(string entry, byte[] bytes)
            {
                using var stream = archive.CreateEntry(entry).Open();
                stream.Write(bytes);
            }
        }
        return memory.ToArray();
    }

    /// <summary>
    /// Gives the bundle's name on success and the type of the error on failure. Answers arrive
    /// while frames run, hence the two frames, and since they are appended, a second answer would
    /// spoil the comparison.
    /// </summary>
    private string Open(string name, BundleHash content)
    {
        var answers = "";
        Run.Bundles.Open(name, content, bundle => answers += bundle.Name, error => answers += error.GetType().Name);
        run.Frames(2);
        return answers;
    }

    [Fact]
    public void What_was_downloaded_is_opened_by_name_and_hash_and_goes_with_its_bundle()
    {
        var (file, cache) = (Pack("Tea/Shop"), Run.Bundles.Cache);
        var content = BundleHash.Of(file);
        // Knowing the hash is not enough: until the file is in the cache, opening fails.
        Assert.Equal("FileNotFoundException", Open("Tea/Shop", content));
        Run.Files.Cache.Write(BundleCache.PathOf("Tea/Shop", content), file);
        Assert.True(cache.Has("tea/SHOP", content));
        Assert.Equal("Tea/Shop", Open("tea/shop", content));

        var bundle = Run.Bundles.Find("Tea/Shop")!;
        // Within a bundle an asset is found by type alone, or by the last part of its path in any
        // case. Template and sprite share the path Tea/Shop, and the type tells them apart.
        var (shop, picture, prices) = (bundle.Find<Template>()!, bundle.Find<Sprite>("SHOP")!, bundle.Find<Prices>("prices")!);
        Assert.Equal(("Shop", picture), (shop.Name, shop.Root.Get<Image>()!.Sprite));
        Assert.Equal(("Prices", 3, "お茶"), (prices.Name, prices.tea, bundle.Find<TextAsset>("Credits")!.Text));
        Assert.Null(bundle.Find<Sprite>("Prices"));
        Assert.Equal([prices], bundle.All<DataAsset>());

        Assert.True(Run.Bundles.Close("Tea/Shop"));
        // Closing destroys the assets too, so references still held report that they no longer
        // exist.
        Assert.Equal((false, false, false), (shop.Exists(), prices.Exists(), picture.Texture.Exists()));
        Assert.Null(Run.Assets.Find<Template>("Tea/Shop"));
        Assert.False(Run.Bundles.Close("Tea/Shop"));

        Assert.Equal("Tea/Shop", Open("Tea/Shop", content));
        var again = Run.Bundles.Find("Tea/Shop")!.Find<Sprite>()!;
        // Here only the bundle is let go, and its sprite and texture live on.
        Run.Bundles.Close("Tea/Shop", withAssets: false);
        Assert.True(again.Exists() && again.Texture.Exists());
    }

    [Fact]
    public void What_the_program_needs_too_stays_when_its_downloader_lets_go()
    {
        var file = Pack("Tea/Shop");
        Run.Files.Cache.Write(BundleCache.PathOf("Tea/Shop", BundleHash.Of(file)), file);
        Open("Tea/Shop", BundleHash.Of(file));
        // This second opening, without a hash, stands for the program's own need. It counts at
        // once, with no frame run in between, so the Close that follows returns false and leaves
        // the assets alone.
        Run.Bundles.Open("Tea/Shop", static () => { }, static e => throw e);
        Assert.False(Run.Bundles.Close("Tea/Shop"));
        Assert.True(Run.Assets.Find<Sprite>("Tea/Shop").Exists());
    }

    [Fact]
    public void A_damaged_file_is_deleted_and_other_versions_go_when_asked()
    {
        var (file, cache) = (Pack("Tea/Shop"), Run.Bundles.Cache);
        var (content, old) = (BundleHash.Of(file), BundleHash.Of([1]));
        // With the last byte missing, the content no longer matches the hash it is filed under.
        // The failed opening also removes the file, so that it can be fetched again.
        Run.Files.Cache.Write(BundleCache.PathOf("Tea/Shop", content), file.AsSpan(0, file.Length - 1));
        Assert.Equal("InvalidDataException", Open("Tea/Shop", content));
        Assert.False(cache.Has("Tea/Shop", content));

        foreach (var hash in new[] { content, old })
            Run.Files.Cache.Write(BundleCache.PathOf("Tea/Shop", hash), file);
        Run.Files.Cache.Write(BundleCache.PathOf("../../Other", old), file);
        cache.DropOld([("Tea/Shop", content)]);
        // Only other versions of a listed name are dropped. "../../Other" is not on the list and
        // stays, though its hash is the same as the dropped one. Has does not compare content, for
        // neither file matches the hash of [1].
        Assert.Equal((true, false, true), (cache.Has("Tea/Shop", content), cache.Has("Tea/Shop", old), cache.Has("../../Other", old)));
        Assert.True(cache.Clear());
        Assert.False(cache.Has("Tea/Shop", content));
    }

    [Fact]
    public void A_hash_is_read_from_its_digits()
    {
        var hash = BundleHash.OfName("Scenes/Home");
        Assert.Equal(32, $"{hash}".Length);
        Assert.True(BundleHash.TryParse($"{hash}", out var read) && read == hash && read.IsValid);
        // A failed parse must also overwrite the valid hash left in read from the line above.
        Assert.False(BundleHash.TryParse("12", out read) || read.IsValid);
    }
}
