namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>Tells something about a result. While lessons repeat, it closes by itself.</summary>
public abstract class LessonResultPopup : BasePopup
{
    /// <param name="releaseEvent">Called once, when it begins to close.</param>
    /// <param name="isRetry">Whether lessons repeat.</param>
    /// <param name="speed">How much faster than usual it closes.</param>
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
    /// <param name="message">What has happened.</param>
    /// <param name="lessonTitle">The work.</param>
    /// <param name="chapterNo">0 for none.</param>
    /// <param name="charaName">Whose chapter it is, if it is somebody's.</param>
    public void Init(string message, string? lessonTitle, int chapterNo, Action? releaseEvent, bool isRetry, string? charaName)
    {
        (messageText.Text, workTitleText.Text) = (message, lessonTitle ?? "");
        chapterText.Text = chapterNo == 0 ? "" : charaName is null ? $"Chapter{chapterNo}" : $"{charaName} Chapter{chapterNo}";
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

/// <summary>What came for the orders of a chapter, and for the whole chapter.</summary>
public sealed class LessonActionRewardPopup : LessonResultPopup
{
    [Authored] private Label titleText;
    [Authored] private Label messageText;
    [Authored] private SceneObject completeParent;
    [Authored] private SceneObject clearParent;
    [Authored] private LessonActionRewardListItem listItem;

    /// <inheritdoc cref="LessonResultPopup.CloseWith"/>
    public void Init(ItemModel? stageCompleteReward, ItemModel[] missionRewardList, Action? releaseEvent, bool isRetry)
    {
        (titleText.Text, messageText.Text) = ("課題達成報酬", "課題達成報酬をプレゼントボックスに送りました。");
        Fill(completeParent, stageCompleteReward is null ? [] : [stageCompleteReward]);
        Fill(clearParent, missionRewardList);
        CloseWith(releaseEvent, isRetry);
    }

    private void Fill(SceneObject section, ItemModel[] rewards)
    {
        section.Active = rewards.Length > 0;
        foreach (var reward in rewards)
            listItem.Copy(section).Init(reward);
    }
}

public sealed class LessonActionRewardListItem : Component
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label itemName;
    [Authored] private Label itemCount;

    public void Init(ItemModel model)
    {
        itemIcon.Init(model, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        (itemName.Text, itemCount.Text) = (model.Name, $"×{model.Quantity:#,0}");
    }
}
