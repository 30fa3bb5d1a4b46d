namespace Engine;

/// <summary>The sound of one pass of a movie, which tells its pictures what time it is.</summary>
internal sealed class FilmSound
{
    private readonly Playback playback;
    private readonly double start;

    private FilmSound(Playback playback, double start) => (this.playback, this.start) = (playback, start);

    /// <param name="after">Begins exactly where that one's movie ends.</param>
    public static FilmSound? Play(Film film, double start, float volume, FilmSound? after = null)
    {
        if (film.Sound is not var (cue, waveform))
            return null;
        var playback = new Playback(cue, waveform, Run.Sound.Music) { Start = (int)Math.Round(start * 1000), Volume = volume, After = after?.playback };
        Run.Sound.Play(playback);
        return new FilmSound(playback, start);
    }

    /// <summary>Seconds from the start of the movie; null once nothing sounds any more.</summary>
    public double? Time => playback.State is SoundState.Preparing or SoundState.Playing ? start + playback.Played * (double)Mixer.Block / Mixer.Rate : null;

    public float Volume { set => playback.Volume = value; }

    public void Pause(bool pause) => playback.Paused = pause;

    public void Stop() => playback.Stopped = true;
}
