namespace BRIO.Menu.LoginBonus;

/// <summary>The gift of a day, and the stamp that comes down on it.</summary>
public sealed class LoginBonusItemIcon : Component
{
    public enum BadgeType { None, Normal, NormalLast, Event }

    /// <summary>Tells which day it is.</summary>
    public sealed class BadgeInfo
    {
        public BadgeType Type = BadgeType.Normal;
        public SceneObject? Root;
        public Label? Number;
    }

    [Authored] private ItemIcon itemIcon;
    [Authored] private BadgeInfo[] badgeList = [];
    [Authored] private LoginBonusStamp stamp;

    public LoginBonusStamp Stamp => stamp;

    public void Init(ItemModel item)
    {
        itemIcon.Init(item, ShowDetailType.LongPress, showFrame: true, showQuantity: true);
        SetBadge(BadgeType.None, 0);
        stamp.Show(false);
    }

    public void Init(ItemModel item, BadgeType badge, int number, bool isCompleted)
    {
        Init(item);
        SetBadge(badge, number);
        stamp.Show(isCompleted);
        // Nobody holds a stamp the same way every day.
        stamp.Place.Angle = number * 17 % 31 - 15;
    }

    private void SetBadge(BadgeType type, int number)
    {
        foreach (var badge in badgeList)
        {
            badge.Root!.Active = badge.Type == type;
            badge.Number!.Text = $"{number}";
        }
    }
}
