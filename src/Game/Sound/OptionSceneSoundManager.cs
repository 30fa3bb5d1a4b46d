using BRIO.Sound;

namespace BRIO;

/// <summary>Lets the player hear a voice at the volume that is being chosen.</summary>
public sealed class OptionSceneSoundManager : SceneSoundManagerBase
{
    public const string CueSheetName = "SE_Common";

    public static OptionSceneSoundManager? Instance => CriSoundManager.Instance.GetSceneSoundManager<OptionSceneSoundManager>();

    public override void Play(CueSheetCommand command, string cueName) => PlayVoice(command, cueName);
}
