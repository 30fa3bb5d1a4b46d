namespace BRIO.Sound;

/// <summary>The effects of the festival, named like their cues: up, the same, down; and a better place after a recording.</summary>
public enum GradeFesSe { gradefes_001, gradefes_002, gradefes_003, gradefes_004 }

/// <summary>Only there when a season has ended.</summary>
public sealed class GradeFesTopSceneSoundManager : SceneSoundManagerBase
{
    private readonly CueSheetCommand se = new(CueSheetType.GradeFesSe);

    public void Load(Action onCompleted) => Load(se, onCompleted);

    public static void Play(GradeFesSe cue)
    {
        var sound = CriSoundManager.Find<GradeFesTopSceneSoundManager>();
        if (sound.Exists())
            sound.PlaySe(sound.se, cue.ToString());
    }
}
