namespace BRIO.Menu.Lesson
{
    /// <summary>Tells how lessons that go on by themselves work.</summary>
    public sealed class LessonActionAutoCautionPopup : BasePopup;

    /// <summary>All that a run of lessons has come to.</summary>
    public sealed class LessonActionTotalDataPopup : BasePopup
    {
        [Authored] private CardIconC[] cardIcons = [];
        [Authored] private Label repeatCountText;
        [Authored] private Label trainingCountText;
        [Authored] private Label feverCountText;
        [Authored] private Label feverMaxCountText;
        [Authored] private LessonDropItems drops;

        /// <param name="last">The last lesson of the run, at its end.</param>
        public void Init(LessonAction.LessonActionSceneModel last)
        {
            for (var i = 0; i < cardIcons.Length; i++)
            {
                var card = last.CardModelList[i].BaseCardModel;
                cardIcons[i].Init(card, ShowDetailType.None, isNeedFade: false);
                cardIcons[i].SetSortParam(SortType.Intimacy, card);
            }
            repeatCountText.Text = $"{last.Lesson.RepeatCount:#,0}回";
            trainingCountText.Text = $"{last.Counts.Trainings:#,0}回";
            feverCountText.Text = $"{last.Counts.FeverGames:#,0}回";
            feverMaxCountText.Text = $"{last.Counts.LongestFever:#,0}回";
            drops.Init(ItemModel.Create(last.Lesson.DropItems));
        }
    }

    /// <summary>The items of a run of lessons, or that there are none yet.</summary>
    public sealed class LessonDropItems : Component
    {
        [Authored] private ScrollView scrollRect;
        [Authored] private ItemListGetListItem listItem;
        [Authored] private SceneObject noneObject;

        private readonly ScrollAssistant<ItemListGetListItem> rows = new();

        public void Init(IEnumerable<ItemModel> items)
        {
            ItemModel[] sorted = [.. items.OrderBy(static item => item.Type).ThenBy(static item => item.Id)];
            noneObject.Active = sorted.Length == 0;
            rows.Init(scrollRect, listItem);
            rows.Load(sorted.Length, (row, i) => row.Init(sorted[i]));
        }
    }
}

namespace BRIO.Menu.Lesson.LessonAction
{
    /// <summary>Asks whether the lesson is really to end here.</summary>
    public sealed class LessonActionPausePopup : BasePopup
    {
        [Authored] private Button lessonEndButton;

        public void Init(Action lessonEndEvent) => this.OnTap(lessonEndButton, () => Close(null, _ => lessonEndEvent()));
    }

    /// <summary>Warns who would leave a fever that still has games.</summary>
    public sealed class LessonActionFeverCautionPopup : BasePopup
    {
        [Authored] private Button okButton;

        public void Init(Action okEvent) => this.OnTap(okButton, () => Close(_ => okEvent()));
    }

    /// <summary>Tells why lessons do not repeat any more.</summary>
    public sealed class LessonActionRepeatEndPopup : BasePopup
    {
        [Authored] private Label reasonText;
        [Authored] private Button cancelButton;

        public void Init(string? reason, Action releaseEvent)
        {
            reasonText.Text = reason ?? "";
            this.OnTap(cancelButton, () =>
            {
                Close();
                releaseEvent();
            });
        }
    }
}
