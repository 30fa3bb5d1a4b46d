using BRIO.Menu.Home;
using BRIO.Menu.Lesson.LessonAction;
using BRIO.Menu.News;
using BRIO.Sound;
using Quill;

namespace BRIO;

/// <summary>
/// The player's settings on this device, and notes that it keeps for them. The setters for single options leave it to their
/// caller to mark the record as changed once all are set.
/// </summary>
[SavedAs("BRIO.UserSaveData")]
public sealed class UserSaveData : JsonSaveData<UserSaveData>
{
    public const bool DefaultPush = true;
    public const int DefaultMasterVolume = 50, DefaultBgmVolume = 70, DefaultVoiceVolume = 70, DefaultSeVolume = 70, MaxVolume = 100;
    public const int DefaultTextSpeedId = 0, DefaultBgmId = 0;

    /// <summary>Seconds for each letter.</summary>
    public static readonly float[] TextSpeeds = [0.05f, 0.025f, 0];

    public enum PushSettingType { LP, RP, Housing, Daily, Alarm }

    public enum TextSpeedState { Normal, Fast, Bulk }

    public enum HomeHeroineType { Live2d, Card }

    public enum StoryRefineType { Main, Card, Lesson, Link, Event, Broadcast }

    [Stored] private string resourceVersion = "";
    [Stored] private bool[] pushSettings = Pushes();
    [Stored] private int[] soundVolumes = Volumes();
    [Stored] private bool powerSaving;
    [Stored] private int textSpeedId = DefaultTextSpeedId;
    [Stored] private bool isAutoMode;
    [Stored] private Spec spec;
    [Stored] private int userPolicyVersion = -1;
    [Stored] private bool isTitleBgmPlay;
    [Stored] private AppealBannerInfo[] appealBannerInfoList = [];
    [Stored] private List<NewsReadInfo> newsReadInfo = [];
    [Stored] private List<CardListSortData> cardSortDataList = [];
    [Stored] private int giftExpOverWarningIgnoreLevel;
    [Stored] private LessonActionOption lessonActionOption = new();
    [Stored] private List<int> eventIsTutorialList = [];
    [Stored] private HomeHeroineType homeHeroineType;
    [Stored] private int recordingTimeScaleIndex;
    [Stored] private bool[] isStoryRefines = Refines();
    [Stored] private int cardTopInfoIndex;
    [Stored] private List<ShowingCastInfo> showingCast = [];

    /// <summary>The settings that were saved on this device, or those that suit it.</summary>
    public static UserSaveData Obtain()
    {
        var settings = Load(0);
        if (IsExist(0))
            settings.Fit();
        else
        {
            settings.SetDefaultSetting();
            settings.IsDirty = true;
            settings.SaveChanges();
        }
        return settings;
    }

    /// <summary>Another version of the game may have had fewer kinds of a thing, or wider ranges.</summary>
    private void Fit()
    {
        soundVolumes = Array.ConvertAll(Complete(soundVolumes, Volumes()), static volume => Math.Clamp(volume, 0, MaxVolume));
        (pushSettings, isStoryRefines) = (Complete(pushSettings, Pushes()), Complete(isStoryRefines, Refines()));
        textSpeedId = Math.Clamp(textSpeedId, 0, TextSpeeds.Length - 1);
        (cardTopInfoIndex, recordingTimeScaleIndex) = (Math.Max(0, cardTopInfoIndex), Math.Max(0, recordingTimeScaleIndex));
        if (!Enum.IsDefined(lessonActionOption.SpeedSettings))
            lessonActionOption.SetDefault();
        cardSortDataList.RemoveAll(static data => !data.IsWhole);

        static T[] Complete<T>(T[] saved, T[] defaults) => [.. saved.Take(defaults.Length), .. defaults.Skip(saved.Length)];
    }

    // Defaults

    public void SetDefaultSetting()
    {
        spec = PerformanceChecker.GetSpec();
        SetDefaultVolumeSetting();
        SetDefaultProductionSetting();
        SetDefaultNotificationSetting();
        SetDefaultStoryRefines();
    }

    public void SetDefaultVolumeSetting() => soundVolumes = Volumes();
    public void SetDefaultProductionSetting() => (textSpeedId, powerSaving) = (DefaultTextSpeedId, spec != Spec.High);
    public void SetDefaultNotificationSetting() => pushSettings = Pushes();
    public void SetDefaultStoryRefines() => isStoryRefines = Refines();

    private static int[] Volumes() => [DefaultMasterVolume, DefaultBgmVolume, DefaultSeVolume, DefaultVoiceVolume];
    private static bool[] Pushes() => [.. Enumerable.Repeat(DefaultPush, Enum.GetValues<PushSettingType>().Length)];
    private static bool[] Refines() => new bool[Enum.GetValues<StoryRefineType>().Length];

    // Sound, from 0 to 100. The master's volume lowers all others.

    public int[] SoundVolumes => soundVolumes;
    public float MasterVolumeValue01 => soundVolumes[(int)SoundVolumeType.Master] / 100f;
    public float BgmVolumeValue01 => Volume01(SoundVolumeType.Bgm);
    public float SeVolumeValue01 => Volume01(SoundVolumeType.Se);
    public float VoiceVolumeValue01 => Volume01(SoundVolumeType.Voice);

    public int SetSoundVolume(SoundVolumeType type, int value) => soundVolumes[(int)type] = Math.Clamp(value, 0, MaxVolume);

    private float Volume01(SoundVolumeType type) => Math.Clamp(MasterVolumeValue01 * soundVolumes[(int)type], 0, MaxVolume) / 100;

    // Notifications

    public bool[] PushSettings => pushSettings;
    public bool LPPush => pushSettings[(int)PushSettingType.LP];
    public bool RPPush => pushSettings[(int)PushSettingType.RP];
    public bool HousingPush => pushSettings[(int)PushSettingType.Housing];
    public bool DailyPush => pushSettings[(int)PushSettingType.Daily];
    public bool AlermPush => pushSettings[(int)PushSettingType.Alarm];

    public bool SetPushSetting(PushSettingType type, bool value) => pushSettings[(int)type] = value;

    // Playing

    public Spec Spec => spec;
    public bool PowerSaving => powerSaving;
    public int TextSpeedId => textSpeedId;
    public float TextSpeed => TextSpeeds[textSpeedId];
    public bool IsAutoMode { get => isAutoMode; set => Change(ref isAutoMode, value); }
    public LessonActionOption LessonActionOption => lessonActionOption;
    public int RecordingTimeScaleIndex => recordingTimeScaleIndex;
    public bool IsHomeHeoinreLive2d => homeHeroineType == HomeHeroineType.Live2d;

    public static float GetTextSpeed(TextSpeedState state) => TextSpeeds[(int)state];
    public bool SetPowerSaving(bool value) => powerSaving = value;
    public int SetTextSpeed(int state) => textSpeedId = state;
    public void SetRecordingTimeScaleIndex(int index) => Change(ref recordingTimeScaleIndex, index);
    public void SetHomeHeroineSetting(bool isLive2D) => Change(ref homeHeroineType, isLive2D ? HomeHeroineType.Live2d : HomeHeroineType.Card);

    // What the player has seen and chosen

    /// <summary>The content that the downloads on this device belong to.</summary>
    public string ResourceVersion { get => resourceVersion; set => Change(ref resourceVersion, value); }
    public bool IsSameResourceVersion(string serverResourceVersion) => serverResourceVersion == resourceVersion;

    /// <summary>The terms of use that the player has agreed to; -1 for none.</summary>
    public int UserPolicyVersion => userPolicyVersion;
    public void SetPolicyVersion(int version) => Change(ref userPolicyVersion, version);

    public bool IsTitleBgmPlay => isTitleBgmPlay;
    public void SetIsTitleBgmPlay() => Change(ref isTitleBgmPlay, true);

    /// <summary>The highest level of the bonds at which the player no longer wants to be warned of gifts that are too much.</summary>
    public int GiftExpOverWarningIgnoreLevel => giftExpOverWarningIgnoreLevel;
    public void SetGiftExpOverWarningIgnoreLevel(int level) => Change(ref giftExpOverWarningIgnoreLevel, level);

    public int CardTopInfoIndex => cardTopInfoIndex;
    public void SetCardTopInfoIndex(int index) => Change(ref cardTopInfoIndex, index);

    /// <summary>The heroine who shall speak a role of the theatre from the next film on; 0 for the one that the server knows.</summary>
    public int GetShowingCast(int role) => showingCast.Find(cast => cast.role == role)?.heroine ?? 0;

    public void SetShowingCast(int role, int heroine)
    {
        IsDirty |= showingCast.RemoveAll(cast => cast.role == role) > 0 || heroine != 0;
        if (heroine != 0)
            showingCast.Add(new ShowingCastInfo { role = role, heroine = heroine });
    }

    /// <summary>Remembers which banners have popped up. Older ones are forgotten.</summary>
    public void UpdateAppealBannerInfo(IEnumerable<int> ids) => Change(ref appealBannerInfoList, [.. ids.Select(static id => new AppealBannerInfo(id))]);

    public bool IsReadAppealBanner(int id) => Array.Exists(appealBannerInfoList, banner => banner.id == id);

    public bool IsReadNews(Api.Common.NewsData model) => newsReadInfo.Find(mark => mark.id == model.id)?.IsReadVersion(model.ver) == true;

    public void UpdateNews(Api.Common.NewsData model)
    {
        if (newsReadInfo.Find(mark => mark.id == model.id) is { } mark)
            mark.Read(model.ver);
        else
            newsReadInfo.Add(new NewsReadInfo(model));
        IsDirty = true;
    }

    /// <summary>The events whose introduction was shown.</summary>
    public IReadOnlyList<int> EventIsTutorialList => eventIsTutorialList;
    public bool IsEventTutorial(int eventId) => eventIsTutorialList.Contains(eventId);

    public void SetIsEventTutorial(int eventId)
    {
        if (!IsEventTutorial(eventId))
            eventIsTutorialList.Add(eventId);
        IsDirty = true;
    }

    public void DeleteIsEventTutorial(int eventId) => IsDirty |= eventIsTutorialList.Remove(eventId);

    public bool IsStoryRefine(StoryRefineType type) => isStoryRefines[(int)type];

    public void SetStoryRefine(StoryRefineType type, bool isRefine) => Change(ref isStoryRefines[(int)type], isRefine);

    /// <summary>How the player wants a list of cards. What was saved is given out itself, to be changed in place.</summary>
    public CardListSortData GetCardListSortData(string key, SortControllerType controllerType)
    {
        if (cardSortDataList.Find(data => data.Key == key) is not { } saved)
            return new CardListSortData(key, controllerType);
        saved.SetSortControllerType(controllerType);
        return saved;
    }

    public void SetCardListSortData(string key, CardListSortData data)
    {
        data.UpdateVersion();
        if (!cardSortDataList.Exists(saved => saved.Key == key))
            cardSortDataList.Add(data);
        IsDirty = true;
    }

    private void Change<T>(ref T field, T value) => (field, IsDirty) = (value, true);

    public sealed class ShowingCastInfo { public int role, heroine; }
}
