using Quill.AssetBundle;
using BRIO.Movie;

namespace BRIO.Menu.MoviePlayer;

/// <summary>Plays a movie over the whole screen, and goes back to where the player came from.</summary>
public sealed class MoviePlayer : Screen<MoviePlayer.To>
{
    /// <param name="Movie">From the catalogue.</param>
    /// <param name="Next">Where it leads; without it, back to the screen before.</param>
    public sealed record To(string Movie, SceneType Next = SceneType.None) : Destination(SceneType.MoviePlayer);

    public const string Opening = "opening";

    [Authored] private CriMovieForUIParam movieParam = new();
    [Authored] private Button movieSkipButton;

    private CriMovieControllerForUI movie = null!;
    private SceneType next;
    private bool isEnd;

    protected override async Task Prepare(To to)
    {
        next = to.Next;
        movie = new CriMovieControllerForUI(movieParam);
        movie.Initialize(to.Movie);
        await this.Until(() => movie.IsReady);
    }

    protected override void OnStart() => PlayMovie(() => ScreenStep.Leave(this, next == SceneType.None ? null : SceneInfo.Of(next).At(), static () => { }));

    /// <summary>Calls back once the movie has ended or the player has seen enough.</summary>
    public void PlayMovie(Action onCompleted)
    {
        isEnd = false;
        movie.PlayAtOptionVolume(1);
        this.OnTap(movieSkipButton, () => AskToStop());
        UIManager.Instance.SetBackButtonEvent(AskToStop);
        // A movie that can't be had ends before the change to this scene does.
        this.Once(() => (isEnd || movie.IsPlayEnd) && SequenceManager.Instance.IsScene(SceneType.MoviePlayer), () =>
        {
            isEnd = true;
            movie.Release();
            onCompleted();
        });
    }

    /// <summary>The movie waits for the answer. It goes on unless that is a yes.</summary>
    private bool AskToStop()
    {
        if (isEnd)
            return true;
        movie.Pause(true);
        var question = PopupManager.Instance.OpenYesNo("停止確認", "視聴を終了しますか？", () => isEnd = true, null, false);
        if (question.Exists())
            question.AddReleasedEvent(_ => movie.Pause(isEnd));
        return true;
    }

    protected override void Destroyed()
    {
        // The player may be destroyed before a movie has been asked for.
        movie?.Release();
        base.Destroyed();
    }
}
