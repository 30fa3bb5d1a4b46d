using BRIO.Menu.Lesson.LessonAction;
using BRIO.Sound;

namespace BRIO.Menu.Cycling;

/// <summary>Off we go, a hop, a tumble, points, many points.</summary>
public enum CyclingSe { cycling_001, cycling_002, cycling_003, cycling_004, cycling_005 }

/// <summary>The rider's calls: a record, setting off, in the air, after a fall, a pedal that spins, a record again.</summary>
public enum CyclingVoice { April2020_1, April2020_2, April2020_3, April2020_4, April2020_5, April2020_6, April2020_7 }

/// <summary>The music, effects and voices of the mini-game.</summary>
public sealed class CyclingGameSceneSoundManager : SceneSoundManagerBase
{
    private const int SourceCount = 3;

    private readonly CueSheetCommand bgmCueSheetCmd = new(CueSheetType.LessonBgm);
    private readonly CueSheetCommand seCueSheetCmd = new(CueSheetType.CyclingSe);
    private readonly CueSheetCommand voiceCueSheetCmd = new(CueSheetType.VoiceCycling);

    /// <summary>The sounds of the mini-game's screens, which share them. There are none elsewhere.</summary>
    public static CyclingGameSceneSoundManager Instance => CriSoundManager.Instance.GetSceneSoundManager<CyclingGameSceneSoundManager>()!;

    public override void Initialize(BGMManager bgmManager, UserSaveData userSaveData) => Initialize(SourceCount, SourceCount, bgmManager, userSaveData);

    /// <summary>The callback comes when each sheet is there or can't be had.</summary>
    public void Load(Action completedEvent)
    {
        if (CueSheetCommands.Count > 0)
            completedEvent();
        else
            Load([bgmCueSheetCmd, seCueSheetCmd, voiceCueSheetCmd], completedEvent);
    }

    public void PlayBgm(LessonBgm bgmType, float fadeTime) => PlayBgm(bgmCueSheetCmd, $"{(int)bgmType}", fadeTime);
    public void PlaySe(CyclingSe type) => PlaySe(seCueSheetCmd, $"{type}");

    public void PlayVoice(CyclingVoice voiceType)
    {
        if (IsCueName(voiceCueSheetCmd, $"{voiceType}"))
            PlayVoice(voiceCueSheetCmd, $"{voiceType}");
    }
}
