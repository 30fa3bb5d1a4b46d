/*
 * Lists the check-in events and lets the player claim one from where they are. Show requests the
 * list before it opens the popup, and Init then fills a row for each event. A tap on a row's
 * button asks for the position, and CheckIn sends it with the event's id, marks the event as
 * received and opens the reward popup. The rows watch their models, so a change of state reaches
 * the button without a new request.
 */
namespace BRIO.Menu.Checkin;

/// <summary>The heroines who wait in the town, for the player to guess where; and the way there.</summary>
public sealed class CheckinEventListPopup : BasePopup
{
    private const string AssetBundleName = "Checkin/CheckinEventListPopup";

    private readonly ScrollAssistant<CheckinEventListItem> scroll = new();
    [Authored] private ScrollView scrollRect;
    [Authored] private CheckinEventListItem listItem;
    [Authored] private SceneObject noDataObj;
    [Authored] private Label placeText;
    [Authored] private Button mapButton;
    [Authored] private CheckinMapPopup mapPopup;
    [Authored] private CheckinGetRewardPopup rewardPopup;
    [Authored] private Button debugResetButton;

    /// <summary>Opens once the list is there.</summary>
    public static void Show() => UIManager.Instance.Perform(static async () =>
    {
        var model = new CheckinModel();
        // Must finish before the popup opens, because Init reads the list once and does not wait
        // for it.
        await model.RequestIndex();
        OpenFromAssetBundle<CheckinEventListPopup>(AssetBundleName, popup => popup.Init(model));
    });

    public void Init(CheckinModel model)
    {
        var list = model.CheckinEventModels;
        noDataObj.Active = list.Length == 0;
        // Follows the player's position while the popup is open. Where no pin matches, the label
        // falls back to a general phrase for somewhere in town.
        this.Watch(static () => Run.Platform.Location.Here, _ => placeText.Text = CheckinMapPin.Here?.Name ?? "町のどこか");
        this.OnTap(mapButton, () => PopupManager.Instance.Open(mapPopup).Init());
        // The pattern also fails on a missing config, so the button is hidden then as well.
        debugResetButton.Object.Active = Quill.BasicConfig.Instance is { IsDebugMode: true };
        this.OnTap(debugResetButton, static async () =>
        {
            await CheckinModel.RequestDebugLocationReset();
            PopupManager.Instance.OpenOK("デバッグ", "リセットしました", null);
        });
        scroll.Init(scrollRect, listItem);
        scroll.Load(list.Length, (row, i) =>
        {
            row.Init(list[i]);
            // Asks for the position at each tap instead of keeping one from Init. If that fails,
            // the player sees the error and no check-in is sent.
            row.GetItemButtonAsObservable.Subscribe(_ => LocationManager.Instance.GetLocation(
                here => this.Perform(() => CheckIn(list[i], here)), static error => PopupManager.Instance.OpenOK("エラー", error, null))).AddTo(row);
        });
    }

    private async Task CheckIn(CheckinEventModel outing, LocationManager.BrioLocationInfo here)
    {
        // The order matters: if the request throws, the event is not marked as received and no
        // reward is shown.
        var result = await CheckinModel.RequestGet(outing.EventId, here);
        outing.SetReceived();
        PopupManager.Instance.Open(rewardPopup).Init(result);
    }
}

/// <summary>
/// One event's row. Init may run again on the same row, as it first ends what it started for the
/// event before.
/// </summary>
public sealed class CheckinEventListItem : Component
{
    [Authored] private Image logoImage;
    [Authored] private Label eventNameText;
    [Authored] private Label durationText;
    [Authored] private Label descriptionText;
    [Authored] private Button getItemButton;
    [Authored] private SceneObject timeOverObj;

    /// <summary>
    /// Holds the banner load and both watches. Init uses Clear, which leaves it ready for new
    /// entries; Destroyed uses Dispose, after which anything added is disposed at once.
    /// </summary>
    private readonly CompositeDisposable binding = [];

    public Observable<Unit> GetItemButtonAsObservable => getItemButton.OnClickAsObservableWithTime(1);

    public void Init(CheckinEventModel model)
    {
        binding.Clear();
        LoaderUtility.FadeIn(logoImage, loaded => model.Banner.LoadBanner(picture =>
        {
            logoImage.Sprite = picture;
            loaded(picture);
        })).AddTo(binding);
        eventNameText.Text = model.Name;
        var (start, end) = (TimeManager.Instance.GetLongTimeString(model.LocationStartDate), TimeManager.Instance.GetLongTimeString(model.LocationEndDate));
        durationText.Text = $"開催日時：{start} ～ {end}";
        descriptionText.Text = model.Description;
        // Exactly one of the two shows: the button while there is time, the notice once it is
        // over.
        Watches.Watch(() => model.IsReceivableTimeOver)
            .Subscribe(isOver => (getItemButton.Object.Active, timeOverObj.Active) = (!isOver, isOver)).AddTo(binding);
        // Watched as a pair, since the tap depends on one value and the caption on the other. An
        // event that is not receivable but not yet received keeps the check-in caption on a button
        // that can't be tapped.
        Watches.Watch(() => (model.IsReceivable, model.Status)).Subscribe(now =>
        {
            getItemButton.Interactable = now.IsReceivable;
            getItemButton.Text = now.Status == CheckinEventModel.RewardStatus.IsAlreadyReceived ? "会えました" : "チェックイン";
        }).AddTo(binding);
    }

    protected override void Destroyed() => binding.Dispose();
}

/// <summary>Found! What she says, and what she has for the player.</summary>
public sealed class CheckinGetRewardPopup : BasePopup
{
    [Authored] private Image logoImage;
    [Authored] private Label receivedMessageText;
    [Authored] private SceneObject itemHolderTr;
    [Authored] private ItemIcon itemIcon;

    public void Init(CheckinResult result)
    {
        // Tied to the popup, so a banner still loading is dropped when the popup goes.
        LoaderUtility.FadeIn(logoImage, loaded => result.Banner.LoadBanner(picture =>
        {
            logoImage.Sprite = picture;
            loaded(picture);
        })).AddTo(this);
        receivedMessageText.Text = result.ReceivedMessage;
        foreach (var item in result.RewardItems)
            itemIcon.Copy(itemHolderTr).Init(item, ShowDetailType.LongPress, showFrame: true, showQuantity: true);
    }
}
