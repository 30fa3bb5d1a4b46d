/*
 * Shows the heroines unit by unit and leads into the room of the one who is tapped. The presenter
 * keeps the swipe, the tabs and its page number in step: a swipe passes its page on to the tab,
 * and a tab tap moves the swipe. The swipe has each page filled through SetData, which hands the
 * heroines to the icons and sends their taps back to OnSelect. Pages and icons can be filled
 * again, so both drop their old subscriptions first.
 */
namespace BRIO.Menu.Portal;

/// <summary>Whom to visit: a page for each unit, turned by a finger or by its tab.</summary>
public sealed class PortalTopPresenter : PortalPresenterBase
{
    [Authored] private PortalTopPage contents;
    [Authored] private PageSwipeController swipe;
    [Authored] private TabManager tab;
    private int page;

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        var visited = PortalSceneModel.VisitedHeroineId;
        // FindIndex gives -1 when no unit holds the visited heroine, and Max turns that into the
        // first page.
        page = Math.Max(0, Array.FindIndex(Model.UnitList, unit => Array.Exists(unit.HeroineList, heroine => heroine.Id == visited)));
        swipe.Init(contents, page, Model.UnitList.Length, (view, index, _) => view.SetData(Model, Model.UnitList[index], OnSelect), index =>
        {
            swipe.DoMove(index);
            // Keeps the tab on a page that exists: with 3 units, 3 becomes 2 and -1 becomes 0.
            page = Math.Clamp(index, 0, Model.UnitList.Length - 1);
            tab.ChangePage(page);
        }, isInstantiateMain: false);
        tab.OnStart<Component>(page, (index, _, change) =>
        {
            // A page that is still coming in comes first.
            if (swipe.IsChanging)
                return;
            // Held until the move calls Dispose, so that no other touch cuts in while the page
            // turns.
            var touches = UIManager.Instance.Block(this);
            swipe.DoMove(index, touches.Dispose);
            page = index;
            change();
        });
        completedEvent();
    }

    /// <summary>Goes into a heroine's room, who greets her guest.</summary>
    public void OnSelect(PortalHeroineModel heroine)
    {
        // Stored before the room opens, since neither call below is told who was chosen. It also
        // sets VisitedHeroineId, by which OnAwake finds the page next time.
        Model.SelectHeroine(heroine);
        Heroine.ChangeHeroine();
        SequenceManager.Instance.ChangePresenter<PortalMainPresenter>();
    }
}

/// <summary>The heroines of a unit.</summary>
public sealed class PortalTopPage : Component
{
    private readonly CompositeDisposable taps = [];
    [Authored] private PortalTopHeroineIcon[] icons = [];

    public void SetData(PortalSceneModel sceneModel, PortalUnitModel unit, Action<PortalHeroineModel> onSelect)
    {
        // Without this, a tap on a refilled page would also select the heroine shown there before.
        // Clear leaves the collection usable, which Dispose would not.
        taps.Clear();
        for (var i = 0; i < icons.Length; i++)
        {
            var icon = icons[i];
            icon.Object.Active = i < unit.HeroineList.Length;
            if (!icon.Object.Active)
                continue;
            var heroine = unit.HeroineList[i];
            icon.Init(sceneModel, heroine);
            taps.Add(icon.SelectAsObservable.Subscribe(_ => onSelect(heroine)));
        }
    }

    protected override void Destroyed() => taps.Dispose();
}

/// <summary>The door to a heroine's room, in her colour.</summary>
public sealed class PortalTopHeroineIcon : Component
{
    private readonly CompositeDisposable shown = [];
    [Authored] private Button selectButton;
    [Authored] private Image heroineImage;
    [Authored] private Label heroineName;
    [Authored] private Label bondsLevel;
    [Authored] private Graphic[] heroineImageColorGraphicList = [];
    [Authored] private BadgeIcon badge;

    public Observable<Unit> SelectAsObservable => selectButton.OnClickAsObservableWithTime(0.5f);

    public void Init(PortalSceneModel sceneModel, PortalHeroineModel model)
    {
        shown.Clear();
        heroineName.Text = model.Master.FullName;
        foreach (var graphic in heroineImageColorGraphicList)
            graphic.Color = model.Master.ImageColor;
        shown.Add(this.Watch(() => model.BondsLevel, level => bondsLevel.Text = $"{level}"));
        // A new background marks every heroine's icon, and the mark goes once the list of
        // backgrounds has been fetched, unless she has a badge of her own.
        shown.Add(this.Watch(() => sceneModel.HasNewBackground || model.HasBadge, badge.SetBadge));
        heroineImage.Show(model.UpperBodyResourceCommand);
    }

    protected override void Destroyed() => shown.Dispose();
}
