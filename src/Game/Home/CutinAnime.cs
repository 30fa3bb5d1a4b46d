/*
 * Plays one announcement as a chain of states: Movie, Anime, Wait, End. Init loads two banners and
 * the movies and reports once all are settled; Play then enters the first state and calls back
 * when isEnd is set. Next changes the state when a movie or animation ends, the player taps, or
 * isSkip is raised. What a state listens to is kept in compositeDisposable and dropped on each
 * change, so an old trigger can't move a later state on. Release gives back the movies and
 * banners.
 */
using BRIO.Movie;

namespace BRIO.Menu.Cutin;

/// <summary>One announcement: its movies, then its pictures, until the player goes on.</summary>
public sealed class CutinAnime : Component
{
    public enum State { Movie, Anime, Wait, End }

    [Authored] private Animator anime;
    [Authored] private CriMovieForUIParam movieParam = new();
    [Authored] private Image backgroundBanner;
    [Authored] private Image logoBanner;
    [Authored] private Button nextButton;
    [Authored] private SceneObject movieObject;

    private readonly CompositeDisposable compositeDisposable = [];
    private CutinModel? model;
    /// <summary>
    /// Null when the announcement has no movies; Next then treats Movie like Anime.
    /// </summary>
    private CriMovieControllerForUI? movies;
    private bool isEnd;

    /// <summary>The player has seen enough of what is shown now.</summary>
    public bool isSkip { get; set; }

    /// <summary>Calls back when everything has come, or is known to be missing.</summary>
    public void Init(CutinModel cutin, Action onCompleted)
    {
        model = cutin;
        nextButton.Object.Active = false;
        // The announcement is hidden until its turn comes, and loads all the same.
        var loading = new Pending(Live2DManager.Instance);
        LoadBanner(cutin.BackgroundBanner, backgroundBanner, loading.Add());
        LoadBanner(cutin.LogoBanner, logoBanner, loading.Add());
        LoadMovie(cutin.MoviePathList, loading.Add());
        loading.Then(onCompleted);
    }

    public static void LoadBanner(BannerModel? banner, Image image, Action onCompleted)
    {
        // No banner hides the whole object. A banner whose picture turns out null leaves the
        // object active and only disables the image.
        image.Object.Active = banner is not null;
        if (banner is null)
        {
            onCompleted();
            return;
        }
        banner.LoadBanner(picture =>
        {
            if (image.Exists())
                (image.Sprite, image.Enabled) = (picture, picture is not null);
            // Called even if the image is gone by now or no picture was found, because the
            // caller's Pending waits for it.
            onCompleted();
        });
    }

    public void LoadMovie(string[] moviePathList, Action onCompleted)
    {
        movieObject.Active = moviePathList.Length > 0;
        if (moviePathList.Length == 0)
        {
            onCompleted();
            return;
        }
        var player = movies = new CriMovieControllerForUI(movieParam);
        player.Initialize(moviePathList);
        // Waits on the manager, as this object is inactive while it loads.
        Live2DManager.Instance.Once(() => player.IsReady, onCompleted);
    }

    public void Play(Action onCompleted)
    {
        Next(State.Movie);
        // This wait is kept out of compositeDisposable, or the first change of state would drop it
        // and the end would never be told.
        this.Once(() => isEnd, onCompleted);
    }

    public void Next(State state)
    {
        // Clear and not Dispose: a disposed collection would at once dispose of whatever the new
        // state adds.
        compositeDisposable.Clear();
        // One skip ends one state. Without the reset, a skip during the movies would also end the
        // pictures that follow.
        isSkip = false;
        switch (state)
        {
            case State.Movie when movies is not null:
                Sound.CriSoundManager.BgmManager.Pause(true);
                movies.PlayAtOptionVolume(1);
                // Reports each change of the index, which gives every movie in the list its sound.
                this.Watch(() => movies.PlayingIndex, AnnounceMovie).AddTo(compositeDisposable);
                Wait(() => movies.IsPlayEnd || isSkip, State.Anime);
                break;
            // Movie arrives here only when there are no movies. From either state the music
            // resumes and the movie object makes way for the pictures.
            case State.Movie or State.Anime:
                Sound.CriSoundManager.BgmManager.Pause(false);
                movies?.Release();
                movieObject.Active = false;
                // The end of the animation leads to Wait, where the button appears. A skip before
                // that goes straight to End.
                anime.PlayAsObservable("Main").Subscribe(static _ => { }, _ => Next(State.Wait)).AddTo(compositeDisposable);
                Wait(() => isSkip, State.End);
                break;
            case State.Wait:
                nextButton.Object.Active = true;
                nextButton.OnClickAsObservableWithTime(0.5f).Subscribe(_ => Next(State.End)).AddTo(compositeDisposable);
                Wait(() => isSkip, State.End);
                break;
            case State.End:
                // Nothing is listened to any more; the wait in Play sees the flag and calls back.
                isEnd = true;
                break;
        }

        void Wait(Func<bool> condition, State next) => this.Once(condition, () => Next(next)).AddTo(compositeDisposable);
    }

    /// <summary>Each movie begins with a sound.</summary>
    private static void AnnounceMovie(int index)
    {
        // An index below zero makes no sound, nor does a scene without the sound manager.
        if (index >= 0 && CutinSceneSoundManager.Instance is var sound && sound.Exists())
            sound.PlayGachaSe();
    }

    // For the template: its controls, and moments of its animation
    public void DoSkip() => isSkip = true;
    public void OnPlayCommonSe(CommonSeType type) => Sound.CriSoundManager.CommonSeManager?.Play(type);

    public void Release()
    {
        compositeDisposable.Dispose();
        movies?.Release();
        model?.LogoBanner?.Release();
        model?.BackgroundBanner?.Release();
    }
}
