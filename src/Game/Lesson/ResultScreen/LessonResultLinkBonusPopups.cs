namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>The news of links after a lesson.</summary>
internal static class LessonLinkNews
{
    /// <summary>Tells of the links that worked, and then of the one that lessons have opened.</summary>
    /// <param name="screen">The result's.</param>
    /// <param name="outcome">The result.</param>
    /// <param name="worked">The popup for the links that worked.</param>
    /// <param name="opened">The popup for the new link.</param>
    /// <param name="isRetry">While lessons repeat, both close by themselves.</param>
    public static async Task Tell(
        Component screen, LessonActionResultModel outcome, LessonActionResultLinkBonusPopup worked, LessonActionUnlockLinkBonusPopup opened, bool isRetry)
    {
        if (outcome.InvokeLinkBonusList.Length == 0 || !GameModel.IsTutorialEnd)
            return;
        await ScreenStep.AwaitAnimation(screen, next => PopupManager.Instance.Open(worked).Init(outcome, next, isRetry));
        if (outcome.UnlockedLinkBonus is { } link)
            await ScreenStep.AwaitAnimation(screen, next => PopupManager.Instance.Open(opened).Init(link, next, isRetry));
    }
}

/// <summary>The links that worked in a lesson.</summary>
public sealed class LessonActionResultLinkBonusPopup : LessonResultPopup
{
    [Authored] private ScrollView scrollRect;
    [Authored] private LinkBonusListItem listItem;
    private readonly ScrollAssistant<LinkBonusListItem> scroll = new();

    /// <param name="lessonActionResultModel">The result.</param>
    /// <param name="okEvent">Called once, when it closes.</param>
    /// <param name="isRetry">While lessons repeat, it closes by itself.</param>
    public void Init(LessonActionResultModel lessonActionResultModel, Action? okEvent, bool isRetry)
    {
        var links = lessonActionResultModel.InvokeLinkBonusList;
        var heroines = Array.ConvertAll(lessonActionResultModel.CardList, static card => card.HeroineId);
        var unlockable = LessonModel.Instance.Lesson.LessonStageModel.UnlockLinkBonusId;
        // Seldom more than one or two: the popup is only as high as they need.
        var rows = scrollRect.Content.Get<Column>()!;
        var height = rows.Insets.Top + links.Length * (listItem.Place.Height + rows.Spacing) + rows.Insets.Bottom;
        scrollRect.Place.Height = Math.Min(scrollRect.Place.Height, height);
        scroll.Init(scrollRect, listItem);
        scroll.Load(links.Length, (row, i) =>
            row.Init(links[i], links[i].Master.HeroineIds, LinkBonusListItem.CheckLesson(i, links[i], heroines, unlockable), AttributeType.Unknown));
        CloseWith(okEvent, isRetry, LessonSpeed);
    }
}

/// <summary>A link that a lesson has opened.</summary>
public sealed class LessonActionUnlockLinkBonusPopup : LessonResultPopup
{
    [Authored] private Image attributeIcon;
    [Authored] private Label skillName;
    [Authored] private Label effect;
    [Authored] private SpriteList attributeIconSpriteList;
    [Authored] private SpriteList heroineIconSpriteList;
    [Authored] private Image[] needMemberIcons = [];
    [Authored] private Label[] needMemberNames = [];

    /// <inheritdoc cref="LessonActionResultLinkBonusPopup.Init"/>
    /// <param name="linkBonus">The link.</param>
    /// <param name="releaseEvent">Called once, when it closes.</param>
    public void Init(LinkBonusModel linkBonus, Action? releaseEvent, bool isRetry)
    {
        var (master, heroines) = (linkBonus.Master, linkBonus.Master.HeroineIds);
        attributeIcon.Sprite = attributeIconSpriteList.Get(master.Attribute);
        (skillName.Text, effect.Text) = (master.Name, linkBonus.GetDescription(AttributeType.Unknown));
        for (var i = 0; i < needMemberIcons.Length; i++)
        {
            needMemberIcons[i].Object.Active = i < heroines.Length;
            if (i >= heroines.Length)
                continue;
            needMemberIcons[i].Sprite = heroineIconSpriteList.Get(heroines[i]);
            needMemberNames[i].Text = MasterModelManager.Instance.GetHeroine(heroines[i])?.FirstName ?? "";
        }
        CloseWith(releaseEvent, isRetry, LessonSpeed);
    }
}
