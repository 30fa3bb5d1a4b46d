namespace Engine;

public sealed partial class BundleShelf
{
    private BundleCache? cache;

    /// <summary>The bundles that have been downloaded.</summary>
    public BundleCache Cache => cache ??= new BundleCache(Run.Files.Cache);

    /// <summary>The open bundle of this name.</summary>
    public Bundle? Find(string name) => open.GetValueOrDefault(name);

    /// <summary>Opens a bundle out of the cache. Whatever it needs has to be open before its assets are asked for.</summary>
    public IDisposable Open(string name, BundleHash content, Action<Bundle> done, Action<Exception> failed)
    {
        var from = Cache;
        return Run.Errands.Send($"read {name} {content}", () => from.Read(name, content, isAhead), bundle =>
        {
            Put(name, bundle);
            done(open[name]);
        }, failed);
    }

    /// <summary>Closes a downloaded bundle; what the program brings along stays. Answers whether it was open.</summary>
    /// <param name="withAssets">Releases what was loaded from it, whoever still holds it; else that lives on by itself.</param>
    public bool Close(string name, bool withAssets = true) => !lasting.Contains(name) && Remove(name, withAssets);

    private bool Remove(string name, bool withAssets)
    {
        if (!open.Remove(name, out var bundle))
            return false;
        Run.Assets.Remove(bundle, withAssets);
        if (withAssets)
            bundle.Dispose();
        return true;
    }

    /// <summary>Closes everything by force, whoever still holds it.</summary>
    public void CloseAll()
    {
        foreach (var name in open.Keys.ToArray())
            Remove(name, withAssets: true);
        lasting.Clear();
    }
}
