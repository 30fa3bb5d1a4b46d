/*
 * Hooks okEvent to the close event rather than to a button, so whichever way Close is reached runs
 * it, once, as the fade-out begins.
 */
namespace BRIO;

/// <summary>A message and a button.</summary>
public sealed class OKPopup : BasePopup
{
    [Authored] private SceneObject? titleObject;
    [Authored] private Label titleText;
    [Authored] private Label messageText;

    public void Init(string? title, string? message, Action? okEvent)
    {
        if (titleObject.Exists())
            titleObject.Active = !string.IsNullOrEmpty(title);
        titleText.Text = title ?? "";
        messageText.Text = message ?? "";
        AddCloseEvent(_ => okEvent?.Invoke());
    }

    /// <summary>
    /// A null title hides the title object, if there is one.
    /// </summary>
    public void Init(string? message, Action? okEvent) => Init(null, message, okEvent);
}
