using BRIO.Sound;

namespace BRIO.Menu.Gacha;

/// <summary>The effects, under the names of their cues.</summary>
public enum GachaSe
{
    gacha_001, gacha_002, gacha_003, gacha_004, gacha_005, gacha_006, gacha_007, gacha_008, gacha_009, gacha_010, gacha_011,

    /// <summary>A knock at the door.</summary>
    gacha_012,
}

/// <summary>Lines of a heroine when she comes, by the rarity of her card.</summary>
public enum GachaVoice { voice_gacha_001, voice_gacha_002, voice_gacha_003 }

public sealed class GachaSceneSoundManager : SceneSoundManagerBase
{
    private const int SeSourceNum = 7, VoiceSourceNum = 1;

    private readonly CueSheetCommand cmdSe = new(CueSheetType.GachaSe);
    private CueSheetCommand[] cmdList = [];

    private static GachaSceneSoundManager? Instance => CriSoundManager.Find<GachaSceneSoundManager>();

    public override void Initialize(BGMManager bgmManager, UserSaveData userSaveData) => Initialize(SeSourceNum, VoiceSourceNum, bgmManager, userSaveData);

    /// <summary>The sheets that these cards need.</summary>
    public string[] ReadyLoad(GachaResultCardModel[] cardModels)
    {
        cmdList = [.. cardModels.Select(static card => card.VoiceCmd).Concat(cardModels.Select(static card => card.CardVoiceCmd).OfType<CueSheetCommand>())
            .DistinctBy(static command => command.CueSheetName)];
        return Array.ConvertAll(cmdList, static command => command.CueSheetName);
    }

    public void LoadEffects(Action completeEvent) => Load(cmdSe, completeEvent);
    public void Load(Action completeEvent) => Load(cmdList, completeEvent);

    // The scene's sounds end with it, while its animations may still run.

    public static void Play(GachaSe cue)
    {
        var sound = Instance;
        if (sound.Exists())
            sound.PlaySe(sound.cmdSe, cue.ToString());
    }

    public static void Say(CueSheetCommand sheet, string cue)
    {
        var sound = Instance;
        if (sound.Exists())
            sound.PlayVoice(sheet, cue);
    }

    /// <summary>The only line of a sheet.</summary>
    public static void Say(CueSheetCommand? sheet)
    {
        var sound = Instance;
        if (sheet is not null && sound.Exists())
            sound.PlayVoice(sheet, 0);
    }

    public static bool IsSpeaking
    {
        get
        {
            var sound = Instance;
            return sound.Exists() && sound.IsVoicePlaying;
        }
    }

    public static void Silence()
    {
        var sound = Instance;
        if (sound.Exists())
            sound.Stop(false);
    }
}
