namespace BRIO.Menu.Recording;

/// <summary>Tells that a chapter can be seen in the theatre now.</summary>
public sealed class RecordingShowingUnlockPopup : BasePopup
{
    [Authored] private Label productNameText;
    [Authored] private Label chapterNumberText;

    /// <summary>Tells what the last recording has opened in the theatre, if it has, and forgets the recording.</summary>
    /// <param name="chapter">The popup for a chapter.</param>
    /// <param name="whole">The one that follows if it was the last chapter of its anime.</param>
    public static void TellNews(RecordingShowingUnlockPopup chapter, RecordingShowingUnlockAllPopup whole)
    {
        if (RecordingModel.Instance.Result?.ShowingUnlockModel is { } news)
        {
            NoticeModel.Instance.Add(NoticeId.NewShowingChapter);
            PopupManager.Instance.Open(chapter).Init(news, () =>
            {
                if (!TutorialManager.Guide(NavigationId.Showing, 0) && news.IsUnlockAll)
                    PopupManager.Instance.Open(whole).Init(news);
            });
        }
        RecordingModel.Instance.ClearResult();
    }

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
