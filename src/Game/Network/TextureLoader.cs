namespace Quill.Network;

/// <summary>
/// Pictures by their address. Those that are kept in the data folder stay good for as long as the caller names the hash under
/// which they were fetched; it stands in the preferences under the file's name.
/// </summary>
public static class TextureLoader
{
    private const string NoPicture = "画像の読み込みに失敗しました";
    private const string NothingToKeep = "画像の保存に失敗しました。";

    private static readonly RunLocal<List<string>> loadingList = new(static () => []);

    /// <summary>Whether any picture is on its way.</summary>
    public static bool IsLoading => loadingList.Value.Count > 0;

    public static void LoadTexture(string filePath, Action<Texture>? completeEvent, Action<string>? errorEvent) =>
        Fetch(filePath, NoPicture, completeEvent, errorEvent);

    public static void LoadSprite(string filePath, Action<Sprite>? completeEvent, Action<string>? errorEvent) =>
        LoadTexture(filePath, AsSprite(completeEvent), errorEvent);

    /// <summary>Takes the kept picture if it is good, else fetches it and keeps it.</summary>
    public static void LoadTextureOnCache(string filePath, string fileName, string hash, Action<Texture>? completeEvent, Action<string>? errorEvent)
    {
        if (IsKept(fileName, hash))
            Read(fileName, completeEvent, errorEvent);
        else
            FetchAndKeep(filePath, fileName, hash, NoPicture, completeEvent, errorEvent);
    }

    public static void LoadSpriteOnCache(string filePath, string fileName, string hash, Action<Sprite>? completeEvent, Action<string>? errorEvent) =>
        LoadTextureOnCache(filePath, fileName, hash, AsSprite(completeEvent), errorEvent);

    /// <summary>Fetches and keeps the picture, and calls nobody if that has been done before.</summary>
    public static void PreLoadTexture(string filePath, string fileName, string hash, Action? completeEvent, Action<string>? errorEvent)
    {
        if (!IsKept(fileName, hash))
            FetchAndKeep(filePath, fileName, hash, NothingToKeep, _ => completeEvent?.Invoke(), errorEvent);
    }

    /// <summary>Deletes the kept pictures that lie in the data folder itself.</summary>
    public static void DeleteAll()
    {
        foreach (var name in Run.Files.Data.List().Where(Run.Preferences.Has))
        {
            Run.Preferences.Delete(name);
            Run.Files.Data.Delete(name);
        }
    }

    private static Action<Texture>? AsSprite(Action<Sprite>? completeEvent) =>
        completeEvent is null ? null : texture => completeEvent(new Sprite(texture));

    private static bool IsKept(string fileName, string hash) =>
        hash.Length > 0 && Run.Preferences.Get(fileName) == hash && Run.Files.Data.Has(fileName);

    private static void Read(string fileName, Action<Texture>? completeEvent, Action<string>? errorEvent)
    {
        Texture? texture;
        try
        {
            texture = Texture.Decode(Run.Files.Data.Read(fileName)!);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            errorEvent?.Invoke(e.Message);
            return;
        }
        if (texture is null)
            errorEvent?.Invoke(NoPicture);
        else
            completeEvent?.Invoke(texture);
    }

    private static void FetchAndKeep(
        string filePath, string fileName, string hash, string failure, Action<Texture>? completeEvent, Action<string>? errorEvent) =>
        Fetch(filePath, failure, texture =>
        {
            try
            {
                Run.Files.Data.Write(fileName, texture.ToPng());
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
            {
                errorEvent?.Invoke(e.Message);
                return;
            }
            Run.Preferences.Set(fileName, hash);
            Run.Preferences.Flush();
            completeEvent?.Invoke(texture);
        }, errorEvent);

    private static void Fetch(string filePath, string failure, Action<Texture>? completeEvent, Action<string>? errorEvent)
    {
        loadingList.Value.Add(filePath);
        Run.Web.Get(filePath, answer =>
        {
            try
            {
                if (answer.Error.Length > 0)
                    errorEvent?.Invoke(answer.Error);
                else if (Texture.Decode(answer.Body) is { } texture)
                    completeEvent?.Invoke(texture);
                else
                    errorEvent?.Invoke(failure);
            }
            finally
            {
                loadingList.Value.Remove(filePath);
            }
        });
    }
}
