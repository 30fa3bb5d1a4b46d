namespace Quill;

/// <summary>Hands out files by address. A copy stays in the data folder and serves as long as the same version is wanted.</summary>
public sealed class BinaryLoader : SingletonClass<BinaryLoader>
{
    private const string NothingRead = "バイナリの読み込みに失敗しました";

    private readonly List<string> loadingList = [];

    public static bool IsLoading => Instance.loadingList.Count > 0;

    /// <summary>Ends with one of the two events, for a copy on the device within this call.</summary>
    /// <param name="filePath">The address of the file.</param>
    /// <param name="fileName">Its name in the data folder, and the preference that keeps its hash.</param>
    /// <param name="hash">Says which version is wanted; empty for a new copy in any case.</param>
    /// <param name="completeEvent">Gets the bytes.</param>
    /// <param name="errorEvent">Gets what went wrong.</param>
    public static void LoadBinaryOnCache(string filePath, string fileName, string hash, Action<byte[]>? completeEvent, Action<string>? errorEvent)
    {
        byte[]? copy;
        try
        {
            var path = Run.Files.Data.PathOf(fileName);
            copy = hash.Length > 0 && Run.Preferences.Get(fileName) == hash ? Run.Files.Data.Read(path) : null;
        }
        catch (Exception e) when (e is ArgumentException or IOException or UnauthorizedAccessException)
        {
            errorEvent?.Invoke(e.Message);
            return;
        }
        if (copy is null)
        {
            Fetch(filePath, fileName, hash, completeEvent, errorEvent);
            return;
        }
        QuillDebug.LogFormat("Read: {0}", fileName);
        if (copy.Length > 0)
            completeEvent?.Invoke(copy);
        else
            errorEvent?.Invoke(NothingRead);
    }

    /// <summary>Deletes all copies.</summary>
    public static void DeleteAll()
    {
        foreach (var name in Run.Files.Data.List().Where(static name => Run.Files.Data.Has(name) && Run.Preferences.Has(name)))
        {
            Run.Preferences.Delete(name);
            Run.Files.Data.Delete(name);
        }
        Run.Preferences.Flush();
    }

    private static void Fetch(string filePath, string fileName, string hash, Action<byte[]>? completeEvent, Action<string>? errorEvent)
    {
        var loading = Instance.loadingList;
        loading.Add(filePath);
        Run.Web.Get(filePath, request =>
        {
            try
            {
                if (Store(request, fileName, hash) is { } error)
                    errorEvent?.Invoke(error);
                else
                    completeEvent?.Invoke(request.Body);
            }
            finally
            {
                loading.Remove(filePath);
            }
        });
    }

    /// <summary>Answers what went wrong, if anything did.</summary>
    private static string? Store(WebRequest request, string fileName, string hash)
    {
        if (request.Error.Length > 0)
            return request.Error;
        if (request.Body.Length == 0)
            return NothingRead;
        try
        {
            Run.Files.Data.Write(fileName, request.Body);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return e.Message;
        }
        Run.Preferences.Set(fileName, hash);
        Run.Preferences.Flush();
        return null;
    }
}
