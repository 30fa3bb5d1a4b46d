/*
 * Lets the player set or unlock a background for the heroine's room. OnInitialize requests the
 * list and UpdateList fills the rows from it. A tap to set sends the choice, then marks the rows
 * anew and reloads the background; a tap to unlock opens a popup, and the request goes out only
 * from its OK.
 */
namespace BRIO.Menu.Portal;

/// <summary>The choice of the room in which the heroine receives the player.</summary>
public sealed class PortalBackgroundPresenter : PortalPresenterBase
{
    private readonly ScrollAssistant<PortalBackgroundItem> scroll = new();
    [Authored] private ScrollView scrollRect;
    [Authored] private PortalBackgroundItem backgroundItem;
    [Authored] private PortalBackgroundUnlockConfirmPopup unlockConfirmPopup;

    protected override void OnInitialize(Action completedEvent, Action<Exception> errorEvent) => ScreenStep.Follow(async () =>
    {
        await Model.RequestBackgroundList(PortalSceneModel.BackgroundType.Portal);
        UpdateList();
    }, completedEvent, errorEvent);

    private void UpdateList()
    {
        var heroine = Current;
        var backgrounds = heroine.InUseFirst(Model.BackgroundList);
        scroll.Init(scrollRect, backgroundItem);
        scroll.Load(backgrounds.Length, (item, i) =>
        {
            var background = backgrounds[i];
            item.Init(background);
            item.SetButtonState(heroine.BackgroundDetail!.ManagerId == background.ManagerId);
            // The filter compares at the moment of the tap, so the background in use isn't sent
            // again, even if it was chosen after the row was built.
            item.SetAsObservable.Where(_ => heroine.BackgroundDetail!.ManagerId != background.ManagerId).Subscribe(_ => this.Perform(async () =>
            {
                await heroine.RequestPortalBackgroundUpdate(background.ManagerId);
                // Rows keep their order, so index j still fits the array. Going from manager 3 to
                // 5 turns row 3 off and row 5 on.
                scroll.ForLoop((other, j) => other.SetButtonState(heroine.BackgroundDetail!.ManagerId == backgrounds[j].ManagerId));
                ReloadBackground();
            })).AddTo(item);
            item.UnlockButtonClickedAsObservable.Subscribe(_ => Unlock(background, item)).AddTo(item);
        });
    }

    private void Unlock(PortalBackgroundModel background, PortalBackgroundItem item) =>
        PopupManager.Instance.Open(unlockConfirmPopup).Init(background, () => this.Perform(async () =>
        {
            await PortalSceneModel.RequestBackgroundUnlock(background.ManagerId);
            PopupManager.Instance.OpenOKSS("解放しました", null);
            // The row may have gone while the request ran or the popup stood open; if it remains,
            // it is unlocked in place without loading the list again.
            if (item.Exists())
                item.SetUnlocked(true);
        }));
}
