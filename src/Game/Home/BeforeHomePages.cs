using Quill.AssetBundle;

namespace BRIO.Menu.Home;

/// <summary>Shows pages in their order, each until the player goes on.</summary>
public sealed class BeforeHomePages : Component
{
    /// <summary>Seconds after which the player sees what there is. The rest may still come.</summary>
    private const float Patience = 8;

    [Authored] private SceneObject nextObject;
    [Authored] private Button nextButton;
    [Authored] private SceneObject pageRoot;

    private readonly List<BeforeHomePage?> pages = [];
    private readonly SerialDisposable endDisposable = new();
    private Pending? loading;

    private Pending Loading => loading ??= new Pending(this);

    /// <summary>Something else to wait for; what it answers is called at its end.</summary>
    public Action Await() => Loading.Add();

    /// <summary>The next page. One without a template is left out.</summary>
    /// <param name="template">Where it is found.</param>
    /// <param name="init">Gets the page, and what to call when that has all it shows.</param>
    public void Add<T>(string template, Action<T, Action> init) where T : BeforeHomePage
    {
        var (place, loaded) = (pages.Count, Await());
        pages.Add(null);
        var command = new PrefabRequestCommand<T>(template);
        command.RequestAsObservable().Subscribe(found =>
        {
            Disposable.Create(() => command.Release(false)).AddTo(this);
            var page = found.Copy(pageRoot);
            pages[place] = page;
            init(page, loaded);
            page.Object.Active = false;
        }, end =>
        {
            if (end.IsFailure)
                loaded();
        }).AddTo(this);
    }

    public void WhenReady(Action onCompleted)
    {
        nextObject.Active = nextButton.Object.Active = false;
        Live2DManager.Instance.LoadSituationAsset(Await());
        var isReady = false;
        Loading.Then(() => isReady = true);
        var latest = Run.Clock.RealTime + Patience;
        this.Once(() => isReady || Run.Clock.RealTime > latest, onCompleted);
    }

    /// <summary>Shows them, and then goes home. Without any page the change to this scene has to end first.</summary>
    public void Play(SceneType scene, Action release) => Play(0, () => this.Once(() => SequenceManager.Instance.IsScene(scene), () =>
    {
        release();
        SequenceManager.Instance.ChangeScene(SceneType.Home, SceneLoadMode.Additive, LoadType.Auto, null);
    }));

    private void Play(int index, Action onCompleted)
    {
        if (index >= pages.Count)
        {
            onCompleted();
            return;
        }
        var page = pages[index];
        if (!page.Exists())
        {
            Play(index + 1, onCompleted);
            return;
        }
        page.Object.Active = true;
        page.StartProgress();
        endDisposable.Disposable = Disposable.Combine(
            this.Watch(() => page.IsEnd, isEnd => nextObject.Active = nextButton.Object.Active = isEnd),
            Taps(page).Where(_ => page.IsEnd && !PopupManager.Instance.IsOpenPopup).Take(1).Subscribe(_ =>
            {
                page.End();
                // The last one stays until the cover has closed.
                page.Object.Active = index + 1 >= pages.Count;
                Play(index + 1, onCompleted);
            }));
    }

    /// <summary>Anywhere: an item only keeps long presses for itself.</summary>
    private Observable<Unit> Taps(BeforeHomePage page) =>
        Observable.Merge([nextButton.OnClickAsObservableWithTime(0.5f), .. page.Object.GetAllBelow<ItemIcon>().Select(static icon => icon.ClickAsObservable)]);

    protected override void Destroyed() => endDisposable.Dispose();
}
