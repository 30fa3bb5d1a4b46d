using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>The gauges and counts around the stage. What changes by more than a number moves there in its time.</summary>
public sealed class LessonActionHUDView : Component
{
    private const float TensionPerSecond = 100;
    private const float ProgressTime = 0.5f;
    private const float BoxesTime = 0.4f;
    private const float PopTime = 0.2f;
    private const float PopScale = 0.5f;

    // Sounds by the rank of the drop
    private static readonly LessonSe[] BoxSounds = [LessonSe.lesson_005, LessonSe.lesson_005, LessonSe.lesson_024, LessonSe.lesson_025];

    [Authored] private Label[] itemCountTexts = [];
    [Authored] private Label[] pieceCountTexts = [];
    [Authored] private Label remainTurnText;

    /// <summary>The panel of each mode.</summary>
    [Authored] private SceneObject[] modeViews = [];

    /// <summary>The effects that a training and a fever spread over the stage.</summary>
    [Authored] private SceneObject trainingModeCenterView;
    [Authored] private SceneObject feverModeCenterView;

    [Authored] private Image tensionGauge;
    [Authored] private Curve everyValueChangeCurve = Curve.Linear;
    [Authored] private Label trainingModeCountText;
    [Authored] private SceneObject trainingModeFireGaugeParent;

    /// <summary>The fires from the smallest to the greatest.</summary>
    [Authored] private SceneObject[] trainingModeFireGauges = [];
    [Authored] private Label feverModeCountText;
    [Authored] private Label feverModeMaxCountText;

    /// <summary>The effects of the screen, one for each kind of fever.</summary>
    [Authored] private SceneObject[] feverModeEffects = [];

    [Authored] private SceneObject progressView;
    [Authored] private Image progressGauge;
    [Authored] private Label progressText;
    [Authored] private Color progressGaugeNormalColor = Color.White;
    [Authored] private Color progressGaugeCompletedColor = Color.White;

    [Authored] private SceneObject lessonDropPresentBoxContent;
    [Authored] private LessonDropPresentBox lessonDropPresentBox;
    [Authored] private SceneObject lessonDropPieceContent;
    [Authored] private LessonDropPiece lessonDropPiece;
    [Authored] private SceneObject linkBonusAnimContent;
    [Authored] private LessonActionLinkBonusCutIn linkBonusCutIn;

    private static LessonActionSceneSoundManager Sound => LessonActionSceneSoundManager.Instance;

    public void UpdateRemainTurnText(int turns) => remainTurnText.Text = $"{turns}";

    // The modes

    public void UpdateLessonModeView(LessonMode mode)
    {
        for (var i = 0; i < modeViews.Length; i++)
            modeViews[i].Active = i + 1 == (int)mode;
        SetTrainingEffectActive(mode == LessonMode.Training);
        SetFeverEffectActive(mode == LessonMode.Fever);
    }

    public void SetTrainingEffectActive(bool isActive) => trainingModeCenterView.Active = isActive;
    public void SetFeverEffectActive(bool isActive) => feverModeCenterView.Active = isActive;
    public void TrainingModeFireGaugeActive(bool isActive) => trainingModeFireGaugeParent.Active = isActive;

    public void UpdateTension(int tension) => tensionGauge.FillAmount = (float)tension / TensionMax;

    /// <summary>Only a rise takes time.</summary>
    public void PlayTensionValueChange(int from, int to)
    {
        if (to <= from)
        {
            UpdateTension(to);
            return;
        }
        Sound.PlayLoopSe(LessonSe.lesson_006);
        this.Tween(from, to, (to - from) / TensionPerSecond, tension => UpdateTension((int)tension)).Ease(everyValueChangeCurve).Then(LoopSoundStop);
    }

    public void LoopSoundStop() => Sound.StopSE(0);

    public void UpdateTrainingCount(int turns) => trainingModeCountText.Text = $"{turns}";

    public void UpdateTrainingView(int fireStep)
    {
        for (var i = 0; i < trainingModeFireGauges.Length; i++)
            trainingModeFireGauges[i].Active = i == fireStep;
    }

    /// <param name="games">Left of the present stretch.</param>
    /// <param name="count">Played in the whole fever.</param>
    public void UpdateFeverText(int games, int count)
    {
        feverModeCountText.Text = $"{games}";
        var text = $"{count}";
        if (feverModeMaxCountText.Text == text)
            return;
        feverModeMaxCountText.ScaleTo(PopScale, PopTime)
            .Then(() => feverModeMaxCountText.Text = text)
            .Then(() => feverModeMaxCountText.ScaleTo(1, PopTime));
    }

    public void UpdateFeverView(FeverType type)
    {
        for (var i = 0; i < feverModeEffects.Length; i++)
            feverModeEffects[i].Active = i + 1 == (int)type;
    }

    // The chapter

    public void SetProgressActive(bool isActive) => progressView.Active = isActive;

    /// <param name="rate">1 for a chapter that is done.</param>
    public void UpdateProgress(float rate)
    {
        var percent = (int)MathF.Floor(rate * 100);
        (progressGauge.FillAmount, progressText.Text) = (rate, $"{percent}%");
        progressGauge.Color = percent == 100 ? progressGaugeCompletedColor : progressGaugeNormalColor;
    }

    public void PlayProgressValueChange(float from, float to) => this.Tween(from, to, ProgressTime, UpdateProgress).Ease(Curve.Linear);

    // Drops

    public void UpdateObtainItemCount(int index, int count) => itemCountTexts[index].Text = $"{count}";

    public void UpdateObtainPieceCountTexts(int[] counts)
    {
        for (var i = 0; i < pieceCountTexts.Length; i++)
            pieceCountTexts[i].Text = $"{counts[i]}";
    }

    /// <summary>A box for each new present. The first of its rank counts them all.</summary>
    public void PlayObtainItemCountValueChange(int[] from, int[] to)
    {
        var (boxes, highest) = (new List<LessonDropPresentBox>(), 0);
        for (var i = 0; i < to.Length; i++)
        {
            var (index, count) = (i, to[i]);
            for (var n = from[i]; n < count; n++)
            {
                var box = lessonDropPresentBox.Copy(lessonDropPresentBoxContent);
                box.Init(i + 1, () => UpdateObtainItemCount(index, count));
                boxes.Add(box);
                highest = i;
            }
        }
        if (boxes.Count == 0)
            return;
        Sound.PlaySe(BoxSounds[highest]);
        var ends = new Pending(this);
        for (var i = 0; i < boxes.Count; i++)
            boxes[i].PresentBoxPlay(BoxesTime / boxes.Count * i, ends.Add());
        // Together, so that none of them moves up while others still fall.
        ends.Then(() => boxes.ForEach(static box => box.Object.Destroy()));
    }

    /// <param name="gains">The new ones of each kind that has any.</param>
    /// <param name="counts">All of each kind, shown when the gains have come out.</param>
    public void PlayObtainPieceCountsValueChange(List<ItemModel> gains, int[] counts)
    {
        if (gains.Count == 0)
            return;
        Sound.PlaySe(LessonSe.lesson_004);
        lessonDropPiece.Copy(lessonDropPieceContent).ActPiecePlay(gains, () => UpdateObtainPieceCountTexts(counts));
    }

    public void PlayLinkBonus(LinkBonusModel after, LinkBonusModel before, bool isHigh)
    {
        Sound.PlaySe(LessonSe.lesson_003);
        linkBonusCutIn.Copy(linkBonusAnimContent).Init(after, before, isHigh);
    }
}
