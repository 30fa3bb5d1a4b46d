/*
 * Fills a fixed set of rows with the orders of a chapter. The popup gives each row the order at
 * its own position, or null when there are fewer orders than rows, and the row hides itself on
 * null. Otherwise the row reads title, goal and reward from the model and leaves the drawing to
 * the base class.
 */
namespace BRIO.Menu
{
    /// <summary>An order: what is asked, how far it is, and what it brings.</summary>
    public abstract class OrderListItem : Component
    {
        [Authored] private Label titleText;
        [Authored] private Image gauge;
        [Authored] private SceneObject clearIcon;
        [Authored] private Label progressText;
        [Authored] private Label descriptionText;
        [Authored] private Label rewardText;
        [Authored] private ItemIcon itemIcon;

        protected void Show(string title, string description, int progress, int goal, bool isCompleted, ItemModel reward)
        {
            // Progress beyond the goal is cut off: 12 of 10 reads 10/10 with a full gauge.
            var shown = Math.Min(goal, progress);
            (titleText.Text, descriptionText.Text) = (title, description);
            // A goal of zero counts as full, which avoids dividing by it. The cast comes before
            // the division, since 3 / 10 in integers would leave the gauge empty.
            gauge.FillAmount = goal > 0 ? (float)shown / goal : 1;
            progressText.Text = $"{shown}/{goal}";
            clearIcon.Active = isCompleted;
            rewardText.Text = $"{reward.Name} ×{reward.Quantity:#,0}";
            itemIcon.Init(reward, ShowDetailType.LongPress, showFrame: true, showQuantity: true);
        }
    }
}

namespace BRIO.Menu.Lesson
{
    public sealed class LessonOrderListItem : OrderListItem
    {
        /// <summary>A row without an order is hidden.</summary>
        public void Init(LessonMissionModel? model)
        {
            Object.Active = model is not null;
            if (model is null)
                return;
            // Without a FunctionMaster the goal is the model's own ClearProgress.
            var (order, goal) = (model.MissionMaster, model.FunctionMaster?.GetMaxProgress ?? model.ClearProgress);
            Show(order?.Name ?? "", order?.Description ?? "", model.Progress, goal, model.IsCompleted, model.Reward);
        }
    }
}

namespace BRIO.Menu.Lesson.LessonPreparation
{
    /// <summary>The orders of a chapter.</summary>
    public sealed class LessonPreparationOrderPopup : BasePopup
    {
        [Authored] private LessonOrderListItem[] orderListItems = [];

        public void Init(LessonMissionModel[] modelList)
        {
            // Past the end of the list ElementAtOrDefault gives null: with two orders and three
            // rows, the third row hides. Orders beyond the last row are not shown.
            for (var i = 0; i < orderListItems.Length; i++)
                orderListItems[i].Init(modelList.ElementAtOrDefault(i));
        }
    }
}
