/*
 * Shows one background as a row, and asks for confirmation before its unlock item is spent. The
 * row only displays state and offers its taps as observables; the subscriber decides what they do
 * and calls SetUnlocked or SetButtonState afterwards. The popup likewise sends nothing itself: it
 * shows the item's quantity before and after, and hands OK to its caller's callback.
 */
using System.Numerics;

namespace BRIO.Menu.Portal;

/// <summary>A background in a list of them.</summary>
public sealed class PortalBackgroundItem : Component
{
    private const int TapFrames = 30;

    [Authored] private Image thumbnail;
    [Authored] private Label nameText;
    [Authored] private BadgeIcon badge;
    [Authored] private SceneObject lockObject;
    [Authored] private Button unlockButton;
    [Authored] private Button setButton;
    [Authored] private SceneObject onButtonObject;
    [Authored] private SceneObject offButtonObject;

    public Observable<Unit> SetAsObservable => setButton.OnClickAsObservableWithFrame(TapFrames);
    public Observable<Unit> UnlockButtonClickedAsObservable => unlockButton.OnClickAsObservableWithFrame(TapFrames);

    public void Init(PortalBackgroundModel model)
    {
        thumbnail.Show(new ResourceCommand<Sprite>(ResourceType.BackgroundThumbnail, model.BackgroundId));
        nameText.Text = model.Name;
        badge.SetBadge(model.IsNew);
        SetUnlocked(model.IsUnlocked);
        // Has to follow SetUnlocked, which turns the button on for a locked background. One
        // without an unlock item thus keeps its lock but offers no button.
        if (!model.IsUnlockItemValid)
            unlockButton.Object.Active = false;
    }

    public void SetUnlocked(bool isUnlocked)
    {
        lockObject.Active = unlockButton.Object.Active = !isUnlocked;
        setButton.Object.Active = isUnlocked;
    }

    public void SetButtonState(bool isSet) => (onButtonObject.Active, offButtonObject.Active) = (isSet, !isSet);
    public void SetWidth(float width) => Place.Size = new Vector2(width, Place.Size.Y);
}

/// <summary>Asks before an item is spent on a background.</summary>
public sealed class PortalBackgroundUnlockConfirmPopup : BasePopup
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label messageText;
    [Authored] private Label beforeText;
    [Authored] private Label afterText;
    [Authored] private Label howToGetText;
    [Authored] private Button okButton;

    public void Init(PortalBackgroundModel model, Action onOkButtonClicked)
    {
        // Without an item nothing is filled in and OK gets no handler here, so the callback can't
        // run.
        if (model.UnlockItem is not { } item)
        {
            Quill.QuillDebug.LogError("背景の解放アイテムが無効です");
            return;
        }
        itemIcon.Init(item, ShowDetailType.LongPress, false, false);
        messageText.SetTextFormat(model.Name);
        okButton.Interactable = model.HasEnoughUnlockItem;
        // Looked up only when the player holds too few; otherwise, or if the master has no entry,
        // the hint is hidden.
        var way = model.HasEnoughUnlockItem ? null : MasterModelManager.Instance.GetBackgroundUnlockItemMaster(item.Id);
        howToGetText.Object.Active = way is not null;
        if (way is not null)
            howToGetText.SetTextFormat(way.HowToGet);
        beforeText.Text = $"{item.Quantity:#,0}";
        // Holding 1,500 at a price of 200 shows 1,300; holding none shows 0 instead of a negative
        // number.
        afterText.Text = item.Quantity < 1 ? "0" : $"{item.Quantity - model.UnlockItemCount:#,0}";
        this.OnTap(okButton, () =>
        {
            // Closes first, so that whatever the callback opens comes after this popup has been
            // dismissed.
            Close();
            onOkButtonClicked();
        });
    }
}
