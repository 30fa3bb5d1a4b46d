using Quill.Network;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>Holds the lesson and tells how long the server could go on with it for the player's LP.</summary>
public sealed class LessonActionAutoPopup : BasePopup
{
    private const float FadeTime = 0.5f;

    [Authored] private Button lessonAutoButton;
    [Authored] private Button lpRecoveryButton;
    [Authored] private Button cautionButton;
    [Authored] private LessonActionAutoCautionPopup cautionPopup;
    [Authored] private Label nowLpText;
    [Authored] private Label maxLpText;
    [Authored] private Image gauge;

    // The server's answer
    [Authored] private Group autoTimeView;
    [Authored] private Label autoTimeText;
    [Authored] private Label autoLessonEndText;
    [Authored] private Label useLPText;

    // The messages; one of them shows, and the second with the first
    [Authored] private SceneObject timeMessageObj;
    [Authored] private SceneObject timeMessageRepeatStopObj;
    [Authored] private SceneObject lpShortageMessageObj;
    [Authored] private SceneObject outOfTermObj;

    /// <summary>Only a chapter that is not cleared yet can end the lessons.</summary>
    [Authored] private Button repeatStopButton;
    [Authored] private Image repeatStopImage;
    [Authored] private Sprite repeatStopOnSprite;
    [Authored] private Sprite repeatStopOffSprite;

    private int needLp;
    private int nowTurn;
    private bool isRepeatStop;
    private bool isConnect;
    private bool isOutOfTerm;

    private static LessonModel Session => LessonModel.Instance;
    private static UserSaveData Settings => GameManager.Instance.SaveData;
    private static StaminaModel Lp => UserModelManager.Instance.GetStamina(StaminaType.Lesson)!;

    /// <summary>Lessons that the LP pay for, after the one under way.</summary>
    private int AutoLessonCount => needLp == 0 ? 0 : Lp.Current / needLp;

    /// <param name="needLp">The LP that a lesson costs.</param>
    /// <param name="nowTurn">The number of turns that have been played.</param>
    /// <param name="isClear">The chapter has been played through.</param>
    /// <param name="lpRecoveryEvent">The player wants more LP.</param>
    /// <param name="lessonAutoEvent">The server is to go on.</param>
    /// <param name="closeEvent">The player goes on.</param>
    public void Init(int needLp, int nowTurn, bool isClear, Action lpRecoveryEvent, Action lessonAutoEvent, Action closeEvent)
    {
        LessonActionCutinManager.Instance.Hold();
        (this.needLp, this.nowTurn, isRepeatStop) = (needLp, nowTurn, !isClear && Settings.LessonActionOption.IsAutoStop);
        (autoTimeView.Alpha, repeatStopButton.Object.Active) = (0, !isClear);
        this.Watch(static () => (Lp.Current, Lp.Max), lp =>
        {
            (nowLpText.Text, maxLpText.Text) = ($"{lp.Current}", $"/{lp.Max}");
            gauge.FillAmount = (float)lp.Current / lp.Max;
        });
        this.Watch(() => (AutoLessonCount, isRepeatStop, isOutOfTerm), _ =>
        {
            ShowState();
            AskForTime();
        });

        var isStart = false;
        this.OnTap(lessonAutoButton, () =>
        {
            isStart = true;
            Close();
        });
        this.OnTap(lpRecoveryButton, lpRecoveryEvent);
        this.OnTap(cautionButton, () => PopupManager.Instance.Open(cautionPopup));
        this.OnTap(repeatStopButton, () => isRepeatStop = !isRepeatStop);
        // Also by the back key or a touch outside.
        AddCloseEvent(_ =>
        {
            if (!isStart)
            {
                closeEvent();
                return;
            }
            if (!isClear)
                (Settings.LessonActionOption.IsAutoStop, Settings.IsDirty) = (isRepeatStop, true);
            Session.Lesson.RepeatMode = isRepeatStop ? LessonModel.RepeatType.ClearRepeatStop : LessonModel.RepeatType.None;
            lessonAutoEvent();
        });
    }

    private void ShowState()
    {
        var canStart = AutoLessonCount > 0 && !isOutOfTerm;
        lessonAutoButton.Interactable = timeMessageObj.Active = canStart;
        timeMessageRepeatStopObj.Active = canStart && isRepeatStop;
        lpShortageMessageObj.Active = AutoLessonCount == 0 && !isOutOfTerm;
        outOfTermObj.Active = isOutOfTerm;
        repeatStopImage.Sprite = isRepeatStop ? repeatStopOnSprite : repeatStopOffSprite;
    }

    /// <summary>Asks until when it would last. What changes meanwhile is asked once more.</summary>
    private void AskForTime()
    {
        if (isConnect || isOutOfTerm)
            return;
        isConnect = true;
        var asked = (AutoLessonCount, isRepeatStop);
        ScreenStep.Follow(async () =>
        {
            var (endAt, stamina) = await LessonAutoModel.Ask(nowTurn, isRepeatStop);
            if (this.Exists())
                ShowTime(endAt, stamina);
        }, End, error =>
        {
            isOutOfTerm = error is NetworkException { ResultCode: NetworkResultCode.LessonNotSchedule };
            if (!isOutOfTerm && error is not OperationCanceledException)
                PopupManager.Instance.Error(error);
            else if (this.Exists())
                autoTimeView.FadeTo(0, FadeTime).InRealTime();
            End();
        });

        void End()
        {
            isConnect = false;
            if (this.Exists() && asked != (AutoLessonCount, isRepeatStop))
                AskForTime();
        }
    }

    private void ShowTime(long endAt, int useLp)
    {
        var seconds = endAt - TimeManager.Instance.GetCurrentTime();
        autoTimeText.Text = $"{seconds / 3600:00}時間{seconds / 60 % 60:00}分<size=24>(最大)</size>";
        autoLessonEndText.Text = $"{TimeManager.Instance.GetLongTimeString(endAt)}頃に終わるかも!";
        useLPText.Text = $"必要LP {useLp}";
        if (autoTimeView.Alpha == 0)
            autoTimeView.FadeTo(1, FadeTime).InRealTime();
    }
}
