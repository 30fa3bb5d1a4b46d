namespace BRIO.Menu.Recording;

/// <summary>A chapter can be seen in the theatre.</summary>
public sealed class RecordingShowingUnlockPopup : BasePopup
{
    [Authored] private Label productNameText;
    [Authored] private Label chapterNumberText;

    public void Init(RecordingShowingUnlockModel model, Action onCloseEvent)
    {
        (productNameText.Text, chapterNumberText.Text) = (model.Master?.Name ?? "", $"Chapter{model.ChapterNumber}");
        AddReleasedEvent(_ => onCloseEvent());
    }
}

/// <summary>A whole anime can be seen in the theatre.</summary>
public sealed class RecordingShowingUnlockAllPopup : BasePopup
{
    [Authored] private Label productNameText;
    [Authored] private Button okButton;

    public void Init(RecordingShowingUnlockModel model)
    {
        productNameText.Text = model.Master?.Name ?? "";
        this.OnTap(okButton, () => Close(_ => Go.To(new Showing.ShowingPreparation.To(model.Master?.Id ?? 0))));
    }
}
