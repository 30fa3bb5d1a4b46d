using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// Downloaded bundles, each file called by the hashes of the bundle's name and content: names come from outside.
/// </summary>
public sealed class BundleCache(Folder folder)
{
    private const string Root = "bundles";

    // Bundles of another version than was asked for, or damaged
    private readonly ConcurrentDictionary<string, bool> unfit = new();

    /// <summary>A folder of built content, if there is one, whose bundles count as downloaded.</summary>
    public Folder? Beside { get; set; }

    /// <summary>Where in the cache folder a download has to go.</summary>
    public static string PathOf(string name, BundleHash content) => $"{Root}/{BundleHash.OfName(name.ToLowerInvariant())}-{content}";

    public bool Has(string name, BundleHash content) => folder.Has(PathOf(name, content)) || IsBeside(name);

    /// <summary>The server has nothing better than what lies beside the program: nobody needs to be asked about a download again.</summary>
    public void GiveUp(string name) => unfit.TryRemove(FileOf(name), out _);

    /// <summary>Whether the bundle came with the program. That a file is missing there shows only when it is read.</summary>
    private bool IsBeside(string name) => Beside is not null && !unfit.ContainsKey(FileOf(name));

    private static string FileOf(string name) => name.ToLowerInvariant() + BundleShelf.Extension;

    /// <summary>Fetches a bundle. One that does not hold what its hash says is a failure and leaves nothing behind.</summary>
    public WebRequest Download(string address, string name, BundleHash content, Action<WebRequest> done, WebTurns? turns = null) =>
        Run.Web.Download(address, folder, PathOf(name, content), done, content, turns);

    /// <summary>Deletes, on any thread, what other versions have taken the place of.</summary>
    public void DropOld(IEnumerable<(string Name, BundleHash Content)> present)
    {
        var files = present.Select(static bundle => Path.GetFileName(PathOf(bundle.Name, bundle.Content))).ToDictionary(static file => file.Split('-')[0]);
        foreach (var file in folder.List(Root))
            if (files.TryGetValue(file.Split('-')[0], out var latest) && file != latest)
                folder.Delete($"{Root}/{file}");
    }

    /// <summary>Answers whether everything is gone.</summary>
    public bool Clear() => folder.Delete(Root);

    /// <summary>Reads a bundle on any thread. A file that does not hold what its hash says is deleted.</summary>
    internal Bundle Read(string name, BundleHash content, bool isAhead)
    {
        var path = PathOf(name, content);
        var isDownloaded = folder.Has(path);
        var file = isDownloaded ? folder.Read(path) : IsBeside(name) && Beside!.Has(FileOf(name)) ? File.ReadAllBytes(Beside.PathOf(FileOf(name))) : null;
        if (file is null)
        {
            unfit[FileOf(name)] = true;
            throw new FileNotFoundException($"{name} {content} is not in the cache");
        }
        if (BundleHash.Of(file) == content)
            return Bundle.Read(new MemoryStream(file), isAhead);
        if (!isDownloaded)
        {
            unfit[FileOf(name)] = true;
            throw new InvalidDataException($"{name} lies beside the program in another version");
        }
        folder.Delete(path);
        throw new InvalidDataException($"{name} was damaged and has been deleted");
    }
}
