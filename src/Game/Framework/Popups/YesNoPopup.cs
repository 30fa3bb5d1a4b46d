/*
 * Asks a question and runs one of two callbacks. They hang on the buttons, not on the close event,
 * so closing by the back key or a tap outside runs neither. PopupManager.OpenYesNo opens the popup
 * first, then calls Init to fill the texts and bind the buttons.
 */
namespace BRIO;

/// <summary>A question. Only its buttons answer it.</summary>
public sealed class YesNoPopup : BasePopup
{
    private const float ClickInterval = 0.5f;

    [Authored] private SceneObject titleObject;
    [Authored] private Label titleText;
    [Authored] private Label messageText;
    [Authored] private Button yesButton;
    [Authored] private Button noButton;
    [Authored] private Button? closeButton;
    [Authored] private Label okButtonText;
    [Authored] private Label noButtonText;

    public void Init(string? title, string? message, Action? callbackYesButton, Action? callbackNoButton)
    {
        titleObject.Active = !string.IsNullOrEmpty(title);
        titleText.Text = title ?? "";
        messageText.Text = message ?? "";
        Init(callbackYesButton, callbackNoButton);
    }

    /// <summary>
    /// Adds subscriptions without removing earlier ones, so call it once per popup.
    /// </summary>
    public void Init(Action? callbackYesButton, Action? callbackNoButton)
    {
        Bind(yesButton, callbackYesButton);
        Bind(noButton, callbackNoButton);
        if (closeButton.Exists())
            Bind(closeButton, callbackNoButton);
    }

    public void SetOkButtonText(string text) => okButtonText.Text = text;
    public void SetNoButtonText(string text) => noButtonText.Text = text;

    public void DisableCloseButton()
    {
        if (closeButton.Exists())
            closeButton.Object.Active = false;
    }

    private void Bind(Button button, Action? callback) => button.OnClickAsObservableWithTime(ClickInterval).Subscribe(_ =>
    {
        // Close takes this popup off the manager's stack at once, so one that the callback opens
        // no longer finds it there.
        Close();
        callback?.Invoke();
    }).AddTo(this);
}
