using Quill.AssetBundle;

namespace BRIO.Menu.Home;

/// <summary>Shows pages in their order, each until the player goes on.</summary>
public sealed class BeforeHomePages : Component
{
    /// <summary>Seconds after which the first page comes as it is. What it shows may still come.</summary>
    private const float Patience = 8;

    [Authored] private SceneObject nextObject;
    [Authored] private Button nextButton;
    [Authored] private SceneObject pageRoot;

    private readonly List<Turn> turns = [];
    private readonly SerialDisposable endDisposable = new();
    private Pending? loading;
    private BeforeHomePage? shown;

    private Pending Loading => loading ??= new Pending(this);

    /// <summary>Something else to wait for; what it answers is called at its end.</summary>
    public Action Await() => Loading.Add();

    /// <summary>The next page. One without a template is left out.</summary>
    /// <param name="template">The template's path.</param>
    /// <param name="init">Gets the page, and what to call when that has all it shows.</param>
    public void Add<T>(string template, Action<T, Action> init) where T : BeforeHomePage
    {
        var (turn, loaded) = (new Turn(), Await());
        turns.Add(turn);
        var command = new PrefabRequestCommand<T>(template);
        command.RequestAsObservable().Subscribe(found =>
        {
            Disposable.Create(() => command.Release(false)).AddTo(this);
            var page = found.Copy(pageRoot);
            (turn.Page, turn.IsKnown) = (page, true);
            init(page, loaded);
            page.Object.Active = false;
        }, end =>
        {
            if (!end.IsFailure)
                return;
            turn.IsKnown = true;
            loaded();
        }).AddTo(this);
    }

    public void WhenReady(Action onCompleted)
    {
        LetPass(false);
        Live2DManager.Instance.LoadSituationAsset(Await());
        var isReady = false;
        Loading.Then(() => isReady = true);
        var latest = Run.Clock.RealTime + Patience;
        this.Once(() => isReady || Run.Clock.RealTime > latest && turns is [] or [{ IsKnown: true }, ..], onCompleted);
    }

    /// <summary>Shows them, and then goes home. Without any page the change to this scene has to end first.</summary>
    public void Play(SceneType scene, Action release) => Play(0, () => this.Once(() => SequenceManager.Instance.IsScene(scene), () =>
    {
        release();
        ScreenStep.Leave(this, new(SceneType.Home), static () => { });
    }));

    private void Play(int index, Action onCompleted)
    {
        if (index >= turns.Count)
        {
            onCompleted();
            return;
        }
        var turn = turns[index];
        if (!turn.IsKnown)
            this.Once(() => turn.IsKnown, () => Play(index, onCompleted));
        else if (turn.Page.Exists())
            Play(turn.Page, () => Play(index + 1, onCompleted));
        else
            Play(index + 1, onCompleted);
    }

    private void Play(BeforeHomePage page, Action onEnd)
    {
        // The one before stays until there is another; the last one, until the cover has closed.
        if (shown.Exists())
            shown.Object.Active = false;
        shown = page;
        page.Object.Active = true;
        page.StartProgress();
        endDisposable.Disposable = Disposable.Combine(
            this.Watch(() => page.IsEnd, LetPass),
            Taps(page).Where(_ => page.IsEnd && !PopupManager.Instance.IsOpenPopup).Take(1).Subscribe(_ =>
            {
                LetPass(false);
                page.End();
                onEnd();
            }));
    }

    private void LetPass(bool isOpen) => nextObject.Active = nextButton.Object.Active = isOpen;

    /// <summary>Anywhere: an item only keeps long presses for itself.</summary>
    private Observable<Unit> Taps(BeforeHomePage page) =>
        Observable.Merge([nextButton.OnClickAsObservableWithTime(0.5f), .. page.Object.GetAllBelow<ItemIcon>().Select(static icon => icon.ClickAsObservable)]);

    protected override void Destroyed() => endDisposable.Dispose();

    /// <summary>Of a page that has come, or is known not to.</summary>
    private sealed class Turn
    {
        public BeforeHomePage? Page;
        public bool IsKnown;
    }
}
