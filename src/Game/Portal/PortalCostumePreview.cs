/*
 * Runs the screen on which the player dresses the heroine, picks a background and takes a picture.
 * The presenter subscribes to the view's buttons in OnAwake; OnInitialize requests the data,
 * prepares the figure, resets the view and fills both lists. The view holds the authored objects
 * and decides which panels and buttons are visible. A choice in a list goes to the heroine model
 * first, and the marks and the display follow from there. TakePicture captures the view's target
 * and hands the picture to a popup.
 */
namespace BRIO.Menu.Portal;

/// <summary>
/// Takes pictures of the heroine: as near as the player wants, in the clothes and the place that they choose. What they choose
/// stays.
/// </summary>
public sealed class PortalCostumePreviewPresenter : PortalPresenterBase
{
    private const string FileName = "BRIO_{0}.png";

    private readonly ScrollAssistant<PortalCostumePreviewListItem> costumeScroll = new();
    private readonly ScrollAssistant<PortalCostumePreviewBGListItem> backgroundScroll = new();
    [Authored] private PortalCostumePreviewView view;
    [Authored] private PortalCostumePreviewListItem costumeItem;
    [Authored] private PortalCostumePreviewBGListItem backgroundItem;
    [Authored] private PortalScreenshotPreviewPopup screenshotPopup;

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        // The view only reports taps and the presenter answers them by calling back into the view.
        // AddTo ends these subscriptions together with the presenter.
        view.ShowCostumeListAsObservable.Subscribe(_ => view.ShowCostumeList(true)).AddTo(this);
        view.HideCostumeListAsObservable.Subscribe(_ => view.ShowCostumeList(false)).AddTo(this);
        view.ShowBackgroundListButtonClickedAsObservable.Subscribe(_ => view.ShowBackgroundList(true)).AddTo(this);
        view.HideBackgroundListButtonClickedAsObservable.Subscribe(_ => view.ShowBackgroundList(false)).AddTo(this);
        view.BackAsObservable.Subscribe(static _ => SequenceManager.Instance.Back()).AddTo(this);
        view.ScreenShotAsObservable.Subscribe(_ => TakePicture()).AddTo(this);
        // Nothing in this step is awaited, so it can report completion at once.
        completedEvent();
    }

    protected override void OnInitialize(Action completedEvent, Action<Exception> errorEvent)
    {
        // Switched on for as long as the page is in use; OnRelease is the counterpart and has to
        // stay in step with this line.
        ScreenShot.Object.Active = true;
        ScreenStep.Follow(async () =>
        {
            // The steps build on each other: the controller is initialised before it loads a
            // figure, and UpdateList comes last because it reads the costumes and backgrounds
            // requested here. If one step throws, the later ones do not run.
            await Current.RequestCostumeList();
            await Model.RequestBackgroundList(PortalSceneModel.BackgroundType.Portal);
            await ScreenStep.Await(this, view.Heroine.Init);
            await ScreenStep.Await(this, ready => view.Heroine.LoadLive2D(Current, HeroineSizeType.Preview, ready));
            view.Init();
            UpdateList();
        }, completedEvent, errorEvent);
    }

    protected override void OnRelease() => ScreenShot.Object.Active = false;

    public override void OnItemUpdated(ItemType[] added, ItemType[] updated)
    {
        if (added.Contains(ItemType.Costume))
            this.Perform(async () =>
            {
                // Only the costumes are requested again. UpdateList rebuilds both lists, the
                // backgrounds from what the model already holds.
                await Current.RequestCostumeList();
                UpdateList();
            });
    }

    private void UpdateList()
    {
        var heroine = Current;
        // Taken once, so that the rows, the taps and the ForLoop below share one order. A choice
        // moves the mark and leaves the rows where they are; the order is worked out anew at the
        // next UpdateList.
        var backgrounds = heroine.InUseFirst(Model.UnlockedBackgroundList);
        costumeScroll.Init(view.CostumeScrollRect, costumeItem, bIsCheck: false, needPositionResetWhenClear: false);
        costumeScroll.Load(heroine.CostumeList.Length, (item, i) =>
        {
            var costume = heroine.CostumeList[i];
            item.Init(costume);
            item.SetButtonState(heroine.CostumeId == costume.CostumeId);
            // Checked at the moment of the tap: the costume that she already wears causes neither
            // a request nor a reload.
            item.SetAsObservable.Where(_ => heroine.CostumeId != costume.CostumeId).Subscribe(_ => this.Perform(async () =>
            {
                // The request comes first, because the marks below compare with heroine.CostumeId.
                // If it throws, the marks and the figure stay as they were.
                await heroine.RequestCostumeUpdate(costume.CostumeId);
                costumeScroll.ForLoop((other, j) => other.SetButtonState(heroine.CostumeId == heroine.CostumeList[j].CostumeId));
                // The motion is set from the callback of the load, since it is meant for the new
                // figure and not for the one being replaced.
                view.Heroine.LoadLive2D(heroine, HeroineSizeType.Preview, () => view.Heroine.SetMotionSet(DirectionType.Center));
            })).AddTo(item);
        });
        backgroundScroll.Init(view.BackgroundScrollRect, backgroundItem, bIsCheck: false, needPositionResetWhenClear: false);
        backgroundScroll.Load(backgrounds.Length, (item, i) =>
        {
            var background = backgrounds[i];
            item.Init(background);
            item.SetButtonState(IsChosen(background));
            item.OnButtonClickedAsObservable.Where(_ => !IsChosen(background)).Subscribe(_ => this.Perform(async () =>
            {
                // As with the costume, the choice is sent before the marks are set, since IsChosen
                // reads the heroine's present background for every row.
                await heroine.RequestPortalBackgroundUpdate(background.ManagerId);
                backgroundScroll.ForLoop((other, j) => other.SetButtonState(IsChosen(backgrounds[j])));
                ReloadBackground();
            })).AddTo(item);
        });

        // The heroine's own background counts if it is valid, otherwise the default one, and 0 if
        // there is no default either. With a valid room 12, only background 12 is marked; without
        // one and with a default of 3, background 3 is.
        bool IsChosen(PortalBackgroundModel background) =>
            background.ManagerId == (heroine.BackgroundDetail is { IsValid: true } room ? room.ManagerId : Model.DefaultBackground?.ManagerId ?? 0);
    }

    private void TakePicture()
    {
        Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.PortalScreenShot);
        // The notice is switched on for the capture and off straight after it, so that the picture
        // can contain it while the screen does not keep it.
        view.SetCopyRightEnabled(true);
        // As much as the player sees, whatever the window's shape.
        ScreenShot.Init(view.ScreenShotTarget.Place.Size, isBackgroundAdjust: true);
        // DoScreenShot works on what Init and Instantiate have set up, so it has to stand between
        // them and Release. The picture itself is still used after Release, by the popup.
        ScreenShot.Instantiate(view.ScreenShotTarget);
        var picture = ScreenShot.DoScreenShot();
        ScreenShot.Release();
        view.SetCopyRightEnabled(false);
        // The flash starts after the capture; any earlier and its overlay could be in the picture.
        view.PlayFlash();
        var popup = PopupManager.Instance.Open(screenshotPopup);
        popup.Own(picture);
        // SaveImage runs when the popup calls this function. The same picture is shown and saved,
        // so it must last until then.
        popup.Init(Current.Master.FullName, picture, onSaved => ScreenShot.SaveImage(FileName, picture, onSaved));
    }
}

public sealed class PortalCostumePreviewView : Component
{
    private const float TapTime = 0.5f, FlashTime = 0.2f;
    /// <summary>
    /// Goes to the click observables that count frames, while TapTime goes to those that take a
    /// time; the two are in different units and cannot be exchanged.
    /// </summary>
    private const int TapFrames = 30;

    /// <summary>A panel that takes the place of the button that opens it.</summary>
    public sealed class SelectListGroup
    {
        public SceneObject RootObj = null!;
        public Button ShowButton = null!;
        public Button HideButton = null!;
        public ScrollView ScrollRect = null!;
    }

    [Authored] private SceneObject screenShotTarget;
    [Authored] private PortalHeroineController heroine;
    [Authored] private ScrollView heroineScrollRect;
    [Authored] private ScrollRectScaler scaler;

    // How near she is at first, and which part of her is seen then
    [Authored] private float startScale = 1;
    /// <summary>
    /// A position within the scroll view, not a length: Init assigns it to VerticalPosition, next
    /// to 0.5 for the horizontal one.
    /// </summary>
    [Authored] private float startHeight = 0.5f;

    [Authored] private Button backButton;
    [Authored] private Button screenShotButton;
    [Authored] private Group flashGroup;
    [Authored] private SceneObject copyRightObj;
    [Authored] private SelectListGroup costumeSelectListGroup = new();
    [Authored] private SelectListGroup backgroundSelectListGroup = new();

    public SceneObject ScreenShotTarget => screenShotTarget;
    public PortalHeroineController Heroine => heroine;
    public ScrollView CostumeScrollRect => costumeSelectListGroup.ScrollRect;
    public ScrollView BackgroundScrollRect => backgroundSelectListGroup.ScrollRect;

    public Observable<Unit> ShowCostumeListAsObservable => costumeSelectListGroup.ShowButton.OnClickAsObservableWithFrame(TapFrames);
    public Observable<Unit> HideCostumeListAsObservable => costumeSelectListGroup.HideButton.OnClickAsObservableWithFrame(TapFrames);
    public Observable<Unit> ShowBackgroundListButtonClickedAsObservable => backgroundSelectListGroup.ShowButton.OnClickAsObservableWithFrame(TapFrames);
    public Observable<Unit> HideBackgroundListButtonClickedAsObservable => backgroundSelectListGroup.HideButton.OnClickAsObservableWithFrame(TapFrames);
    public Observable<Unit> BackAsObservable => backButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> ScreenShotAsObservable => screenShotButton.OnClickAsObservableWithTime(TapTime);

    /// <summary>
    /// Runs at each OnInitialize of the presenter, so the page opens with no flash, no notice,
    /// closed lists and the authored scale and position, whatever an earlier use has left behind.
    /// </summary>
    public void Init()
    {
        flashGroup.Alpha = 0;
        SetCopyRightEnabled(false);
        ShowLists(false, false);
        scaler.SetScale(startScale);
        (heroineScrollRect.HorizontalPosition, heroineScrollRect.VerticalPosition) = (0.5f, startHeight);
    }

    /// <summary>
    /// Each of these two methods passes false for the other list, so at most one panel is open.
    /// Hiding either one closes both and brings the buttons back.
    /// </summary>
    public void ShowCostumeList(bool show) => ShowLists(show, false);
    public void ShowBackgroundList(bool show) => ShowLists(false, show);

    /// <summary>With a list open there is no room for the other one, nor for a picture.</summary>
    private void ShowLists(bool costumes, bool backgrounds)
    {
        (costumeSelectListGroup.RootObj.Active, backgroundSelectListGroup.RootObj.Active) = (costumes, backgrounds);
        // The two opening buttons and the one for the picture share one condition: ShowLists(true,
        // false) hides all three, and only ShowLists(false, false) shows them again.
        foreach (var button in (Button[])[costumeSelectListGroup.ShowButton, backgroundSelectListGroup.ShowButton, screenShotButton])
            button.Object.Active = !costumes && !backgrounds;
    }

    public void SetCopyRightEnabled(bool isActive) => copyRightObj.Active = isActive;

    public void PlayFlash()
    {
        // Full at once, then faded to 0, the value that Init sets as the state of rest.
        flashGroup.Alpha = 1;
        flashGroup.FadeTo(0, FlashTime);
    }
}

/// <summary>A costume to try on.</summary>
public sealed class PortalCostumePreviewListItem : Component
{
    [Authored] private Image icon;
    [Authored] private Button button;
    [Authored] private SceneObject onObject;

    public Observable<Unit> SetAsObservable => button.OnClickAsObservableWithTime(0.5f);

    /// <summary>
    /// The icon comes from the item that the costume model builds out of its id, not from
    /// CostumeId.
    /// </summary>
    public void Init(PortalCostumeModel model) => icon.Show(model.Item.IconResourceCmd);

    public void SetButtonState(bool isSet) => onObject.Active = isSet;
}

/// <summary>A place to take the picture in.</summary>
public sealed class PortalCostumePreviewBGListItem : Component
{
    [Authored] private Image iconImage;
    [Authored] private Button button;
    [Authored] private SceneObject onObj;

    public Observable<Unit> OnButtonClickedAsObservable => button.OnClickAsObservableWithFrame(30);

    /// <summary>
    /// The thumbnail is found by BackgroundId, whereas the presenter compares and sends a choice by
    /// ManagerId; the two must not be mixed up.
    /// </summary>
    public void Init(PortalBackgroundModel model) => iconImage.Show(new(ResourceType.BackgroundThumbnail, model.BackgroundId));

    public void SetButtonState(bool isSet) => onObj.Active = isSet;
}
