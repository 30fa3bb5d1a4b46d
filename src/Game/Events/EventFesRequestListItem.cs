namespace BRIO;

/// <summary>A wish of a festival. What it says is seen once the player has it.</summary>
public sealed class EventFesRequestListItem : Component
{
    [Authored] private Image frameImage;
    [Authored] private Label nameText;
    [Authored] private Label effectValueText;
    [Authored] private SceneObject invalidImage;

    /// <summary>Colours of the frame, by the rarity that the tables give to an effect.</summary>
    [Authored] private SpriteList frames;

    public void Init(EventFesRequestModel model)
    {
        frameImage.Color = frames.GetColor(MasterModelManager.Instance.GetEventFesRequestRarity(model.EffectValue)?.AssetBg ?? 0);
        (nameText.Text, effectValueText.Text) = model.IsObtained ? (model.Name, $"+{model.EffectValue}%") : ("？？？", "");
        invalidImage.Active = !model.IsObtained;
    }
}
