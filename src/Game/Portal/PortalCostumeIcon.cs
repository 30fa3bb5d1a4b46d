/*
 * Shows one costume with its icon, name and badge; the owner calls Init for the costume, then
 * SetButtonState whenever the worn costume may have changed, and subscribes to SetAsObservable to
 * learn of the player's choice.
 */
using System.Numerics;

namespace BRIO.Menu.Portal;

/// <summary>A costume in a list of them.</summary>
public sealed class PortalCostumeIcon : Component
{
    [Authored] private ItemIcon icon;
    [Authored] private SceneObject onButtonObject;
    [Authored] private SceneObject offButtonObject;
    [Authored] private Label costumeName;
    [Authored] private Button setButton;
    [Authored] private BadgeIcon badge;

    public Observable<Unit> SetAsObservable => setButton.OnClickAsObservableWithTime(1);

    public void Init(PortalCostumeModel model)
    {
        icon.Init(model.Item, ShowDetailType.None, false, false);
        costumeName.Text = model.Name;
        badge.SetBadge(model.IsNew);
    }

    public void SetButtonState(bool isSet) => (onButtonObject.Active, offButtonObject.Active) = (isSet, !isSet);
    /// <summary>
    /// The size is assigned as a whole, so the present height is carried over into the new value.
    /// </summary>
    public void SetWidth(float width) => Place.Size = new Vector2(width, Place.Size.Y);
}
