namespace BRIO.Movie;

/// <summary>A movie player that a screen makes in code. It plays its movies without a gap between them.</summary>
public sealed class CriMovieControllerForUI : ICriMovieController
{
    private readonly CriMovieForUIParam param;
    private FilmPlayer? movieController;
    private int attempt;

    /// <param name="param">The movies to show, and how. The object is kept, and takes over what is set on the player.</param>
    public CriMovieControllerForUI(CriMovieForUIParam param)
    {
        this.param = param;
        if (param.DrawTarget.Exists())
            Show(param.DrawTarget!.Texture);
        if (param.AutoPlay)
            AutoPlay();
    }

    public IReadOnlyList<string> MovieDataNames => param.UsmFileNames;
    public bool IsInitialized { get; private set; }
    public bool IsReady => State is FilmState.Ready or FilmState.Error;

    /// <summary>None of the movies can be shown.</summary>
    public bool IsUnplayable => State == FilmState.Error;
    public bool IsPlayingMovie => State == FilmState.Playing;
    public bool IsPlayEnd => State == FilmState.Ended;

    /// <summary>The number of the movie that plays, from 0; -1 while none does.</summary>
    public int PlayingIndex => IsPlayingMovie ? movieController!.Index : -1;

    /// <summary>True from the moment in which all movies were found until it is released.</summary>
    public bool HasPlayer => movieController.Exists();
    private FilmState State => movieController.Exists() ? movieController!.State : FilmState.Stopped;

    public void Initialize(string movieDataName) => Initialize([movieDataName]);

    public void Initialize(IEnumerable<string> movieDataNames)
    {
        param.UsmFileNames = [.. movieDataNames];
        Initialize();
    }

    public void Initialize()
    {
        Drop();
        var mine = attempt;
        var names = param.UsmFileNames;
        var paths = new string?[names.Count];
        var left = names.Count;
        if (left == 0)
            IsInitialized = true;
        for (var i = 0; i < paths.Length; i++)
        {
            var place = i;
            new CriMovieRequestCommand(names[place], path =>
            {
                paths[place] = path;
                // Released or asked for other movies meanwhile, it is not interested any more.
                if (--left == 0 && mine == attempt && CriMovieManager.IsValid)
                    SetUp(names, paths);
            }).Request();
        }
    }

    private void SetUp(IEnumerable<string> names, IEnumerable<string?> paths)
    {
        var player = movieController = CriMovieManager.Instance.CreateCriManaMovieControllerForUI();
        Show(player.Picture);
        player.CuePoints.Subscribe(param.Pass);
        player.Ends.Subscribe(_ => param.End());
        foreach (var (name, path) in names.Zip(paths))
            if (path is not null)
                player.Append(path, () => CriMovieManager.Instance.Forget(name));
        player.Prepare();
        IsInitialized = true;
    }

    /// <summary>Without a movie the place for it is not a white sheet, but empty.</summary>
    private void Show(Texture? picture)
    {
        if (param.DrawTarget.Exists())
            (param.DrawTarget!.Texture, param.DrawTarget.Enabled) = (picture, picture is not null);
    }

    /// <summary>Plays as soon as it is ready, as loud as the player has set.</summary>
    public void AutoPlay()
    {
        Initialize();
        var mine = attempt;
        CriMovieManager.Instance.Once(() => IsReady || mine != attempt, () =>
        {
            if (mine == attempt)
                this.PlayAtOptionVolume(1);
        });
    }

    public void Preparation(uint seekFrameNumber)
    {
        if (movieController.Exists())
            movieController!.Prepare((int)seekFrameNumber);
    }

    public void Play()
    {
        if (!movieController.Exists())
            return;
        Run.Screen.KeepAwake = true;
        (movieController!.Loop, movieController.Volume) = (param.Loop, param.Volume);
        movieController.Play();
    }

    public void Play(float volume)
    {
        SetVolume(volume);
        Play();
    }

    public void SetVolume(float volume)
    {
        param.Volume = volume;
        if (IsPlayingMovie)
            movieController!.Volume = volume;
    }

    public void SetLoop(bool loop)
    {
        param.Loop = loop;
        if (IsPlayingMovie)
            movieController!.Loop = loop;
    }

    public void Stop(bool leaveRender)
    {
        if (!IsPlayingMovie)
            return;
        if (leaveRender)
            movieController!.Paused = true;
        else
            movieController!.Stop();
    }

    public void Pause(bool pause)
    {
        if (movieController.Exists())
            movieController!.Paused = pause;
    }

    public void Release()
    {
        Run.Screen.KeepAwake = false;
        Drop();
    }

    private void Drop()
    {
        attempt++;
        IsInitialized = false;
        if (!movieController.Exists())
            return;
        if (param.DrawTarget.Exists() && param.DrawTarget!.Texture == movieController!.Picture)
            Show(null);
        if (CriMovieManager.IsValid)
            CriMovieManager.Instance.ReleaseCriManaMovieControllerForUI(movieController!);
        movieController = null;
    }
}
