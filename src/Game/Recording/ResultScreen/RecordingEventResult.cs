/*
 * Holds what a recording gained for its event and shows it in a popup. The model wraps the
 * server's answer: points and story counts are read straight from it, while items are converted
 * once, when the model is built. The popup's Init takes the model with the stage, rank and boost,
 * and writes them into the labels. BonusContent does the same work for each of the three bonus
 * steps.
 */
using Quill.Network;

namespace BRIO.Menu.Recording;

/// <summary>The points that a recording brought to its event.</summary>
/// <param name="data">The server's answer.</param>
/// <param name="addRecordingProduct">The recording that this one has opened for a while.</param>
public sealed class RecordingEventResultModel(CommonEvent.PointResultData data, RecordingProductModel? addRecordingProduct)
{
    public RecordingProductModel? AddRecordingProduct => addRecordingProduct;
    public bool IsAddRecording => data.is_add_recording;

    /// <summary>The rewards that the points have earned. They lie in the present box.</summary>
    public ItemModel[] GetRewardList { get; } = ItemModel.Create(data.get_reward_list);
    public CommonEvent.BonusData GetPoint => data.get_point;
    public CommonEvent.BonusData ResultBonusPoint => data.result_bonus_point;
    public CommonEvent.BonusData ProperBonusPoint => data.proper_bonus_point;
    public int TotalPoint => data.total_point;

    /// <summary>Points missing to the next reward; 0 if there is none.</summary>
    public int NextRewardPoint => data.next_reward_point;
    /// <summary>
    /// Can be null, so the popup tests it together with NextRewardPoint before it shows a next
    /// reward.
    /// </summary>
    public ItemModel? NextRewardItem { get; } = ItemModel.Create(data.next_reward_item);
    public int NextStoryPoint => data.next_story_point;
    public int CurrentStoryCount => data.now_story_count;
    public int MaxStoryCount => data.max_story_count;
}

public sealed class RecordingEventResultPopup : BasePopup
{
    /// <summary>Points before and after a bonus.</summary>
    public sealed class BonusContent
    {
        public Label beforePointText = null!, rateText = null!, afterPointText = null!;

        /// <summary>
        /// The rate comes in tenths of a percent: 125 is shown as "+12.5%". Points get group
        /// separators, and 0 still shows as "0".
        /// </summary>
        public void Show(CommonEvent.BonusData data) =>
            (beforePointText.Text, rateText.Text, afterPointText.Text) = ($"{data.before_point:#,0}", $"+{data.rate / 10f:F1}%", $"{data.after_point:#,0}");
    }

    [Authored] private BonusContent getPointView = new();
    [Authored] private BonusContent resultBonusPointView = new();
    [Authored] private BonusContent properPointView = new();
    [Authored] private Label rankText;
    [Authored] private Label stageRankText;
    [Authored] private Label totalPointText;
    [Authored] private SceneObject nextBonusObj;
    [Authored] private Label nextBonusPointText;
    [Authored] private Label nextBonusItemNameText;
    [Authored] private Label nextBonusItemQuantityText;
    [Authored] private ItemIcon nextBonusItem;
    [Authored] private SceneObject storyExistObj;
    [Authored] private SceneObject storyNoneObj;
    [Authored] private Label nextStoryPointText;
    [Authored] private Label storyProgressText;
    [Authored] private SceneObject boostRoot;
    [Authored] private Label boostRate;

    public void Init(
        RecordingEventResultModel model, RecordingStageModel stage, RecordingClearRank clearRank, RecordingBoostModel? boost, Action? onCompletedEvent)
    {
        // The callback is optional; it runs when the popup's close event is raised, not at the end
        // of Init.
        AddCloseEvent(_ => onCompletedEvent?.Invoke());
        getPointView.Show(model.GetPoint);
        resultBonusPointView.Show(model.ResultBonusPoint);
        properPointView.Show(model.ProperBonusPoint);
        // Other ranks show the name of their enum member, so renaming a member changes the text on
        // screen.
        rankText.Text = clearRank == RecordingClearRank.None ? "--" : $"{clearRank}";
        stageRankText.Text = $"{stage.GetLevelString()}\nボーナス";
        totalPointText.Text = $"{model.TotalPoint:#,0}";
        // Needs both a distance above 0 and an item. The same test follows as a pattern to get the
        // item as non-null; when it fails, the labels and the icon inside are left untouched.
        nextBonusObj.Active = model is { NextRewardPoint: > 0, NextRewardItem: not null };
        if (model is { NextRewardPoint: > 0, NextRewardItem: { } item })
        {
            nextBonusPointText.Text = $"{model.NextRewardPoint:#,0}";
            (nextBonusItemNameText.Text, nextBonusItemQuantityText.Text) = (item.Name, $"×{item.Quantity:#,0}");
            nextBonusItem.Init(item, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        }
        // With 3 of 5 stories there is one to come; with 5 of 5, or 0 of 0, the other object is
        // shown. The two are never active together. The story labels below are written in either
        // case.
        var hasStory = model.CurrentStoryCount < model.MaxStoryCount;
        (storyExistObj.Active, storyNoneObj.Active) = (hasStory, !hasStory);
        nextStoryPointText.Text = $"{model.NextStoryPoint:#,0}";
        // The size tag makes the maximum smaller than the current count.
        storyProgressText.Text = $"{model.CurrentStoryCount}<size=20>/{model.MaxStoryCount}話</size>";
        // No boost fails the pattern just as a rate of 1 does, so the root is hidden for both. The
        // label is written regardless and holds a bare "×" when boost is null.
        boostRoot.Active = boost is { Rate: > 1 };
        boostRate.Text = $"×{boost?.Rate}";
    }
}
