/*
 * Ties the first home screen together: it fills banner, event buttons and notices, turns taps on
 * HomeTopView into scene changes, popups and panels, and keeps campaign marks and badges up to
 * date. OnAwake does this wiring, and OnInitialize sets the mode of the heroine and the back
 * button. The notice panel is active only from SwitchNotice until its closing animation has ended,
 * and the heroine counts as covered for the same time.
 */
using Quill.AssetBundle;
using BRIO.Menu.Event;
using BRIO.Menu.PresentBox;

namespace BRIO.Menu.Home;

/// <summary>The menu of the game, around the heroines.</summary>
public sealed class HomeTopPresenter : HomePresenterBase
{
    [Authored] private HomeTopView view;
    [Authored] private HomeBanner banner;
    [Authored] private HomeNotice notice;
    [Authored] private HomeEventButtonController eventButtonController;
    [Authored] private PresentBoxPopup presentBoxPopup;

    private static HomeModel Model => HomeModel.Instance;
    private static ContentsLockModel Locks => UserModelManager.Instance.ContentsLock;

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        banner.Init();
        // The events are picked once, here; one that starts later gets no button from this call.
        if (Model.HasEventInfoList)
            eventButtonController.Init(Array.FindAll(Model.EventInfoList, static info => info.IsEventHeld));
        else
            eventButtonController.Object.Active = false;
        notice.Init(NoticeModel.Instance.NoticeIdList);
        BindButtons();
        notice.Object.Active = false;
        WatchMarks();
        view.Init(Model);
        completedEvent();
    }

    protected override void OnInitialize(Action completedEvent, Action<Exception> errorEvent)
    {
        heroine.SetMode(HomeHeroineMode.Top);
        UIManager.Instance.SetBackButtonEvent(ClosePanel);
        completedEvent();
    }

    /// <summary>
    /// Closes one panel for each call, the recording menu before the notices. True means that
    /// something was closed, false that neither was open.
    /// </summary>
    private bool ClosePanel()
    {
        if (view.IsRecordingMenuOpen)
            view.CloseRecordingMenu();
        else if (notice.IsOpen)
            notice.Close(null);
        else
            return false;
        return true;
    }

    private void BindButtons()
    {
        // One unlocked content is enough to open the menu. With recording locked and GradeFes
        // unlocked, the menu opens and only the recording button inside it is covered.
        view.SetRecordingMenuEnable(Locks.IsUnlockRecording || Locks.IsUnlockGradeFes);
        view.SetRecordingEnable(Locks.IsUnlockRecording);
        view.SetGradeFesEnable(Locks.IsUnlockGradeFes);

        Bind(view.OnHeroineAsObservable, static () => Go.To(SceneType.CardTop));
        Bind(view.OnScoutAsObservable, static () => Go.To(SceneType.Gacha));
        Bind(view.OnRecordingAsObservable, static () => Go.To(SceneType.RecordingSelect));
        Bind(view.OnRecordingLockAsObservable, static () => Go.To(SceneType.RecordingSelect));
        Bind(view.OnGradeFesAsObservable, static () => Go.To(SceneType.GradeFesTop));
        Bind(view.OnGradeFesLockAsObservable, static () => Go.To(SceneType.GradeFesTop));
        Bind(view.OnBeginnerMissionAsObservable, static () => Go.To(SceneType.BeginnerMission));
        Bind(view.OnPortalAsObservable, static () => Go.To(SceneType.Portal));

        Bind(view.OnStoryAsObservable, Story.Story.Open);
        Bind(view.OnLessonAsObservable, static () => Lesson.LessonSelect.Open(LessonType.Main));
        Bind(view.OnRecordingMenuAsObservable, view.OpenRecordingMenu);
        Bind(view.OnRecordingMenuCloseAsObservable, view.CloseRecordingMenu);
        Bind(view.OnRecordingMenuLockAsObservable, static () => PopupManager.Instance.OpenOKSS(ContentsLockModel.LockedRecordingMessage, null));
        Bind(view.OnPresentAsObservable, () => PresentBoxPopup.Show(presentBoxPopup, false, null));
        Bind(view.OnEventListAsObservable, EventListPopup.Show);
        Bind(view.OnChangeAsObservable, static () => SequenceManager.Instance.ChangePresenter<HomeFocusPresenter>());
        Bind(view.OnOpenNoticeAsObservable, SwitchNotice);
        Bind(view.OnCloseNoticeAsObservable, () => notice.Close(null));

        // Ties each subscription to this presenter, so that no tap is handled after it is gone.
        void Bind(Observable<Unit> taps, Action action) => taps.Subscribe(_ => action()).AddTo(this);
    }

    private void SwitchNotice()
    {
        if (notice.IsOpen)
        {
            notice.Close(null);
            return;
        }
        // Has to come before Open, because the panel has been inactive since OnAwake or the last
        // closing and is to be animated now.
        notice.Object.Active = true;
        heroine.SetCovered(true);
        // The first callback is kept by the notice and runs after the closing animation, whether
        // the button, the back button or a link closed it. The second runs when the opening
        // animation ends, so the button picture changes only then.
        notice.Open(() =>
        {
            heroine.SetCovered(false);
            view.SetNoticeButtonImage(false);
            notice.Object.Active = false;
        }, () => view.SetNoticeButtonImage(true));
    }

    private void WatchMarks()
    {
        var user = UserModelManager.Instance;
        // Read once, unlike the marks below, which are watched.
        view.SetLessonEventDrop(Model.LessonDropMode == HomeModel.LessonDropType.Event);
        // The menu hides its two buttons while closed, so its own mark lights when either of them
        // has a campaign.
        this.Watch(() => IsNormalRecordingCampaign(user.Campaign) || IsGradeFesCampaign(user.Campaign), view.SetRecordingMenuCampaign);
        this.Watch(() => IsNormalRecordingCampaign(user.Campaign), view.SetRecordingCampaign);
        this.Watch(() => IsGradeFesCampaign(user.Campaign), view.SetGradeFesCampaign);
        this.Watch(() => HasCampaign(CampaignContentsType.NormalLesson) || HasCampaign(CampaignContentsType.WeekLesson), view.SetLessonCampaign);
        this.Watch(() => HasCampaign(CampaignContentsType.Training) || HasCampaign(CampaignContentsType.Skill), view.SetCardCampaign);
        user.FollowPresents(this, view.PresentBadge.SetBadgeNum);
        this.Watch(static () => NoticeModel.Instance.Count(), view.NoticeBadge.SetBadgeNum);

        bool HasCampaign(CampaignContentsType type) => user.Campaign.CheckActive(type);
    }

    /// <summary>
    /// A campaign for locked content gives no mark: with recording locked this is false even while
    /// NormalRecording is active. The lock is read again on each call, so the watched marks follow
    /// an unlock.
    /// </summary>
    public static bool IsNormalRecordingCampaign(CampaignModel campaign) =>
        Locks.IsUnlockRecording && campaign.CheckActive(CampaignContentsType.NormalRecording);
    public static bool IsGradeFesCampaign(CampaignModel campaign) => Locks.IsUnlockGradeFes && campaign.CheckActive(CampaignContentsType.GradefesRecording);
}
