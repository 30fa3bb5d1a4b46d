using BRIO.Sound;

namespace BRIO;

/// <summary>
/// The music. One piece gives way to the next while both are heard; between pieces that screens ask for, it plays through the
/// player's own list.
/// </summary>
public sealed partial class BGMManager
{
    private const float UsualFadeTime = 1;

    /// <summary>After silence nothing has to give way.</summary>
    private const float ShortFadeTime = 0.25f;

    private readonly Component owner;
    private readonly CustomCriAtomSource[] soundSources = new CustomCriAtomSource[2];

    /// <summary>The hold on what each source plays.</summary>
    private readonly CueSheetCommand?[] commands = new CueSheetCommand?[2];

    private float optionVolume;
    private float volumeRate = 1;
    private int nowSourceIndex;
    private string playCueSheetName = "";
    private bool isPause;

    private CustomCriAtomSource ActiveSoundSource => soundSources[nowSourceIndex];

    /// <param name="owner">The component with which the music ends.</param>
    /// <param name="userSaveData">The settings whose volume the music follows.</param>
    public BGMManager(Component owner, UserSaveData userSaveData)
    {
        this.owner = owner;
        for (var i = 0; i < soundSources.Length; i++)
            soundSources[i] = owner.CreateSource<CustomCriAtomSource>(SoundSourceType.Bgm);
        owner.EachUpdate().Subscribe(_ => Update()).AddTo(owner);
        owner.Watch(() => userSaveData.BgmVolumeValue01, volume =>
        {
            optionVolume = volume;
            SetVolume(optionVolume * volumeRate);
        });
        Run.Application.Pauses.Subscribe(ComeBack).AddTo(owner);
    }

    // Loading. What can't be had is handed over too, and plays nothing.

    public void Load(int bgmId, Action<CueSheetCommand> completedEvent) => Load(new CueSheetCommand(CueSheetType.Bgm, bgmId), completedEvent);

    public void Load(CueSheetCommand command, Action<CueSheetCommand> completedEvent) => command.LoadRequest(_ => completedEvent(command));

    public void Load(int[] bgmIds, Action<CueSheetCommand[]> completedEvent) => Load(Commands(bgmIds), completedEvent);

    public void Load(CueSheetCommand[] commands, Action<CueSheetCommand[]> completedEvent) => LoadAll(commands, completedEvent, register: true);

    /// <summary>Brings the files onto this device, for later.</summary>
    public void PreLoad(int bgmId, Action<CueSheetCommand> completedEvent) => PreLoad(new CueSheetCommand(CueSheetType.Bgm, bgmId), completedEvent);

    public void PreLoad(CueSheetCommand command, Action<CueSheetCommand> completedEvent) => command.PreloadRequest(_ => completedEvent(command));

    public void PreLoad(int[] bgmIds, Action<CueSheetCommand[]> completedEvent) => PreLoad(Commands(bgmIds), completedEvent);

    public void PreLoad(CueSheetCommand[] commands, Action<CueSheetCommand[]> completedEvent) => LoadAll(commands, completedEvent, register: false);

    private static CueSheetCommand[] Commands(int[] bgmIds) => Array.ConvertAll(bgmIds, static id => new CueSheetCommand(CueSheetType.Bgm, id));

    private void LoadAll(CueSheetCommand[] commands, Action<CueSheetCommand[]> completedEvent, bool register)
    {
        var left = commands.Length;
        foreach (var command in commands)
            command.LoadRequest(_ => left--, register);
        owner.Once(() => left == 0, () => completedEvent(commands));
    }

    // Playing

    public void Play(int bgmId, float volumeRate, float fadeTime, bool isLoop) =>
        Load(bgmId, command => Play(command, null, volumeRate, fadeTime, isLoop));

    /// <summary>Gives way to this piece; if it plays already, it goes on. Music that is missing changes nothing.</summary>
    /// <param name="command">Loaded for this call, which takes it over and gives it back when the music ends.</param>
    /// <param name="cueName">Without one, the sheet's first cue.</param>
    /// <param name="volumeRate">From 0 to 1, below what the player has set.</param>
    /// <param name="fadeTime">In seconds.</param>
    /// <param name="isLoop">Whether it begins anew after its end.</param>
    public void Play(CueSheetCommand command, string? cueName, float volumeRate, float fadeTime, bool isLoop)
    {
        if (Run.Sound.FindSheet(command.CueSheetName) is null)
        {
            Run.Log.Warning($"No music {command.CueSheetName}");
            command.Release();
            return;
        }
        (this.volumeRate, playCueSheetName) = (volumeRate, command.CueSheetName);
        if (fadeTime == UsualFadeTime && !Array.Exists(soundSources, static source => source.IsPlaying()))
            fadeTime = ShortFadeTime;
        if (ActiveSoundSource.IsPlaying())
        {
            if (IsSame(ActiveSoundSource, command.CueSheetName, cueName))
            {
                ActiveSoundSource.SetLoop(isLoop);
                FadeSoundSource(ActiveSoundSource, volumeRate, fadeTime, null);
                Hold(nowSourceIndex, command);
                return;
            }
            Stop(nowSourceIndex, fadeTime);
            nowSourceIndex = 1 - nowSourceIndex;
        }
        Begin(command, cueName, volumeRate, fadeTime, isLoop);
    }

    private static bool IsSame(CustomCriAtomSource source, string cueSheetName, string? cueName) =>
        source.Player.Sheet == cueSheetName && (string.IsNullOrEmpty(cueName) || source.CueName is "" || source.CueName == cueName) && !source.IsFadingOut;

    private void Begin(CueSheetCommand command, string? cueName, float volumeRate, float fadeTime, bool isLoop)
    {
        var source = ActiveSoundSource;
        // Music that was still leaving on this source is gone now.
        source.KillFade(complete: true);
        Hold(nowSourceIndex, command);
        source.SetLoop(isLoop);
        source.Player.Volume = fadeTime == 0 ? optionVolume * volumeRate : 0;
        (source.Player.Sheet, source.CueName) = (command.CueSheetName, cueName ?? "");
        if (source.CueName.Length == 0)
            source.Player.Play();
        else
            source.Play(source.CueName);
        FadeSoundSource(source, volumeRate, fadeTime, null);
    }

    private void Hold(int index, CueSheetCommand? command)
    {
        var old = commands[index];
        commands[index] = command;
        if (old is null)
            return;
        if (old.CueSheetName != command?.CueSheetName)
            Run.Log.Info($"解放処理　{old.CueSheetName}");
        old.Release();
    }

    public void Stop(float fadeTime) => Stop(nowSourceIndex, fadeTime);

    private void Stop(int index, float fadeTime)
    {
        var source = soundSources[index];
        FadeSoundSource(source, 0, fadeTime, () =>
        {
            source.Stop();
            (source.Player.Sheet, source.CueName) = ("", "");
            Hold(index, null);
        });
    }

    /// <summary>Changes how loud the present piece is, until the next one.</summary>
    public void Fade(float volumeRate, float fadeTime, Action? completedEvent) => FadeSoundSource(ActiveSoundSource, volumeRate, fadeTime, completedEvent);

    private void FadeSoundSource(CustomCriAtomSource source, float volumeRate, float fadeTime, Action? completedEvent)
    {
        var volume = optionVolume * volumeRate;
        if (source.Player.Volume == volume && !source.IsFading)
            completedEvent?.Invoke();
        else
            source.Fade(volume, fadeTime, completedEvent);
    }

    /// <summary>Holds the music, or lets it go on.</summary>
    public void Pause(bool pause)
    {
        isPause = pause;
        Array.ForEach(soundSources, source => source.Player.Pause(pause));
    }

    /// <summary>At once, also for music that is still fading in. What fades out goes on leaving.</summary>
    public void SetVolume(float volume)
    {
        foreach (var source in soundSources)
        {
            if (!source.IsPlaying() || source.IsFadingOut)
                continue;
            source.KillFade(complete: true);
            source.Player.Volume = volume;
        }
    }

    /// <summary>Empty while no music plays.</summary>
    public string GetPlayingCueSheetName() => ActiveSoundSource.IsPlaying() ? playCueSheetName : "";

    /// <summary>While the player was away, the whole mixer stood still.</summary>
    private void ComeBack(bool isAway)
    {
        if (isAway || isPause || !ActiveSoundSource.IsPlaying() || ActiveSoundSource.IsFadingOut)
            return;
        ActiveSoundSource.KillFade(complete: true);
        ActiveSoundSource.Player.Volume = 0;
        FadeSoundSource(ActiveSoundSource, volumeRate, ShortFadeTime, null);
    }
}
