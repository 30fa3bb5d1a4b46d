using BRIO.Menu.Event;
using BRIO.Menu.Lesson;
using BRIO.Sound;
using Quill.AssetBundle;
using Quill.Network;

namespace BRIO.Menu.Home;

// The lesson that was under way when the game ended
partial class Home
{
    private const float MusicFadeTime = 1;

    [Authored] private HomeLessonReturnPopup homeLessonReturnPopupPrefab;

    /// <summary>For a lesson that was played through, but whose result was not seen to its end.</summary>
    [Authored] private HomeLessonReturnPopup homeLessonResultReturnPopupPrefab;

    /// <param name="onCompleted">Not called if the player goes back to the lesson.</param>
    public void PlayLessonProcess(Action onCompleted)
    {
        if (!LessonSaveData.IsExist(0))
        {
            onCompleted();
            return;
        }
        var record = LessonSaveData.Load(0);
        if (record.ClientVersion != NetworkManager.ClientVersion)
            Forget();
        else if (record.IsEvent)
            AskWhetherEventIsOver(record.EventId, isOver => (isOver ? Forget : (Action)Offer)());
        else
            Offer();

        void Offer()
        {
            var popup = record.IsLesson ? homeLessonReturnPopupPrefab : homeLessonResultReturnPopupPrefab;
            PopupManager.Instance.Open(popup).Init(() => GoBackTo(record), record.IsLesson ? Forget : Close);
        }

        void Close() =>
            ScreenStep.Follow(LessonKind.Of(record.LessonType).Close, onCompleted, static error => PopupManager.Instance.ErrorCritical(error));

        void Forget()
        {
            LessonSaveData.Delete(0);
            onCompleted();
        }
    }

    /// <summary>The server knows: an event may end earlier or later than the saved lesson says.</summary>
    private static void AskWhetherEventIsOver(int eventId, Action<bool> onAnswer) =>
        ScreenStep.Follow(() => EventModel.Instance.RequestTop(eventId), () => onAnswer(false), error =>
        {
            if (error is NetworkException { ErrorLevel: ErrorLevel.Others, ErrorId: (int)NetworkResultCode.EventNotOpen })
                onAnswer(true);
            else if (error is NetworkException { ErrorLevel: ErrorLevel.Warning })
                PopupManager.Instance.Tell(error, () => AskWhetherEventIsOver(eventId, onAnswer));
            else
                PopupManager.Instance.Tell(error, () => onAnswer(false));
        });

    private static void GoBackTo(LessonSaveData record)
    {
        LessonModel.Instance.TakeUp(record);
        CriSoundManager.BgmManager.Stop(MusicFadeTime);
        SequenceManager.Instance.ChangeScene(SceneType.LessonAction, SceneLoadMode.Additive, LoadType.Auto, null);
    }
}

/// <summary>Asks whether the player goes back. However it is closed otherwise, they don't.</summary>
public sealed class HomeLessonReturnPopup : BasePopup
{
    [Authored] private Button okButton;

    public void Init(Action? okEvent, Action closeEvent)
    {
        var isOk = false;
        this.OnTap(okButton, () =>
        {
            isOk = true;
            Close();
        });
        AddCloseEvent(_ => (isOk ? okEvent : closeEvent)?.Invoke());
    }
}
