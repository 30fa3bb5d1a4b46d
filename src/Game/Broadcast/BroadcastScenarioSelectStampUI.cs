/*
 * Lets the player choose which stamp the next like will use. Each stamp of the model gets its own
 * button in the tray, and a tap on it only sets the model's current stamp. The picture, the counts
 * and the mark of the chosen one follow by watching the model, so they also change when a like
 * uses up a stamp.
 */
using BRIO.Sound;

namespace BRIO.Menu.Broadcast.Scenario;

/// <summary>The stamp in hand, and a tray with the others.</summary>
public sealed class BroadcastScenarioSelectStampUI : Component
{
    [Authored] private Button stampSelectButton;
    [Authored] private Image currentStampImage;
    [Authored] private Label quantityText;
    [Authored] private ScrollView stampHolder;
    [Authored] private BroadcastScenarioStampButton stampButton;
    [Authored] private Animator animator;
    /// <summary>
    /// Starts closed, so the first tap plays Show. Choosing a stamp doesn't close the tray.
    /// </summary>
    private bool isOpen;

    internal void Initialize(BroadcastScenarioModel model, BroadcastScenarioResource resource)
    {
        foreach (var stamp in model.StampItemModels)
            stampButton.Copy(stampHolder.Content).Initialize(model, stamp, resource.PictureOf(stamp));
        this.OnTap(stampSelectButton, () =>
        {
            // Sound and animation go by the state before the tap, so the flag is turned over last.
            CriSoundManager.CommonSeManager?.Play(isOpen ? CommonSeType.Cancel : CommonSeType.Select);
            animator.Play(isOpen ? "Hide" : "Show");
            isOpen = !isOpen;
        });
        this.Watch(() => model.CurrentStamp, stamp => currentStampImage.Sprite = stamp is null ? null : resource.PictureOf(stamp));
        this.Watch(() => model.CurrentStamp?.NowQuantity ?? 0, quantity => quantityText.Text = $"×{quantity}");
    }
}

/// <summary>A stamp to take in hand, and how many are left.</summary>
public sealed class BroadcastScenarioStampButton : Component
{
    [Authored] private Image stampImage;
    [Authored] private Label quantityText;
    [Authored] private SceneObject selectedObj;
    [Authored] private Button button;

    public void Initialize(BroadcastScenarioModel model, BroadcastScenarioStampItemModel stamp, Sprite? picture)
    {
        stampImage.Sprite = picture;
        // At 0 the button is locked, so a stamp that is used up can't be taken in hand here.
        this.Watch(() => stamp.NowQuantity, quantity => (quantityText.Text, button.Interactable) = ($"×{quantity}", quantity > 0));
        this.Watch(() => model.CurrentStamp == stamp, isSelected => selectedObj.Active = isSelected);
        this.OnTap(button, () =>
        {
            CriSoundManager.CommonSeManager?.Play(CommonSeType.Decide);
            if (model.CurrentStamp != stamp)
                model.SetCurrentStamp(stamp);
        });
    }
}
