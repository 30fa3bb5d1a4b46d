using Quill.AssetBundle;
using Quill.Network;

namespace BRIO.Menu.Lesson.LessonAction;

// Lessons that went on while the player was away
partial class LessonAction
{
    private const string LessonRecoreryFailedByVersionUpMessage = "アプリのバージョンアップにより、\nおまかせレッスンデータは削除されました。";

    [Authored] private LessonActionAutoResultPopup autoResultPopup;

    private bool isAutoLesson;

    private static LessonAutoModel Auto => LessonAutoModel.Instance;

    /// <summary>Computes what the server only counted, reports it, and stands where the server has stopped.</summary>
    private async Task ResumeAutoLesson()
    {
        (isAutoLesson, Session.IsAutoLessonResume) = (true, false);
        await Auto.Resume();
        Auto.LessonAutoProgress = 1;
        try
        {
            Session.TakeUp(LessonSaveData.Load(0));
            Auto.Compute();
        }
        catch (Exception e)
        {
            Run.Log.Exception(e);
            Forget(LessonRecoreryFailedByVersionUpMessage);
            throw new OperationCanceledException();
        }
        // First of all it is the player's. Whatever fails afterwards, nothing is lost and nothing has to be done again.
        if (Auto.ResultCount > 0)
            await Auto.Report();
        else
            Auto.Settle();
        Auto.LessonAutoProgress = 2;
        await LoadCharas();
        await (Auto.NowLessonTurn > 0 ? ComputeTurns() : SetStage());
        Auto.LessonAutoProgress = LessonAutoModel.ProgressMax;
        LessonAutoPreparationViewManager.Instance.Close();
    }

    /// <summary>A lesson that the server knows nothing of is over. Everything else can be tried again with the next start.</summary>
    private void OnAutoError(Exception error)
    {
        if (error is NetworkException { ResultCode: NetworkResultCode.AutoLessonFailure })
            Forget(error.Message);
        else
            PopupManager.Instance.Tell(error, static () => GameManager.Instance.Restart());
    }

    private void Forget(string message)
    {
        LessonSaveData.Delete(0);
        Auto.Release();
        // The change to this scene ends with the scene.
        Object.Destroy();
        PopupManager.Instance.Error(message, static () =>
        {
            LessonAutoPreparationViewManager.Instance.Release();
            SequenceManager.Instance.ChangeScene(SceneType.Home, SceneLoadMode.Additive, LoadType.Auto, null);
        });
    }

    // The player is back

    private void AutoLessonStartInGame()
    {
        isAutoLesson = false;
        LessonActionSceneSoundManager.Instance.PlayBgm(LessonBgm.Normal);
        if (Auto.ResultCount == 0)
        {
            PopupManager.Instance.OpenOKSS("おまかせ時間が短かったため\nレッスンの成果はありません", GoOnInGame);
            return;
        }
        AppNotificationModel.Present();
        var isEnd = Auto.NowLessonTurn == 0;
        PopupManager.Instance.Open(autoResultPopup).Init(model, Session.ResultModel!, isEnd, isEnd ? EndLesson : GoOnInGame, RetryLesson);
    }

    /// <summary>Plays on from the turn in which the server has stopped.</summary>
    private void GoOnInGame() => StartInGame(Session.Lesson.Turn);
}
