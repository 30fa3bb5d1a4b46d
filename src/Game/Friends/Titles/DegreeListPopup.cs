/*
 * Shows the titles in tabs, with a filter for the earned ones, the worn titles and a count.
 * Selecting a tab and tapping the filter both run Init of a page with isUnlockFilter, while a
 * watch on SettingDegreeList redraws the worn plates and the marks of the open page.
 */
using BRIO.Menu.Degree;

namespace BRIO.Menu.Profile;

/// <summary>All titles, and the two that the player wears.</summary>
public sealed class DegreeListPopup : BasePopup
{
    [Authored] private TabManager tab;
    [Authored] private DegreeIcon[] degreeIconList = [];

    /// <summary>Has a child named ON, its lit state.</summary>
    [Authored] private Button filterButton;
    [Authored] private Label quantityText;
    private bool isUnlockFilter;

    /// <param name="model">Has all titles by now.</param>
    public void Init(ProfileSceneModel model)
    {
        var lit = filterButton.Object.Child("ON")!;
        tab.OnStart<DegreeListPagePresenterBase>(0, (_, page, change) =>
        {
            // Reads the filter at the moment of selection, so a page that was not open when the
            // filter changed still gets the new value.
            page!.Init(model, isUnlockFilter);
            change();
        }, isCallFirstSelect: true);
        this.OnTap(filterButton, () =>
        {
            isUnlockFilter = !isUnlockFilter;
            Page.Init(model, isUnlockFilter);
        });
        this.Watch(() => model.SettingDegreeList, _ =>
        {
            SetDegrees(model);
            Page.UpdateSettingIcon(model);
        });
        this.Watch(() => isUnlockFilter, isOn => lit.Active = isOn);
        quantityText.Text = $"{model.PosessionDegreeList.Count(static degree => degree.IsUnlock)}/<size=26>{model.PosessionDegreeList.Length}</size>";
    }

    private DegreeListPagePresenterBase Page => tab.GetComponentInCurrentPage<DegreeListPagePresenterBase>()!;

    public void SetDegrees(ProfileSceneModel model)
    {
        // Zip stops at the shorter side: a plate beyond the end of the worn titles is not touched,
        // while a null title shows its empty state.
        foreach (var (icon, degree) in degreeIconList.Zip(model.SettingDegreeList))
            icon.Init(degree, isNeedFade: true, DegreeEmptyType.Empty);
    }
}
