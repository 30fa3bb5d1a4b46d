/*
 * Runs the edit screen, where the player picks a group of heroines, its distance and the
 * background. OnAwake connects the buttons of the view, OnInitialize puts the heroines into Edit
 * mode and takes the back button, and OnRelease gives it up. A group or distance is first
 * requested through its model, and only then are buttons and heroines redrawn from that model.
 * HomeEditView holds the widgets and marks them from the deck data it is given.
 */
using BRIO.Menu.Portal;

namespace BRIO.Menu.Home;

/// <summary>Chooses who stands on the home screen, how far away, and where.</summary>
public sealed class HomeEditPresenter : HomePresenterBase
{
    [Authored] private HomeEditView view;
    [Authored] private HomeBackgroundSelectPopup backgroundSelectPopupPrefab;

    private static UserModelManager User => UserModelManager.Instance;

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        view.OnBackAsObservable.Subscribe(_ => OnBack()).AddTo(this);
        view.OnBackgroundSelectAsObservable.Subscribe(_ => SelectBackground()).AddTo(this);
        for (var i = 0; i < view.CountButtonList.Length; i++)
        {
            // The handler needs its own copy, since i has moved on by the time of a tap.
            var place = i;
            // With 3 groups and 4 buttons the fourth is hidden. SelectDeck looks the place up
            // again at each tap, because the list is read afresh there.
            view.CountButtonList[i].Object.Active = i < User.HomeHeroineDeckList.Length;
            view.CountButtonList[i].ClickAsObservableWithTime.Subscribe(_ => SelectDeck(place)).AddTo(this);
        }
        foreach (var button in view.DistanceButtonList)
            button.Button.ClickAsObservableWithTime.Subscribe(_ => SelectDistance(button.Distance)).AddTo(this);
        UpdateButtons();
        // The badge follows the flag through this watch alone; nothing else in this class sets it.
        this.Watch(static () => HomeModel.Instance.HasNewBackground, view.NewBackgroundBadge.SetBadge);
        completedEvent();
    }

    protected override void OnInitialize(Action completedEvent, Action<Exception> errorEvent)
    {
        heroine.SetMode(HomeHeroineMode.Edit);
        UIManager.Instance.SetBackButtonEvent(OnBack);
        completedEvent();
    }

    /// <summary>
    /// OnBack would otherwise stay registered after this presenter has been left.
    /// </summary>
    protected override void OnRelease() => UIManager.Instance.SetBackButtonEvent(null);

    /// <summary>
    /// Serves the button on the screen, which ignores the result, and the back button event.
    /// </summary>
    public bool OnBack()
    {
        SequenceManager.Instance.ChangePresenter<HomeFocusPresenter>();
        return true;
    }

    private void UpdateButtons()
    {
        view.SetCount(User.HomeHeroineDeckList);
        if (User.CurrentHomeHeroineDeck is { } deck)
            view.SetScale(deck);
    }

    private void SelectDeck(int place)
    {
        // A place without a group, or the group already in use, sends no request.
        if (User.HomeHeroineDeckList.ElementAtOrDefault(place) is not { } deck || deck == User.CurrentHomeHeroineDeck)
            return;
        this.Perform(async () =>
        {
            // Has to finish first: UpdateButtons and UpdateMode both read the current group anew.
            await deck.RequestMain();
            UpdateButtons();
            heroine.UpdateMode(null);
        });
    }

    private void SelectDistance(HomeHeroineDistance distance)
    {
        if (User.CurrentHomeHeroineDeck is not { } deck || deck.Distance == distance)
            return;
        this.Perform(async () =>
        {
            await deck.RequestDistanceUpdate(distance);
            UpdateButtons();
            // Awaited as well, so the action lasts until the heroines have finished moving and not
            // only until the request returns.
            await ScreenStep.AwaitAnimation(this, heroine.PlayDistanceChangeAnime);
        });
    }

    private void SelectBackground() => this.Perform(async () =>
    {
        var portal = new PortalSceneModel();
        // The popup reads the list from this model as soon as it opens, so the request has to come
        // before it.
        await portal.RequestBackgroundList(PortalSceneModel.BackgroundType.Home);
        HomeModel.Instance.ClearNewBackground();
        var chosen = HomeModel.Instance.Background;
        // The chosen background comes first, then the portal's default, and 0 when there is
        // neither. The popup marks the cell with this id as picked.
        var managerId = chosen.IsValid ? chosen.ManagerId : portal.DefaultBackground?.ManagerId ?? 0;
        PopupManager.Instance.Open(backgroundSelectPopupPrefab).Init(portal, managerId, ReloadBackground);
    });
}

public sealed class HomeEditView : Component
{
    private const float TapTime = 0.5f;

    public sealed class DistanceButton
    {
        public HomeHeroineDistance Distance = HomeHeroineDistance.Near;
        public OnOffTabButton Button = null!;
    }

    [Authored] private Button backButton;
    [Authored] private Button backgroundSelectButton;

    /// <summary>A button for each group of heroines.</summary>
    [Authored] private OnOffTabButton[] countButtonList = [];
    [Authored] private DistanceButton[] distanceButtonList = [];
    [Authored] private BadgeIcon newBackgroundBadge;

    public Observable<Unit> OnBackAsObservable => backButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> OnBackgroundSelectAsObservable => backgroundSelectButton.OnClickAsObservableWithTime(TapTime);
    public OnOffTabButton[] CountButtonList => countButtonList;
    public DistanceButton[] DistanceButtonList => distanceButtonList;
    public BadgeIcon NewBackgroundBadge => newBackgroundBadge;

    public void SetScale(HomeHeroineDeckModel deck)
    {
        foreach (var entry in distanceButtonList)
        {
            entry.Button.SetOn(entry.Distance == deck.Distance);
            entry.Button.Enable = deck.IsEnableDistance(entry.Distance);
        }
    }

    public void SetCount(HomeHeroineDeckModel[] list)
    {
        // The shorter list sets the bound: with 5 groups and 4 buttons the fifth group has nothing
        // to mark.
        for (var i = 0; i < Math.Min(list.Length, countButtonList.Length); i++)
            countButtonList[i].SetOn(list[i].IsMain);
    }
}
