namespace BRIO.Menu.Lesson;

/// <summary>Tells that there is not enough LP for a lesson. Whoever opened it closes it, and knows what to do about that.</summary>
public sealed class LessonLPShortagePopup : BasePopup
{
    [Authored] private Label messageText;
    [Authored] private Label nowStaminaText;
    [Authored] private Label needStaminaText;
    [Authored] private Button okButton;

    public void Init(string? message, int nowStamina, int needStamina, Action? okEvent)
    {
        (messageText.Text, nowStaminaText.Text, needStaminaText.Text) = (message ?? "", $"{nowStamina}", $"{needStamina}");
        this.OnTap(okButton, () => okEvent?.Invoke());
    }
}

/// <summary>Tells that a lesson is not open any more.</summary>
public sealed class LessonOutOfPeriodPopup : BasePopup
{
    /// <param name="releaseEvent">The player has closed it.</param>
    public void Init(Action? releaseEvent) => AddReleasedEvent(_ => releaseEvent?.Invoke());
}
