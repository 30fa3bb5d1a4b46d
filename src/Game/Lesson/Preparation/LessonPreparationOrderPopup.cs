namespace BRIO.Menu.Lesson
{
    /// <summary>An order of a chapter: what is asked, how far it is, and what it brings.</summary>
    public sealed class LessonOrderListItem : Component
    {
        [Authored] private Label titleText;
        [Authored] private Image gauge;
        [Authored] private SceneObject clearIcon;
        [Authored] private Label progressText;
        [Authored] private Label descriptionText;
        [Authored] private Label rewardText;
        [Authored] private ItemIcon itemIcon;

        /// <summary>A row without an order is hidden.</summary>
        public void Init(LessonMissionModel? model)
        {
            Object.Active = model is not null;
            if (model is null)
                return;
            var (goal, reward) = (model.FunctionMaster?.GetMaxProgress ?? model.ClearProgress, model.Reward);
            var shown = Math.Min(goal, model.Progress);
            (titleText.Text, descriptionText.Text) = (model.MissionMaster?.Name ?? "", model.MissionMaster?.Description ?? "");
            gauge.FillAmount = goal > 0 ? (float)shown / goal : 1;
            progressText.Text = $"{shown}/{goal}";
            clearIcon.Active = model.IsCompleted;
            rewardText.Text = $"{reward.Name} ×{reward.Quantity}";
            itemIcon.Init(reward, ShowDetailType.LongPress, showFrame: true, showQuantity: true);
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
            for (var i = 0; i < orderListItems.Length; i++)
                orderListItems[i].Init(modelList.ElementAtOrDefault(i));
        }
    }
}
