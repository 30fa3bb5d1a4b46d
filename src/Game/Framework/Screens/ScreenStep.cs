namespace BRIO;

/// <summary>
/// Waits for what screens do in their own ways. A step is over when it says so, when it fails or throws, when its screen is
/// gone, and also when nobody has been at work on it for long: the player never waits for ever.
/// </summary>
internal static class ScreenStep
{
    /// <param name="screen">Ends with it; without one, with the next restart or main scene.</param>
    /// <param name="step">Calls back once, done or failed.</param>
    public static Task Await(Component? screen, Action<Action, SequenceErrorDelegate> step)
    {
        var outcome = new TaskCompletionSource();
        try
        {
            step(() => outcome.TrySetResult(), error => _ = error is null ? outcome.TrySetCanceled() : outcome.TrySetException(error));
        }
        catch (Exception e)
        {
            Run.Log.Exception(e);
            outcome.TrySetException(new SequenceException(SequenceExceptionType.InitializeFailed, e));
        }
        var hasScreen = screen.Exists();
        var silence = new Silence();
        var round = SceneSwitcher.Instance.Round;
        if (!outcome.Task.IsCompleted)
            UIManager.Instance.Once(IsOver, static () => { });
        return outcome.Task;

        bool IsOver()
        {
            silence.Listen();
            if (hasScreen ? !screen.Exists() : round != SceneSwitcher.Instance.Round)
                outcome.TrySetCanceled();
            else if (silence.IsTooLong)
                outcome.TrySetException(new SequenceException(SequenceExceptionType.InitializeFailed,
                    new TimeoutException($"Nothing has happened for {Silence.Limit} s, and it never said that it is ready")));
            return outcome.Task.IsCompleted;
        }
    }

    /// <summary>For a step that can't fail.</summary>
    public static Task Await(Component screen, Action<Action> step) => Await(screen, (done, _) => step(done));

    /// <summary>Lets a step that awaits what it needs end with one of two callbacks. A mistake in it is no text for players.</summary>
    public static async void Follow(Func<Task> step, Action completedEvent, Action<Exception> errorEvent)
    {
        try
        {
            await step();
        }
        catch (Exception e)
        {
            if (e is not (OperationCanceledException or SequenceException or Api.NetworkException or Load.LoadException))
            {
                Run.Log.Exception(e);
                e = new SequenceException(SequenceExceptionType.InitializeFailed, e);
            }
            errorEvent(e);
            return;
        }
        completedEvent();
    }

    /// <summary>
    /// Lets the player see something that has happened already: where it can't be shown, everything goes on all the same. If its
    /// screen goes meanwhile, nothing follows.
    /// </summary>
    public static async void Show(Func<Task> play, Action? goOn = null)
    {
        try
        {
            await play();
        }
        catch (OperationCanceledException)
        {
            return;
        }
        catch (Exception e)
        {
            Run.Log.Exception(e);
        }
        goOn?.Invoke();
    }

    /// <summary>Leads away from a scene that is over. Who can't get back to where they came from goes home.</summary>
    /// <param name="scene">Is gone when it has worked.</param>
    /// <param name="back">Where the player came from; without it, the screen before.</param>
    /// <param name="uncover">Lets the player see where they are.</param>
    public static async void Leave(Component scene, Destination? back, Action uncover)
    {
        try
        {
            foreach (var place in (Destination?[])[back, new(SceneType.Home)])
            {
                if (place is null)
                    SequenceManager.Instance.Back();
                else
                    SequenceManager.Instance.ChangeScene(place, _ => uncover());
                await Change();
                // The player is told that it can't be had, and perhaps led elsewhere.
                uncover();
                await scene.Until(static () => !PopupManager.Instance.IsOpenPopup);
                await Change();
            }
            GameManager.Instance.Restart();
        }
        catch (OperationCanceledException)
        {
            // The player has got there.
        }

        async Task Change()
        {
            await scene.Frames(2);
            await scene.Until(static () => !LoadingManager.Instance.IsLoading);
        }
    }

    /// <summary>For what the player sees already: where it fails, it counts as over.</summary>
    public static async Task AwaitAnimation(Component? screen, Action<Action> play)
    {
        try
        {
            await Await(screen, (done, _) => play(done));
        }
        catch (SequenceException e)
        {
            Run.Log.Error($"{screen}: {e.InnerException?.Message}");
        }
    }
}
