namespace BRIO.Load;

public sealed class DataLoaderFromWebRequest(string url) : WebLoader<byte[]>(url)
{
    public override void Load(Action<byte[]> completedEvent, Action<LoadException> errorEvent) =>
        Fetch(done => Run.Web.Get(FreshUrl, done), answer => completedEvent(answer.Body), errorEvent);
}

/// <summary>Finds a file of this device: in the cache, or in what comes with the program.</summary>
public class FileLoaderFromLocal(string filePath) : LoaderBase<string>
{
    public string FilePath => filePath;

    public override void Load(Action<string> completedEvent, Action<LoadException> errorEvent)
    {
        var folder = filePath.StartsWith(Run.Files.Cache.Path, StringComparison.Ordinal) ? Run.Files.Cache : Run.Files.Content;
        if (folder?.Has(filePath) == true)
            completedEvent(filePath);
        else
            errorEvent(new LoadException(LoadErrorType.NotFound, filePath));
    }
}

public sealed class FileLoaderFromStreamingAssets(string filePath) : FileLoaderFromLocal(filePath);

/// <summary>Brings a file into the cache; it gets its name there only when it is whole.</summary>
public sealed class FileLoaderFromWebRequest(string url, string storagePath) : WebLoader<string>(url)
{
    public string StoragePath => storagePath;

    public override void Load(Action<string> completedEvent, Action<LoadException> errorEvent)
    {
        if (Run.Files.Cache.Has(storagePath))
            completedEvent(storagePath);
        else
            Fetch(done => Run.Web.Download(FreshUrl, Run.Files.Cache, storagePath, done), _ => completedEvent(storagePath), errorEvent);
    }
}
