using R3;

namespace Engine;

public enum FilmState
{
    /// <summary>No movie was loaded yet, or the player was stopped.</summary>
    Stopped,
    Preparing,

    /// <summary>The first picture can be shown.</summary>
    Ready,
    Playing,
    Ended,

    /// <summary>None of the loaded movies can be shown. Played all the same, the player ends at once.</summary>
    Error,
}

/// <summary>
/// Plays a movie, or several in a row without a gap, on the texture image beside it; others can show
/// <see cref="Picture"/> too. It keeps real time whatever the game's own speed is, and goes on while it is hidden.
/// </summary>
public sealed class FilmPlayer : Component, IFrameRunnerWorkItem
{
    /// <summary>Pictures that may be left out at once to keep up.</summary>
    private const int MostDropped = 5;

    /// <summary>The next movie's sound waits for its turn from so many seconds before it, so that no gap is heard.</summary>
    private const double SoundAhead = 0.3;

    private readonly List<FilmReel> row = [];
    private readonly FilmPicture picture = new();
    private readonly Subject<CuePoint> points = new();
    private readonly Subject<string> ends = new();
    private string lastName = "";
    private bool isWanted;
    private bool isTicking;
    private int index;
    private int startFrame;
    private long begun;
    private FilmSound? sound;
    private FilmSound? nextSound;
    private double time;

    public FilmPlayer() => Own(Disposable.Create(this, static player => player.Release()));

    public FilmState State { get; private set; }

    /// <summary>The number of the present movie in its row, from 0.</summary>
    public int Index => index;

    /// <summary>Whether <see cref="Play"/> has an answer at once: a picture, or the end where there is nothing to show.</summary>
    public bool IsReady => State is FilmState.Ready or FilmState.Error;

    /// <summary>Holds the movie at its present picture.</summary>
    public bool Paused
    {
        get;
        set
        {
            field = value;
            sound?.Pause(value);
            nextSound?.Pause(value);
        }
    }

    /// <summary>Begins anew after the last movie. Switched off meanwhile, it lets the present pass run to its end.</summary>
    public bool Loop
    {
        get;
        set
        {
            field = value;
            if (!value && index == row.Count - 1)
                Silence(ref nextSound);
        }
    }

    /// <summary>The volume of the movie's own sound, from 0 to 1.</summary>
    public float Volume
    {
        get;
        set
        {
            field = value > 0 ? Math.Min(value, 1) : 0;
            sound?.Volume = field;
            nextSound?.Volume = field;
        }
    } = 1;

    /// <summary>Transparent while there is nothing to see.</summary>
    public Texture Picture => picture;

    /// <summary>Each cue point as it is passed, in order.</summary>
    public Observable<CuePoint> CuePoints => points;

    /// <summary>The end of a whole row, with the name of its last movie.</summary>
    public Observable<string> Ends => ends;

    protected override void Created()
    {
        if (Get<TextureImage>() is { } image)
            image.Texture = picture;
    }

    /// <summary>Takes a movie in the place of all before, and prepares it.</summary>
    public void Load(string file)
    {
        Stop();
        Forget();
        Append(file);
        Prepare();
    }

    /// <summary>Adds a movie that follows the ones before it without a gap.</summary>
    /// <param name="file">Its path.</param>
    /// <param name="unreadable">Called when it turns out to be damaged. The row goes on without it.</param>
    public void Append(string file, Action? unreadable = null)
    {
        row.Add(new FilmReel(file, unreadable));
        lastName = row[^1].Name;
    }

    /// <summary>Makes the first movie ready to play from one of its pictures. What shows now stays until then.</summary>
    public void Prepare(int frame = 0)
    {
        Stop(keepPicture: true);
        (State, startFrame, index, isWanted, Paused) = (FilmState.Preparing, frame, 0, false, false);
        Tick();
    }

    /// <summary>Starts at once if the movie is ready, and else as soon as it is. What has ended or was stopped begins anew.</summary>
    public void Play()
    {
        if (State is FilmState.Stopped or FilmState.Ended)
            Prepare();
        isWanted = true;
        if (IsReady)
            Begin();
    }

    public void Stop(bool keepPicture = false)
    {
        State = FilmState.Stopped;
        Silence(ref sound);
        Silence(ref nextSound);
        if (!keepPicture)
            picture.Clear();
    }

    private void Forget()
    {
        foreach (var reel in row)
            reel.Dispose();
        row.Clear();
    }

    private void Release()
    {
        Stop(keepPicture: true);
        picture.Dispose();
        Forget();
        points.OnCompleted();
        ends.OnCompleted();
    }

    // Time

    private void Tick()
    {
        if (isTicking)
            return;
        isTicking = true;
        // Screens wait for their movies while everything is still hidden.
        Run.Current.Animate.Register(this);
    }

    bool IFrameRunnerWorkItem.MoveNext(long frame)
    {
        if (State == FilmState.Preparing && Find())
        {
            State = index < row.Count ? FilmState.Ready : FilmState.Error;
            if (isWanted)
                Begin();
        }
        // The first picture is seen too.
        else if (State == FilmState.Playing && !Paused && frame > begun)
        {
            Advance(Run.Clock.RealDelta);
        }
        return isTicking = !IsGone && State is FilmState.Preparing or FilmState.Playing;
    }

    /// <summary>Whether it is known what comes next: a movie, or nothing more. Those that can't be shown leave the row.</summary>
    private bool Find()
    {
        row.RemoveAll(static reel => reel is { IsRead: true, Film: null });
        if (index == row.Count && Loop)
            index = 0;
        return index == row.Count || row[index].IsRead;
    }

    private void Begin()
    {
        (State, begun) = (FilmState.Playing, Run.Clock.Frame);
        Tick();
        if (index == row.Count)
        {
            End();
            return;
        }
        var film = row[index].Film!;
        time = Math.Clamp(startFrame, 0, film.Frames - 1) / film.Rate;
        sound = FilmSound.Play(film, time, Volume);
        Show(film);
    }

    private void Advance(double seconds)
    {
        while (Find() && index < row.Count)
        {
            var (reel, film) = (row[index], row[index].Film!);
            // The ear notices what the eye does not: pictures follow the sound.
            var due = Math.Min(sound?.Time ?? time + seconds, time + (MostDropped + 1) / film.Rate);
            var isOver = due >= film.Length;
            foreach (var point in reel.Pass(time, isOver ? double.PositiveInfinity : due))
            {
                points.OnNext(point);
                // The listener may have stopped this movie, or begun another one.
                if (State != FilmState.Playing || index >= row.Count || row[index] != reel)
                    return;
            }
            time = Math.Min(due, film.Length);
            Show(film);
            if (film.Length - time < SoundAhead && sound is not null && nextSound is null && Next is { } following)
                nextSound = FilmSound.Play(following, 0, Volume, sound);
            if (!isOver)
                return;
            (seconds, time) = (due - film.Length, 0);
            index++;
            // The sound so far rings out.
            (sound, nextSound) = (nextSound, null);
            if (sound is null && Find() && index < row.Count)
                sound = FilmSound.Play(row[index].Film!, 0, Volume);
        }
        if (index == row.Count)
            End();
    }

    /// <summary>The movie after this one, if it is known by now.</summary>
    private Film? Next => index + 1 < row.Count ? row[index + 1].Film : Loop ? row[0].Film : null;

    private static void Silence(ref FilmSound? sounding)
    {
        sounding?.Stop();
        sounding = null;
    }

    private void Show(Film film) => picture.Show(film, (int)(time * film.Rate + 0.001));

    private void End()
    {
        State = FilmState.Ended;
        ends.OnNext(lastName);
    }
}
