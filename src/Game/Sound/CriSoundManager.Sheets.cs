using BRIO.Load;

namespace BRIO.Sound;

/// <summary>From the name of a cue sheet to its sounds: where its files come from, and who holds it.</summary>
partial class CriSoundManager
{
    private readonly MediaFiles files = new("sound", "Sound", "", "サウンド");

    // Loading

    /// <summary>Prepares the loading of a sheet; one that is already there is only counted once more.</summary>
    /// <param name="cueSheetName">The sheet's name in the catalogue.</param>
    /// <param name="registerCueSheet">Whether it is to be played from.</param>
    /// <param name="endedEvent">Told the answer, exactly once.</param>
    /// <param name="completedEvent">Gets what is to be put into the queue, if anything is.</param>
    public void CreateLoadCriSoundRequest(
        string cueSheetName, bool registerCueSheet, Action<CueSheetAnswer> endedEvent, Action<List<LoadRequestBase>> completedEvent)
    {
        if (GetCachedCueSheet(cueSheetName) is { } cached)
        {
            cached.IncreaseReferenceCount();
            endedEvent(CueSheetAnswer.Held);
            return;
        }
        if (Find(cueSheetName) is not { } model)
        {
            endedEvent(CueSheetAnswer.None);
            return;
        }
        var isRemote = model.Files.Any(MediaFiles.IsRemote);
        var isMissing = isRemote && !IsCached(model);
        var loaders = model.Files.Select(file => files.CreateLoader(file, !isMissing));
        completedEvent([new LoadCriSoundRequest(cueSheetName, loaders, (acbPath, awbPath) =>
        {
            if (isMissing && !SaveCache(model))
                endedEvent(CueSheetAnswer.None);
            else if (!registerCueSheet)
                endedEvent(CueSheetAnswer.Fetched);
            else if (RegisterCueSheet(cueSheetName, acbPath, awbPath))
                endedEvent(CueSheetAnswer.Held);
            else if (!isRemote)
                endedEvent(CueSheetAnswer.None);
            else
            {
                // Damaged as it is, it would never sound: it comes anew, but not for ever.
                Forget(model);
                if (isMissing)
                    endedEvent(CueSheetAnswer.None);
                else
                    Run.Current.Post(() => CreateLoadCriSoundRequest(cueSheetName, registerCueSheet, endedEvent, completedEvent));
            }
        }, error =>
        {
            LogError(cueSheetName, error);
            endedEvent(CueSheetAnswer.None);
        })]);
    }

    /// <summary>Prepares the download of a sheet that is missing on this device.</summary>
    public void CreateDownloadOnlyCriSoundRequest(string cueSheetName, Action<List<LoadRequestBase>> completedEvent)
    {
        if (Find(cueSheetName) is not { } model)
            return;
        var downloaders = model.Files.Select(files.CreateDownloader);
        completedEvent([new LoadCriSoundRequest(cueSheetName, downloaders, (_, _) => SaveCache(model), error => LogError(cueSheetName, error))]);
    }

    /// <summary>None, and a line in the log, when it is not listed or its files would leave their folder.</summary>
    private CriSoundModel? Find(string name)
    {
        if (Manifest.Find(name) is not { Files.Count: > 0 } model)
            CRILog.LogError($"CRISoundManifestに\n{name}が存在しません\nTools/BRIO/CriSound/ConvertManifestにてコンバートしてください！");
        else if (!model.Files.All(MediaFiles.IsInside))
            CRILog.LogError($"{name} lies outside its folder");
        else
            return model;
        return null;
    }

    private static void LogError(string name, LoadException error) => CRILog.LogError($"FileRequest エラー : {error.Message} ({name})");

    // Cue sheets on this device

    /// <summary>Whether nothing needs to be fetched. What is not listed never can be.</summary>
    public bool IsAlreadyDownloaded(string cueSheetName) =>
        Find(cueSheetName) is not { } model || !model.Files.Any(MediaFiles.IsRemote) || IsCached(model);

    public long GetTotalFileSize(IReadOnlyCollection<string> cueSheetNames) => Manifest.GetFileSize(cueSheetNames);

    public void ClearCache() => files.Clear();

    /// <summary>Forgets and deletes what is there in another version, or not whole.</summary>
    private bool IsCached(CriSoundModel model)
    {
        if (downloadData.CriSoundCacheList.FirstOrDefault(record => record.Name == model.Name) is not { } record)
            return false;
        if (record.IsSameParam(model) && model.Files.All(files.IsWhole))
            return true;
        Forget(record);
        return false;
    }

    private void Forget(CriSoundModel record)
    {
        foreach (var file in record.Files.Where(MediaFiles.IsInside))
            files.Delete(file);
        downloadData.RemoveCriSoundCache(record.Name);
        downloadData.IsDirty = true;
    }

    /// <summary>False when something else arrived than was listed.</summary>
    private bool SaveCache(CriSoundModel model)
    {
        if (!model.Files.Where(MediaFiles.IsRemote).All(files.IsWhole))
            return false;
        downloadData.SetCriSoundCache(new CriSoundModel(model.Name, [.. model.Files]));
        downloadData.IsDirty = true;
        return true;
    }

    // Holders of cue sheets

    public CachedCueSheetModel? GetCachedCueSheet(string cueSheetName) => cachedCueSheetList.Find(cached => cached.CueSheet.Name == cueSheetName);

    /// <summary>Counts one holder more. False, and a line in the log, when the files are damaged.</summary>
    public bool RegisterCueSheet(string cueSheetName, string acbPath, string awbPath)
    {
        if (GetCachedCueSheet(cueSheetName) is { } cached)
        {
            cached.IncreaseReferenceCount();
            return true;
        }
        if (!Run.Sound.AddSheet(cueSheetName, PathOf(acbPath), awbPath.Length > 0 ? PathOf(awbPath) : null))
            return false;
        cachedCueSheetList.Add(new CachedCueSheetModel(Run.Sound.FindSheet(cueSheetName)!));
        return true;

        // Sounds that come with the program are named from its folder on.
        static string PathOf(string path) => Path.Combine(Run.Files.Content?.Path ?? "", path);
    }

    /// <summary>
    /// Counts one holder less. Without any, the sheet goes in the next frame, unless somebody asks for it before; by force it goes
    /// at once.
    /// </summary>
    public void ReleaseCueSheet(string cueSheetName, bool forceRelease)
    {
        if (GetCachedCueSheet(cueSheetName) is not { } cached)
            return;
        cached.DecreaseReferenceCount();
        if (forceRelease)
            Remove(cached);
        else if (cached.ReferenceCount == 0)
            this.AfterFrames(1, () =>
            {
                if (cached.ReferenceCount == 0)
                    Remove(cached);
            });
    }

    private void Remove(CachedCueSheetModel cached)
    {
        if (cachedCueSheetList.Remove(cached))
            Run.Sound.RemoveSheet(cached.CueSheet.Name);
    }
}
