/*
 * Lists the home backgrounds of a portal model, lets the player pick one, and unlocks others
 * through a second popup. currentManagerId stays what it was on opening, while selectManagerId
 * follows the last pick. Cells read selectManagerId when the scroll fills them, and
 * UpdateButtonState repaints them after a pick. The change itself is requested by the OK button,
 * which then closes the popup and reports to the caller.
 */
using BRIO.Menu.Portal;

namespace BRIO.Menu.Home;

/// <summary>Chooses where the heroines of the home screen are, and unlocks more places.</summary>
public sealed class HomeBackgroundSelectPopup : BasePopup
{
    private readonly ScrollAssistant<PortalBackgroundItem> scroll = new();

    [Authored] private Button okButton;
    [Authored] private ScrollView scrollRect;
    [Authored] private PortalBackgroundItem itemPrefab;
    [Authored] private PortalBackgroundUnlockConfirmPopup unlockConfirmPopup;
    [Authored] private float itemWidth = 300;

    private int currentManagerId;
    private int selectManagerId;

    /// <param name="model">Its backgrounds have been asked for.</param>
    /// <param name="managerId">The background in use.</param>
    /// <param name="onCompleted">Called when another background is in use.</param>
    public void Init(PortalSceneModel model, int managerId, Action onCompleted)
    {
        currentManagerId = selectManagerId = managerId;
        okButton.Interactable = false;
        this.OnTap(okButton, async () =>
        {
            // The id is read at the tap, so the last pick is sent. A request that throws skips the
            // close, and onCompleted is not called.
            await HomeModel.Instance.RequestBackgroundUpdate(selectManagerId);
            Close(closeEvent: _ => onCompleted());
        });
        scroll.Init(scrollRect, itemPrefab, bIsCheck: false);
        scroll.Load(model.BackgroundList.Length, (item, index) =>
        {
            var background = model.BackgroundList[index];
            item.Init(background);
            item.SetWidth(itemWidth);
            item.SetButtonState(background.ManagerId == selectManagerId);
            item.SetAsObservable.Subscribe(_ => UpdateButtonState(model, background)).AddTo(this);
            item.UnlockButtonClickedAsObservable.Subscribe(_ => Unlock(background, item)).AddTo(this);
        });
    }

    public void UpdateButtonState(PortalSceneModel model, PortalBackgroundModel backgroundModel)
    {
        selectManagerId = backgroundModel.ManagerId;
        scroll.ForLoop((item, index) => item.SetButtonState(model.BackgroundList[index].ManagerId == selectManagerId));
        // Opened with 3 in use, picking 5 enables the button and picking 3 again disables it.
        okButton.Interactable = selectManagerId != currentManagerId;
    }

    /// <summary>
    /// Unlocking leaves selectManagerId alone, so the player still has to pick the new place.
    /// </summary>
    private void Unlock(PortalBackgroundModel background, PortalBackgroundItem item) =>
        PopupManager.Instance.Open(unlockConfirmPopup).Init(background, () => this.Perform(async () =>
        {
            await PortalSceneModel.RequestBackgroundUnlock(background.ManagerId);
            PopupManager.Instance.OpenOKSS("解放しました", null);
            // The cell may have been destroyed while the request was under way.
            if (item.Exists())
                item.SetUnlocked(true);
        }));
}
