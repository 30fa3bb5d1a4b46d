namespace BRIO;

/// <summary>The life of a scene: it comes, changes its screens and goes.</summary>
partial class SceneBase
{
    /// <summary>Makes everything ready while the scene is still hidden.</summary>
    public void Initialize(int presenterIndex, Action completedEvent, SequenceErrorDelegate errorEvent)
    {
        Object.Active = false;
        foreach (var presenter in param.Presenters)
            presenter.Object.Active = false;
        currentPresenterIndex = presenterIndex;
        OnInitialize(() =>
        {
            currentPresenterIndex = presenterIndex;
            if (!CurrentPresenter.Exists())
                LoadBackground();
            else
                OnInitializePresenter(presenterIndex, LoadBackground, errorEvent);
        }, errorEvent);

        void LoadBackground() => BackgroundManager.Instance.LoadType(param.BackgroundType, Stand, error =>
        {
            Run.Log.Exception(error);
            Stand(null);
        });

        // Where its own background can't be had, it stands before the last one.
        void Stand(ResourceCommand<BG.Background>? background)
        {
            backgroundCommand = background;
            PlayBgm(completedEvent);
        }
    }

    public void Open(Action completedEvent)
    {
        Object.Active = true;
        ChangeBackground();
        PlayInAnim(() =>
        {
            completedEvent();
            OnShowManual(OnStart);
        });
    }

    /// <summary>Stands there at once, behind the cover.</summary>
    public void Show()
    {
        Object.Active = true;
        ChangeBackground();
        foreach (var mover in param.Movers)
            mover.Show();
        if (!CurrentPresenter.Exists())
            return;
        OnPlayPresenterAnime(currentPresenterIndex);
        CurrentPresenter.Show();
    }

    public void StartFromShow()
    {
        OnShowManual(OnStart);
        if (CurrentPresenter.Exists())
            CurrentPresenter.StartFromShow();
    }

    public void Close(Action completedEvent) => PlayOutAnim(() =>
    {
        Hide();
        completedEvent();
    });

    public void Hide()
    {
        ReleaseBackground();
        OnRelease();
        visit.Dispose();
        Object.Active = false;
    }

    /// <summary>Ends this when the player leaves, but not when the scene is destroyed without being left.</summary>
    public void EndWithVisit(IDisposable part) => visit.Add(part);

    /// <summary>Whether there is another screen of this number to change to.</summary>
    public bool CanChangePresenter(int index) => index != currentPresenterIndex && index >= 0 && index < param.Presenters.Length;

    /// <summary>Changes to another screen. To the present one, or to one that does not exist, nothing happens.</summary>
    /// <param name="index">The screen's place in the scene's list.</param>
    /// <param name="completedEvent">Gets how far the new screen lies in the scene's flow, and whether "back" leads to it.</param>
    /// <param name="errorEvent">The old screen stays.</param>
    /// <returns>Ends with either callback, and is cancelled if the scene goes meanwhile.</returns>
    public async Task ChangePresenter(int index, Action<int, bool> completedEvent, SequenceErrorDelegate errorEvent)
    {
        if (!CanChangePresenter(index))
            return;
        var (previous, previousIndex) = (CurrentPresenter, currentPresenterIndex);
        currentPresenterIndex = index;
        using var touches = UIManager.Instance.Block(this);
        try
        {
            await ScreenStep.Await(this, (done, failed) => OnInitializePresenter(index, done, failed));
        }
        catch (Exception e)
        {
            currentPresenterIndex = previousIndex;
            if (e is OperationCanceledException)
                throw;
            touches.Dispose();
            errorEvent(e as SequenceException ?? new SequenceException(SequenceExceptionType.InitializeFailed, e));
            return;
        }
        OnPlayPresenterAnime(index);
        // A screen that still goes would take itself away again if the player came back to it.
        var parts = new Pending(this);
        if (previous.Exists())
            previous.Close(parts.Add());
        await ScreenStep.AwaitAnimation(this, changed =>
        {
            CurrentPresenter!.Open(parts.Add());
            parts.Then(changed);
        });
        touches.Dispose();
        completedEvent(CurrentPresenter!.Param.Progress, CurrentPresenter.Param.IsDontBack);
    }

    /// <summary>The place of the first screen of exactly this class, 0 if there is none.</summary>
    public int GetPresenterIndex(Type type) => Math.Max(0, Array.FindIndex(param.Presenters, presenter => presenter.GetType() == type));
}
