/*
 * Fills two popups about the bonds with a heroine: one lists the rewards of her levels, the other
 * the levels that raise a bonus. Each popup's Init first turns its source into a finished array,
 * then gives the scroll the length and a callback that fills a row by its index. The rows keep no
 * model; they write their texts and switch a mark on when the level is reached.
 */
namespace BRIO.Menu.Portal;

/// <summary>The reward of the next level of the bonds, and below it those of the others.</summary>
public sealed class PortalBondsRewardPopup : BasePopup
{
    private readonly ScrollAssistant<PortalBondsRewardIcon> scroll = new();
    [Authored] private ScrollView scrollRect;
    [Authored] private PortalBondsRewardIcon listItem;

    public void Init(PortalHeroineModel model)
    {
        var (level, all) = (model.Bonds!.Level, model.Bonds.BondsRewardList);
        // False sorts before true and equals keep their order, so the level still to be reached
        // comes first and the reached ones follow as the list has them. At level 4, rewards for 3,
        // 4, 5 and 6 become 5, 3, 4; the 6 lies beyond level + 1.
        PortalBondsRewardModel[] rewards = [.. all.Where(reward => reward.AchieveLevel <= level + 1).OrderBy(IsReached)];
        scroll.Init(scrollRect, listItem);
        scroll.Load(rewards.Length, (row, i) => row.Init(rewards[i], IsReached(rewards[i])));

        bool IsReached(PortalBondsRewardModel reward) => level >= reward.AchieveLevel;
    }
}

public sealed class PortalBondsRewardIcon : Component
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label title;
    [Authored] private Label itemName;
    [Authored] private SceneObject clearObject;

    public void Init(PortalBondsRewardModel model, bool isClear)
    {
        itemIcon.Init(model.Item, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        title.Text = $"絆レベル <size=32>{model.AchieveLevel}</size>";
        itemName.Text = $"{model.Item.Name} ×{model.Item.Quantity:#,0}";
        clearObject.Active = isClear;
    }
}

/// <summary>The levels at which the heroine says more or comes to lessons more often.</summary>
public sealed class PortalBondsBonusPopup : BasePopup
{
    private readonly ScrollAssistant<PortalBondsBonusListItem> scroll = new();
    [Authored] private ScrollView scrollRect;
    [Authored] private PortalBondsBonusListItem listItem;

    public void Init(PortalHeroineModel model)
    {
        var entries = EntriesOf(MasterModelManager.Instance.HeroineBondsLevelMasterList);
        scroll.Init(scrollRect, listItem);
        scroll.Load(entries.Length, (row, i) => row.Init(entries[i], model.BondsLevel));
    }

    /// <summary>The levels that bring something, and what.</summary>
    public static (int Level, string Text)[] EntriesOf(HeroineBondsLevelMasterModel[] rows) => [.. rows.Zip(rows.Skip(1), static (before, after) =>
    {
        // Each row is compared with the one before it, so the rows must come in ascending level;
        // sorting happens only afterwards. The first row yields no entry, and fewer than two rows
        // yield an empty array.
        List<string> lines = [];
        if (after.VoiceRank > before.VoiceRank)
            lines.Add("セリフ追加");
        // The bonus is counted in tenths of a percent: a rise from 50 to 75 reads 2.5%. Dividing
        // by a float keeps the decimal.
        if (after.LessonJoinBonus > before.LessonJoinBonus)
            lines.Add($"レッスン出席率{(after.LessonJoinBonus - before.LessonJoinBonus) / 10f}%アップ!");
        // A level at which neither value rises gets an empty text here and is dropped by the
        // filter below.
        return (after.Level, Text: string.Join("\n", lines));
    }).Where(static entry => entry.Text != "").OrderBy(static entry => entry.Level)];
}

public sealed class PortalBondsBonusListItem : Component
{
    [Authored] private Label title;
    [Authored] private Label text;
    [Authored] private SceneObject clearObject;

    /// <param name="entry">The reward of a level.</param>
    /// <param name="level">The player's level.</param>
    public void Init((int Level, string Text) entry, int level)
    {
        title.Text = $"絆レベル <size=32>{entry.Level}</size>";
        text.Text = entry.Text;
        clearObject.Active = level >= entry.Level;
    }
}
