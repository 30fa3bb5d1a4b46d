using BRIO.Menu.Cutin;
using BRIO.Menu.Event;
using BRIO.Menu.LoginBonus;
using BRIO.Menu.News;
using BRIO.Menu.Portal;
using BRIO.Menu.Surprise;

namespace BRIO.Menu.Home;

/// <summary>
/// What the home screen shows, and what the player has to see before it: announcements, login bonuses, greetings. Each of those
/// scenes takes its own out and goes on to Home, until nothing is left.
/// </summary>
public sealed class HomeModel : SingletonClass<HomeModel>
{
    /// <summary>The extra drops of lessons.</summary>
    public enum LessonDropType { None, Normal, Event }

    private static readonly RunLocal<bool> HasBeenHome = new();
    private static readonly RunLocal<DateTime> LastDay = new();
    private NewsModel[] newsList = [];

    /// <summary>Nobody has come home yet since the program started. It stays so through the title.</summary>
    public static bool IsFirstAccess { get => !HasBeenHome.Value; set => HasBeenHome.Value = !value; }

    /// <summary>Nobody has come home yet today: what the day brings still waits there.</summary>
    public static bool IsNewDay => LastDay.Value != Today;
    private static DateTime Today => TimeManager.Instance.GetCurrentDateTime().Date;

    public PortalBackgroundDetailModel Background { get; private set; } = new();
    public HomeBeginnerMissionModel? BeginerMission { get; private set; }

    /// <summary>Null if the server sent none at all.</summary>
    public HomeAppealBannerModel[]? AppealBannerList { get; private set; }
    public BannerModel[] BannerList { get; private set; } = [];
    public string FriendPointMessage { get; private set; } = "";
    public CutinModel[]? CutinList { get; private set; }
    public LoginBonusSceneModel? LoginBonus { get; private set; }
    public SurpriseSceneModel? Surprise { get; private set; }
    public bool IsLoaded { get; private set; }
    public EventInfoModel[] EventInfoList { get; private set; } = [];
    public bool HasNewBackground { get; private set; }
    public List<int> NewCostumeHeroineIdList { get; } = [];
    public LessonDropType LessonDropMode { get; private set; }
    public bool IsGetGradeFesEventReward { get; private set; }
    public bool IsNeedGachaReloadComplete { get; private set; }

    public int NewsBadgeNum => newsList.Count(static news => !news.IsRead);
    public bool HasNewNews => NewsBadgeNum > 0;
    public bool HasEventInfoList => EventInfoList.Length > 0;
    public bool HasCutin => CutinList is not null;
    public bool HasLoginBonus => LoginBonus is not null;
    public bool HasSurprise => Surprise is not null;

    // On the way to a scene

    /// <summary>Answers which scene to open instead. Only on the way home there is something to see first.</summary>
    public async Task<SceneType> PreSceneChange(SceneType sceneType)
    {
        if (sceneType != SceneType.Home)
            return sceneType;
        await RequestIndex();
        if (!HasCutin && LoginBonus is { Current: { HasScenario: true } bonus })
            return await bonus.LoadgScenario() ? SceneType.Scenario : SceneType.LoginBonus;
        return HasCutin ? SceneType.Cutin : HasLoginBonus ? SceneType.LoginBonus : HasSurprise ? SceneType.Surprise : SceneType.Home;
    }

    /// <summary>Asks the server once for each visit. Without its answer the player stays where they are.</summary>
    public async Task RequestIndex()
    {
        if (IsLoaded)
            return;
        if (GameModel.IsTutorialEnd)
            SetData(await new Api.Home().Send());
        else
            SetTutorialData();
    }

    private void SetTutorialData()
    {
        (BeginerMission, BannerList, CutinList, LoginBonus, newsList, FriendPointMessage) = (null, [], null, null, [], "");
        (Background, IsLoaded) = (new PortalBackgroundDetailModel(), true);
        UserModelManager.Instance.Campaign.SetData(null);
    }

    /// <summary>Takes over what the server tells.</summary>
    public void SetData(Api.Home.Answer data)
    {
        var user = UserModelManager.Instance;
        LastDay.Value = Today;
        user.SetPresentCount(data.present_count);
        BeginerMission = data.beginner_mission.part == 0 ? null : new HomeBeginnerMissionModel(data.beginner_mission);
        AppealBannerList = data.appeal_banner_list.Length == 0 ? null
            : [.. data.appeal_banner_list.Where(BannerModel.HasData).Select(static banner => new HomeAppealBannerModel(banner))];
        BannerList = Array.ConvertAll(data.banner_list, static banner => new BannerModel(banner));
        Background = new PortalBackgroundDetailModel(data.background_detail);
        user.SetPlayerData(data);
        CutinList = data.cutin_list.Length == 0 ? null : Array.ConvertAll(data.cutin_list, static cutin => new CutinModel(cutin));
        LoginBonus = data.login_bonus_list.Length == 0 ? null : new LoginBonusSceneModel(data.login_bonus_list);
        Surprise = data.surprise_list.Length == 0 ? null : new SurpriseSceneModel(data.surprise_list);
        SetNewsList(data.news_list);
        FriendPointMessage = data.friend_result is { request_count: > 0 and var count, get_friend_point: var points }
            ? $"{count}人のマネージャーの収録に\nゲストとして参加し、\n{points}ptのフレンドポイントを獲得しました。" : "";
        SetNoticeIdList(data.notice_id_list);
        SetEvents(data.event_info_list);
        user.Campaign.SetData(data.campaign);
        (LessonDropMode, IsGetGradeFesEventReward) = ((LessonDropType)data.lesson_drop_mode, data.is_get_gradefes_event_reward);
        (HasNewBackground, IsNeedGachaReloadComplete) = (data.has_new_background, data.is_gacha_reload);
        NewCostumeHeroineIdList.Clear();
        NewCostumeHeroineIdList.AddRange(data.new_costume_heroine_id_list);
        IsLoaded = true;
        AppNotificationModel.AddTemprary(data.app_notification);
    }

    private void SetEvents(Api.CommonEvent.InfoData[] list)
    {
        MasterModelManager.Instance.SetEventMaster(list);
        EventInfoList = MasterModelManager.Instance.EventInfoList;
        foreach (var info in list)
            GetEventInfoModel(info.id)?.SetBroadcastData(info.broadcast_info);
        // The introductions of events that are gone need not be remembered.
        var settings = GameManager.Instance.SaveData;
        foreach (var id in settings.EventIsTutorialList.Where(id => GetEventInfoModel(id) is null).ToArray())
            settings.DeleteIsEventTutorial(id);
    }

    // Changes while the screen is shown

    public void SetNewsList(Api.Common.NewsData[] list) => newsList = Array.ConvertAll(list, static news => new NewsModel(news));

    public void SetNoticeIdList(int[] noticeIdList)
    {
        NoticeModel.Instance.SetData(noticeIdList);
        if (HasNewNews)
            NoticeModel.Instance.Add(NoticeId.UnreadNews);
    }

    public async Task RequestBackgroundUpdate(int managerId) =>
        Background = new PortalBackgroundDetailModel((await new Api.HomeBackgroundUpdate(managerId).Send()).background_detail);

    public EventInfoModel? GetEventInfoModel(int eventId) => Array.Find(EventInfoList, info => info.Id == eventId);

    /// <summary>The next visit asks the server again.</summary>
    public void ReleaseData() => IsLoaded = false;

    public void ReleaseCutin() => CutinList = null;
    public void ReleaseLoginBonus() => LoginBonus = null;
    public void ReleaseSurprise() => Surprise = null;
    public void ClearNewBackground() => HasNewBackground = false;
    public void RemoveNewCostumeHeroineId(int heroineId) => NewCostumeHeroineIdList.Remove(heroineId);
}
