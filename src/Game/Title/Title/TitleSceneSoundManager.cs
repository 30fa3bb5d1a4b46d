/*
 * Plays a heroine's greeting, loading her cue sheet at the first request and keeping its command
 * under her id for later ones.
 */
using BRIO.Sound;

namespace BRIO.Title;

/// <summary>The heroines' greetings on the title screen.</summary>
public sealed class TitleSceneSoundManager : SceneSoundManagerBase
{
    private readonly Dictionary<int, CueSheetCommand> voices = [];

    public void Speak(int heroineId)
    {
        if (voices.TryGetValue(heroineId, out var voice))
        {
            Say(voice);
            return;
        }
        // Stored before loading ends, so a tap meanwhile goes to Say instead of starting a second
        // load.
        voices[heroineId] = voice = new CueSheetCommand(CueSheetType.TitleVoice, heroineId);
        Load(voice, () => Say(voice));
    }

    private void Say(CueSheetCommand voice)
    {
        if (IsCueName(voice, nameof(TitleVoice.voice_title_001)))
            PlayTake(voice, nameof(TitleVoice.voice_title_001));
    }
}
