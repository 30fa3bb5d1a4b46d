/*
 * Turns a card's experience and intimacy totals into a level, a rank and two bars. A subclass
 * first shows the starting values and then starts the growth, which runs both counts side by side
 * and sends each interim total through the same update methods. Those compare the level or rank
 * they work out with the one last shown, and a rise brings a sound and a short-lived icon. Setting
 * the skip flag ends both counts at their final totals.
 */
namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>How a card grows: two bars that fill with what it gained, and a cheer for each level and each rank on the way.</summary>
public abstract class LessonCardGrowth : Component
{
    [Authored] private Label levelText;
    [Authored] private Image expBar;
    [Authored] private Label expText;
    [Authored] private Label intimacyRankText;
    [Authored] private Image intimacyBar;
    [Authored] private Label intimacyText;
    [Authored] private Curve valueChangedCurve = Curve.Smooth;
    [Authored] private SceneObject levelUpIconParent;
    [Authored] private LessonActionCardLevelUpIcon levelUpIcon;
    private CardRarityMasterModel rarity = null!;
    private int tempLevel = 1;
    private int tempIntimacyRank;

    /// <summary>Numbers that still count up jump to their end.</summary>
    private protected bool IsSkip { get; set; }

    /// <summary>Shows the card as the lesson found it.</summary>
    private protected void Show(LessonActionCardModel model)
    {
        rarity = model.BaseCardModel.RarityMaster;
        // Level and rank go in before the totals. Otherwise the updates below would compare with
        // the initial 1 and 0 and cheer for what the card already had.
        UpdateLevel(model.Level);
        UpdateIntimacyRank(model.IntimacyRank);
        UpdateExp(model.Exp);
        UpdateIntimacy(model.Intimacy);
    }

    private protected void PlayGrowth(LessonActionCardModel model, float time)
    {
        PlayExpValueChange(model.Exp, model.Exp + model.TargetExp, time);
        PlayIntimacyValueChange(model.Intimacy, model.Intimacy + model.TargetIntimacy, time);
    }

    public void PlayExpValueChange(int defaultExp, int toExp, float time) => Count(defaultExp, toExp, time, UpdateExp);
    public void PlayIntimacyValueChange(int defaultIntimacy, int toIntimacy, float time) => Count(defaultIntimacy, toIntimacy, time, UpdateIntimacy);

    /// <summary>
    /// A skip takes effect at the next tick: the stream completes, and completion shows the exact
    /// end value, as it also does after a full count.
    /// </summary>
    private void Count(int from, int to, float time, Action<int> show) => this.CountupAsObservable(time)
        .TakeWhile(_ => !IsSkip)
        .Subscribe(progress => show((int)(from + (to - from) * valueChangedCurve.At(progress))), _ => show(to))
        .AddTo(this);

    public void UpdateExp(int value)
    {
        var level = rarity.GetLevelFromExp(value);
        // Levels crossed within a single tick share one cheer.
        if (tempLevel < level)
        {
            Cheer(LessonActionCardLevelUpIcon.LevelUpType.Level);
            UpdateLevel(level);
        }
        // If the level starts at 300 in total and the next one needs 200, a value of 350 fills a
        // quarter. At the top level the bar is full and the next level is not looked up.
        Fill(expBar, expText, level < rarity.MaxLevel ? (float)(value - rarity.GetTotalExpTable()[level]) / rarity.GetExpTable()[level + 1] : 1);
    }

    public void UpdateLevel(int level)
    {
        tempLevel = level;
        levelText.Text = $"{level}";
    }

    public void UpdateIntimacy(int value)
    {
        var next = rarity.NextFavorPoint;
        // Each rank costs the same: at 100 points a rank and at most 5 ranks, 250 gives rank 2 and
        // a half-filled bar, while 700 stays at rank 5 with a full one. A cost of 0 gives rank 0
        // and a full bar, without dividing.
        var rank = next == 0 ? 0 : Math.Min(value / next, rarity.MaxIntimacyRank);
        if (tempIntimacyRank < rank)
        {
            Cheer(LessonActionCardLevelUpIcon.LevelUpType.Intimacy);
            UpdateIntimacyRank(rank);
        }
        Fill(intimacyBar, intimacyText, rank < rarity.MaxIntimacyRank && next > 0 ? (float)(value - rank * next) / next : 1);
    }

    public void UpdateIntimacyRank(int value)
    {
        tempIntimacyRank = value;
        intimacyRankText.Text = $"{value}";
    }

    private void Cheer(LessonActionCardLevelUpIcon.LevelUpType type)
    {
        LessonActionSceneSoundManager.Instance.PlaySe(LessonSe.lesson_014);
        levelUpIcon.Copy(levelUpIconParent).View(type);
    }

    private static void Fill(Image bar, Label text, float rate) => (bar.FillAmount, text.Text) = (rate, $"{rate * 100:0}%");
}

/// <summary>Says that a card has risen, and is gone.</summary>
public sealed class LessonActionCardLevelUpIcon : Component
{
    private const float Time = 2;

    public enum LevelUpType { Level, Intimacy }

    /// <summary>The effects, by type.</summary>
    [Authored] private SceneObject[] effects = [];

    public void View(LevelUpType type)
    {
        // The enum value is the index, so the authored effects must keep the order of the enum.
        for (var i = 0; i < effects.Length; i++)
            effects[i].Active = i == (int)type;
        this.After(Time, Object.Destroy);
    }
}

/// <summary>The gains of a student, beside her while the lesson goes on. The panel leaves by itself.</summary>
public sealed class LessonActionCardResult : LessonCardGrowth
{
    public void Init(LessonActionCardModel model, Action? endEvent, float delayTime, float gaugeTime)
    {
        Show(model);
        PlayGrowth(model, gaugeTime);
        // The delay runs from the start, not from the end of the count, so one shorter than the
        // gauge time removes the panel while the bars still fill.
        this.After(delayTime, () =>
        {
            endEvent?.Invoke();
            Object.Destroy();
        });
    }
}
