namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>A link between heroines that learns something. It goes by itself.</summary>
public sealed class LessonActionLinkBonusCutIn : Component
{
    private const string LevelUpState = "LVUPIconAnim";
    private const float Delay = 0.5f;
    private const float Time = 0.5f;

    [Authored] private Image[] linkBonusIconList = [];
    [Authored] private SpriteList heroineIconSpriteList;
    [Authored] private Label linkBonusName;
    [Authored] private Label linkBonusLevel;
    [Authored] private Label linkBonusPlusExp;
    [Authored] private Image expImage;
    [Authored] private Animator levelUpIcon;

    /// <summary>Shows with links that learn more than usual.</summary>
    [Authored] private SceneObject highLinkChance;

    /// <param name="after">The link bonus after the turn.</param>
    /// <param name="before">The link bonus before the turn.</param>
    /// <param name="isHigh">One of its heroines does great.</param>
    public void Init(LinkBonusModel after, LinkBonusModel before, bool isHigh)
    {
        highLinkChance.Active = isHigh;
        var heroines = before.Master.HeroineIds;
        for (var i = 0; i < linkBonusIconList.Length; i++)
        {
            linkBonusIconList[i].Object.Active = i < heroines.Length;
            if (i < heroines.Length)
                linkBonusIconList[i].Sprite = heroineIconSpriteList.Get(heroines[i]);
        }
        (linkBonusName.Text, linkBonusPlusExp.Text) = (before.Name, $"+{after.Exp - before.Exp}");
        Get<Animator>()!.EndAsObservable().Subscribe(static _ => { }, _ => Object.Destroy()).AddTo(this);

        // A level is one round of the bar.
        var level = before.Level;
        ShowLevel(level);
        this.Tween(before.Exp01, after.Level - before.Level + (after.IsLevelMax ? 0 : after.Exp01), Time, ShowExp, Delay).Ease(Curve.Linear).Then(() =>
        {
            if (after.IsLevelMax)
                (linkBonusLevel.Text, expImage.FillAmount) = ("MAX", 0);
        });

        void ShowExp(float rounds)
        {
            expImage.FillAmount = rounds % 1;
            if (before.Level + (int)rounds <= level)
                return;
            level = before.Level + (int)rounds;
            ShowLevel(level);
            LessonActionSceneSoundManager.Instance.PlaySe(LessonSe.lesson_015);
            levelUpIcon.Play(LevelUpState);
        }
    }

    private void ShowLevel(int level) => linkBonusLevel.Text = level > 0 ? $"LV.{level}" : "未解放";
}
