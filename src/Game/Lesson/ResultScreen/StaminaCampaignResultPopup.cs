/*
 * Fills the popup from the lesson's result model, then hands the release callback and the retry
 * flag on through CloseWith; the block for the next reward is shown only while the model holds a
 * next item.
 */
using BRIO.Menu.Lesson.LessonAction;

namespace BRIO.Menu.Event;

/// <summary>The stamina that the player has spent in a campaign so far, and what the next reward is.</summary>
public sealed class StaminaCampaignResultPopup : LessonResultPopup
{
    [Authored] private Label totalPoint;
    [Authored] private SceneObject nextObject;
    [Authored] private Label nextPoint;
    [Authored] private ItemIcon nextRewardIcon;
    [Authored] private Label nextRewardName;
    [Authored] private Label nextRewardQuantity;

    /// <inheritdoc cref="LessonResultPopup.CloseWith"/>
    public void Init(LessonActionResultModel model, Action? releaseEvent, bool isRetry)
    {
        totalPoint.Text = $"{model.StaminaCampaignTotalPoint:#,0}Pt";
        // The model sets this item in the same step as its points, and only for points above 0.
        nextObject.Active = model.NextStaminaCampaignItem is not null;
        if (model.NextStaminaCampaignItem is { } next)
        {
            nextPoint.Text = $"{model.NextStaminaCampaignPoint:#,0}Pt";
            nextRewardIcon.Init(next, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
            (nextRewardName.Text, nextRewardQuantity.Text) = (next.Name, $"×{next.Quantity:#,0}");
        }
        CloseWith(releaseEvent, isRetry);
    }
}
