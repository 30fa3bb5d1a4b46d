/*
 * Runs the focus screen, which leads to the edit screen and back to the top, opens the deck popup,
 * and switches between Live2D heroines and cards. The mode is kept in the save data: SetMode
 * writes it there and tells the heroine controller, while a watch on the same value redraws the
 * tabs. The view offers the taps as observables and shows only what belongs to the present mode.
 */
namespace BRIO.Menu.Home;

/// <summary>The heroines alone, large, without the menu.</summary>
public sealed class HomeFocusPresenter : HomePresenterBase
{
    [Authored] private HomeFocusView view;
    [Authored] private HomeDeckPopup deckPopupPrefab;

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        var settings = GameManager.Instance.SaveData;
        Bind(view.OnEditAsObservable, static () => SequenceManager.Instance.ChangePresenter<HomeEditPresenter>());
        Bind(view.OnDeckEditAsObservable, () =>
        {
            // Without a home deck the tap does nothing. No onChange is needed, because
            // HomeCardController watches the deck and updates its pages itself.
            if (UserModelManager.Instance.HomeDeck is { } deck)
                PopupManager.Instance.Open(deckPopupPrefab).Init(deck, null);
        });
        Bind(view.OnBackAsObservable, static () => SequenceManager.Instance.ChangePresenter<HomeTopPresenter>());
        Bind(view.OnLive2dModeAsObservable, () => SetMode(true));
        Bind(view.OnCardModeAsObservable, () => SetMode(false));
        this.Watch(() => settings.IsHomeHeoinreLive2d, view.SetMode);
        completedEvent();

        void Bind(Observable<Unit> taps, Action action) => taps.Subscribe(_ => action()).AddTo(this);

        void SetMode(bool isLive2d)
        {
            // A tap on the mode that is already on would otherwise cut off the present line and
            // start another.
            if (isLive2d == settings.IsHomeHeoinreLive2d)
                return;
            // HomeHeroineController.Come reads this setting, so the choice holds when the heroines
            // are next set up.
            settings.SetHomeHeroineSetting(isLive2d);
            if (isLive2d)
                heroine.SetLive2dMode(null);
            else
                heroine.SetCardMode(null);
        }
    }

    protected override void OnInitialize(Action completedEvent, Action<Exception> errorEvent)
    {
        // The heroines stay from one screen to the next, so the mode that the former screen left
        // has to be replaced here.
        heroine.SetMode(HomeHeroineMode.Focus);
        completedEvent();
    }
}

public sealed class HomeFocusView : Component
{
    private const float TapTime = 0.5f;

    [Authored] private Button editButton;
    [Authored] private Button deckEditButton;
    [Authored] private Button backButton;
    [Authored] private OnOffTabButton live2dButton;
    [Authored] private OnOffTabButton cardButton;

    public Observable<Unit> OnEditAsObservable => editButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> OnDeckEditAsObservable => deckEditButton.OnClickAsObservableWithTime(TapTime);

    /// <summary>A finger that turns the heroines' heads may end its way there.</summary>
    public Observable<Unit> OnBackAsObservable => backButton.OnNoDragClickAsObservable(30, 30, true, 1);
    public Observable<Unit> OnLive2dModeAsObservable => live2dButton.ClickAsObservableWithTime;
    public Observable<Unit> OnCardModeAsObservable => cardButton.ClickAsObservableWithTime;

    public void SetMode(bool isLive2d)
    {
        live2dButton.SetOn(isLive2d);
        cardButton.SetOn(!isLive2d);
        // Each mode has its own editor, the group for Live2D and the deck for cards, so one of
        // these two buttons shows at a time.
        editButton.Object.Active = isLive2d;
        deckEditButton.Object.Active = !isLive2d;
    }
}
