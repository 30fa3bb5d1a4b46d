using BRIO.Menu.Lesson.LessonPreparation;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>Holds the lesson, and tells how the player and the chapter stand.</summary>
public sealed class LessonActionPauseDetailPopup : BasePopup
{
    [Authored] private CardIconC[] cardIcons = [];
    [Authored] private Label[] levelTexts = [];
    [Authored] private Label repeatCountText;
    [Authored] private Label trainingCountText;
    [Authored] private Label feverCountText;
    [Authored] private Label feverMaxCountText;
    [Authored] private Label partnerNameText;
    [Authored] private Label chapterText;
    [Authored] private Label rankText;
    [Authored] private Label expText;
    [Authored] private Image expBar;
    [Authored] private Label progressText;
    [Authored] private Image progressBar;
    [Authored] private Color progressGaugeNormalColor = Color.White;
    [Authored] private Color progressGaugeCompletedColor = Color.White;
    [Authored] private Image[] missionIcons = [];
    [Authored] private Sprite missionOnSprite;
    [Authored] private Sprite missionOffSprite;
    [Authored] private Button missionButton;
    [Authored] private Button endButton;
    [Authored] private LessonActionPausePopup pausePopup;
    [Authored] private LessonPreparationOrderPopup missionPopup;
    [Authored] private LessonDropItems drops;

    /// <param name="lessonModel">The session.</param>
    /// <param name="sceneModel">The lesson that is held.</param>
    /// <param name="cardList">The deck.</param>
    /// <param name="lessonEndEvent">The player gives the lesson up.</param>
    /// <param name="closeEvent">It goes on.</param>
    public void Init(LessonModel lessonModel, LessonActionSceneModel sceneModel, CardModel[] cardList, Action lessonEndEvent, Action closeEvent)
    {
        LessonActionCutinManager.Instance.Hold();
        for (var i = 0; i < cardIcons.Length; i++)
        {
            cardIcons[i].Init(cardList[i], ShowDetailType.None, isNeedFade: false);
            cardIcons[i].SetSortParam(SortType.Intimacy, cardList[i]);
            levelTexts[i].Text = $"LV.{cardList[i].Level}/{cardList[i].LimitLevel}";
        }
        repeatCountText.Text = $"{lessonModel.RepeatCount:#,0}回";
        trainingCountText.Text = $"{lessonModel.BeforeTotalTrainingCount:#,0}回";
        feverCountText.Text = $"{lessonModel.BeforeTotalFeverGameCount:#,0}回";
        feverMaxCountText.Text = $"{lessonModel.BeforeTotalFeverMaxGameCount:#,0}回";
        (partnerNameText.Text, chapterText.Text) = (sceneModel.HeroineMaster.FullName, $"Chapter{sceneModel.ChapterId}");
        var user = UserModelManager.Instance;
        rankText.Text = $"{user.Rank}";
        // The highest rank has no next one.
        ShowExp(user.NextExp > 0 ? (float)user.Exp / user.NextExp : 0);
        ShowProgress((float)lessonModel.TurnTotal / sceneModel.StageModel.ClearTurn);
        ShowMissions(lessonModel.SelectStageData!.MissionList);
        drops.Init(lessonModel.DropItemList);

        var isEnd = false;
        this.OnTap(endButton, () => PopupManager.Instance.Open(pausePopup).Init(() =>
        {
            isEnd = true;
            Close();
        }));
        // However it is closed.
        AddCloseEvent(_ =>
        {
            if (isEnd)
            {
                lessonEndEvent();
                return;
            }
            LessonActionCutinManager.Instance.GoOn(LessonAction.PlaybackSpeed);
            closeEvent();
        });
    }

    private void ShowExp(float rate)
    {
        expBar.FillAmount = rate % 1;
        expText.Text = $"{MathF.Floor(rate % 1 * 1000) / 10:0.0}%";
    }

    private void ShowProgress(float rate)
    {
        var percent = (int)MathF.Floor(rate * 100);
        (progressBar.FillAmount, progressText.Text) = (rate, $"{percent}%");
        progressBar.Color = percent == 100 ? progressGaugeCompletedColor : progressGaugeNormalColor;
    }

    private void ShowMissions(LessonMissionModel[] missions)
    {
        for (var i = 0; i < missionIcons.Length; i++)
        {
            missionIcons[i].Object.Active = i < missions.Length;
            if (i < missions.Length)
                missionIcons[i].Sprite = missions[i].IsCompleted ? missionOnSprite : missionOffSprite;
        }
        this.OnTap(missionButton, () => PopupManager.Instance.Open(missionPopup).Init(missions));
    }
}
