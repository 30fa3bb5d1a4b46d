namespace BRIO.Menu.Profile;

/// <summary>Something that makes a title grow, with a mark once it is done.</summary>
public sealed class DegreeConditionListItem : Component
{
    [Authored] private SceneObject unlockedObject;
    [Authored] private Label text;

    public void Init(DegreeUnlockConditionModel condition) => (unlockedObject.Active, text.Text) = (condition.IsUnlock, condition.Master?.Description ?? "？？？");
}
