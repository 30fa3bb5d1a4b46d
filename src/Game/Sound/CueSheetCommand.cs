using BRIO.Sound;

namespace BRIO;

/// <summary>
/// A feature's hold on one cue sheet: names it, loads it and gives it back. Each loading is given back by one release, and by
/// nothing else. Without a loading it only tells the name.
/// </summary>
public sealed class CueSheetCommand(CueSheetType cueSheetType, string cueSheetName)
{
    // In the order of CueSheetType.
    private static readonly string[] Names =
    [
        "bgm/BGM_{0:D3}",
        "bgm/LessonBGM",
        "se/SE_Common",
        "se/SE_Lesson",
        "se/SE_Recording",
        "se/SE_Chara",
        "se/SE_Gacha",
        "se/SE_Scenario",
        "se/SE_Broadcast",
        "se/SE_GradeFes",
        "se/SE_Cycling",
        "voice/system/title/Voice_Title_{0:D3}",
        "voice/system/login/Voice_Login_{0:D3}",
        "voice/system/home/Voice_Home_{0:D3}",
        "voice/system/chara/Voice_Chara_{0:D3}",
        "voice/system/Voice_CardStepup",
        "voice/system/Voice_CardLimitBreak",
        "voice/system/Voice_BeginnerMission",
        "voice/system/Voice_Shop",
        "voice/system/Voice_Exchange",
        "voice/system/part/Voice_Part_{0:D3}",
        "voice/system/recording/Voice_Recording_{0:D3}",
        "voice/recording_anime/Voice_Anime_{0:D2}_{1:D1}",
        "voice/system/portal/Voice_Portal_{0:D3}",
        "voice/system/lesson/Voice_LessonNPC_{0:D1}",
        "voice/system/gacha/Voice_Gacha_{0:D3}",
        "voice/scenario/Main_{0:D2}/Main_{0:D2}_{1:D2}/Main_{0:D2}_{1:D2}_{2:D2}",
        "voice/scenario/Card/Card_{0:D2}/Card_{1:D7}_{2:D1}",
        "voice/scenario/Lesson/Lesson_{0:D2}/{1:D3}/Lesson_{2:D5}",
        "voice/scenario/Link/Link_{0:D3}",
        "voice/scenario/Event/Event_{0:D3}/Event_{0:D3}_{1:D2}",
        "voice/scenario/LoginBonus/LoginBonus_{0:D5}",
        "voice/scenario/RealEvent/{0:D3}/RealEvent_{0:D3}_{1:D2}",
        "voice/system/card_gacha/Voice_CardGacha_{0:D7}",
        "voice/system/card_home/Voice_CardHome_{0:D7}",
        "voice/showing/{0:D3}/Showing_{0:D3}_{1:D4}",
        "voice/showing_sample/{0:D3}/Sample_{1:D4}",
        "voice/system/Voice_Showing",
        "voice/broadcast/{0:D4}/BroadCast_{0:D4}_{1:D2}",
        "voice/system/broadcast/Voice_BroadCast_{0:D3}",
        "voice/system/archive/{0:D3}/Voice_Archive_{0:D3}_{1:D3}",
        "voice/system/Voice_Cycling",
    ];

    private readonly Stack<CriSoundRequestCommand> requests = new();

    public CueSheetCommand(CueSheetType cueSheetType, params int[] args) : this(cueSheetType, NameOf(cueSheetType, args)) { }

    public CueSheetType CueSheetType => cueSheetType;
    public string CueSheetName => cueSheetName;

    /// <summary>The latest request that was not given back.</summary>
    public CriSoundRequestCommand? RequestCommand => requests.TryPeek(out var request) ? request : null;

    /// <summary>Whether it can be played from.</summary>
    public bool IsLoaded => RequestCommand is { Answer: CueSheetAnswer.Held };

    /// <summary>
    /// The callback comes once, within this call if the sheet is there already. It comes too when the sheet can't be had, for
    /// screens go on without it: <see cref="IsLoaded"/> tells.
    /// </summary>
    public void LoadRequest(Action<string>? completedEvent, bool registerCueSheet = true)
    {
        var request = new CriSoundRequestCommand(cueSheetName, completedEvent, registerCueSheet);
        requests.Push(request);
        request.Request();
    }

    /// <summary>Brings the files onto this device, for later.</summary>
    public void PreloadRequest(Action<string>? completedEvent) => LoadRequest(completedEvent, registerCueSheet: false);

    /// <param name="forceRelease">Whether the sheet goes even if others hold it.</param>
    public void Release(bool forceRelease = false)
    {
        if (requests.TryPop(out var request))
            request.Release(forceRelease);
    }

    private static string NameOf(CueSheetType type, int[] args) =>
        (int)type is >= 0 and var index && index < Names.Length ? string.Format(Names[index], Array.ConvertAll<int, object>(args, static arg => arg)) : "";
}
