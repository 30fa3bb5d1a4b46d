namespace BRIO;

/// <summary>The name and the effect of a skill.</summary>
public class CardSkill : Component
{
    private const string NotUnlocked = "未解放";

    [Authored] private Label skillName;
    [Authored] private Label? level;
    [Authored] private Label? description;

    /// <summary>Whether a locked skill says so where others have their level.</summary>
    [Authored] private bool isShowLockSkillLevel;

    /// <param name="model">Without one nothing is written.</param>
    /// <param name="levelFormat">Takes the level, and the highest for now.</param>
    public void Init(SkillModelBase? model, string levelFormat)
    {
        skillName.Text = model?.Name ?? "";
        if (description.Exists())
            description.Text = model?.Description ?? "";
        if (level.Exists())
            level.Text = model switch
            {
                null => "",
                { IsUnlock: true } => string.Format(levelFormat, model.Level, model.LimitLevel),
                _ => isShowLockSkillLevel ? NotUnlocked : "",
            };
    }
}

/// <summary>The skill that a card is known for.</summary>
public sealed class MainCardSkill : Component
{
    [Authored] private SkillIcon icon;
    [Authored] private Label skillName;
    [Authored] private Label description;

    public void Init(RecordingSkillModel model)
    {
        icon.Init(model, isShowDetail: true, isShowLevel: true, forceUnlock: false, SkillIcon.LevelColor.Default);
        skillName.Text = model.Name;
        description.Text = model.Description;
    }
}

/// <summary>All about one skill.</summary>
public sealed class SkillDetailPopup : BasePopup
{
    [Authored] private CardSkill skill;
    [Authored] private SkillIcon icon;
    [Authored] private Label lockText;

    public void Init(SkillModelBase model)
    {
        skill.Init(model, "LV.{0}/{1}");
        icon.Init(model, isShowDetail: false, isShowLevel: model.IsUnlock, forceUnlock: false, SkillIcon.LevelColor.Default);
        lockText.Object.Active = !model.IsUnlock;
        lockText.Text = model.LockMessage;
    }
}
