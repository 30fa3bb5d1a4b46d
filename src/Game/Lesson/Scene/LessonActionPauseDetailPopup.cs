/*
 * Fills the pause view of a held lesson once, in Init, partly from the scene model and partly from
 * the values the player has seen so far. ShowExp, ShowProgress and ShowMissions each fill one
 * area, and FindDrops gathers the items for the drop list. Both ways out go through one close
 * handler: a flag set by the confirmed end button decides whether the lesson ends or goes on.
 */
using BRIO.Menu.Lesson.LessonPreparation;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>Holds the lesson, and tells how the player and the chapter stand.</summary>
public sealed class LessonActionPauseDetailPopup : BasePopup
{
    /// <summary>
    /// Paired by index with levelTexts and with the lesson's CardModelList; both need at least as
    /// many entries as there are icons here.
    /// </summary>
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

    /// <summary>The number of the lesson's presents; only the result tells what is in them.</summary>
    [Authored] private Label boxText;

    /// <param name="sceneModel">The lesson that is held.</param>
    /// <param name="seen">The values that the player has seen so far.</param>
    /// <param name="lessonEndEvent">The player gives the lesson up.</param>
    /// <param name="closeEvent">The lesson goes on.</param>
    public void Init(LessonActionSceneModel sceneModel, LessonActionHUDModel.Values seen, Action lessonEndEvent, Action closeEvent)
    {
        // Only the branch that goes on with the lesson undoes this hold, through GoOn; ending the
        // lesson leaves the cut-ins held.
        LessonActionCutinManager.Instance.Hold();
        for (var i = 0; i < cardIcons.Length; i++)
        {
            var card = sceneModel.CardModelList[i].BaseCardModel;
            cardIcons[i].Init(card, ShowDetailType.None, isNeedFade: false);
            cardIcons[i].SetSortParam(SortType.Intimacy, card);
            levelTexts[i].Text = $"LV.{card.Level}/{card.LimitLevel}";
        }
        repeatCountText.Text = $"{sceneModel.Lesson.RepeatCount:#,0}回";
        trainingCountText.Text = $"{seen.Run.Trainings:#,0}回";
        feverCountText.Text = $"{seen.Run.FeverGames:#,0}回";
        feverMaxCountText.Text = $"{seen.Run.LongestFever:#,0}回";
        (partnerNameText.Text, chapterText.Text) = (sceneModel.HeroineMaster.FullName, $"Chapter{sceneModel.Lesson.ChapterId}");
        var user = UserModelManager.Instance;
        rankText.Text = $"{user.Rank}";
        // The highest rank has no next one.
        ShowExp(user.NextExp > 0 ? (float)user.Exp / user.NextExp : 0);
        // The cast keeps the fraction in the division: a progress of 30 with a ClearTurn of 40
        // gives 0.75, not 0.
        ShowProgress((float)seen.Progress / sceneModel.StageModel.ClearTurn);
        ShowMissions(sceneModel.LessonStageModel.MissionList);
        drops.Init(FindDrops(sceneModel, seen));
        boxText.Text = seen.ItemCounts.Sum() is > 0 and var boxes ? $"プレゼント{boxes}個は、レッスンのあとで開けます" : "";

        // Shared by the two callbacks below. It must be true before Close is called, because the
        // close handler reads it to choose its branch.
        var isEnd = false;
        this.OnTap(endButton, () => PopupManager.Instance.Open(pausePopup).Init(() =>
        {
            isEnd = true;
            Close();
        }));
        // Also by the back key or a touch outside.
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

    /// <summary>The things of the lessons before, and the pieces of this one.</summary>
    private static ItemModel[] FindDrops(LessonActionSceneModel sceneModel, LessonActionHUDModel.Values seen)
    {
        // Counts are matched to pieces by position, so PieceCounts needs an entry for each one in
        // ObtainPieceList.
        var pieces = sceneModel.ObtainPieceList.Select((piece, kind) => new ItemModel(piece.TypeId, seen.PieceCounts[kind]));
        // Entries without a quantity are dropped from both sources; if nothing remains, the drop
        // list shows its noneObject.
        return ItemModel.Total(ItemModel.Create(sceneModel.Lesson.DropItems).Concat(pieces).Where(static item => item.Quantity > 0));
    }

    private void ShowExp(float rate)
    {
        // Only the part beyond whole levels counts: 250 of 200 is 1.25 and fills a quarter of the
        // bar.
        expBar.FillAmount = rate % 1;
        // Rounded down to a tenth, so 0.9996 reads 99.9% and never 100.0%.
        expText.Text = $"{MathF.Floor(rate % 1 * 1000) / 10:0.0}%";
    }

    private void ShowProgress(float rate)
    {
        // Rounded down as well, so 0.999 stays at 99% and keeps the normal colour.
        var percent = (int)MathF.Floor(rate * 100);
        (progressBar.FillAmount, progressText.Text) = (rate, $"{percent}%");
        progressBar.Color = percent == 100 ? progressGaugeCompletedColor : progressGaugeNormalColor;
    }

    private void ShowMissions(LessonMissionModel[] missions)
    {
        // Runs over the icons, not the missions: with two missions and three icons the third icon
        // is hidden, while missions beyond the last icon appear only in the popup, which gets the
        // whole array.
        for (var i = 0; i < missionIcons.Length; i++)
        {
            missionIcons[i].Object.Active = i < missions.Length;
            if (i < missions.Length)
                missionIcons[i].Sprite = missions[i].IsCompleted ? missionOnSprite : missionOffSprite;
        }
        this.OnTap(missionButton, () => PopupManager.Instance.Open(missionPopup).Init(missions));
    }
}
