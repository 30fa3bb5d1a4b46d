/*
 * Loads the home voices of one heroine and plays cues from them, by enum name or by event number.
 * Until Load has named a sheet, playing does nothing.
 */
using BRIO.Sound;

namespace BRIO.Menu.Home;

/// <summary>
/// The member names are the cue names, through ToString, so renaming one asks for another cue.
/// </summary>
public enum HomeVoice { voice_home_001, voice_home_002, voice_home_003, voice_home_004, voice_home_005, voice_home_006, voice_home_007, voice_home_008 }

/// <summary>Voices and sounds of the home screen.</summary>
public sealed class HomeSceneSoundManager : SceneSoundManagerBase
{
    private CueSheetCommand? homeVoice;
    private CardModel? model;

    public static HomeSceneSoundManager? Instance => CriSoundManager.Find<HomeSceneSoundManager>();

    /// <summary>The voice of the heroine on this card.</summary>
    public void Load(CardModel card, Action onCompleted)
    {
        // The same card again loads nothing and calls back at once.
        if (model?.Id == card.Id)
        {
            onCompleted();
            return;
        }
        model = card;
        homeVoice = new CueSheetCommand(CueSheetType.HomeVoice, card.HeroineMaster.Id);
        Load(homeVoice, onCompleted);
    }

    public void PlayHomeVoice(HomeVoice voiceType) => Play(voiceType.ToString());
    /// <summary>
    /// Pads to three digits: 7 becomes event_home_007.
    /// </summary>
    public void PlayEventVoice(int voiceId) => Play($"event_home_{voiceId:D3}");

    private void Play(string cueName)
    {
        if (homeVoice is not null)
            PlayVoice(homeVoice, cueName);
    }
}
