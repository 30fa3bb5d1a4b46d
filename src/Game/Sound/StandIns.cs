using BRIO.Load;
using BRIO.Movie;
using BRIO.Sound;
using Quill;

// The least of what belongs to other areas that lets sound and movies run. Whoever builds the real thing deletes it here.

#region By Assets: loading without a queue, and the record of what was fetched
namespace BRIO
{
    using Quill.AssetBundle;

    public enum ResourcesLoadType { Network, Local, StreamingAssets }

    public sealed class ResourcesConfig : DataAsset
    {
        [Authored] private ResourcesLoadType loadType = ResourcesLoadType.StreamingAssets;
        [Authored] private ResourcesLoadType byPlatformLoadType = ResourcesLoadType.StreamingAssets;
        [Authored] private string localLoadDirectoyPath = "../../";

        private static readonly RunLocal<ResourcesConfig> Own = new(static () => Run.Assets.BuiltIn<ResourcesConfig>("Config/ResourcesConfig") ?? new ResourcesConfig());

        private string address = "";
        private string version = "";

        public static ResourcesLoadType LoadType => Own.Value.loadType;
        public static ResourcesLoadType ByPlatformLoadType => Own.Value.byPlatformLoadType;
        public static string LocalLoadDirectoryPath => Own.Value.localLoadDirectoyPath;
        public static string ResourceServerAddress { get => Own.Value.address; set => Own.Value.address = value; }
        public static string ResourceServerVersion { get => Own.Value.version; set => Own.Value.version = value; }
        public static string GetSoundFileUrl() => ResourceServerAddress + "sound/" + ResourceServerVersion;
        public static string GetMovieFileUrl() => ResourceServerAddress + "movie/" + ResourceServerVersion;
    }

    public sealed class DownloadData : JsonSaveData<DownloadData>
    {
        [Stored] private List<CriSoundModel> criSoundCacheList = [];
        [Stored] private List<CriMovieModel> criMovieCacheList = [];

        public bool IsDirty { get; set; }
        public IReadOnlyList<CriSoundModel> CriSoundCacheList => criSoundCacheList;
        public IReadOnlyList<CriMovieModel> CriMovieCacheList => criMovieCacheList;

        public void SetCriSoundCache(CriSoundModel model)
        {
            RemoveCriSoundCache(model.Name);
            criSoundCacheList.Add(model);
        }

        public void SetCriMovieCache(CriMovieModel model)
        {
            RemoveCriMovieCache(model.Name);
            criMovieCacheList.Add(model);
        }

        public void RemoveCriSoundCache(string name) => criSoundCacheList.RemoveAll(model => model.Name == name);
        public void RemoveCriMovieCache(string name) => criMovieCacheList.RemoveAll(model => model.Name == name);
    }

    public static class CRILog
    {
        public static void Log(object log) => QuillDebug.GetQuillDebug("CRILog", true).AddLog(log);
        public static void LogWarning(object log) => Run.Log.Warning(log.ToString()!);
        public static void LogError(object log) => Run.Log.Error(log.ToString()!);
    }
}

namespace BRIO.Load
{
    public enum LoadErrorType { None, NotFound, Null, Timeout, NotConnected, Other }

    public sealed class LoadException(LoadErrorType errorType, string name) : Exception($"{errorType}: {name}")
    {
        public LoadErrorType ErrorType => errorType;
    }

    public abstract class LoaderBase<T>
    {
        public abstract void Load(Action<T> completedEvent, Action<LoadException> errorEvent);
    }

    public class FileLoaderFromLocal(string filePath) : LoaderBase<string>
    {
        public override void Load(Action<string> completedEvent, Action<LoadException> errorEvent)
        {
            if ((filePath.StartsWith(Run.Files.Cache.Path, StringComparison.Ordinal) ? Run.Files.Cache : Run.Files.Content) is { } folder && folder.Has(filePath))
                completedEvent(filePath);
            else
                errorEvent(new LoadException(LoadErrorType.NotFound, filePath));
        }
    }

    public sealed class FileLoaderFromStreamingAssets(string filePath) : FileLoaderFromLocal(filePath);

    public sealed class FileLoaderFromWebRequest(string url, string storagePath) : LoaderBase<string>
    {
        public override void Load(Action<string> completedEvent, Action<LoadException> errorEvent) =>
            Run.Web.Download(url, Run.Files.Cache, storagePath, request =>
            {
                if (request.Error.Length == 0)
                    completedEvent(storagePath);
                else
                    errorEvent(new LoadException(LoadErrorType.NotFound, url));
            });
    }

    public delegate void CriSoundLoadedDelegate(string acbPath, string awbPath);
    public delegate void CriMovieLoadedDelegate(string usmPath);

    public abstract class LoadRequestBase
    {
        public bool IsReleased { get; set; }
        public abstract void Request();
    }

    public sealed class LoadCriSoundRequest(string name, IEnumerable<LoaderBase<string>> loaders, CriSoundLoadedDelegate completedEvent, Action<LoadException> errorEvent) : LoadRequestBase
    {
        public string RequestName => name;

        public override void Request() => Next(new Queue<LoaderBase<string>>(loaders), "", "");

        private void Next(Queue<LoaderBase<string>> left, string acb, string awb)
        {
            if (IsReleased)
                return;
            if (left.TryDequeue(out var loader))
                loader.Load(path => Next(left, path.Contains(".acb") ? path : acb, path.Contains(".awb") ? path : awb), errorEvent);
            else
                completedEvent(acb, awb);
        }
    }

    public sealed class LoadCriMovieRequest(string name, LoaderBase<string> loader, CriMovieLoadedDelegate completedEvent, Action<LoadException> errorEvent) : LoadRequestBase
    {
        public string RequestName => name;

        public override void Request() => loader.Load(path => completedEvent(path), errorEvent);
    }

    public abstract class LoadRequestCommandBase(string commandName)
    {
        public string CommandName => commandName;

        public abstract void Request();
        public abstract void Release(bool forceRelease);

        protected static void AddRequest(IEnumerable<LoadRequestBase> requests) => requests.ToList().ForEach(static request => request.Request());
        protected static void AddRequestDownloadOnly(IEnumerable<LoadRequestBase> requests) => AddRequest(requests);
        protected static void RemoveRequest(IEnumerable<LoadRequestBase> requests) => requests.ToList().ForEach(static request => request.IsReleased = true);
    }
}
#endregion

#region By Presentation: what heroines react to
namespace BRIO
{
    public enum SituationType
    {
        Invalid, LoginBonus, Home, HomeMorning, HomeNoon, HomeNight, HomeMidNight, HomeNotice, RecordingRankS, RecordingRankABC, RecordingRankD,
        PortalRank1, PortalRank2, PortalRank3, PortalGift, PortalGiftFavorite, CardTop, PortalFirst, TotalLoginBonus, ComebackLoginBonus, PortalGiftLevelup,
        HomeCard = 101, HomeEvent, PortalSpecialGift, Archive = 201,
    }

    public static class SituationAsset
    {
        public readonly record struct SituationSet(SituationType type, int situationId);
    }
}
#endregion
