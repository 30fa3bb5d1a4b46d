namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>Tells something about a result. While lessons repeat, it closes by itself.</summary>
public abstract class LessonResultPopup : BasePopup
{
    /// <param name="releaseEvent">Called once, when it begins to close.</param>
    /// <param name="isRetry">Whether lessons repeat.</param>
    /// <param name="speed">The factor by which the popup closes faster than usual.</param>
    private protected void CloseWith(Action? releaseEvent, bool isRetry, float speed = 1)
    {
        AddCloseEvent(_ => releaseEvent?.Invoke());
        if (isRetry)
            this.After(LessonActionConfig.GetRepeatModeSkipSec(speed), () => Close());
    }

    private protected static float LessonSpeed => GameManager.Instance.SaveData.LessonActionOption.LessonSpeed;
}

/// <summary>A lesson or a recording that has been opened.</summary>
public sealed class LessonActionUnlockWorkPopup : LessonResultPopup
{
    [Authored] private Label messageText;
    [Authored] private Label workTitleText;
    [Authored] private Label chapterText;

    /// <inheritdoc cref="LessonResultPopup.CloseWith"/>
    /// <param name="work">The work that has been opened.</param>
    public void Init(LessonUnlockedWork work, Action? releaseEvent, bool isRetry)
    {
        (messageText.Text, workTitleText.Text) = (work.Message, work.Title ?? "");
        chapterText.Text = work.ChapterNo == 0 ? "" : $"{work.HeroineName} Chapter{work.ChapterNo}".TrimStart();
        CloseWith(releaseEvent, isRetry);
    }
}

/// <summary>A wish for a festival that a lesson has dropped.</summary>
public sealed class LessonResultEventFesGetRequestPopup : LessonResultPopup
{
    [Authored] private ItemIcon itemIcon;

    /// <inheritdoc cref="LessonResultPopup.CloseWith"/>
    public void Init(ItemModel itemModel, Action? releaseEvent, bool isRepeat)
    {
        itemIcon.Init(itemModel, ShowDetailType.None, showFrame: true, showQuantity: false);
        CloseWith(releaseEvent, isRepeat);
    }
}

/// <summary>Rewards for the orders of a chapter, and for the whole chapter.</summary>
public sealed class LessonActionRewardPopup : LessonResultPopup
{
    [Authored] private Label titleText;
    [Authored] private Label messageText;
    [Authored] private SceneObject completeParent;
    [Authored] private SceneObject clearParent;
    [Authored] private LessonActionRewardListItem listItem;

    /// <inheritdoc cref="LessonResultPopup.CloseWith"/>
    public void Init(LessonActionResultModel result, Action? releaseEvent, bool isRetry)
    {
        (titleText.Text, messageText.Text) = ("課題達成報酬", "課題達成報酬をプレゼントボックスに送りました。");
        (completeParent.Active, clearParent.Active) = (result.StageCompleteReward is not null, result.CompletedMissions.Length > 0);
        if (result.StageCompleteReward is { } reward)
            listItem.Copy(completeParent).Init(reward, "すべてのオーダーと習熟度100%");
        foreach (var mission in result.CompletedMissions)
            listItem.Copy(clearParent).Init(mission.Reward, mission.MissionMaster?.Name ?? "");
        CloseWith(releaseEvent, isRetry);
    }
}

public sealed class LessonActionRewardListItem : Component
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label itemName;
    [Authored] private Label itemCount;
    [Authored] private Label reasonText;

    /// <param name="model">The reward.</param>
    /// <param name="reason">The deed for which the player gets it.</param>
    public void Init(ItemModel model, string reason)
    {
        reasonText.Text = reason;
        itemIcon.Init(model, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        (itemName.Text, itemCount.Text) = (model.Name, $"×{model.Quantity:#,0}");
    }
}
