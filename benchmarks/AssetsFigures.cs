/*
 * Measures how fast bundles come from a local server and out of the cache, each beside a bare
 * version of the same work. Measure fills a temporary folder, writes its manifest, opens a server
 * on it and connects a Run; only then can Download and Open use the shared asset managers.
 * Download times DownloadManager against Fetch, and Open times a ResourceCommand against Decode.
 * The figures are yielded lazily, so the server and the folder live until the caller has finished
 * the enumeration or disposed of it.
 */
using System.Diagnostics;
using System.IO.Compression;
using BRIO;
using BRIO.Load;
using ContentBuilder.Master;
using Engine;
using LocalServer;
using Quill.AssetBundle;
using SkiaSharp;

namespace Benchmarks;

/// <summary>Bundles on their way from a server on this machine, and out of the cache.</summary>
internal static class AssetsFigures
{
    /// <summary>
    /// Given both to LoadManager and to Fetch, so that the two sides of the comparison have equally
    /// many workers.
    /// </summary>
    private const int Workers = 4;
    private const int Rounds = 5;
    private const string Picture = "Still/Still_001_b";

    public static IEnumerable<Figure> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("delivery-").FullName;
        try
        {
            // That makes 2,000 × 6,000 bytes = 12 MB in many requests, and 50 × 4 MB = 200 MB in
            // few.
            var small = Make(folder, "small", 2000, 6_000);
            var large = Make(folder, "large", 50, 4_000_000);
            Directory.CreateDirectory(Path.GetDirectoryName(PathOf(folder, Picture))!);
            File.Copy(Path.Combine(Looks.Look.Content, Picture.ToLowerInvariant() + BundleShelf.Extension), PathOf(folder, Picture));
            // The manifest covers what lies in the folder at this moment, so the bundles must be
            // there first.
            List(folder);
            // Both are disposed of before the finally block runs, so the server is gone when its
            // folder is deleted.
            using var server = new GameServer();
            using var run = new Run();
            Run.Log.Printer = static _ => { };
            Connect(run, server.Open(new WorldOptions { Master = MasterTables.Build("content").Assets, ContentFolder = folder }));
            yield return Download(run, folder, "2,000 small bundles downloaded", small);
            yield return Download(run, folder, "50 large bundles downloaded", large);
            foreach (var figure in Open(run, PathOf(folder, Picture)))
                yield return figure;
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    private static string PathOf(string folder, string name) => Path.Combine(folder, name.ToLowerInvariant());

    private static string[] Make(string folder, string name, int count, int size)
    {
        Directory.CreateDirectory(Path.Combine(folder, name));
        // The count as seed gives the same bytes on every run. One buffer serves all files, as
        // each is written before the next is filled.
        var random = new Random(count);
        var bytes = new byte[size];
        return [.. Enumerable.Range(0, count).Select(i =>
        {
            random.NextBytes(bytes);
            File.WriteAllBytes(PathOf(folder, $"{name}/{i}"), bytes);
            return $"{name}/{i}";
        })];
    }

    private static void List(string folder)
    {
        var catalogue = new CustomAssetBundleManifest();
        // GetFiles returns a finished array before the manifest is written, so the manifest
        // doesn't list itself.
        foreach (var file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories))
            catalogue.Add(Path.GetRelativePath(folder, file), [], BundleHash.Of(File.ReadAllBytes(file)), new FileInfo(file).Length, false);
        File.WriteAllBytes(Path.Combine(folder, AssetBundleUtil.ManifestName(AssetBundleUtil.PlatformFolderForAssetBundles)), catalogue.Save());
    }

    private static void Connect(Run run, World world)
    {
        Run.Assets.Add("Config/Quill.AssetBundle.Config", Markup.Read("""
            <asset class="Quill.AssetBundle.AssetBundleConfig" loadType="Network" byPlatformLoadType="Network" assetBundleFolderName="bundles"/>
            """, "config"));
        GameModel.SetServerData(new() { ep_res = world.Address + "res/", res_ver = "1" });
        var isReady = false;
        // An error is thrown at once, or the wait below would go on for a callback that doesn't
        // come.
        AssetManager.Instance.Initialize(() => isReady = true, static error => throw error);
        run.Until(() => isReady);
        LoadManager.Instance.Initialize(Workers);
    }

    private static Figure Download(Run run, string folder, string name, string[] names)
    {
        var model = new DownloadModel(names);
        var (ours, bare) = (new double[Rounds], new double[Rounds]);
        // Round -1 warms both sides up and is not recorded; rounds 0 to 4 are.
        for (var i = -1; i < Rounds; i++)
        {
            // With a filled cache the later rounds would have nothing to download. Clearing stays
            // outside the timed part.
            AssetManager.Instance.ClearStorageCacheWithNoError();
            var own = Time(() =>
            {
                var isDone = false;
                DownloadManager.Instance.Download(model, completedEvent: () => isDone = true);
                run.Until(() => isDone, seconds: 600);
            });
            var other = Time(() => Fetch(names, Path.Combine(folder, "bare")));
            Directory.Delete(Path.Combine(folder, "bare"), recursive: true);
            if (i >= 0)
                (ours[i], bare[i]) = (own, other);
        }
        // The limit is 1.5 times the middle bare time: if that is 200 ms, ours may take 300 ms.
        var alone = Figure.Middle(bare);
        return new Figure(name, Figure.Middle(ours), alone, alone * 1.5, "ms");
    }

    /// <summary>The same files by as many workers, each straight into its place.</summary>
    private static void Fetch(string[] names, string target)
    {
        using var http = new HttpClient();
        // Increment returns the raised value, so starting at -1 gives index 0 to the first worker,
        // and no index goes to two of them.
        var (next, urls) = (-1, Array.ConvertAll(names, AssetBundleUtil.UrlOf));
        foreach (var name in names)
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(target, name))!);
        Task.WaitAll([.. Enumerable.Range(0, Workers).Select(_ => Task.Run(async () =>
        {
            while (Interlocked.Increment(ref next) is var i && i < names.Length)
            {
                await using var source = await http.GetStreamAsync(urls[i]);
                await using var file = File.Create(Path.Combine(target, names[i]));
                await source.CopyToAsync(file);
            }
        }))]);
    }

    private static IEnumerable<Figure> Open(Run run, string file)
    {
        var still = new ResourceCommand<Sprite>(ResourceType.StillB, Picture);
        // Brings the bundle into the cache before anything is measured.
        Load(run, still).Release();
        yield return Figure.Against("A cached bundle opened and closed", () => Load(run, still).Release(), () => Decode(file), 1.3);
        // Not released, so the picture stays held while the measured pairs of Load and Release
        // run.
        Load(run, still);
        yield return Figure.Allocating("A picture that is held, taken once more", () =>
        {
            still.Load(static _ => { });
            still.Release();
        });
    }

    private static ResourceCommand<Sprite> Load(Run run, ResourceCommand<Sprite> command)
    {
        Sprite? loaded = null;
        command.Load(sprite => loaded = sprite);
        run.Until(() => loaded is not null);
        return command;
    }

    private static void Decode(string file)
    {
        using var archive = new ZipArchive(new MemoryStream(File.ReadAllBytes(file)));
        foreach (var entry in archive.Entries)
        {
            using var stream = entry.Open();
            if (!entry.Name.EndsWith(".picture", StringComparison.Ordinal))
            {
                new StreamReader(stream).ReadToEnd();
                continue;
            }
            using var data = SKData.Create(stream);
            using var lazy = SKImage.FromEncodedData(data);
            // FromEncodedData decodes only on demand; asking for the pixels makes the decoding
            // part of the measured time.
            lazy.ToRasterImage(ensurePixelData: true).Dispose();
        }
    }

    private static double Time(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
