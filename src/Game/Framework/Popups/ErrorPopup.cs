namespace BRIO;

/// <summary>Says what went wrong. Closing it in any way goes on.</summary>
public sealed class ErrorPopup : BasePopup
{
    [Authored] private Label messageText;

    public void Init(string? message, Action? okEvent)
    {
        messageText.Text = message ?? "";
        AddCloseEvent(_ => okEvent?.Invoke());
    }
}

/// <summary>Says what went wrong and leaves a choice. Closing it other than by its OK is a no.</summary>
public sealed class YesNoErrorPopup : BasePopup
{
    private const float ClickInterval = 0.5f;

    [Authored] private Button okButton;
    [Authored] private Label messageText;

    private bool isOk;

    public void Init(string? message, Action? okEvent, Action? noEvent)
    {
        messageText.Text = message ?? "";
        okButton.OnClickAsObservableWithTime(ClickInterval).Subscribe(_ =>
        {
            isOk = true;
            Close();
        }).AddTo(this);
        AddCloseEvent(_ => (isOk ? okEvent : noEvent)?.Invoke());
    }
}
