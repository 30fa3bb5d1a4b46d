/*
 * Requests the home data, then loads banners, Live2D assets and the heroine before the screen
 * starts. After the tutorial, OnStart begins a chain in PlayFirstProcess: each step gets a
 * callback that starts the next, so that popups come one at a time. A step with nothing to show
 * passes on, and going back to a lesson or broadcast ends the chain, as the callback is then not
 * called. During the tutorial there is no chain.
 */
using BRIO.Menu.Gacha;
using BRIO.Menu.PresentBox;
using BRIO.Sound;

namespace BRIO.Menu.Home;

/// <summary>
/// The hub of the game. Each time it opens, it shows one after another what the player has to know; each step decides for itself
/// whether there is anything.
/// </summary>
public sealed partial class Home : Screen<Destination>
{
    private const int HeroineGreetingScreen = 1;

    public enum FirstProcessType
    {
        /// <summary>
        /// The order counts: PlayFirstProcess takes the range from NavigationLesson up to End as
        /// one case. AppealBanner is set to 7, so the names after it run from 8 to End at 15; 5 and
        /// 6 belong to no step.
        /// </summary>
        Start, Manual, FriendPoint, News, PresentLimit,
        AppealBanner = 7, GachaReloadComplete, Lesson, Broadcast, NavigationLesson, NavigationRecording, NavigationShowing, NavigationGradeFes, End,
    }

    [Authored] private HomeHeroineController heroine;
    [Authored] private HomePresenterBase[] presenterList = [];
    [Authored] private HomeAppealBannerPopup appealBannerPopupPrefab;
    [Authored] private PresentTimeLimitAlertPopup presentTimeLimitAlertPopup;
    /// <summary>
    /// The season's number is added to seasonBgmId, so the seasonal pieces need consecutive ids.
    /// The other two are used as they are.
    /// </summary>
    [Authored] private int seasonBgmId, eveningBgmId, nightBgmId;
    /// <summary>
    /// Taken over from the static flag, which is cleared at the same time, so only one opening of
    /// this screen counts as the first.
    /// </summary>
    private bool isFirstAccess;

    /// <summary>The office in the morning, the season at midday, the light of the evening, one lamp at night.</summary>
    protected override int MusicId => MusicAt(TimeManager.Instance.GetCurrentDateTime());

    /// <summary>
    /// The arms are tried from the top, so each lower bound is set by those before it: 4 o'clock is
    /// night, 5 to 10 the usual music, 11 to 15 the season, 16 to 18 evening, and 19 night again.
    /// </summary>
    public int MusicAt(DateTime now) => now.Hour switch
    {
        < 5 or >= 19 => nightBgmId,
        < 11 => base.MusicId,
        < 16 => seasonBgmId + TimeManager.GetSeason(now),
        _ => eveningBgmId,
    };

    protected override async Task Prepare(Destination to)
    {
        foreach (var presenter in presenterList)
            presenter.SetHeroine(heroine);
        // Has to come before PreloadBanner, which reads the banner list from this answer.
        await HomeModel.Instance.RequestIndex();
        await ScreenStep.Await(this, PreloadBanner);
        await ScreenStep.Await(this, Live2DManager.Instance.LoadSituationAsset);
        await ScreenStep.Await(this, heroine.Init);
    }

    protected override void OnStart()
    {
        AppNotificationModel.Present();
        // Leaves before the first-access flag is touched, so the first visit after the tutorial
        // still counts as the first.
        if (!GameModel.IsTutorialEnd)
        {
            if (TutorialModel.Instance.Progress == TutorialProgress.NameEdit)
                TutorialManager.Begin(static () => TutorialManager.Instance.PlayProgress());
            return;
        }
        (isFirstAccess, HomeModel.IsFirstAccess) = (HomeModel.IsFirstAccess, false);
        PlayFirstProcess(FirstProcessType.Start);
    }

    protected override void OnPlayPresenterAnime(int presenterIndex)
    {
        if (presenterIndex == HeroineGreetingScreen)
            heroine.ChangeMotion(-1);
    }

    protected override void Destroyed()
    {
        HomeModel.Instance.ReleaseData();
        base.Destroyed();
    }

    /// <summary>Loads all banners, so that they don't pop in one by one.</summary>
    public void PreloadBanner(Action onCompleted)
    {
        var pictures = new Pending(this);
        foreach (var banner in HomeModel.Instance.BannerList)
        {
            var loaded = pictures.Add();
            // Counts a banner as done whatever picture it brings, so a missing one does not hold
            // up the screen.
            banner.LoadBanner(_ => loaded());
        }
        pictures.Then(onCompleted);
    }

    // News for the player, one after another

    public void PlayFirstProcess(FirstProcessType type)
    {
        // A case whose condition fails lets its step drop to a later case within the same call.
        // FriendPoint without a message, for example, shows the present alert on first access if a
        // present is about to expire, and otherwise goes to the banners.
        switch (type)
        {
            case FirstProcessType.Start or FirstProcessType.Manual:
                ManualPopup.Show(ManualId.TutorialEnd, false, Next(FirstProcessType.FriendPoint));
                break;
            case FirstProcessType.FriendPoint when HomeModel.Instance.FriendPointMessage is { Length: > 0 } message:
                PopupManager.Instance.OpenOK("", message, Next(FirstProcessType.News));
                break;
            // Goes on with AppealBanner, which this case does not accept, so the alert can't come
            // twice.
            case FirstProcessType.FriendPoint or FirstProcessType.News or FirstProcessType.PresentLimit
                when isFirstAccess && UserModelManager.Instance.IsPresentTimeLimit:
                PopupManager.Instance.Open(presentTimeLimitAlertPopup).Init(Next(FirstProcessType.AppealBanner));
                break;
            case FirstProcessType.FriendPoint or FirstProcessType.News or FirstProcessType.PresentLimit or FirstProcessType.AppealBanner:
                PlayAppealBanner(Next(FirstProcessType.GachaReloadComplete));
                break;
            case FirstProcessType.GachaReloadComplete when HomeModel.Instance.IsNeedGachaReloadComplete:
                PlayGachaReloadComplete(Next(FirstProcessType.Lesson));
                break;
            case FirstProcessType.GachaReloadComplete or FirstProcessType.Lesson:
                PlayLessonProcess(Next(FirstProcessType.Broadcast));
                break;
            case FirstProcessType.Broadcast:
                PlayBroadcastProcess(Next(FirstProcessType.NavigationLesson));
                break;
            // The end of the chain. PlayNavigation goes through the guides itself, so nothing is
            // called after it.
            case >= FirstProcessType.NavigationLesson and < FirstProcessType.End:
                PlayNavigation();
                break;
        }

        // The player may have gone on meanwhile.
        Action Next(FirstProcessType next) => () =>
        {
            if (this.Exists())
                PlayFirstProcess(next);
        };
    }

    /// <summary>Shows one guide at a time: the next one comes with the next visit.</summary>
    private void PlayNavigation() =>
        Array.Exists(Enum.GetValues<NavigationId>(), id => TutorialManager.Guide(id, id == NavigationId.GradeFes ? 1 : 0, WelcomeBack));

    /// <summary>A player who could not follow the guide stays here, and the heroines come back.</summary>
    private void WelcomeBack()
    {
        // Only a hidden heroine is brought back, and not before touches are accepted again and
        // loading is over.
        if (this.Exists() && !heroine.Object.Active)
            this.Once(static () => UIManager.Instance.IsTouchEnabled && !LoadingManager.Instance.IsLoading, () => heroine.Come(static () => { }));
    }

    /// <summary>Cards of a draw that the player was torn away from become theirs.</summary>
    private static void PlayGachaReloadComplete(Action onCompleted) => ScreenStep.Follow(async () =>
    {
        var result = await GachaModel.RequestDefaultReloadComplete();
        // The callback goes to the popup and not to Follow, so the next step waits for the player
        // to finish with the cards. After an error the chain goes on from the error popup.
        GachaResultPopup.Open(popup => popup.Init(result, null, true, onCompleted));
    }, static () => { }, error => PopupManager.Instance.Error(error, onCompleted));

    public void PlayAppealBanner(Action onCompleted)
    {
        // An empty list counts as read, since TrueForAll is true for it. One unread banner is
        // enough to show the whole list.
        if (HomeModel.Instance.AppealBannerList is not { } list || Array.TrueForAll(list, static banner => banner.IsRead))
        {
            onCompleted();
            return;
        }
        HomeAppealBannerPopup.Show(appealBannerPopupPrefab, list, () =>
        {
            // The ids are saved once the popup calls back, before the next step starts.
            GameManager.Instance.SaveData.UpdateAppealBannerInfo(list.Select(static banner => banner.Id));
            onCompleted();
        }).AddTo(this);
    }
}
