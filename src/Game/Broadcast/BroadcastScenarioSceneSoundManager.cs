using BRIO.Menu.Scenario;
using BRIO.Sound;

namespace BRIO.Menu.Broadcast.Scenario;

/// <summary>The sounds of a broadcast: its one long voice, what heroines say to likes, music behind them, and the likes themselves.</summary>
public sealed class BroadcastScenarioSceneSoundManager : ScenarioSceneSoundManager
{
    /// <summary>The first sources belong to the script, and the last one to combos: likes come fast, and cut off only each other.</summary>
    private const int FirstGood = 2, GoodSources = 4;

    /// <summary>The talk leads.</summary>
    private const float BgmVolumeRate = 0.5f;

    private CueSheetCommand? mainVoiceCueSheetCommand;
    private CueSheetCommand? otherCueSheetCmd;
    private Dictionary<int, CueSheetCommand> systemVoiceCueSheetCommandList = [];
    private BroadcastScenarioModel model = null!;
    private int good;

    /// <summary>Seconds of the main voice that are over.</summary>
    public float MainVoiceTime => (Voice.Player.StartTime + Voice.Player.Time) / 1000f;

    private SoundSource Voice => VoiceSourceList[0];

    public override void Initialize(BGMManager bgmManager, UserSaveData userSaveData) => Initialize(FirstGood + GoodSources + 1, 1, bgmManager, userSaveData);

    /// <summary>The callback comes when each sheet is there or can't be had.</summary>
    public void Load(BroadcastScenarioModel model, IEnumerable<int> bgmIds, Action completedEvent)
    {
        this.model = model;
        ListBgm(bgmIds);
        mainVoiceCueSheetCommand = new CueSheetCommand(CueSheetType.BroadCast, model.EventId, model.DayCount);
        var talking = model.HeroineIds.Where(static heroine => MasterModelManager.Instance.GetBroadcastSystemVoiceData(heroine).Length > 0);
        systemVoiceCueSheetCommandList = AnswersOf(model.IsHistoryMode ? [] : talking);
        (seCueSheetCmd, otherCueSheetCmd) = (new CueSheetCommand(CueSheetType.ScenarioSe), new CueSheetCommand(CueSheetType.BroadcastSe));
        Load([mainVoiceCueSheetCommand, seCueSheetCmd, otherCueSheetCmd, .. systemVoiceCueSheetCommandList.Values], completedEvent);
    }

    /// <summary>Only what all heroines say to likes.</summary>
    public void LoadForDemo(IEnumerable<int> heroines, Action? completedEvent = null)
    {
        systemVoiceCueSheetCommandList = AnswersOf(heroines);
        Load([.. systemVoiceCueSheetCommandList.Values], completedEvent);
    }

    /// <summary>The answers of heroines to their likes.</summary>
    private static Dictionary<int, CueSheetCommand> AnswersOf(IEnumerable<int> heroines) =>
        heroines.ToDictionary(static heroine => heroine, static heroine => new CueSheetCommand(CueSheetType.BroadCastSystem, heroine));

    /// <summary>Plays the voice of a part from some moment on. Answers whether there is one.</summary>
    public bool PlayMainVoice(int partId, float startTime) =>
        Say(mainVoiceCueSheetCommand, new ScenarioAddress(ScenarioType.Broadcast, partId, model.EventId, model.DayCount).GetCueName(0, ""), startTime);

    /// <summary>Answers whether she has anything to say.</summary>
    public bool PlaySystemVoice(int heroineId, int voiceId) =>
        Say(systemVoiceCueSheetCommandList.GetValueOrDefault(heroineId), SystemCue(heroineId, voiceId), 0);

    /// <summary>The length of an answer in seconds; 0 if she has nothing to say.</summary>
    public float SystemVoiceLength(int heroineId, int voiceId) => systemVoiceCueSheetCommandList.TryGetValue(heroineId, out var sheet)
        ? CriSoundManager.Instance.GetSoundLength(sheet.CueSheetName, SystemCue(heroineId, voiceId)) / 1000f : 0;

    private static string SystemCue(int heroineId, int voiceId) => $"broadcast_sys_{heroineId:D3}_{voiceId:D3}";

    private bool Say(CueSheetCommand? sheet, string cue, float startTime)
    {
        Voice.Stop();
        if (!IsCueName(sheet, cue))
            return false;
        (Voice.Player.Sheet, Voice.Player.StartTime) = (sheet!.CueSheetName, (int)(startTime * 1000));
        Voice.Play(cue);
        return true;
    }

    /// <summary>A like is heard as what is thrown.</summary>
    public void PlayOtherSe(int id, bool isComboSuccess)
    {
        if (otherCueSheetCmd is null)
            return;
        var source = SeSourceList[isComboSuccess ? ^1 : FirstGood + good++ % GoodSources];
        source.Player.Sheet = otherCueSheetCmd.CueSheetName;
        source.Play($"broadcast_{id:D3}");
    }

    public override void PlayBgm(CueSheetCommand command, string cueName, float fadeTime) =>
        BgmManager.Load(new CueSheetCommand(command.CueSheetType, command.CueSheetName), own => BgmManager.Play(own, cueName, BgmVolumeRate, fadeTime, true));
}
