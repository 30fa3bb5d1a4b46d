namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>The player's new rank, with what it raises and what it brings.</summary>
public sealed class LessonActionRankUpView : Component
{
    [Authored] private Label rankText;

    /// <summary>The new limits of LP, RP, the sub cast and those whom the player can follow.</summary>
    [Authored] private LessonActionRankUpChange[] changes = [];
    [Authored] private SceneObject changeContent;
    [Authored] private SceneObject rewardContent;
    [Authored] private ItemIcon itemIcon;
    [Authored] private Button touchButton;
    private bool isActionEnd;

    /// <param name="model">The result.</param>
    /// <param name="rewardList">For the new rank.</param>
    /// <param name="touchEvent">Called once: at once if the rank is the same.</param>
    /// <param name="isRetry">While lessons repeat, it does not wait for a touch.</param>
    public void View(LessonActionResultModel model, ItemModel[] rewardList, Action touchEvent, bool isRetry)
    {
        if (model.BeforeUserRank == model.UserRank)
        {
            touchEvent();
            return;
        }
        Object.Active = true;
        RankView(model.UserRank);
        (int Before, int After)[] limits =
        [
            (model.BeforeLpMax, model.Lp.max), (model.BeforeRpMax, model.Rp.max),
            (model.BeforeSubCastMax, model.SubCastMax), (model.BeforeFollowMax, model.FollowMax),
        ];
        foreach (var (change, limit) in changes.Zip(limits))
            change.Init(limit.Before, limit.After);
        changeContent.Active = Array.Exists(limits, static limit => limit.Before != limit.After);
        rewardContent.Active = rewardList.Length > 0;
        itemIcon.CopyFor(ItemModel.Total(rewardList), rewardContent);
        this.OnTap(touchButton, End);
        if (isRetry)
            this.After(LessonActionConfig.GetRepeatModeSkipSec(1), End);

        void End()
        {
            if (isActionEnd)
                return;
            isActionEnd = true;
            touchEvent();
        }
    }

    public void RankView(int rank) => rankText.Text = $"{rank}";
}

/// <summary>A limit before and after; it hides if that is the same.</summary>
public sealed class LessonActionRankUpChange : Component
{
    [Authored] private Label beforeText;
    [Authored] private Label afterText;

    public void Init(int before, int after)
    {
        Object.Active = before != after;
        (beforeText.Text, afterText.Text) = ($"{before}", $"{after}");
    }
}
