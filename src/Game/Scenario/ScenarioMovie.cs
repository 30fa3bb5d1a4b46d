using BRIO.Movie;

namespace BRIO.Menu.Scenario;

public enum MovieState { Prepara, MoviePlay, End }

/// <summary>Plays movies in the midst of a story, one at a time: prepare it, play it, take it away.</summary>
public sealed class ScenarioMovie : Component
{
    [Authored] private CriMovieControllerForUIComponent movieController;
    [Authored] private Group canvasGroup;

    private string movieName = "";
    private IDisposable? waiting;
    private Action? preparationEvent;
    private Action? endEvent;

    public MovieState CurrentState { get; private set; }

    /// <summary>Calls back when the first picture can be seen. A movie that can't be had is ready too, and ends at once.</summary>
    public void Init(string movieName, Action? completedEvent)
    {
        canvasGroup.Alpha = 0;
        (this.movieName, preparationEvent) = (movieName, completedEvent);
        SetState(MovieState.Prepara);
    }

    public void Play(Action? completedEvent)
    {
        endEvent = completedEvent;
        SetState(MovieState.MoviePlay);
    }

    /// <summary>Stops the movie, whose present picture stays.</summary>
    public void Stop()
    {
        if (movieController.IsPlayingMovie)
            movieController.Stop(leaveRender: true);
    }

    public void Pause(bool pause)
    {
        if (movieController.IsPlayingMovie)
            movieController.Pause(pause);
    }

    public void End()
    {
        waiting?.Dispose();
        canvasGroup.Alpha = 0;
    }

    public void SetState(MovieState state)
    {
        waiting?.Dispose();
        CurrentState = state;
        switch (state)
        {
            case MovieState.Prepara:
                movieController.Initialize(movieName);
                waiting = this.Once(() => movieController.IsReady, () =>
                {
                    canvasGroup.Alpha = 1;
                    preparationEvent?.Invoke();
                });
                break;
            case MovieState.MoviePlay:
                canvasGroup.Alpha = 1;
                movieController.PlayAtOptionVolume(1);
                waiting = this.Once(() => movieController.IsPlayEnd, () => endEvent?.Invoke());
                break;
            case MovieState.End:
                End();
                break;
        }
    }
}

/// <summary>Plays the movie of its name. Its number is the cover that lies over the screen before and after it (<see cref="ViewEffectLoopType"/>).</summary>
public sealed class CommandMovie : ScenarioCommandBase
{
    public override void Exec(Action? completedEvent)
    {
        var (movie, effect, cover, time) = (Manager.Movie, Manager.Effect, (ViewEffectLoopType)CommandModel.Id, CommandModel.Time);
        movie.Init(CommandModel.Name, () => effect.PlayEffect(cover, false, time, () => Manager.Rest(0, () => movie.Play(Close))));

        void Close() => effect.PlayEffect(cover, true, time, () =>
        {
            movie.End();
            completedEvent?.Invoke();
        });
    }

    public override void Skip() => Manager.Movie.Stop();
}
