using BRIO.Load;
using BRIO.Sound;
using Quill.AssetBundle;

namespace BRIO.Movie;

/// <summary>Finds the file of a movie, wherever it comes from, and makes what plays it.</summary>
public sealed class CriMovieManager : SingletonComponent<CriMovieManager>
{
    /// <summary>While the game is being made, it stands for movies that are still to come.</summary>
    private const string Placeholder = "logo";

    private readonly MediaFiles files = new("movie", "Movie", "Movie ", "動画");
    private DownloadData downloadData = null!;
    private bool isInitialized;

    /// <summary>True once the catalogue is there.</summary>
    public static bool IsInitialized => IsValid && Instance.isInitialized;

    public CriMovieManifest Manifest { get; private set; } = null!;

    /// <summary>The volume of movies, of the player's master volume.</summary>
    public float Volume { get; private set; }

    /// <summary>Without the catalogue the game can't go on: the dialog restarts it.</summary>
    public void Initialize(UserSaveData saveData, DownloadData downloadData) =>
        new AssetRequestCommand<CriMovieManifest>(nameof(CriMovieManifest), nameof(CriMovieManifest), LoadType.Auto).RequestAsObservable()
            .Subscribe(manifest => SetUp(manifest, saveData, downloadData), static end =>
            {
                if (end.IsFailure)
                    PopupManager.Instance.ErrorCritical(end.Exception);
            })
            .AddTo(this);

    private void SetUp(CriMovieManifest manifest, UserSaveData saveData, DownloadData downloadData)
    {
        (Manifest, this.downloadData) = (manifest, downloadData);
        this.Watch(() => saveData.MasterVolumeValue01, volume => Volume = volume);
        Run.Scenes.Keep(Object);
        isInitialized = true;
    }

    /// <summary>Prepares the loading of a movie.</summary>
    /// <param name="movieName">The movie's name in the catalogue.</param>
    /// <param name="endedEvent">Gets the path of a file that can be played, or none; called exactly once.</param>
    /// <param name="completedEvent">Gets what is to be put into the queue, if anything is.</param>
    public void CreateLoadCriMovieRequest(string movieName, Action<string?> endedEvent, Action<List<LoadRequestBase>> completedEvent)
    {
        if ((Find(movieName) ?? (ResourceManager.IsUseNoDataResource ? Manifest.Find(Placeholder) : null)) is not { } model)
        {
            endedEvent(null);
            return;
        }
        var isMissing = MediaFiles.IsRemote(model.File) && !IsCached(model);
        if (MediaFiles.IsRemote(model.File))
            CRILog.Log($"{(isMissing ? "キャッシュなし" : "キャッシュあり")} : Movie {movieName}");
        completedEvent([new LoadCriMovieRequest(model.Name, files.CreateLoader(model.File, !isMissing), Arrived, Failed)]);

        void Arrived(string path) => endedEvent(!isMissing || SaveCache(model) ? PathOf(path) : null);

        void Failed(LoadException error)
        {
            LogError(movieName, error);
            endedEvent(null);
        }

        // Movies that come with the program are named from its folder on.
        static string PathOf(string path) => Path.Combine(Run.Files.Content?.Path ?? "", path);
    }

    /// <summary>Prepares the download of a movie that is missing on this device.</summary>
    public void CreateDownloadOnlyCriMovieRequest(string movieName, Action<List<LoadRequestBase>> completedEvent)
    {
        if (Find(movieName) is not { } model)
            return;
        var downloader = files.CreateDownloader(model.File);
        completedEvent([new LoadCriMovieRequest(movieName, downloader, _ => SaveCache(model), error => LogError(movieName, error))]);
    }

    /// <summary>None, and a line in the log, when it is not listed or its file would leave its folder.</summary>
    private CriMovieModel? Find(string name)
    {
        if (Manifest.Find(name) is not { } model)
            CRILog.LogError($"CRIMovieManifestに\n{name}が存在しません\nTools/BRIO/Movie/ConvertManifestにてコンバートしてください！");
        else if (!MediaFiles.IsInside(model.File))
            CRILog.LogError($"{name} lies outside its folder");
        else
            return model;
        return null;
    }

    private static void LogError(string name, LoadException error) => CRILog.LogError($"FileRequest エラー : {error.Message} ({name})");

    // Movies on this device

    /// <summary>Whether nothing needs to be fetched. What is not listed never can be.</summary>
    public bool IsAlreadyDownloaded(string movieName) => Find(movieName) is not { } model || !MediaFiles.IsRemote(model.File) || IsCached(model);

    public long GetTotalFileSize(IReadOnlyCollection<string> movieNames) => Manifest.GetFileSize(movieNames);

    public void ClearCache() => files.Clear();

    private bool IsCached(CriMovieModel model)
    {
        if (downloadData.CriMovieCacheList.FirstOrDefault(record => record.Name == model.Name) is not { } record)
            return false;
        if (record.IsSameParam(model))
            return files.IsWhole(model.File);
        Forget(record);
        return false;
    }

    /// <summary>Forgets a movie that could not be read: the next time it is fetched anew.</summary>
    public void Forget(string movieName)
    {
        if (downloadData.CriMovieCacheList.FirstOrDefault(record => record.Name == movieName) is { } record)
            Forget(record);
    }

    private void Forget(CriMovieModel record)
    {
        if (MediaFiles.IsInside(record.File))
            files.Delete(record.File);
        downloadData.RemoveCriMovieCache(record.Name);
        downloadData.IsDirty = true;
    }

    /// <summary>False when something else arrived than was listed.</summary>
    private bool SaveCache(CriMovieModel model)
    {
        if (!files.IsWhole(model.File))
            return false;
        downloadData.SetCriMovieCache(new CriMovieModel(model.Name, model.Hash, model.FileSize, model.IsLoadFromStreamingAssets, model.ByPlatform));
        downloadData.IsDirty = true;
        return true;
    }

    // Players

    public FilmPlayer CreateCriManaMovieControllerForUI() => new SceneObject("MovieForUI") { Parent = Object }.Add<FilmPlayer>();

    public void ReleaseCriManaMovieControllerForUI(FilmPlayer controller)
    {
        if (controller.Exists())
            controller.Object.Destroy();
    }
}
