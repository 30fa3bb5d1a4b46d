/*
 * Chooses, loads and plays a voice line for the bonuses that have a heroine to speak. Load asks
 * VoiceOf about each bonus, keeps the answers by bonus and loads their cue sheets. PlayVoice looks
 * the bonus up among them, so Load has to come first, with the same LoginBonusModel objects.
 */
using BRIO.Sound;

namespace BRIO.Menu.LoginBonus;

/// <summary>The lines of heroines who hand something over.</summary>
public sealed class LoginBonusSceneSoundManager : SceneSoundManagerBase
{
    private const string Greeting = "voice_login_001", Birthday = "voice_login_002", Praise = "voice_part_021", Welcome = "voice_limitbreak_{0:D3}";

    private readonly Dictionary<LoginBonusModel, (CueSheetCommand Sheet, string Cue)> voices = [];

    public void Load(LoginBonusSceneModel model, Action? completedEvent)
    {
        foreach (var bonus in model.LoginBonusList)
            if (VoiceOf(bonus, model) is { } voice)
                voices[bonus] = voice;
        Load([.. voices.Values.Select(static voice => voice.Sheet)], completedEvent);
    }

    /// <summary>
    /// A kind whose heroine was not drawn falls through to null and stays silent. Comeback puts the
    /// heroine's id into the cue name: 7 gives voice_limitbreak_007.
    /// </summary>
    private static (CueSheetCommand, string)? VoiceOf(LoginBonusModel bonus, LoginBonusSceneModel model) => bonus.Type switch
    {
        LoginBonusType.Normal when model.NormalLoginBonusHeroine is { Id: var id } => (new(CueSheetType.LoginVoice, id), Greeting),
        LoginBonusType.Total when model.TotalLoginBonusHeroine is { Id: var id } => (new(CueSheetType.PartVoice, id), Praise),
        LoginBonusType.Comeback when model.ComebackLoginBonusHeroine is { Id: var id } => (new(CueSheetType.CardOverlimit), string.Format(Welcome, id)),
        LoginBonusType.Birthday => (new(CueSheetType.LoginVoice, bonus.HeroineId), Birthday),
        _ => null,
    };

    /// <summary>Plays the line of the heroine; some kinds of bonuses have none.</summary>
    public void PlayVoice(LoginBonusModel bonus)
    {
        if (voices.TryGetValue(bonus, out var voice))
            PlayVoice(voice.Sheet, voice.Cue);
    }
}
