namespace BRIO.Menu.Profile;

/// <summary>Where the player makes a card of their own, to save and to show around.</summary>
public sealed class BusinessCard : SceneBase
{
    [Authored] private BusinessCardPresenter presenter;

    protected override void OnInitialize(Action completedEvent, SequenceErrorDelegate errorEvent) => ScreenStep.Follow(BusinessCardModel.Instance.RequestIndex, () =>
    {
        presenter.Init();
        completedEvent();
    }, error => errorEvent(error is OperationCanceledException ? null : new SequenceException(error)));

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
