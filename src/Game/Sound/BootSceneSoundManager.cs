using BRIO.Sound;

namespace BRIO;

/// <summary>Named like the cues of the title voices.</summary>
public enum TitleVoice { voice_title_001, voice_title_002 }

/// <summary>The heroine who says the game's name when it starts: another one each time.</summary>
public sealed class BootSceneSoundManager : SceneSoundManagerBase
{
    private const int VoiceCount = 16;

    private CueSheetCommand? voiceCueSheetCmd;

    public static BootSceneSoundManager? Instance => CriSoundManager.Instance.GetSceneSoundManager<BootSceneSoundManager>();

    public void Load(Action completedEvent)
    {
        voiceCueSheetCmd = new CueSheetCommand(CueSheetType.TitleVoice, Run.Random.Range(1, VoiceCount + 1));
        Load(voiceCueSheetCmd, completedEvent);
    }

    public void PlayVoice(TitleVoice titleVoice)
    {
        if (IsCueName(voiceCueSheetCmd, titleVoice.ToString()))
            PlayVoice(voiceCueSheetCmd!, titleVoice.ToString());
    }
}
