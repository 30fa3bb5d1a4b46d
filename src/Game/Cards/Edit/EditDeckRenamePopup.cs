/*
 * Starts from the deck's present name, keeps OK disabled while nothing in the field would be
 * allowed, and sends a request only for a name that differs.
 */
namespace BRIO.Menu.Edit;

/// <summary>Gives a deck of any kind another name.</summary>
public sealed class EditDeckRenamePopup : BasePopup
{
    public const int MaxLength = 15;

    [Authored] private Button okButton;
    [Authored] private TextInput inputFiled;

    public void Init(DeckModelBase deck)
    {
        inputFiled.Text = deck.Name;
        inputFiled.Ends.Subscribe(_ => Clean()).AddTo(this);
        this.Watch(() => inputFiled.Text, text => okButton.Interactable = Allowed(text).Length > 0);
        this.OnTap(okButton, async () =>
        {
            var name = Clean();
            if (name.Length == 0)
                return;
            // An unchanged name just closes the popup; if the request throws, Close is not
            // reached.
            if (name != deck.Name)
                await deck.RequestRename(name);
            Close();
        });
    }

    private string Clean() => inputFiled.Text = Allowed(inputFiled.Text);

    private static string Allowed(string text) => UserModelManager.CheckNgCharAndName(text, MaxLength);
}
