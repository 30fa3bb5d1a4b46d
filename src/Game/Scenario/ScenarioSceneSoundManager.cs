using BRIO.Sound;

namespace BRIO.Menu.Scenario;

/// <summary>The music, effects and voices of a story. What is missing is silent.</summary>
public class ScenarioSceneSoundManager : SceneSoundManagerBase
{
    /// <summary>The source of the one effect that goes on and on.</summary>
    public const int LoopSource = 1;

    private const int LineSource = 0;

    /// <summary>For lines that are heard again from the log.</summary>
    private const int LogSource = 1;

    private readonly Dictionary<int, CueSheetCommand> bgmCueSheetCommandList = [];
    private readonly Tween?[] fades = new Tween?[2];
    private CueSheetCommand? voiceCueSheetCmd;
    private CueSheetCommand? gachaSeCueSheetCmd;
    private IDisposable? timeDisposable;

    /// <summary>The sheet of sound effects.</summary>
    protected CueSheetCommand? seCueSheetCmd { get; set; }

    /// <summary>There is none outside of stories.</summary>
    public static ScenarioSceneSoundManager Instance => CriSoundManager.Instance.GetSceneSoundManager<ScenarioSceneSoundManager>()!;

    public override void Initialize(BGMManager bgmManager, UserSaveData userSaveData) => Initialize(2, 2, bgmManager, userSaveData);

    /// <summary>The callback comes when each sheet is there or can't be had. Music is loaded when it is played.</summary>
    public void Load(ScenarioModel model, Action completedEvent)
    {
        ListBgm(model.ScenarioAsset.BgmIds);
        voiceCueSheetCmd = model.IsVoice ? model.GetCueSheetCommand() : null;
        seCueSheetCmd = new CueSheetCommand(CueSheetType.ScenarioSe);
        gachaSeCueSheetCmd = new CueSheetCommand(CueSheetType.GachaSe);
        Load(voiceCueSheetCmd is null ? [seCueSheetCmd, gachaSeCueSheetCmd] : [voiceCueSheetCmd, seCueSheetCmd, gachaSeCueSheetCmd], completedEvent);
    }

    protected void ListBgm(IEnumerable<int> ids)
    {
        foreach (var id in ids)
            bgmCueSheetCommandList[id] = new CueSheetCommand(CueSheetType.Bgm, id);
    }

    // Voices

    /// <summary>Whether there is such a voice, and the story is told with voices.</summary>
    public bool PlayVoice(int id, string cuename)
    {
        if (!ScenarioModel.Instance.IsVoice || !Say(LineSource, id, cuename))
            return false;
        VoiceSourceIndex = LineSource;
        if (ScenarioModel.Instance.IsDebug)
            ShowTime();
        return true;
    }

    public void StopVoice() => VoiceSourceList[LineSource].Stop();

    public void PlayVoiceLog(int id, string cuename) => Say(LogSource, id, cuename);
    public void StopVoiceLog() => VoiceSourceList[LogSource].Stop();

    private bool Say(int index, int id, string cuename)
    {
        var cue = ScenarioModel.Instance.GetCueName(id, cuename);
        if (!IsCueName(voiceCueSheetCmd, cue))
            return false;
        Play(VoiceSourceList[index], voiceCueSheetCmd!, cue, isLoop: false);
        return true;
    }

    /// <summary>For those who set the pauses between lines.</summary>
    private void ShowTime()
    {
        var ui = ScenarioManager.Instance.UI;
        var time = 0f;
        ui.DebugSetVoicePlayTime(0, Color.White);
        timeDisposable?.Dispose();
        timeDisposable = this.EachUpdate().TakeWhile(_ => !IsVoicePlayEnd).Subscribe(_ =>
        {
            ui.DebugSetVoicePlayTime(time += Run.Clock.Delta, new Color(1, 0, 0));
            ui.DebugSetRms(CriSoundManager.Instance.GetRms<ScenarioSceneSoundManager>());
        });
    }

    // Effects

    public void PlaySe(int id, int index, float fadeTime, bool isLoop)
    {
        if (seCueSheetCmd is null)
            return;
        var source = SeSourceList[index];
        FadeInSe(source, fadeTime, null);
        Play(source, seCueSheetCmd, $"scenario_{id:D3}", isLoop);
    }

    /// <summary>Fades away what plays there.</summary>
    public void StopSE(int index, float fadeTime)
    {
        var source = SeSourceList[index];
        if (source.IsPlaying())
            FadeOutSe(source, fadeTime, source.Stop);
    }

    public void PlayGachaSe()
    {
        if (gachaSeCueSheetCmd is null)
            return;
        var source = SeSourceList[0];
        FadeInSe(source, 0, null);
        Play(source, gachaSeCueSheetCmd, "gacha_011", isLoop: false);
    }

    /// <summary>From how loud it is now to what the player has set.</summary>
    public void FadeInSe(SoundSource source, float fadeTime, Action? completedEvent) => Fade(source, seVolume, fadeTime, completedEvent);

    public void FadeOutSe(SoundSource source, float fadeTime, Action? completedEvent) => Fade(source, 0, fadeTime, completedEvent);

    /// <summary>A fade that is still under way on this source gives way: its end would silence what plays now.</summary>
    private void Fade(SoundSource source, float volume, float fadeTime, Action? completedEvent)
    {
        var index = Array.IndexOf(SeSourceList, source);
        fades[index]?.Dispose();
        fades[index] = null;
        if (fadeTime > 0)
        {
            fades[index] = this.Tween(source.Player.Volume, volume, fadeTime, value => source.Player.Volume = Math.Clamp(value, 0, seVolume))
                .Ease(Curve.Linear).Then(() => completedEvent?.Invoke());
            return;
        }
        source.Player.Volume = volume;
        completedEvent?.Invoke();
    }

    private static void Play(SoundSource source, CueSheetCommand sheet, string cue, bool isLoop)
    {
        source.Stop();
        (source.Player.Sheet, source.Player.Loop, source.Player.StartTime) = (sheet.CueSheetName, isLoop, 0);
        source.Play(cue);
    }

    // Music

    /// <summary>Music that the story does not list changes nothing.</summary>
    public void BgmPlay(int id, float time)
    {
        if (bgmCueSheetCommandList.TryGetValue(id, out var bgm))
            PlayBgm(bgm, $"{id:D3}", time);
    }

    public void BgmStop(float time) => BgmManager.Stop(time);
}
