/*
 * Lets the player choose another heroine for one place of a group and sends the choice only on
 * confirmation. The popup holds the choice, while the unit groups make the icons and report taps
 * back through a callback. A tap builds a new preview from the model, then UpdateDisp refreshes
 * the button and the marks in all groups.
 */
namespace BRIO.Menu.Home;

/// <summary>Chooses who stands at one place of the home screen.</summary>
public sealed class HomeHeroineDeckEditPopup : BasePopup
{
    [Authored] private HomeHeroineUnitGroup[] groupList = [];
    [Authored] private Button okButton;

    private int[] previewHeroineIdList = [];
    private int selectHeroienId;

    /// <param name="model">The heroines who stand together.</param>
    /// <param name="index">The place.</param>
    /// <param name="onCompleted">Called when another heroine stands there.</param>
    public void Init(HomeHeroineDeckModel model, int index, Action onCompleted)
    {
        (previewHeroineIdList, selectHeroienId) = (model.HeroineIdList, model.HeroineList[index].Id);
        // A tap starts again from the model's own group, so previews do not pile up. With [10, 1,
        // 7] and index 0, tapping 7 gives [7, 1, 10]; tapping 1 next gives [1, 10, 7].
        foreach (var group in groupList)
            group.Init(model, selectHeroienId, heroineId =>
            {
                (previewHeroineIdList, selectHeroienId) = (model.GetEditPreview(index, heroineId), heroineId);
                UpdateDisp(model);
            });
        this.OnTap(okButton, async () =>
        {
            // The answer is in the model before the popup closes, so onCompleted finds the new
            // group there. If the request throws, the popup stays open.
            await model.RequestUpdate(previewHeroineIdList);
            Close(closeEvent: _ => onCompleted());
        });
        UpdateDisp(model);
    }

    public void UpdateDisp(HomeHeroineDeckModel model)
    {
        // Off while the preview equals the group, as on opening or after going back to the first
        // heroine.
        okButton.Interactable = !model.IsMatch(previewHeroineIdList);
        foreach (var group in groupList)
            group.UpdateDisp(selectHeroienId);
    }
}

/// <summary>The heroines of one unit.</summary>
public sealed class HomeHeroineUnitGroup : Component
{
    [Authored] private int unitId;
    [Authored] private SceneObject iconRoot;
    [Authored] private HomeHeroineDeckEditIcon iconPrefab;

    private readonly List<(int HeroineId, HomeHeroineDeckEditIcon Icon)> icons = [];

    public void Init(HomeHeroineDeckModel model, int selectHeroineId, Action<int> onSelect)
    {
        // Only a template: the copies are switched on one by one.
        iconPrefab.Object.Active = false;
        var unit = MasterModelManager.Instance.HeroineMasterList.Where(heroine => heroine.UnitId == unitId && !heroine.IsNpc);
        foreach (var heroine in unit.OrderBy(static heroine => heroine.Id))
        {
            var icon = iconPrefab.Copy(iconRoot);
            icon.Object.Active = true;
            icon.Init(model, heroine.Id, heroine.Id == selectHeroineId);
            icon.ClickAsObserable.Subscribe(_ => onSelect(heroine.Id)).AddTo(this);
            icons.Add((heroine.Id, icon));
        }
    }

    public void UpdateDisp(int selectHeroineId)
    {
        foreach (var (heroineId, icon) in icons)
            icon.Select(heroineId == selectHeroineId);
    }
}

public sealed class HomeHeroineDeckEditIcon : Component
{
    [Authored] private Image image;
    [Authored] private SceneObject selectObject;

    /// <summary>Marks a heroine who stands somewhere already, and would change places.</summary>
    [Authored] private SceneObject changeObject;
    [Authored] private SpriteList iconSpriteList;
    [Authored] private Button button;

    public Observable<Unit> ClickAsObserable => button.Clicks.AsUnitObservable();

    public void Init(HomeHeroineDeckModel model, int heroineId, bool isFirstSelect)
    {
        image.Sprite = iconSpriteList.Get(heroineId);
        // Settled once, from the group before any change. The heroine at the edited place gets no
        // mark, since picking her moves nobody.
        changeObject.Active = !isFirstSelect && model.GetHeroineIndex(heroineId) >= 0;
        // The popup marks the chosen icon afterwards, at the end of its own Init.
        Select(false);
    }

    public void Select(bool isSelect) => selectObject.Active = isSelect;
}
