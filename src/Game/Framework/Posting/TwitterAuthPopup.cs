/*
 * Sends the player to the sign-in address with one button, and with the other hands the typed PIN
 * to the caller's callback and closes.
 */
namespace BRIO;

/// <summary>Takes the PIN that the microblog shows to its user.</summary>
public sealed class TwitterAuthPopup : BasePopup
{
    private const float ClickInterval = 0.5f;

    [Authored] private Button authButton;
    [Authored] private Button getPinCodeButton;
    [Authored] private TextInput pinCodeInputField;

    public void Init(string address, Action<string> onAuthButtonClicked)
    {
        getPinCodeButton.OnClickAsObservableWithTime(ClickInterval).Subscribe(_ => Run.Platform.Browse(address)).AddTo(this);
        authButton.OnClickAsObservableWithTime(ClickInterval).Subscribe(_ =>
        {
            // Runs before Close, so an error popup that the callback opens is stacked above this
            // one.
            onAuthButtonClicked(pinCodeInputField.Text);
            Close();
        }).AddTo(this);
    }
}
