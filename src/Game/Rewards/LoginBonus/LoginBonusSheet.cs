using BadgeType = BRIO.Menu.LoginBonus.LoginBonusItemIcon.BadgeType;

namespace BRIO.Menu.LoginBonus;

/// <summary>A sheet with a place for each day. The days that lie behind are stamped.</summary>
public sealed class LoginBonusSheet : Component
{
    [Authored] private SceneObject bonusRoot;
    [Authored] private LoginBonusItemIcon itemPrefab;
    [Authored] private BadgeType badgeType;

    /// <summary>A place of its own for the last day, if it is a special one.</summary>
    [Authored] private LoginBonusItemIcon? lastDayIcon;

    /// <summary>Over all places.</summary>
    [Authored] private SceneObject stampRoot;

    private LoginBonusItemIcon? today;

    public void Init(LoginBonusModel model)
    {
        itemPrefab.Object.Active = false;
        var list = model.BonusList;
        if (lastDayIcon.Exists())
            lastDayIcon.Object.Active = list.Length > 0;
        for (var day = 0; day < list.Length; day++)
        {
            var isSpecial = day == list.Length - 1 && lastDayIcon.Exists();
            var icon = isSpecial ? lastDayIcon! : itemPrefab.Copy(bonusRoot);
            icon.Object.Active = true;
            icon.Init(list[day], isSpecial ? BadgeType.NormalLast : badgeType, day + 1, day < model.GetInfo.BonusIndex);
            if (day == model.GetInfo.BonusIndex)
                today = icon;
        }
    }

    /// <summary>Stamps today.</summary>
    public void Stamp(Action onCompleted)
    {
        if (today.Exists())
            today.Stamp.PlayStampAnime(stampRoot, onCompleted);
        else
            onCompleted();
    }
}
