using BRIO.Sound;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>The effects of lessons, named like their cues.</summary>
public enum LessonSe
{
    lesson_001, lesson_002, lesson_003, lesson_004, lesson_005, lesson_006, lesson_007, lesson_008, lesson_009, lesson_010,
    lesson_011, lesson_012, lesson_013, lesson_014, lesson_015, lesson_016, lesson_017, lesson_018, lesson_019, lesson_020,
    lesson_021, lesson_022, lesson_023, lesson_024, lesson_025, cycling_001, cycling_002,
}

/// <summary>The music, effects and voices of a lesson. What is missing is silent.</summary>
public sealed class LessonActionSceneSoundManager : SceneSoundManagerBase
{
    private const int SeSourceCount = 4;
    private const int VoiceSourceCount = 3;
    private const float FadeTime = 1;

    private readonly CueSheetCommand bgm = new(CueSheetType.LessonBgm);
    private readonly CueSheetCommand se = new(CueSheetType.LessonSe);
    private readonly Dictionary<int, CueSheetCommand> partVoices = [];
    private readonly Dictionary<int, CueSheetCommand> npcVoices = [];
    private readonly HashSet<LessonBgm> prepared = [];

    /// <summary>There is none outside of lessons.</summary>
    public static LessonActionSceneSoundManager Instance => CriSoundManager.Instance.GetSceneSoundManager<LessonActionSceneSoundManager>()!;

    public override void Initialize(BGMManager bgmManager, UserSaveData userSaveData) =>
        Initialize(SeSourceCount, VoiceSourceCount, bgmManager, userSaveData);

    /// <summary>Loads what every lesson needs. The callback comes when each sheet is there or can't be had.</summary>
    public void Load(IEnumerable<int> heroineIds, IEnumerable<int> npcIds, Action onCompleted)
    {
        foreach (var id in heroineIds.Concat(npcIds))
            partVoices.TryAdd(id, new CueSheetCommand(CueSheetType.PartVoice, id));
        foreach (var id in npcIds)
            npcVoices.TryAdd(id, new CueSheetCommand(CueSheetType.LesssonNpcVoice, id));
        Load([bgm, se, .. partVoices.Values, .. npcVoices.Values], onCompleted);
    }

    /// <summary>Fetches the music that a lesson will come to, while it is still on its way there.</summary>
    public void Prepare(IEnumerable<LessonBgm> music)
    {
        foreach (var piece in music)
            if (!IsOfLessons(piece) && prepared.Add(piece))
                Load(SheetOf(piece), null);
    }

    /// <summary>Lets the present music give way to this; the same one goes on.</summary>
    public void PlayBgm(LessonBgm bgmType) => PlayBgm(SheetOf(bgmType), $"{(int)bgmType:D3}", FadeTime);

    public void StopBgm(float fadeTime) => BgmManager.Stop(fadeTime);

    public void PlaySe(LessonSe seType)
    {
        // The first source belongs to what is looped.
        SeSourceIndex %= SeSourceList.Length - 1;
        PlaySe(se, seType.ToString());
    }

    /// <summary>Goes on until <see cref="StopSE"/> is called with 0.</summary>
    public void PlayLoopSe(LessonSe seType)
    {
        var source = SeSourceList[0];
        source.Stop();
        (source.Player.Sheet, source.Player.Loop) = (se.CueSheetName, true);
        source.Play(seType.ToString());
    }

    public void StopSE(int index) => SeSourceList[index].Stop();

    /// <summary>Plays a teacher's line about the modes.</summary>
    public void PlayNpcVoice(int voiceId, int npcId) => Say(npcVoices, npcId, $"voice_lesson_npc_{voiceId:D3}");

    /// <summary>Plays a line that is a part of a heroine's or a teacher's exercises.</summary>
    public void PlayPartVoice(int heroineId, int voice) => Say(partVoices, heroineId, $"voice_part_{voice:D3}");

    private void Say(Dictionary<int, CueSheetCommand> sheets, int id, string cue)
    {
        if (sheets.TryGetValue(id, out var sheet) && IsCueName(sheet, cue))
            PlayVoice(sheet, cue);
    }

    private static bool IsOfLessons(LessonBgm bgmType) => bgmType is LessonBgm.None or LessonBgm.Normal or LessonBgm.Special or LessonBgm.BgmFever;
    private CueSheetCommand SheetOf(LessonBgm bgmType) => IsOfLessons(bgmType) ? bgm : new CueSheetCommand(CueSheetType.Bgm, (int)bgmType);
}
