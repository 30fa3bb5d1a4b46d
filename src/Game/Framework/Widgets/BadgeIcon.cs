namespace BRIO;

/// <summary>Says that something is new, and how much of it.</summary>
public sealed class BadgeIcon : Component
{
    private const int Most = 99;

    [Authored] private SceneObject badgeObj = null!;
    [Authored] private Label? badgeNumText;

    public void SetBadge(bool isActive) => badgeObj.Active = isActive;

    public void SetBadgeNum(int num)
    {
        if (badgeNumText.Exists())
            badgeNumText.Text = num > Most ? $"{Most}+" : $"{Math.Max(0, num)}";
        SetBadge(num > 0);
    }
}
