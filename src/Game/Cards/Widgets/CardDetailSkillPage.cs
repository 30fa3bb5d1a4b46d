/*
 * Lists what a card can do, section by section, beside its name, level, parameters and aptitudes.
 * Init gives each section its skills, and Fill makes one copy of the template row per skill under
 * that section's root. Fill adds rows and removes none, so Init expects sections that are still
 * empty.
 */
namespace BRIO;

/// <summary>All that the card can do, in full.</summary>
public sealed class CardDetailSkillPage : CardDetailPageBase
{
    [Authored] private Label cardName;
    [Authored] private CardA card;
    [Authored] private Label cardAlias;
    [Authored] private CardParameters parameters;
    [Authored] private Label level;
    [Authored] private OverlimitIcons overlimitIcons;
    [Authored] private CardPropers propers;
    [Authored] private SceneObject heroineSkillContent;
    [Authored] private SceneObject mainSkillContent;
    [Authored] private SceneObject subSkillContent;
    [Authored] private SceneObject lessonSkillContent;
    [Authored] private CardDetailSkillListItem item;

    public override void Init(CardModel model, CardDetailType type)
    {
        Fill(heroineSkillContent, [model.MainSkill]);
        // The first main skill is left out, since the section above takes model.MainSkill: of A, B
        // and C, this one lists B and C.
        Fill(mainSkillContent, [.. model.SkillsOf(RecordingSkillType.Main).Skip(1)]);
        Fill(subSkillContent, model.SkillsOf(RecordingSkillType.Sub));
        Fill(lessonSkillContent, [model.LessonSkill]);

        this.Watch(() => model.IsChangeImage, _ => card.Init(model, isFadeIn: true));
        cardName.Text = model.HeroineMaster.FullName;
        cardAlias.Text = model.CardMaster.HasAlias ? model.CardMaster.Alias : "";
        parameters.Init(model.Parameter);
        level.Text = $"<size=24>Lv.</size>{model.Level}/<size=24>{model.LimitLevel}</size>";
        overlimitIcons.Init(model);
        propers.Init(model.ProperList);
    }

    private void Fill(SceneObject content, SkillModelBase[] skills)
    {
        // Hides a section that has no skills. The heroine and lesson sections are given exactly
        // one, so they stay visible.
        content.Active = skills.Length > 0;
        foreach (var skill in skills)
            item.Copy(content).Init(skill);
    }
}

/// <summary>A skill in full, and what unlocks it.</summary>
public sealed class CardDetailSkillListItem : CardSkill
{
    [Authored] private SkillIcon skillIcon;
    [Authored] private Button button;
    [Authored] private SceneObject lockedObject;
    [Authored] private Label lockedText;

    public Observable<Unit> ClickAsObservable => button.OnClickAsObservableWithTime(0.5f);

    public void Init(SkillModelBase skill)
    {
        // Goes to the inherited Init, which fills {0} with the level and {1} with its present
        // limit, and uses the format only for an unlocked skill.
        Init(skill, "<size=16>LV.</size>{0}/<size=16>{1}</size>");
        skillIcon.Init(skill, isShowDetail: false, isShowLevel: false, forceUnlock: false, SkillIcon.LevelColor.Default);
        lockedObject.Active = !skill.IsUnlock;
        lockedText.Text = skill.LockMessage;
    }
}
