/*
 * Registers a transfer password and then shows it together with the account's code. The first
 * popup owns one UserTransferModel, fills it through its requests and hands it to the second,
 * which only reads it and offers both values for copying. Init wires up each popup, so it has to
 * run on the opened instance.
 */
using Quill;

namespace BRIO.Menu;

/// <summary>Prepares this device's account for the way to another one.</summary>
public sealed class TransferRegistPopup : BasePopup
{
    [Authored] private Button okButton;
    [Authored] private TextInput passwordIntpuField;
    [Authored] private Label userCode;
    [Authored] private TransferRegistResultPopup resultPopup;

    private readonly UserTransferModel model = new();

    public void Init()
    {
        userCode.Text = model.Code;
        // Only the length counts: five characters keep the button off, six turn it on, and a
        // seventh turns it off again.
        this.Watch(() => passwordIntpuField.Text.Length == UserTransferModel.PasswordLength, isComplete => okButton.Interactable = isComplete);
        this.OnTap(okButton, async () =>
        {
            await model.RequestUserTransferInfo();
            // The flag is false until the request above has answered, so this check must come
            // after it.
            if (model.IsPublush)
                PopupManager.Instance.OpenYesNo("引き継ぎパスワード再登録",
                    "以前登録したパスワードが存在しています。\n\n再度登録した場合\n以前のパスワードは破棄されます。\n\n登録を続けますか？", () => this.Perform(Register), null, false);
            else
                await Register();
        });
    }

    private async Task Register()
    {
        // The model takes over the password only once the server has answered; if this throws, the
        // popup stays open and no result is shown.
        await model.RequestUserTransferRegister(passwordIntpuField.Text);
        Close();
        PopupManager.Instance.Open(resultPopup).Init(model);
    }
}

/// <summary>Shows the code and the password that the player takes along.</summary>
public sealed class TransferRegistResultPopup : BasePopup
{
    [Authored] private Button userCodeCopyButton;
    [Authored] private Button passwordCopyButton;
    [Authored] private Label userCode;
    [Authored] private Label password;

    public void Init(UserTransferModel model)
    {
        (userCode.Text, password.Text) = (model.Code, model.Password);
        Bind(userCodeCopyButton, model.Code, "引き継ぎコードをコピーしました。");
        Bind(passwordCopyButton, model.Password, "パスワードをコピーしました。");
    }

    private void Bind(Button button, string text, string message) => this.OnTap(button, () =>
    {
        PluginManager.SetClipBoard(text);
        PopupManager.Instance.OpenOKSS(message, null);
    });
}
