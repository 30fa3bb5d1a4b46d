namespace BRIO;

/// <summary>The look of a place without a title.</summary>
public enum DegreeEmptyType { Hide, Empty }

/// <summary>The plate of a title.</summary>
public sealed class DegreeIcon : Component
{
    [Authored] private Image icon;
    [Authored] private SceneObject emptyObject;
    [Authored] private Sprite lockedSprite;

    /// <param name="model">The title, if there is one.</param>
    /// <param name="isNeedFade">Whether its picture comes softly.</param>
    /// <param name="emptyType">For a place without a title.</param>
    /// <param name="onCompleted">The title looks as it will, or there is no such picture. It never comes if another title is shown before that.</param>
    public void Init(DegreeModel? model, bool isNeedFade, DegreeEmptyType emptyType, Action? onCompleted = null)
    {
        (icon.Object.Active, emptyObject.Active) = (model is not null, model is null && emptyType == DegreeEmptyType.Empty);
        if (model is { IsUnlock: true })
        {
            icon.Show(model.ResourceCmd, isNeedFade, onCompleted);
            return;
        }
        icon.Clear(model is null ? null : lockedSprite);
        onCompleted?.Invoke();
    }
}
