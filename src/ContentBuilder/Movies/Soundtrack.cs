/*
 * Mixes what is heard in a film apart from its voices and encodes it. Record calls Mix, which
 * plays the sounds of a film in one piece, brings them to their loudness, and only then lays the
 * song over them and limits the peak. A film made of parts goes through the same method part by
 * part. Finished songs stay in a cache that the mixes share.
 */
using System.Collections.Concurrent;
using ContentBuilder.Sound;
using Engine;

namespace ContentBuilder.Movies;

/// <summary>The sound of a film without its voices: a song below, and above it the sounds of what happens.</summary>
/// <remarks>
/// The movie names its <c>song</c>, the second of it with which it begins (<c>songFrom</c>), and how loud it is over time (<c>songLevel</c>).
/// </remarks>
internal sealed class Soundtrack(string root, Dictionary<string, Instrument> band)
{
    /// <summary>Voices are to be understood over it.</summary>
    private const float SongLevel = -27, SoundLevel = -22;

    private const float Reverb = 0.2f;

    /// <summary>
    /// Two threads may each build a Lazy for a name, but one is stored and only its value is asked
    /// for, so a song is performed once.
    /// </summary>
    private readonly ConcurrentDictionary<string, Lazy<Stereo>> songs = new();

    public EncodedCue Record(Screenplay play)
    {
        var whole = Mix(play);
        return EncodedCue.Encode("", [whole.Left, whole.Right], whole.Frames);
    }

    private Stereo Mix(Screenplay play)
    {
        var whole = new Stereo(Stereo.At(play.Length));
        var at = 0f;
        foreach (var part in play.Parts)
        {
            whole.Add(Mix(part), 1, at: Stereo.At(at));
            at += part.Length;
        }
        // The joined play also lists the sounds of its parts. Returning here keeps them from being
        // heard twice, and each part keeps the levels and the song of its own mix.
        if (play.Parts.Length > 0)
            return whole;
        var (movie, room) = (play.Movie, new Stereo(whole.Frames));
        foreach (var (start, sound) in play.Sounds)
            Play(whole, room, start, sound);
        Sound.Room.Add(whole, room, 0.8f);
        // The song is not in yet, so it has no say in this factor. Without sounds the buffer is
        // silent and has no loudness to scale by.
        if (play.Sounds.Count > 0)
            whole.Scale(Studio.Decibels(SoundLevel) / Loudness.Of(whole));
        if (movie["song"] is { } name)
            AddSong(whole, movie, songs.GetOrAdd(name, file => new Lazy<Stereo>(() => Perform(movie, file))).Value);
        var peak = Math.Max(whole.Left.Max(MathF.Abs), whole.Right.Max(MathF.Abs));
        // This only lowers: a peak of 1.6 gives the factor 0.5, one of 0.4 leaves 1. Silence
        // divides by zero, which is infinity in floats, and so leaves 1 too.
        whole.Scale(Math.Min(1, 0.8f / peak));
        return whole;
    }

    private static void AddSong(Stereo whole, Markup movie, Stereo song)
    {
        var from = movie["songFrom"] is null ? 0 : Stereo.At(Storyboard.Number(movie, "songFrom"));
        var level = Keyed.Read(movie["songLevel"] ?? "1", 1)
            ?? throw new MarkupException([new Mistake(movie.File, movie.Line, "songLevel should be a number, or times and numbers")]);
        const int Step = 256;
        for (var start = 0; start < whole.Frames; start += Step)
        {
            // The level counts in seconds of this movie, not of the song, and holds for 256
            // frames.
            var gain = level.At(start / (float)Stereo.Rate)[0];
            for (var i = start; i < Math.Min(whole.Frames, start + Step); i++)
            {
                // The remainder starts a short song again, from its first frame and not from
                // songFrom.
                whole.Left[i] += gain * song.Left[(from + i) % song.Frames];
                whole.Right[i] += gain * song.Right[(from + i) % song.Frames];
            }
        }
    }

    private Stereo Perform(Markup movie, string name)
    {
        var file = Path.Combine(root, "Sound/Music", name);
        if (!File.Exists(file))
            throw new MarkupException([new Mistake(movie.File, movie.Line, $"there is no song '{name}'")]);
        var song = Song.Read(RecipeLine.Read(file, File.ReadAllText(file)), band);
        // The mix is as long as the song's bars, so that the repetition in AddSong falls on a bar.
        var mix = Studio.Mix(song, Stereo.At(song.Bars * song.Bar));
        mix.Scale(Studio.Decibels(SongLevel) / Loudness.Of(mix));
        return mix;
    }

    /// <summary>Each note as in an effect: the instrument, its second, its pitch, its length and its force.</summary>
    private void Play(Stereo whole, Stereo room, float start, Markup sound)
    {
        foreach (var note in sound.Text.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            var line = new RecipeLine(sound.File, sound.Line, "sound", note);
            if (line.Words is not [var name, var second, var pitches, var length, var force])
                throw line.Wrong($"'{note}' should be an instrument, its second, its pitch, its length and its force");
            var instrument = band.GetValueOrDefault(name) ?? throw line.Wrong($"no instrument '{name}'");
            // A plus sign joins notes that sound together, and > leads from one pitch to another:
            // "C4+E4>G4" is a still C4 and an E4 that ends on G4. Without > both ends are the same
            // word.
            foreach (var way in pitches.Split('+').Select(static pitch => pitch.Split('>')))
            {
                if (!Pitch.TryParse(way[0], out var pitch) || !Pitch.TryParse(way[^1], out var end))
                    throw line.Wrong($"\"{pitches}\" should be a note");
                var at = Stereo.At(start + line.Float(second));
                if (at >= whole.Frames)
                    throw line.Wrong("it comes after the end");
                var played = instrument.Play(new Note(0, line.Float(length), pitch, end, line.Float(force)));
                whole.Add(played, 1, at: at);
                room.Add(played, Reverb, at: at);
            }
        }
    }
}
