/*
 * Shows one title with what it takes to earn it, and lets the player wear it or take it off. Init
 * chooses between a plain description and a list of conditions, then offers only the places that
 * make sense for this title. Each button sends its request through ProfileSceneModel and closes
 * the popup afterwards. The new titles reach the profile page through that model, not from here.
 */
using BRIO.Menu.Profile;

namespace BRIO.Menu.Degree;

/// <summary>How a title is earned, and where the player wears it.</summary>
public sealed class DegreeDetailPopup : BasePopup
{
    public sealed class NormalCondition
    {
        public SceneObject root = null!;
        public Label description = null!;
    }

    /// <summary>Several things, each of which makes it grow.</summary>
    public sealed class GrowthCondition
    {
        public SceneObject root = null!;
        public ScrollView scrollRect = null!;
        public DegreeConditionListItem listItem = null!;
        /// <summary>
        /// Made here and not authored. ShowConditions gives it the scroll view and the row before
        /// loading any rows.
        /// </summary>
        internal readonly ScrollAssistant<DegreeConditionListItem> list = new();
    }

    [Authored] private DegreeIcon icon;
    [Authored] private Label degreeNameText;
    [Authored] private NormalCondition normalCondition = new();
    [Authored] private GrowthCondition growthCondition = new();
    [Authored] private Button mainDegreeButton;
    [Authored] private Button subDegreeButton;
    [Authored] private Button removeDegreeButton;

    public void Init(DegreeModel target, ProfileSceneModel sceneModel)
    {
        icon.Init(target, isNeedFade: true, DegreeEmptyType.Hide);
        degreeNameText.Text = target.Master.Name;
        ShowConditions(target);

        // CheckType adds 1 to the index in the worn list: index 1 gives Sub, and a title not worn
        // gives -1 + 1, which is None.
        var place = sceneModel.CheckType(target);
        // Index 0 is the main place and index 1 the second. A shorter list gives null, which
        // counts as a free place.
        UpdateButton(target, sceneModel.SettingDegreeList.ElementAtOrDefault(0), mainDegreeButton);
        UpdateButton(target, sceneModel.SettingDegreeList.ElementAtOrDefault(1), subDegreeButton);
        removeDegreeButton.Object.Active = place != DegreeSetType.None;
        Bind(mainDegreeButton, () => sceneModel.RequestDegreeSet(DegreeSetType.Main, target.Id));
        Bind(subDegreeButton, () => sceneModel.RequestDegreeSet(DegreeSetType.Sub, target.Id));
        Bind(removeDegreeButton, () => sceneModel.RequestDegreeRemove(place));

        void Bind(Button button, Func<Task> change) => this.OnTap(button, async () =>
        {
            // A failed request throws here, so the popup stays open.
            await change();
            Close();
        });
    }

    private void ShowConditions(DegreeModel target)
    {
        var isGrowing = target.Master.UnlockType == DegreeUnlockType.Growth;
        (normalCondition.root.Active, growthCondition.root.Active) = (!isGrowing, isGrowing);
        if (!isGrowing)
        {
            normalCondition.description.Text = target.Master.Description;
            // Leaves before the list is set up, as a title that doesn't grow has only its
            // description.
            return;
        }
        var conditions = target.UnlockConditionList;
        growthCondition.list.Init(growthCondition.scrollRect, growthCondition.listItem);
        growthCondition.list.Load(conditions.Length, (row, i) => row.Init(conditions[i]));
    }

    /// <summary>Offers a place where the title is not yet.</summary>
    public static void UpdateButton(DegreeModel target, DegreeModel? current, Button button)
    {
        // A title worn as the main one hides the main button but still offers the second place. An
        // empty place has no ID to match and is offered, while a title not yet earned is offered
        // neither.
        button.Object.Active = target.IsUnlock && current?.Id != target.Id;
        button.Interactable = target.IsUnlock;
    }
}
