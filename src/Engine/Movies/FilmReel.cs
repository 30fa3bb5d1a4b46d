namespace Engine;

/// <summary>One movie in a player's row, read beside the frame loop.</summary>
internal sealed class FilmReel : IDisposable
{
    private readonly IDisposable reading;
    private int[] passed = [];

    public FilmReel(string file, Action? unreadable)
    {
        Name = Path.GetFileNameWithoutExtension(file);
        reading = Run.Errands.Send($"read movie {Name}", () => Film.Read(file), film =>
        {
            (Film, passed) = (film, new int[film.Points.Count]);
            IsRead = true;
        }, error =>
        {
            IsRead = true;
            Run.Log.Error($"Movie {file}: {error.Message}");
            unreadable?.Invoke();
        });
    }

    public string Name { get; }

    /// <summary>Null while it is being read, and for good if that fails.</summary>
    public Film? Film { get; private set; }
    public bool IsRead { get; private set; }

    /// <summary>The cue points from one time up to another one, in seconds; each is counted as it is handed out.</summary>
    public IEnumerable<CuePoint> Pass(double from, double to)
    {
        for (var i = 0; i < passed.Length; i++)
            if (Film!.Points[i] is var point && point.Time >= from * CuePoint.UnitsOfSecond && point.Time < to * CuePoint.UnitsOfSecond)
                yield return point with { Count = ++passed[i] };
    }

    public void Dispose()
    {
        reading.Dispose();
        Film?.Dispose();
    }
}
