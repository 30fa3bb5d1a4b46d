namespace BRIO.Load;

/// <param name="acbPath">From the program's content folder on, or a full path in the cache.</param>
/// <param name="awbPath">Empty for a sheet that is one file.</param>
public delegate void CriSoundLoadedDelegate(string acbPath, string awbPath);

/// <inheritdoc cref="CriSoundLoadedDelegate"/>
public delegate void CriMovieLoadedDelegate(string usmPath);

public sealed class LoadAssetBundleRequest(string name, LoaderBase<Bundle> loader, Action<Bundle> completedEvent, Action<LoadException>? errorEvent)
    : LoadRequest<Bundle>(name, loader, completedEvent, errorEvent)
{
    public override bool IsOptional => ResourcePaths.IsSpare(RequestName);
}

public sealed class DownloadAssetBundleRequest(string name, AssetBundleDownloader loader, Action<BundleHash> completedEvent, Action<LoadException>? errorEvent)
    : LoadRequest<BundleHash>(name, loader, completedEvent, errorEvent)
{
    public override bool IsOptional => ResourcePaths.IsSpare(RequestName);
}

public sealed class LoadCriMovieRequest(string name, LoaderBase<string> loader, CriMovieLoadedDelegate completedEvent, Action<LoadException>? errorEvent)
    : LoadRequest<string>(name, loader, path => completedEvent(SheetFiles.PathOf(path)), errorEvent)
{
    public override bool IsOptional => true;
}

/// <summary>All files of a cue sheet.</summary>
public sealed class LoadCriSoundRequest(
    string name, IEnumerable<LoaderBase<string>> loaders, CriSoundLoadedDelegate completedEvent, Action<LoadException>? errorEvent)
    : LoadRequest<(string Acb, string Awb)>(name, new SheetFiles([.. loaders]), paths => completedEvent(paths.Acb, paths.Awb), errorEvent)
{
    public override bool IsOptional => true;
}

/// <summary>Loads several files at once; they arrive or fail together.</summary>
internal sealed class SheetFiles(LoaderBase<string>[] loaders) : LoaderBase<(string Acb, string Awb)>
{
    private int run;

    public override float Progress => loaders.Average(static loader => loader.Progress);

    public override void Load(Action<(string Acb, string Awb)> completedEvent, Action<LoadException> errorEvent)
    {
        var (mine, left, acb, awb) = (++run, loaders.Length, "", "");
        foreach (var loader in loaders)
            // A file of this device may have failed already, within the call.
            if (mine == run)
                loader.Load(Arrived, Failed);

        void Arrived(string path)
        {
            if (mine != run)
                return;
            if (path.Contains(".acb"))
                acb = PathOf(path);
            else if (path.Contains(".awb"))
                awb = PathOf(path);
            if (--left == 0)
                completedEvent((acb, awb));
        }

        void Failed(LoadException error)
        {
            if (mine != run)
                return;
            Dispose();
            errorEvent(error);
        }
    }

    public override void Dispose()
    {
        run++;
        foreach (var loader in loaders)
            loader.Dispose();
    }

    /// <summary>Files that come with the program are named from its folder on.</summary>
    internal static string PathOf(string path) => Run.Files.Content is { } content ? path.Replace(content.Path + "/", "") : path;
}
