using Quill.AssetBundle;

namespace BRIO.Sound;

/// <summary>
/// Owns everything that sounds: the cue sheets, counted by their holders, the music, the effects that all screens share, and the
/// sounds of each scene.
/// </summary>
public sealed partial class CriSoundManager : SingletonComponent<CriSoundManager>
{
    private const float RmsScaleValue = 5;

    private readonly List<CachedCueSheetModel> cachedCueSheetList = [];
    private readonly Dictionary<Type, SceneSoundManagerBase> sceneSoundManagerDic = [];
    private CommonSeManager? commonSeManager;
    private BGMManager? bgmManager;
    private UserSaveData userSaveData = null!;
    private DownloadData downloadData = null!;
    private bool isInitialized;

    /// <summary>True once the catalogue is there.</summary>
    public static bool IsInitialized => IsValid && Instance.isInitialized;

    /// <summary>None while <see cref="IsInitialized"/> is false.</summary>
    public static BGMManager BgmManager => IsValid ? Instance.bgmManager! : null!;

    public static CommonSeManager? CommonSeManager => IsValid ? Instance.commonSeManager : null;

    public CriSoundManifest Manifest { get; private set; } = null!;

    /// <summary>Without the catalogue the game can't go on: the dialog restarts it.</summary>
    public void Initialize(UserSaveData saveData, DownloadData downloadData) =>
        new AssetRequestCommand<CriSoundManifest>(nameof(CriSoundManifest), nameof(CriSoundManifest), LoadType.Auto).RequestAsObservable()
            .Subscribe(manifest => SetUp(manifest, saveData, downloadData), static end =>
            {
                if (end.IsFailure)
                    PopupManager.Instance.ErrorCritical(end.Exception);
            })
            .AddTo(this);

    private void SetUp(CriSoundManifest manifest, UserSaveData saveData, DownloadData downloadData)
    {
        (Manifest, userSaveData, this.downloadData) = (manifest, saveData, downloadData);
        commonSeManager = new CommonSeManager(this, saveData);
        bgmManager = new BGMManager(this, saveData);
        Run.Scenes.Keep(Object);
        isInitialized = true;
    }

    /// <summary>Stores a setting, from 0 to 1; the players follow it in the same frame.</summary>
    public void SetVolume(SoundVolumeType type, float volume)
    {
        // In single precision, 0.53 times 100 is less than 53.
        userSaveData.SetSoundVolume(type, (int)((decimal)volume * 100));
        userSaveData.IsDirty = true;
    }

    /// <summary>In milliseconds; 0 when the sheet is not loaded or has no such cue.</summary>
    public long GetSoundLength(string cueSheetName, string cueName) => Run.Sound.FindSheet(cueSheetName)?.Find(cueName)?.Length ?? 0;

    // Sounds of scenes

    /// <summary>
    /// Gives a scene, or a part of one, its sounds for as long as it exists; when the player leaves, they fall silent. A scene that gives
    /// way to another of its kind leaves them to that one.
    /// </summary>
    public T CreateSceneSoundManager<T>(Component owner) where T : SceneSoundManagerBase, new()
    {
        var existing = GetSceneSoundManager<T>();
        var manager = existing.Exists() && existing.OwnerCount > 0 ? existing : Make<T>();
        manager.OwnerCount++;
        var visit = Disposable.Create(() =>
        {
            if (--manager.OwnerCount == 0 && manager.Exists())
                manager.Mute();
        });
        var scene = owner.Object.GetAbove<SceneBase>();
        if (scene.Exists())
            scene.EndWithVisit(visit);
        // What is still under way in a hidden scene may ask for them until it is destroyed.
        Disposable.Create(() =>
        {
            visit.Dispose();
            if (manager.OwnerCount == 0)
                Release(manager);
        }).AddTo(owner);
        return manager;
    }

    private T Make<T>() where T : SceneSoundManagerBase, new()
    {
        var manager = new SceneObject(typeof(T).FullName!) { Parent = Object }.Add<T>();
        sceneSoundManagerDic[typeof(T)] = manager;
        manager.Initialize(BgmManager, userSaveData);
        return manager;
    }

    /// <summary>The sounds of a scene, if it has any. While the game ends, none has.</summary>
    public static T? Find<T>() where T : SceneSoundManagerBase => IsValid ? Instance.GetSceneSoundManager<T>() : null;

    public T? GetSceneSoundManager<T>() where T : SceneSoundManagerBase =>
        sceneSoundManagerDic.GetValueOrDefault(typeof(T)) is var manager && manager.Exists() ? (T)manager : null;

    /// <summary>Ends the sounds of a scene before the scene itself ends, if it has any.</summary>
    public void ReleaseSceneSoundManager<T>() where T : SceneSoundManagerBase
    {
        if (GetSceneSoundManager<T>() is var manager && manager.Exists())
            Release(manager);
    }

    private void Release(SceneSoundManagerBase manager)
    {
        // Another one may stand in its place already.
        if (sceneSoundManagerDic.GetValueOrDefault(manager.GetType()) == manager)
            sceneSoundManagerDic.Remove(manager.GetType());
        manager.Release();
    }

    /// <summary>
    /// How far a mouth is open, from 0 to 1, whatever the volume of voices is. With that at 0 it is -1 while a voice of the scene
    /// plays unheard.
    /// </summary>
    public float GetRms<T>() where T : SceneSoundManagerBase
    {
        var volume = userSaveData.VoiceVolumeValue01;
        if (volume > 0)
            return Math.Clamp(1 / volume * RmsScaleValue * Run.Sound.Voices.Level, 0, 1);
        return sceneSoundManagerDic.TryGetValue(typeof(T), out var manager) && manager.IsVoicePlaying ? -1 : 0;
    }

    public void Release()
    {
        commonSeManager?.Release();
        bgmManager?.Release();
        foreach (var manager in sceneSoundManagerDic.Values)
            manager.Release();
        sceneSoundManagerDic.Clear();
        for (var i = cachedCueSheetList.Count - 1; i >= 0; i--)
            Remove(cachedCueSheetList[i]);
    }

    protected override void Destroyed()
    {
        Release();
        base.Destroyed();
    }
}

public enum SoundVolumeType { Master, Bgm, Se, Voice }
