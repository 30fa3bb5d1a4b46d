namespace BRIO;

/// <summary>How a place without a title looks.</summary>
public enum DegreeEmptyType { Hide, Empty }

/// <summary>The plate of a title.</summary>
public sealed class DegreeIcon : Component
{
    private const float FadeTime = 0.2f;

    [Authored] private Image icon;
    [Authored] private SceneObject emptyObject;
    [Authored] private Sprite lockedSprite;

    private ResourceCommand<Sprite>? held;
    private Sprite? picture;
    private IDisposable? loading;

    /// <param name="model">The title, if there is one.</param>
    /// <param name="isNeedFade">Whether its picture comes softly.</param>
    /// <param name="emptyType">For a place without a title.</param>
    /// <param name="onCompleted">It looks as it will, or there is no such picture. It never comes if another title is shown before that.</param>
    public void Init(DegreeModel? model, bool isNeedFade, DegreeEmptyType emptyType, Action? onCompleted = null)
    {
        loading?.Dispose();
        if (model is null)
        {
            if (emptyType == DegreeEmptyType.Empty)
                SetEmpty();
            else
                Hide();
        }
        else
        {
            (icon.Object.Active, emptyObject.Active) = (true, false);
            if (model.IsUnlock && !model.ResourceCmd.IsEqual(held))
            {
                Load(model.ResourceCmd, isNeedFade, onCompleted);
                return;
            }
            Show(model.IsUnlock ? picture : lockedSprite);
        }
        onCompleted?.Invoke();
    }

    public void Hide() => icon.Object.Active = emptyObject.Active = false;

    public void SetEmpty() => (icon.Object.Active, emptyObject.Active) = (false, true);

    private void Show(Sprite? sprite) => (icon.Sprite, icon.Enabled, icon.Alpha) = (sprite, sprite is not null, 1);

    /// <summary>Without a fade the old picture stays until the new one is there.</summary>
    private void Load(ResourceCommand<Sprite> command, bool isNeedFade, Action? onCompleted)
    {
        if (isNeedFade || held is null)
            icon.Alpha = 0;
        loading = command.Load(icon.Object, sprite =>
        {
            held?.Release();
            (held, picture) = (command, sprite);
            Show(sprite);
            if (isNeedFade)
            {
                icon.Alpha = 0;
                icon.FadeTo(1, FadeTime);
            }
            onCompleted?.Invoke();
        }, _ =>
        {
            Hide();
            onCompleted?.Invoke();
        });
    }

    protected override void Destroyed()
    {
        loading?.Dispose();
        held?.Release();
    }
}
