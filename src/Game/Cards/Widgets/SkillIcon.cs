/*
 * Shows a skill's icon with its lock and level, and can open the skill's popup on a long press.
 * Init draws it all and calls SetDetail only if asked; SetDetail can also be called by itself.
 */
namespace BRIO;

/// <summary>A skill's picture. Held down, it tells what the skill does.</summary>
public sealed class SkillIcon : Component
{
    public enum LevelColor { Default, Main, White }

    private const float LongPressTime = 0.6f;

    private static readonly Color Locked = new(0.5f, 0.5f, 0.5f);

    /// <summary>The icon itself, unless given.</summary>
    [Authored] private Button? button;
    [Authored] private Image icon;
    [Authored] private SceneObject lockObject;
    [Authored] private Label level;
    [Authored] private SkillDetailPopup? skillDetailPopup;
    private IDisposable? detail;

    public Image Icon => icon;

    public void Init(SkillModelBase model, bool isShowDetail, bool isShowLevel, bool forceUnlock, LevelColor levelColor)
    {
        // Forcing lifts the grey tint and the lock, but the level text below goes by IsUnlock
        // alone.
        var isLocked = !model.IsUnlock && !forceUnlock;
        icon.Color = isLocked ? Locked : Color.White;
        icon.Show(model.IconResourceCmd);
        lockObject.Active = isLocked;
        level.Text = model.IsUnlock ? $"LV.{model.Level}" : "未解放";
        level.Object.Active = isShowLevel;
        // Default and Main both give the Main preset; only White differs.
        level.Gradient = UIManager.Instance.ColorPresetList.Get(levelColor == LevelColor.White ? ColorPresetType.White : ColorPresetType.Main);
        if (isShowDetail)
            SetDetail(model);
    }

    public void SetDetail(SkillModelBase model)
    {
        // Without this, one long press would also open the popup of the skill set before.
        detail?.Dispose();
        detail = (button.Exists() ? button : Get<Button>()!).OnLongPressAsObservable(LongPressTime).Subscribe(_ =>
        {
            if (skillDetailPopup.Exists())
                PopupManager.Instance.Open(skillDetailPopup).Init(model);
        });
    }

    protected override void Destroyed() => detail?.Dispose();
}
