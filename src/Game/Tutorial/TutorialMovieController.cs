using BRIO.Movie;
using BRIO.Sound;

namespace BRIO;

/// <summary>The opening. It goes round until all that comes after it is on the device; then the player may see its end, or skip it.</summary>
public sealed class TutorialMovieController : Component
{
    private const float FadeTime = 0.3f, MusicFadeTime = 0.25f;

    [Authored] private Button movieSkipButton;
    [Authored] private CriMovieForUIParam param = new();
    private CriMovieControllerForUI? movie;
    private bool isEnd;

    public bool IsDownloadEnd { get; set; }

    public string MovieName => param.UsmFileNames[0];

    /// <param name="onDownload">Called once, when it plays or is known not to.</param>
    /// <param name="onCompleted">Called when it has ended.</param>
    public void Play(Action onDownload, Action onCompleted) => ScreenStep.Follow(() => Play(onDownload), onCompleted, error =>
    {
        if (error is not OperationCanceledException)
            onCompleted();
    });

    private async Task Play(Action onDownload)
    {
        (isEnd, IsDownloadEnd, Object.Active) = (false, false, true);
        var film = movie = new CriMovieControllerForUI(param);
        film.Initialize();
        using (UIManager.Instance.Block(this))
            await ScreenStep.AwaitAnimation(this, done => this.Once(() => film.IsReady, done));
        onDownload();
        BGMManager.Stop(MusicFadeTime);
        TransitionManager.Instance.FadeOut(TransitionType.Normal, FadeTime);
        this.Watch(() => IsDownloadEnd, isHere =>
        {
            film.SetLoop(!isHere);
            movieSkipButton.Object.Active = isHere;
        });
        film.PlayAtOptionVolume(1);
        using var skip = movieSkipButton.OnClickAsObservableWithTime(0.5f).Subscribe(_ => AskToSkip(film));
        // A movie that can't be played ends at once.
        await this.Until(() => isEnd || IsDownloadEnd && !film.IsPlayingMovie);
        End();
    }

    private static BGMManager BGMManager => CriSoundManager.BgmManager;

    private void AskToSkip(CriMovieControllerForUI film)
    {
        film.Pause(true);
        var question = PopupManager.Instance.OpenYesNo("スキップ確認", "OPムービーをスキップしますか？", () => isEnd = true, null, isClosePushOutSide: false);
        if (question.Exists())
            question.AddReleasedEvent(_ => film.Pause(isEnd));
    }

    /// <summary>Ends the movie. Its last picture stays until the screen is covered.</summary>
    public void End()
    {
        isEnd = true;
        movie?.Stop(leaveRender: true);
        TransitionManager.Instance.FadeIn(TransitionType.Normal, FadeTime, () =>
        {
            Release();
            TransitionManager.Instance.FadeOut(TransitionType.Normal, FadeTime);
        });
    }

    private void Release()
    {
        movie?.Release();
        movie = null;
        if (this.Exists())
            Object.Active = false;
    }

    protected override void Destroyed() => movie?.Release();
}
