/*
 * Holds the widgets of the first home screen and offers them as streams of taps and as setters.
 * HomeTopPresenter subscribes to the streams and decides what is enabled or marked; the view only
 * passes that on to the scene objects. It keeps no flags of its own, as the objects themselves
 * carry the state. HomeBeginnerMission is a part with its own button, filled through Init from the
 * home model.
 */
namespace BRIO.Menu.Home;

/// <summary>The buttons and marks of the first screen.</summary>
public sealed class HomeTopView : Component
{
    /// <summary>
    /// Shared by all streams that Taps makes, so a change here reaches each button of this view.
    /// </summary>
    private const float TapTime = 0.5f;

    [Authored] private Button storyButton;
    [Authored] private Button heroineButton;
    [Authored] private Button scoutButton;
    [Authored] private Button lessonButton;
    [Authored] private Button presentButton;
    [Authored] private Button changeButton;
    [Authored] private Button eventListButton;
    [Authored] private Button portalButton;

    /// <summary>
    /// The menu button, the recording button and the GradeFes button each come as a set of three:
    /// the button itself, a lock button for taps while locked, and a cover object that SetEnable
    /// switches.
    /// </summary>
    [Authored] private Button recordingMenuButton;
    [Authored] private Button recordingMenuLockButton;
    [Authored] private SceneObject recordingMenuButtonLockObject;
    [Authored] private SceneObject recordingMenuObject;
    [Authored] private Button recordingMenuCloseButton;
    [Authored] private Button recordingButton;
    [Authored] private Button recordingLockButton;
    [Authored] private SceneObject recordingButtonLockObject;
    [Authored] private Button gradeFesButton;
    [Authored] private Button gradeFesLockButton;
    [Authored] private SceneObject gradeFesButtonLockObject;

    [Authored] private Button openNoticeButton;
    [Authored] private Button closeNoticeButton;
    [Authored] private Image noticeButtonImage;
    [Authored] private Sprite noticeOnSprite;
    [Authored] private Sprite noticeOffSprite;
    [Authored] private BadgeIcon presentBadge;
    [Authored] private BadgeIcon noticeBadge;

    [Authored] private SceneObject lessonCampainObject;
    [Authored] private SceneObject recordingMenuCampaignObject;
    [Authored] private SceneObject recordingCampaignObject;
    [Authored] private SceneObject gradeFesCampaignObject;
    [Authored] private SceneObject cardCampaignObject;
    [Authored] private SceneObject lessonEventDropObject;
    [Authored] private HomeBeginnerMission beginnerMission;

    public BadgeIcon PresentBadge => presentBadge;
    public BadgeIcon NoticeBadge => noticeBadge;

    /// <summary>
    /// Each of these properties makes a new stream whenever it is read. HomeTopPresenter reads each
    /// one once, in BindButtons.
    /// </summary>
    public Observable<Unit> OnStoryAsObservable => Taps(storyButton);
    public Observable<Unit> OnHeroineAsObservable => Taps(heroineButton);
    public Observable<Unit> OnScoutAsObservable => Taps(scoutButton);
    public Observable<Unit> OnLessonAsObservable => Taps(lessonButton);
    public Observable<Unit> OnPresentAsObservable => Taps(presentButton);
    public Observable<Unit> OnChangeAsObservable => Taps(changeButton);
    public Observable<Unit> OnEventListAsObservable => Taps(eventListButton);
    public Observable<Unit> OnPortalAsObservable => Taps(portalButton);
    public Observable<Unit> OnRecordingMenuAsObservable => Taps(recordingMenuButton);
    public Observable<Unit> OnRecordingMenuLockAsObservable => Taps(recordingMenuLockButton);
    public Observable<Unit> OnRecordingMenuCloseAsObservable => Taps(recordingMenuCloseButton);
    public Observable<Unit> OnRecordingAsObservable => Taps(recordingButton);
    public Observable<Unit> OnRecordingLockAsObservable => Taps(recordingLockButton);
    public Observable<Unit> OnGradeFesAsObservable => Taps(gradeFesButton);
    public Observable<Unit> OnGradeFesLockAsObservable => Taps(gradeFesLockButton);
    public Observable<Unit> OnOpenNoticeAsObservable => Taps(openNoticeButton);
    public Observable<Unit> OnCloseNoticeAsObservable => Taps(closeNoticeButton);
    /// <summary>
    /// The button belongs to the nested part and is there even without a mission model, so the
    /// presenter can subscribe before Init decides whether the part is seen.
    /// </summary>
    public Observable<Unit> OnBeginnerMissionAsObservable => Taps(beginnerMission.Button);

    public void Init(HomeModel model) => beginnerMission.Init(model.BeginerMission);

    public void SetRecordingMenuEnable(bool enable) => SetEnable(recordingMenuButton, recordingMenuButtonLockObject, enable);
    public void SetRecordingEnable(bool enable) => SetEnable(recordingButton, recordingButtonLockObject, enable);
    public void SetGradeFesEnable(bool enable) => SetEnable(gradeFesButton, gradeFesButtonLockObject, enable);

    /// <summary>
    /// The object's own Active is the state, so it cannot disagree with what is shown. The back
    /// button asks this first.
    /// </summary>
    public bool IsRecordingMenuOpen => recordingMenuObject.Active;
    public void OpenRecordingMenu() => recordingMenuObject.Active = true;
    public void CloseRecordingMenu() => recordingMenuObject.Active = false;

    public void SetLessonCampaign(bool enable) => lessonCampainObject.Active = enable;
    public void SetRecordingMenuCampaign(bool enable) => recordingMenuCampaignObject.Active = enable;
    public void SetRecordingCampaign(bool enable) => recordingCampaignObject.Active = enable;
    public void SetGradeFesCampaign(bool enable) => gradeFesCampaignObject.Active = enable;
    public void SetCardCampaign(bool enable) => cardCampaignObject.Active = enable;
    public void SetLessonEventDrop(bool enable) => lessonEventDropObject.Active = enable;
    /// <summary>
    /// Called when the notice animation has ended, in both directions, so the picture follows the
    /// panel and not the tap.
    /// </summary>
    public void SetNoticeButtonImage(bool isOpen) => noticeButtonImage.Sprite = isOpen ? noticeOnSprite : noticeOffSprite;

    /// <summary>
    /// Button and cover are set together and always opposed: with enable false the button takes no
    /// taps and the cover is active.
    /// </summary>
    private static void SetEnable(Button button, SceneObject cover, bool enable) => (button.Interactable, cover.Active) = (enable, !enable);

    private static Observable<Unit> Taps(Button button) => button.OnClickAsObservableWithTime(TapTime);
}

/// <summary>Leads to the missions for beginners, as long as there are any.</summary>
public sealed class HomeBeginnerMission : Component
{
    [Authored] private Button button;
    [Authored] private SceneObject badge;
    [Authored] private SceneObject complete;
    [Authored] private ItemIcon completeReward;

    public Button Button => button;

    /// <summary>
    /// Without a model the whole part is hidden and the method ends before it reads anything from
    /// it.
    /// </summary>
    public void Init(HomeBeginnerMissionModel? model)
    {
        Object.Active = model is not null;
        if (model is null)
            return;
        // Badge and complete mark are independent. With 3 of 5 missions cleared and a reward
        // waiting, the badge shows and the complete mark does not.
        badge.Active = model.IsReward;
        complete.Active = model.IsCompleted;
        // The reward is for the whole part, so the icon is filled only once all its missions are
        // cleared; before that it is left as it was.
        if (model.IsCompleted)
            completeReward.Init(model.CompleteReward, ShowDetailType.LongPress, false, false);
    }
}
