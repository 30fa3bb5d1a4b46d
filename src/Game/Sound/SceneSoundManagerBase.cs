using BRIO.Sound;

namespace BRIO;

/// <summary>
/// The sounds of one scene: its cue sheets, and a few sources that play effects and voices in turn. The sound manager makes it
/// (<see cref="CriSoundManager.CreateSceneSoundManager{T}"/>) and releases it with the scene.
/// </summary>
public abstract class SceneSoundManagerBase : Component
{
    private const float BgmFadeTime = 0.25f;

    /// <summary>Screens wait for the end of a line. One whose voice is missing ends after this time, in which it can be read.</summary>
    private const float MissingVoiceTime = 4;

    private readonly List<CueSheetCommand> cueSheetCommands = [];
    private CueSheetCommand? loadedSituationVoiceCmd;
    private float? missingVoiceEnd;

    /// <summary>The scenes and parts of scenes that have these sounds: more than one, while a scene gives way to another of its kind.</summary>
    internal int OwnerCount { get; set; }

    protected BGMManager BgmManager { get; private set; } = null!;
    protected SoundSource[] SeSourceList { get; private set; } = [];
    protected SoundSource[] VoiceSourceList { get; private set; } = [];

    /// <summary>The sheets that go with the scene.</summary>
    protected IReadOnlyList<CueSheetCommand> CueSheetCommands => cueSheetCommands;

    /// <summary>The volume that the player has set, for scenes that fade their own sources.</summary>
    protected float seVolume { get; private set; }

    /// <summary>The sources that were used last.</summary>
    protected int SeSourceIndex { get; set; }
    protected int VoiceSourceIndex { get; set; }

    public SoundSource CurrentVoiveSource => VoiceSourceList[VoiceSourceIndex];

    /// <summary>Whether the last line was said to its end; one that was stopped was not.</summary>
    public bool IsVoicePlayEnd => CurrentVoiveSource.Player.State switch
    {
        SoundState.PlayedToEnd or SoundState.Error => true,
        SoundState.Stopped => Run.Clock.RealTime >= missingVoiceEnd,
        _ => false,
    };

    public bool IsVoicePlaying => CurrentVoiveSource.IsPlaying();

    /// <summary>A scene that needs more sources calls the other overload with its numbers.</summary>
    public virtual void Initialize(BGMManager bgmManager, UserSaveData userSaveData) => Initialize(1, 1, bgmManager, userSaveData);

    protected void Initialize(int seSourceNum, int voiceSourceNum, BGMManager bgmManager, UserSaveData userSaveData)
    {
        BgmManager = bgmManager;
        SeSourceList = Create(seSourceNum, SoundSourceType.Se);
        VoiceSourceList = Create(voiceSourceNum, SoundSourceType.Voice);
        this.Watch(() => userSaveData.SeVolumeValue01, volume => SetSeVolume(seVolume = volume));
        this.Watch(() => userSaveData.VoiceVolumeValue01, SetVoiceVolume);
    }

    private SoundSource[] Create(int count, SoundSourceType type) => [.. Enumerable.Range(0, count).Select(_ => this.CreateSource<SoundSource>(type))];

    // Loading

    /// <summary>The callback comes when each sheet is there or can't be had.</summary>
    public void Load(CueSheetCommand[] commands, Action? completedEvent)
    {
        var left = commands.Length;
        foreach (var command in commands)
            Load(command, () => left--);
        this.Once(() => left == 0, () => completedEvent?.Invoke());
    }

    /// <summary>The sheet is given back with the scene, even if it is still on its way then.</summary>
    public void Load(CueSheetCommand command, Action? completedEvent)
    {
        cueSheetCommands.Add(command);
        command.LoadRequest(_ => completedEvent?.Invoke());
    }

    /// <summary>Loads a sheet unless the scene has it already. The callback gets the command that holds it, even if it can't be had.</summary>
    public void LoadOnce(CueSheetCommand command, Action<CueSheetCommand> completedEvent)
    {
        if (cueSheetCommands.Find(known => known.IsLoaded && known.CueSheetName == command.CueSheetName) is { } loaded)
            completedEvent(loaded);
        else
            Load(command, () => completedEvent(command));
    }

    public static bool IsCueName(CueSheetCommand? command, string cueName) =>
        command is not null && Run.Sound.FindSheet(command.CueSheetName)?.Find(cueName) is not null;

    // Playing

    /// <summary>For scenes that choose the source by the cue.</summary>
    public virtual void Play(CueSheetCommand command, int id) => Run.Log.Info($"個別再生処理 {command.CueSheetName}: {id}");
    public virtual void Play(CueSheetCommand command, string cueName) => Run.Log.Info($"個別再生処理 {command.CueSheetName}: {cueName}");

    public virtual void PlayBgm(int id) => BgmManager.Play(id, 1, BgmFadeTime, true);

    /// <summary>The scene keeps its own hold on the sheet.</summary>
    public virtual void PlayBgm(CueSheetCommand command, string cueName, float fadeTime) =>
        BgmManager.Load(new CueSheetCommand(command.CueSheetType, command.CueSheetName), own => BgmManager.Play(own, cueName, 1, fadeTime, true));

    public virtual void FadeBgm(float volume, float fadeTime) => BgmManager.Fade(volume, fadeTime, null);
    public virtual void PlayCommonSe(int id) => CriSoundManager.CommonSeManager?.Play(id);

    public SoundSource PlaySe(CueSheetCommand command, int id) => PlaySe(command.CueSheetName, id);
    public SoundSource PlaySe(CueSheetCommand command, string cueName, bool isLoop = false) => PlaySe(command.CueSheetName, cueName, isLoop);

    public SoundSource PlaySe(string cueSheetName, int id)
    {
        var source = NextSe(cueSheetName, false);
        source.Player.Play(id);
        return source;
    }

    public SoundSource PlaySe(string cueSheetName, string cueName, bool isLoop = false)
    {
        var source = NextSe(cueSheetName, isLoop);
        source.Play(cueName);
        return source;
    }

    /// <param name="command">The cue sheet, which must be loaded.</param>
    /// <param name="id">The cue's number.</param>
    /// <param name="startTime">Where in the cue it starts, in milliseconds.</param>
    public void PlayVoice(CueSheetCommand command, int id, int startTime = 0) => PlayVoice(command.CueSheetName, id, startTime);
    public void PlayVoice(string cueSheetName, int id, int startTime = 0) => Say(cueSheetName, startTime, player => player.Play(id));
    public SoundSource PlayVoice(CueSheetCommand command, string cueName, int startTime = 0) => PlayVoice(command.CueSheetName, cueName, startTime);

    public SoundSource PlayVoice(string cueSheetName, string cueName, int startTime = 0) => Say(cueSheetName, startTime, player => player.Play(cueName));

    /// <summary>A line that nobody reads meanwhile: each time another take of it, if there are several.</summary>
    protected SoundSource PlayTake(CueSheetCommand command, string cueName) =>
        PlayVoice(command, Run.Sound.FindSheet(command.CueSheetName)?.Next(cueName)?.Name ?? cueName);

    private SoundSource NextSe(string cueSheetName, bool isLoop)
    {
        SeSourceIndex = (SeSourceIndex + 1) % SeSourceList.Length;
        return Prepare(SeSourceList[SeSourceIndex], cueSheetName, isLoop, 0);
    }

    private SoundSource Say(string cueSheetName, int startTime, Action<SoundPlayer> play)
    {
        VoiceSourceIndex = (VoiceSourceIndex + 1) % VoiceSourceList.Length;
        var source = Prepare(VoiceSourceList[VoiceSourceIndex], cueSheetName, false, startTime);
        play(source.Player);
        missingVoiceEnd = source.Player.State == SoundState.Stopped ? Run.Clock.RealTime + MissingVoiceTime : null;
        return source;
    }

    private static SoundSource Prepare(SoundSource source, string cueSheetName, bool isLoop, int startTime)
    {
        source.Stop();
        (source.Player.Sheet, source.Player.Loop, source.Player.StartTime) = (cueSheetName, isLoop, startTime);
        return source;
    }

    // Lines of heroines

    /// <summary>
    /// Loads the sheet of a line in the place of the last one, and silences what still sounds. When the next line is asked for
    /// before this one is there, its callback does not come.
    /// </summary>
    public CueSheetCommand? LoadSituationVoice(VoiceModel model, Action? onCompleted)
    {
        var command = model.CreateCueSheetCommand();
        var last = loadedSituationVoiceCmd;
        if (last is not null)
            Stop(false);
        if (command is null || (last is { IsLoaded: true } && last.CueSheetName == command.CueSheetName))
        {
            onCompleted?.Invoke();
            return last;
        }
        loadedSituationVoiceCmd = command;
        last?.Release();
        command.LoadRequest(_ => onCompleted?.Invoke());
        return command;
    }

    public void PlaySituationVoice(VoiceModel model)
    {
        if (model.CreateCueSheetCommand() is { } command)
            PlayVoice(command, model.CreateCueName());
    }

    // All sources

    /// <summary>Holds every sound of the scene, or lets it go on.</summary>
    public void Pause(bool pause) => ForAll(source => source.Player.Pause(pause));

    public void Stop(bool bgmStop)
    {
        ForAll(static source => source.Stop());
        missingVoiceEnd = null;
        if (bgmStop)
            BgmManager.Stop(BgmFadeTime);
    }

    private void ForAll(Action<SoundSource> action)
    {
        Array.ForEach(SeSourceList, action);
        Array.ForEach(VoiceSourceList, action);
    }

    public void SetSeVolume(float volume) => Array.ForEach(SeSourceList, source => source.Player.Volume = volume);
    public void SetVoiceVolume(float volume) => Array.ForEach(VoiceSourceList, source => source.Player.Volume = volume);

    /// <summary>Back to what the player has set.</summary>
    public static void ResetVoiceVolume(SoundSource source) => source.Player.Volume = GameManager.Instance.SaveData.VoiceVolumeValue01;

    /// <summary>For a scene that was left: nothing of it is heard any more.</summary>
    internal void Mute()
    {
        Stop(false);
        SetSeVolume(0);
        SetVoiceVolume(0);
    }

    public void Release()
    {
        foreach (var command in cueSheetCommands)
            command.Release();
        cueSheetCommands.Clear();
        loadedSituationVoiceCmd?.Release();
        loadedSituationVoiceCmd = null;
        if (this.Exists())
            Object.Destroy();
    }
}
