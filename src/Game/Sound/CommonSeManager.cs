using BRIO.Sound;

namespace BRIO;

/// <summary>The effects of every screen: taps, popups, pages.</summary>
public enum CommonSeType
{
    Select = 1, Decide, Cancel, Toggle,
    Popup = 6,
    PageSwipe = 8,
    ItemGet = 2,
    Countup = 10, Stamp, TitleTop, ContentsUnlock, Facility,
    ScenarioStart = 16,
    ScenarioChange = 18, PortalBondsLevelUp1, PortalBondsLevelUp2, PortalBondsLevelUp3, PortalScreenShot,
}

/// <summary>Cues of the common sheet that have names of their own.</summary>
public enum CommonSeCueName { chara_001, chara_002, common_voice }

/// <summary>Plays the effects that all screens share.</summary>
public sealed class CommonSeManager
{
    /// <summary>How many sound at once: a button and the popup that it opens are heard together.</summary>
    private const int Most = 4;

    private readonly CueSheetCommand command = new(CueSheetType.CommonSe);
    private readonly SoundSource[] soundSources = new SoundSource[Most];
    private int last;

    public bool IsInitialized { get; private set; }

    public CommonSeManager(Component owner, UserSaveData userSaveData)
    {
        for (var i = 0; i < Most; i++)
            soundSources[i] = owner.CreateSource<SoundSource>(SoundSourceType.CommonSe);
        command.LoadRequest(_ => IsInitialized = true);
        owner.Watch(() => userSaveData.SeVolumeValue01, SetVolume);
    }

    /// <param name="id">The cue's number in the sheet, which is not the number in its name.</param>
    public void Play(int id) => Next().Play(id);
    public void Play(CommonSeType type) => Play($"common_{(int)type:D3}");
    public void Play(CommonSeCueName name) => Play(name.ToString());
    public void Play(string cueName) => Next().Play(cueName);

    private SoundPlayer Next()
    {
        if (!IsInitialized)
            Run.Log.Warning("初期化が完了していません");
        last = (last + 1) % Most;
        var player = soundSources[last].Player;
        player.Sheet = command.CueSheetName;
        return player;
    }

    public void Stop() => Array.ForEach(soundSources, static source => source.Stop());
    public void Pause(bool pause) => Array.ForEach(soundSources, source => source.Player.Pause(pause));
    public void SetVolume(float volume) => Array.ForEach(soundSources, source => source.Player.Volume = volume);
    public void Release() => command.Release();
}
