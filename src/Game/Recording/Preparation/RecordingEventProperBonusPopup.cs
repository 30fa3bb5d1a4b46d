namespace BRIO.Menu.Recording;

/// <summary>The bonus for the aptitudes of the main cast in an event.</summary>
public sealed class RecordingEventProperBonusPopup : BasePopup
{
    /// <summary>Names the aptitudes, by what they bring.</summary>
    [Authored] private Label properText;
    [Authored] private SceneObject bonusHolder;
    [Authored] private RecordingEventProperBonusListItem listItem;
    [Authored] private SceneObject noneObject;

    public void Init(RecordingPreparationSceneModel model)
    {
        var effects = model.EventModel!.ProperEffectList.ToLookup(static proper => proper.GetEffectName());
        properText.Text = string.Join('\n', effects.Select(static same => $"{same.Key}：{string.Join('・', same.Select(static proper => proper.Master?.Name))}"));
        var total = model.EventModel.GetProperParamTotal(model.CurrentDeckModel, model.Parameter);
        Show(effects.Contains("コイン増加") ? "コイン増加" : "ドロップ増加", total.DropValue);
        Show("ポイント増加", total.PointValue);
        noneObject.Active = total is { DropValue: 0, PointValue: 0 };

        void Show(string name, int value)
        {
            if (value > 0)
                listItem.Copy(bonusHolder).Init(name, value);
        }
    }
}

public sealed class RecordingEventProperBonusListItem : Component
{
    [Authored] private Label effectName;
    [Authored] private Label effectValue;

    /// <param name="name">The name of what there is more of.</param>
    /// <param name="value">In tenths of a per cent.</param>
    public void Init(string name, int value) => (effectName.Text, effectValue.Text) = (name, $"+{value / 10}%");
}
