using BRIO.Menu.GradeFes;

namespace BRIO;

/// <summary>A request of a festival. What is asked for on one day is a secret to who did not get it then.</summary>
public sealed class EventFesRequestListItem : Component
{
    [Authored] private Image frameImage;
    [Authored] private Label nameText;
    [Authored] private Label effectValueText;

    /// <summary>Colours of the frame, by the rarity that the tables give to an effect.</summary>
    [Authored] private SpriteList frames;

    // Only where there is room for them
    [Authored] private SceneObject? invalidImage;
    [Authored] private ItemIcon? rewardItemIcon;
    [Authored] private SceneObject? rewardGetImage;
    [Authored] private SceneObject? appliedObj;
    [Authored] private Button? detailButton;
    private EventFesRequestModel? shown;

    protected override void Created()
    {
        if (detailButton.Exists())
            this.OnTap(detailButton, () => EventFesRequestDetailPopup.Create(shown!));
    }

    /// <param name="model">The request.</param>
    /// <param name="isApplied">Whether the deck that is looked at fulfils it.</param>
    public void Init(EventFesRequestModel model, bool isApplied = false)
    {
        shown = model;
        var isKnown = model.IsFreeRequest || model.IsObtained;
        frameImage.Color = frames.GetColor(MasterModelManager.Instance.GetEventFesRequestRarity(model.EffectValue)?.AssetBg ?? 0);
        (nameText.Text, effectValueText.Text) = isKnown ? (model.Name, $"+{model.EffectValue}%") : ("？？？", "");
        if (invalidImage.Exists())
            invalidImage.Active = !model.IsObtained;
        if (appliedObj.Exists())
            appliedObj.Active = isApplied;
        if (detailButton.Exists())
            detailButton.Object.Active = isKnown;
        if (!rewardItemIcon.Exists() || !rewardGetImage.Exists())
            return;
        var reward = isKnown ? model.Reward : null;
        (rewardItemIcon.Object.Active, rewardGetImage.Active) = (reward is not null, reward is not null && model.IsAchieved);
        if (reward is not null)
            rewardItemIcon.Init(reward, ShowDetailType.LongPress, showFrame: true, showQuantity: true);
    }
}
