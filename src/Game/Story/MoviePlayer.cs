using Quill.AssetBundle;
using BRIO.Movie;

namespace BRIO.Menu.MoviePlayer;

/// <summary>Plays a movie over the whole screen, and goes back to where the player came from.</summary>
public sealed class MoviePlayer : SceneBase
{
    private static readonly RunLocal<(string Movie, SceneType Return)> Order = new(static () => ("", SceneType.None));

    [Authored] private CriMovieForUIParam movieParam = new();
    [Authored] private Button movieSkipButton;

    private CriMovieControllerForUI movie = null!;
    private bool isEnd;

    /// <summary>To be said before the scene is opened.</summary>
    /// <param name="movieName">From the catalogue.</param>
    /// <param name="returnScene">Where it goes on; without one, back to the screen before.</param>
    public static void SetData(string movieName, SceneType returnScene) => Order.Value = (movieName, returnScene);

    public static void ClearData() => SetData("", SceneType.None);

    protected override void OnInitialize(Action completedEvent, SequenceErrorDelegate errorEvent)
    {
        movie = new CriMovieControllerForUI(movieParam);
        movie.Initialize(Order.Value.Movie);
        this.Once(() => movie.IsReady, completedEvent);
    }

    protected override void OnStart() => PlayMovie(() =>
        ScreenStep.Leave(this, Order.Value.Return is not SceneType.None and var scene ? SceneInfo.Of(scene).At() : null, static () => { }));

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
        // It may go before its movie has been asked for.
        movie?.Release();
        base.Destroyed();
    }
}
