namespace Engine;

/// <summary>
/// Downloaded bundles, each version under its own hash. Names come from outside, so only their hashes become names of files.
/// </summary>
public sealed class BundleCache(Folder folder)
{
    private const string Root = "bundles";

    /// <summary>Where in the cache folder a download has to go.</summary>
    public static string PathOf(string name, BundleHash content) => $"{Root}/{BundleHash.OfName(name.ToLowerInvariant())}/{content}";

    public bool Has(string name, BundleHash content) => folder.Has(PathOf(name, content));

    /// <summary>Fetches a bundle. One that does not hold what its hash says is a failure and leaves nothing behind.</summary>
    public WebRequest Download(string address, string name, BundleHash content, Action<WebRequest> done) =>
        Run.Web.Download(address, folder, PathOf(name, content), done, content);

    /// <summary>Deletes all versions of a bundle but this one.</summary>
    public void DropOthers(string name, BundleHash content)
    {
        var versions = Path.GetDirectoryName(PathOf(name, content))!;
        foreach (var version in folder.List(versions))
            if (version != content.ToString())
                folder.Delete($"{versions}/{version}");
    }

    /// <summary>Answers whether everything is gone.</summary>
    public bool Clear() => folder.Delete(Root);

    /// <summary>Reads a bundle on any thread. A file that does not hold what its hash says is deleted.</summary>
    internal Bundle Read(string name, BundleHash content)
    {
        var path = PathOf(name, content);
        var file = folder.Read(path) ?? throw new FileNotFoundException($"{name} {content} is not in the cache");
        if (BundleHash.Of(file) == content)
            return Bundle.Read(new MemoryStream(file));
        folder.Delete(path);
        throw new InvalidDataException($"{name} was damaged and has been deleted");
    }
}
