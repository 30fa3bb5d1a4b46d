/*
 * Connects the buttons of the title menu with their actions. Those that delete something ask
 * first: the cache through a popup of its own, the account and the lesson data through Ask, which
 * runs the action only on a yes.
 */
namespace BRIO.Title;

/// <summary>The menu of the title screen, for players who have not logged in yet.</summary>
public sealed class TitleMenuPopup : BasePopup
{
    [Authored] private Button cacheClearButton;
    [Authored] private Button moviePlayButton;
    [Authored] private Button newsButton;
    [Authored] private Button supportButton;
    [Authored] private Button userResetButton;
    [Authored] private Button lessonDataDeleteButton;

    [Authored] private TitleCacheClearConfirmPopup cacheClearConfirmPopup;
    [Authored] private Menu.SubMenuSupportPopup supportPopup;
    [Authored] private YesNoPopup userResetPopup;
    [Authored] private YesNoPopup userResetAgainPopup;
    [Authored] private YesNoPopup lessonDataDeletePopup;

    public void Init()
    {
        var popups = PopupManager.Instance;
        this.OnTap(cacheClearButton, () => popups.Open(cacheClearConfirmPopup).Init());
        this.OnTap(moviePlayButton, PlayMovie);
        this.OnTap(newsButton, static () => ServiceConfig.Browse(ServiceConfig.Instance.NewsSite));
        this.OnTap(supportButton, () => popups.Open(supportPopup).Init());
        // The second question opens only from the yes of the first, so ResetUser needs two in a
        // row.
        this.OnTap(userResetButton, () => Ask(userResetPopup, () => Ask(userResetAgainPopup, ResetUser)));
        this.OnTap(lessonDataDeleteButton, () => Ask(lessonDataDeletePopup, DeleteLessonData));

        void Ask(YesNoPopup question, Action yes) => popups.Open(question).Init(yes, null);
    }

    private void PlayMovie()
    {
        SequenceManager.Instance.ChangeScene(new Menu.MoviePlayer.MoviePlayer.To(Menu.MoviePlayer.MoviePlayer.Opening, SceneType.Title));
        Close();
    }

    private void ResetUser()
    {
        Close();
        GameManager.Instance.ResetUser();
    }

    private void DeleteLessonData()
    {
        // Both the saved lesson and the two models in memory have to go, or the models could still
        // hold what was deleted. This popup closes from the callback of the message.
        Api.LessonSaveData.Delete(0);
        Menu.Lesson.LessonModel.Instance.Release();
        Menu.Lesson.LessonAutoModel.Instance.Release();
        PopupManager.Instance.OpenOKSS("レッスン情報を削除しました。", () => Close());
    }
}

public sealed class TitleCacheClearConfirmPopup : BasePopup
{
    [Authored] private Button clearButton;

    /// <summary>
    /// ClearAll is handed over as the callback of CloseAll. It restarts the game and deletes the
    /// files only when the Released state is reached.
    /// </summary>
    public void Init() => this.OnTap(clearButton, static () => PopupManager.Instance.CloseAll(CacheClearing.ClearAll));
}
