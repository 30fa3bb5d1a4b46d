using Quill.AssetBundle;
using Quill.Network;

namespace BRIO.Menu.Lesson.LessonAction;

// What went on while the player was away
partial class LessonAction
{
    private const string LessonRecoreryFailedByVersionUpMessage = "アプリのバージョンアップにより、\nおまかせレッスンデータは削除されました。";

    [Authored] private LessonActionAutoResultPopup autoResultPopup;

    private bool isAutoLesson;

    private static LessonAutoModel Auto => LessonAutoModel.Instance;

    /// <summary>Computes what the server only counted, reports it, and stands where the server has stopped.</summary>
    private void InitializeAutoLesson(Action completedEvent)
    {
        (isAutoLesson, Session.IsAutoLessonResume) = (true, false);
        Auto.RequestAutoLessonResume(() =>
        {
            Auto.LessonAutoProgress = 1;
            try
            {
                TakeUp(LessonSaveData.Load(0));
                Auto.Compute();
            }
            catch (Exception e)
            {
                Run.Log.Exception(e);
                Forget(LessonRecoreryFailedByVersionUpMessage);
                return;
            }
            // First of all it is the player's. Whatever fails afterwards, nothing is lost and nothing has to be done again.
            if (Auto.ResultCount > 0)
                Auto.RequestAutoLessonResult(Finish, OnAutoError);
            else
            {
                Auto.Settle();
                Finish();
            }
        }, OnAutoError);

        void Finish()
        {
            Auto.LessonAutoProgress = 2;
            LoadCharas(SetStage);
        }

        void SetStage()
        {
            if (Auto.NowLessonTurn > 0)
                GameLogicCal(0, Show);
            else
            {
                model.Init(Session);
                inGame.Init(model, Show);
            }
        }

        void Show()
        {
            Auto.LessonAutoProgress = LessonAutoModel.ProgressMax;
            LessonAutoPreparationViewManager.Instance.Close();
            completedEvent();
        }
    }

    /// <summary>What the server knows nothing of is over. Everything else can be tried again with the next start.</summary>
    private void OnAutoError(NetworkException error)
    {
        if (error.ErrorLevel == ErrorLevel.Others && error.ErrorId == (int)NetworkResultCode.AutoLessonFailure)
            Forget(error.Message);
        else
            PopupManager.Instance.Error(error, static () => GameManager.Instance.Restart());
    }

    private void Forget(string message)
    {
        LessonSaveData.Delete(0);
        Auto.Release();
        // With it ends the change to this scene.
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

    /// <summary>From the turn in which the server has stopped.</summary>
    private void GoOnInGame()
    {
        var first = Auto.NowLessonTurn - 1;
        var music = inGame.Logic.LessonPlayModelList.Take(first).LastOrDefault(static turn => turn.BgmType != LessonBgm.None)?.BgmType;
        if (music is not null and not LessonBgm.Normal)
            LessonActionSceneSoundManager.Instance.PlayBgm(music.Value);
        StartInGame(first);
    }
}
