using BRIO.Sound;

namespace BRIO.Menu.Recording;

/// <summary>The effects of recordings, named like their cues.</summary>
public enum RecordingSe
{
    recording_001, recording_002, recording_003, recording_004, recording_005, recording_006, recording_007, recording_008, recording_009,
    recording_010, recording_011, recording_012, recording_013, recording_014, recording_015, recording_016, recording_017,
}

/// <summary>Lines of heroines about a recording, named like its cues.</summary>
public enum RecordingVoice
{
    voice_recording_001, voice_recording_002, voice_recording_rank_s_001, voice_recording_rank_abc_001, voice_recording_rank_d_001,
}

/// <summary>The effects and voices of a recording. What is missing is silent.</summary>
public sealed class RecordingActionSceneSoundManager : SceneSoundManagerBase
{
    private const int SeSourceCount = 8;
    private const int VoiceSourceCount = 4;

    private readonly CueSheetCommand se = new(CueSheetType.RecordingSe), festivalSe = new(CueSheetType.GradeFesSe);
    private readonly Dictionary<int, CueSheetCommand> voices = [];
    private readonly Dictionary<int, CueSheetCommand> partVoices = [];

    // The voices, by the numbers of the roles
    private readonly Dictionary<int, CueSheetCommand> showingVoices = [];

    /// <summary>The story of the chapter, a line for each cut; only works with an anime have one.</summary>
    private CueSheetCommand? cutVoice;

    /// <summary>There is none outside of recordings.</summary>
    public static RecordingActionSceneSoundManager Instance => CriSoundManager.Instance.GetSceneSoundManager<RecordingActionSceneSoundManager>()!;

    public override void Initialize(BGMManager bgmManager, UserSaveData userSaveData) =>
        Initialize(SeSourceCount, VoiceSourceCount, bgmManager, userSaveData);

    /// <summary>The callback comes when each sheet is there or can't be had.</summary>
    public void Load(RecordingActionSceneModel model, Action onCompleted)
    {
        foreach (var cast in model.MainCastList)
            voices.TryAdd(HeroineOf(cast), new CueSheetCommand(CueSheetType.RecordingVoice, HeroineOf(cast)));
        if (model.Product.IsContents)
        {
            foreach (var cast in model.MainCastList)
                if (cast.Role?.CastMaster is { ShowingId: not 0 } role)
                    showingVoices.TryAdd(role.Id, new CueSheetCommand(CueSheetType.Showing, HeroineOf(cast), role.Id));
            var story = new CueSheetCommand(CueSheetType.RecordingAnimeVoice, model.Product.Master!.LocationId, model.Stage.Master.ChapterId);
            cutVoice = IsThere(story) ? story : null;
        }
        foreach (var cast in model.CastList)
            partVoices.TryAdd(HeroineOf(cast), new CueSheetCommand(CueSheetType.PartVoice, HeroineOf(cast)));
        List<CueSheetCommand> sheets = [se, .. voices.Values, .. partVoices.Values, .. showingVoices.Values.Where(IsThere)];
        if (model.GradeFesResult is not null)
            sheets.Add(festivalSe);
        if (cutVoice is not null)
            sheets.Add(cutVoice);
        Load([.. sheets], onCompleted);

        // Only films have lines.
        static bool IsThere(CueSheetCommand sheet) => CriSoundManager.Instance.Manifest.Find(sheet.CueSheetName) is not null;
        static int HeroineOf(CastModel cast) => cast.CardModel.HeroineMaster.Id;
    }

    public SoundSource PlaySe(RecordingSe seType, bool isLoop = false) => PlaySe(se, seType.ToString(), isLoop);

    public void PlaySe(GradeFesSe seType) => PlaySe(festivalSe, seType.ToString());

    public void PlayVoice(int heroineId, RecordingVoice voice)
    {
        if (SheetWith(voices, heroineId, $"{voice}") is { } sheet)
            PlayVoice(sheet, $"{voice}");
    }

    public void PlayPartVoice(int heroineId, int voice)
    {
        var cue = $"voice_part_{voice:D3}";
        if (SheetWith(partVoices, heroineId, cue) is { } sheet)
            PlayTake(sheet, cue);
    }

    public static string CueOf(int heroineId, RecordingVoiceMasterModel line) =>
        Showing.ShowingActionSceneSoundManager.CueOf(heroineId, line.CharaId, $"{line.VoiceId:D3}");

    /// <summary>Plays a line of a role, in the heroine's voice; nothing if it is not there.</summary>
    public SoundSource? PlayShowingVoice(int heroineId, RecordingVoiceMasterModel master)
    {
        var cue = CueOf(heroineId, master);
        return showingVoices.TryGetValue(master.CharaId, out var sheet) && IsCueName(sheet, cue) ? PlayVoice(sheet, cue, master.StartTime) : null;
    }

    /// <param name="cut">From 1.</param>
    public void PlayCutVoice(int cut)
    {
        if (cutVoice is { IsLoaded: true })
            PlayVoice(cutVoice, cut - 1);
    }

    /// <summary>Plays one of these lines, by chance.</summary>
    public void PlayRamdomVoice(int heroineId, int[] partVoiceList, RecordingVoice[] recordingVoiceList)
    {
        var choice = Run.Random.Range(0, partVoiceList.Length + recordingVoiceList.Length);
        if (choice < partVoiceList.Length)
            PlayPartVoice(heroineId, partVoiceList[choice]);
        else
            PlayVoice(heroineId, recordingVoiceList[choice - partVoiceList.Length]);
    }

    private static CueSheetCommand? SheetWith(Dictionary<int, CueSheetCommand> sheets, int heroineId, string cue) =>
        sheets.TryGetValue(heroineId, out var sheet) && IsCueName(sheet, cue) ? sheet : null;
}
