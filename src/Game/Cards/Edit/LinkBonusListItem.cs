using System.Globalization;
using System.Numerics;

namespace BRIO;

/// <summary>A link bonus in a list: how far it has come, and who of its heroines is there.</summary>
public sealed class LinkBonusListItem : Component
{
    [Flags]
    public enum DispFlag { None = 0, Effected = 1, Locked = 2, Unlockable = 4, Complete = 8, Disable = 16, AttributeMatch = 32 }

    /// <summary>So many bonuses can work at once.</summary>
    private const int MostEffected = 999;

    [Authored] private Image attribute;
    [Authored] private SpriteList attributeSpriteList;
    [Authored] private Label linkBonusName;
    [Authored] private Label level;
    [Authored] private Image expBar;
    [Authored] private Label exp;
    [Authored] private Label effectRate;
    [Authored] private IconInfo[] iconList = [];
    [Authored] private SpriteList iconSpriteList;
    [Authored] private SceneObject cover;
    [Authored] private SceneObject effectedObject;
    [Authored] private Image frame;
    [Authored] private Sprite? effectedFrame;
    private Sprite? plainFrame;
    private float fullWidth;

    /// <summary>A heroine. Who is there of a bonus that does not work stands above its cover.</summary>
    public sealed class IconInfo
    {
        public Image Icon = null!;
        public Image NamePlate = null!;
        public SceneObject IconRoot = null!;
        public SceneObject LockedRoot = null!;
        internal SceneObject HomeRoot = null!;
    }

    /// <param name="index">The place of the bonus in the list.</param>
    /// <param name="model">The bonus.</param>
    /// <param name="deckHeroineList">The heroines who go to the lesson.</param>
    /// <param name="unlockableLinkBonusId">The bonus that the lesson can unlock.</param>
    public static DispFlag CheckLesson(int index, LinkBonusModel model, int[] deckHeroineList, int unlockableLinkBonusId)
    {
        var flag = model.IsUnlock ? DispFlag.None : model.Id == unlockableLinkBonusId ? DispFlag.Locked | DispFlag.Unlockable : DispFlag.Locked;
        if (model.IsHeroineComplete(deckHeroineList))
            flag |= DispFlag.Complete;
        var canGrow = flag.HasFlag(DispFlag.Complete) && (model.IsUnlock || flag.HasFlag(DispFlag.Unlockable));
        return canGrow ? flag : flag | DispFlag.Disable;
    }

    /// <inheritdoc cref="CheckLesson"/>
    /// <param name="recordingAttr">The attribute that the recording asks for.</param>
    public static DispFlag CheckRecording(int index, LinkBonusModel model, int[] deckHeroineList, AttributeType recordingAttr)
    {
        var flag = recordingAttr == model.Master.Attribute ? DispFlag.AttributeMatch : DispFlag.None;
        if (!model.IsUnlock)
            return flag | DispFlag.Locked | DispFlag.Disable;
        if (!model.IsHeroineComplete(deckHeroineList))
            return flag | DispFlag.Disable;
        return flag | DispFlag.Complete | (index < MostEffected ? DispFlag.Effected : DispFlag.None);
    }

    protected override void Created()
    {
        (fullWidth, plainFrame) = (expBar.Place.Size.X, frame.Sprite);
        foreach (var info in iconList)
            info.HomeRoot = info.IconRoot.Parent!;
    }

    public void Init(LinkBonusModel model, int[] deckHeroineList, DispFlag flag, AttributeType recordingAttr)
    {
        attribute.Sprite = attributeSpriteList.Get(model.Master.Attribute);
        linkBonusName.Text = model.Name;
        level.Text = flag.HasFlag(DispFlag.Unlockable) ? "解放可" : flag.HasFlag(DispFlag.Locked) ? "未解放" : model.IsLevelMax ? "MAX" : $"LV.{model.Level}";

        var progress = model.IsLevelMax ? 0 : model.Exp01;
        expBar.Place.Size = new Vector2(progress * fullWidth, expBar.Place.Size.Y);
        exp.Text = $"{(int)(progress * 100)}%";
        effectRate.Text = model.GetEffectRate(recordingAttr).ToString("G7", CultureInfo.InvariantCulture);
        effectRate.Gradient = UIManager.Instance.ColorPresetList.GetAddtion(recordingAttr == model.Master.Attribute, ColorPresetType.Main);

        effectedObject.Active = flag.HasFlag(DispFlag.Effected);
        frame.Sprite = flag.HasFlag(DispFlag.Effected) && effectedFrame is not null ? effectedFrame : plainFrame;
        cover.Active = flag.HasFlag(DispFlag.Disable);
        for (var i = 0; i < iconList.Length; i++)
            ShowHeroine(iconList[i], model.Master.HeroineIds.ElementAtOrDefault(i), id =>
                flag.HasFlag(DispFlag.Disable) && deckHeroineList.Contains(id) && (model.IsUnlock || flag.HasFlag(DispFlag.Unlockable)));
    }

    private void ShowHeroine(IconInfo info, int id, Func<int, bool> isThere)
    {
        info.Icon.Sprite = iconSpriteList.Get(id);
        info.NamePlate.Color = MasterModelManager.Instance.GetHeroine(id)?.ImageColor ?? Color.Clear;
        info.IconRoot.Active = id != 0;
        // A row is filled again for other bonuses, so she has to come back, too.
        info.IconRoot.Parent = id != 0 && isThere(id) ? info.LockedRoot : info.HomeRoot;
    }
}
