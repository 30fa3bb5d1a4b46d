/*
 * Loads the saved card from the server before the presenter reads it, and takes a new comment
 * through a popup. The popup writes only the unsaved comment in BusinessCardModel. It then calls
 * back, so that the views can show the text.
 */
namespace BRIO.Menu.Profile;

/// <summary>Where the player makes a card of their own, to save and to show around.</summary>
public sealed class BusinessCard : Screen<Destination>
{
    [Authored] private BusinessCardPresenter presenter;

    protected override async Task Prepare(Destination to)
    {
        await BusinessCardModel.Instance.RequestIndex();
        presenter.Init();
    }

    /// <summary>
    /// Takes back the handler that the presenter's Init set, so the back button no longer leads
    /// into a released screen.
    /// </summary>
    protected override void OnRelease() => UIManager.Instance.SetBackButtonEvent(null);
}

/// <summary>Takes the words on the card.</summary>
public sealed class BusinessCardCommentUpdatePopup : BasePopup
{
    [Authored] private TextInput input;
    [Authored] private Button okButton;

    public void Init(Action completeEvent)
    {
        var model = BusinessCardModel.Instance;
        input.Text = model.TempComment;
        input.Ends.Subscribe(_ => input.Text = Clean()).AddTo(this);
        this.Watch(() => input.Text, _ => okButton.Interactable = Clean().Length > 0);
        this.OnTap(okButton, () =>
        {
            model.SetTempComment(Clean());
            completeEvent();
            Close();
        });
    }

    private string Clean() => UserModelManager.CheckNgCharAndName(input.Text, UserModelManager.BusinessCardMessageMax);
}
