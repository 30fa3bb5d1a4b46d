/*
 * Fills a scroll list with the titles of one kind, which the derived page names through
 * DegreeType. Init fetches the titles and loads one icon for each; the icon draws its plate and
 * badge, and a tap on it opens the detail popup. When the worn titles change, UpdateSettingIcon
 * renews the marks alone and relies on the array that Init stored.
 */
using BRIO.Menu.Profile;

namespace BRIO.Menu.Degree;

/// <summary>The titles of one kind.</summary>
public abstract class DegreeListPagePresenterBase : Component
{
    private const int IconsOfABatch = 15;

    private readonly ScrollAssistant<DegreeListIcon> list = new();
    [Authored] private ScrollView scrollRect;
    [Authored] private DegreeListIcon listIcon;
    [Authored] private DegreeDetailPopup detailPopup;
    /// <summary>
    /// Position i belongs to the icon loaded with index i. UpdateSettingIcon finds titles by that
    /// index, so the array and the list must be replaced together, as Init does.
    /// </summary>
    private DegreeModel[] degreeList = [];

    protected abstract DegreeType DegreeType { get; }

    /// <param name="model">Has all titles.</param>
    /// <param name="isUnlock">Whether only those are listed that the player has earned.</param>
    public void Init(ProfileSceneModel model, bool isUnlock)
    {
        degreeList = model.GetDegreeList(DegreeType, isUnlock);
        list.Init(scrollRect, listIcon);
        list.Load(degreeList.Length, IconsOfABatch, (icon, i) =>
        {
            var degree = degreeList[i];
            icon.Init(degree, model.CheckType(degree) != DegreeSetType.None);
            // Holds the title itself and not its index, so a later change of degreeList cannot
            // make this tap open another title. The subscription ends with the icon.
            icon.OnDetailAsObservable.Subscribe(_ => PopupManager.Instance.Open(detailPopup).Init(degree, model)).AddTo(icon);
        });
    }

    public void UpdateSettingIcon(ProfileSceneModel model) =>
        list.ForLoop((icon, i) => icon.SetSettingIcon(model.CheckType(degreeList[i]) != DegreeSetType.None));
}

public sealed class DegreeNormalListPresenter : DegreeListPagePresenterBase
{
    protected override DegreeType DegreeType => DegreeType.Normal;
}

public sealed class DegreeEventListPresenter : DegreeListPagePresenterBase
{
    protected override DegreeType DegreeType => DegreeType.Event;
}

public sealed class DegreeListIcon : Component
{
    [Authored] private DegreeIcon icon;
    [Authored] private Button detailButton;

    /// <summary>Marks a title that the player wears.</summary>
    [Authored] private SceneObject setObj;
    [Authored] private SceneObject badge;

    public Observable<Unit> OnDetailAsObservable => detailButton.OnClickAsObservableWithTime(0.5f);

    public void Init(DegreeModel model, bool isSet)
    {
        icon.Init(model, isNeedFade: true, DegreeEmptyType.Hide);
        badge.Active = model.IsNew;
        SetSettingIcon(isSet);
    }

    public void SetSettingIcon(bool isSet) => setObj.Active = isSet;
}
