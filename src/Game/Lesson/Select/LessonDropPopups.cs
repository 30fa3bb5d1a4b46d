/*
 * Shows what lessons can drop, with one scrolling list per tab. A popup's Init hands its row
 * template, a way to fill a row and three arrays to Fill in the base class, which pairs the arrays
 * with the scroll views by position and then starts the tabs at the first. The chapter popup also
 * works out percentages from master data, while the festival popup only passes on its request
 * lists.
 */
using System.Globalization;
using BRIO.Menu.Lesson;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO
{
    /// <summary>Something that a chapter can drop.</summary>
    public sealed class LessonSelectDropListItem : Component
    {
        [Authored] private ItemIcon itemIcon;
        [Authored] private Label nameText;
        [Authored] private SceneObject addDropObj;

        /// <param name="model">The item.</param>
        /// <param name="isAddDrop">Whether it drops only for some time.</param>
        public void Init(ItemModel model, bool isAddDrop)
        {
            itemIcon.Init(model, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
            nameText.Text = model.Name;
            addDropObj.Active = isAddDrop;
        }
    }
}

namespace BRIO.Menu.Lesson
{
    /// <summary>Three lists, for what falls in normal turns, in trainings and in fevers.</summary>
    public class LessonDropPopup : BasePopup
    {
        [Authored] private TabManager tab;
        [Authored] private ScrollView[] scrollRects = [];
        [Authored] private SceneObject[] noneObjects = [];

        /// <summary>
        /// Needs at least as many scrollRects and noneObjects as there are lists, and in the same
        /// order, since the index alone ties them together.
        /// </summary>
        private protected void Fill<TRow, TEntry>(TRow template, Action<TRow, TEntry> init, params ReadOnlySpan<TEntry[]> lists) where TRow : Component
        {
            for (var i = 0; i < lists.Length; i++)
            {
                // The array is taken out of the span here because the lambda below can't capture a
                // span.
                var (list, scroll) = (lists[i], new ScrollAssistant<TRow>());
                noneObjects[i].Active = list.Length == 0;
                scroll.Init(scrollRects[i], template, isStopTutorial: false);
                scroll.Load(list.Length, (row, index) => init(row, list[index]));
            }
            tab.OnStart<Component>(0);
        }
    }

    /// <summary>The drops of a chapter, and how often its turns are of each attribute.</summary>
    public sealed class LessonSelectDropListPopup : LessonDropPopup
    {
        [Authored] private LessonSelectDropListItem listItem;

        /// <summary>The share of the turns, in the order of the attributes.</summary>
        [Authored] private Label[] pieceCountTexts = [];

        public void Init(Api.LessonDropList.Answer dropData, int attributeGroupId)
        {
            // A missing list counts as no turns, and rows of other modes don't enter the shares.
            var turns = Array.FindAll(
                MasterModelManager.Instance.GetLessonAttributeList(attributeGroupId) ?? [], static row => row.LessonMode == LessonMode.Normal);
            // At least 1, so that without any turns the labels read 0.0% instead of the result of
            // 0 / 0.
            var all = Math.Max(turns.Sum(static row => row.Weight), 1);
            for (var i = 0; i < pieceCountTexts.Length; i++)
            {
                // The first label belongs to the attribute with number 1. With weights 1, 1 and 2,
                // the sum is 4 and the labels show 25.0%, 25.0% and 50.0%. Three equal weights
                // give 33.3% each, so the rounded shares need not add up to 100.
                var weight = turns.Where(row => (int)row.Attribute == i + 1).Sum(static row => row.Weight);
                pieceCountTexts[i].Text = $"…{(100f * weight / all).ToString("F1", CultureInfo.InvariantCulture)}%";
            }
            Fill<LessonSelectDropListItem, Api.LessonDropList.Answer.DropData>(listItem,
                static (row, drop) => row.Init(new ItemModel(drop), drop.is_add_drop == 1),
                dropData.drop_list, dropData.training_drop_list, dropData.extra_drop_list);
        }
    }

    /// <summary>The wishes of a festival that lessons can drop.</summary>
    public sealed class LessonSelectRequestListPopup : LessonDropPopup
    {
        [Authored] private EventFesRequestListItem listItem;

        public void Init(LessonRequestModel requestModel) =>
            Fill<EventFesRequestListItem, EventFesRequestModel>(listItem, static (row, request) => row.Init(request),
                requestModel.RequestList, requestModel.TrainingRequestList, requestModel.ExtraRequestList);
    }
}
