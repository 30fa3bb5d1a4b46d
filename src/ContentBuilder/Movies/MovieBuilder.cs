using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using ContentBuilder.Sound;
using Engine;

namespace ContentBuilder.Movies;

/// <summary>Makes the movies from the sources below <c>content/Movies</c>, each with the sound that it names.</summary>
internal sealed class MovieBuilder(string root, string output)
{
    /// <summary>What the game's catalogue of movies calls one.</summary>
    private const string Extension = ".usm";

    private const string Instruments = "Sound/Instruments.txt";

    private readonly string sources = Path.Combine(root, "Movies");
    private readonly string target = Path.Combine(output, "movie");
    private readonly Cache cache = new(Path.Combine(output, "../cache/movie"));
    private readonly Cast cast = new(Path.Combine(root, "Heroines"));
    private readonly List<Mistake> mistakes = [];

    /// <summary>What is wrong with the sources; the movies without mistakes are written.</summary>
    public List<Mistake> Build()
    {
        var files = Source.All(sources);
        // A movie may show any heroine, and whatever the others define.
        var all = string.Concat(files.Concat(Source.All(Path.Combine(root, "Heroines"))).Select(static source => source.Stamp))
            + File.ReadAllText(Path.Combine(root, Instruments));
        var stamp = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(all)))[..24];
        var movies = files.FindAll(static source => source.Kind == ".movie").ConvertAll(Read).OfType<(Source Source, Markup Markup)>().ToList();
        var shared = movies.Where(static movie => movie.Markup.Tag == "symbols").SelectMany(static movie => movie.Markup.Children).ToList();
        movies.RemoveAll(static movie => movie.Markup.Tag == "symbols");
        Directory.CreateDirectory(target);
        foreach (var old in Directory.GetFiles(target))
            if (!movies.Exists(movie => movie.Source.Path == Path.GetFileNameWithoutExtension(old)))
                File.Delete(old);
        Parallel.ForEach(movies, movie =>
        {
            try
            {
                var built = cache.Get($"{movie.Source.Path}.{stamp}", "movie", () => Build(movie.Markup, shared));
                var file = Path.Combine(target, movie.Source.Path + Extension);
                if (!File.Exists(file) || !File.ReadAllBytes(file).AsSpan().SequenceEqual(built))
                    Files.Write(file, built);
            }
            catch (MarkupException e)
            {
                lock (mistakes)
                    mistakes.AddRange(e.Mistakes);
            }
        });
        cache.Sweep();
        return mistakes;
    }

    private (Source, Markup)? Read(Source source)
    {
        try
        {
            return (source, Markup.Read(File.ReadAllText(source.File), $"content/Movies/{source.Path}.movie"));
        }
        catch (MarkupException e)
        {
            mistakes.AddRange(e.Mistakes);
            return null;
        }
    }

    private byte[] Build(Markup movie, IEnumerable<Markup> shared)
    {
        var picture = Encoding.UTF8.GetBytes(new Storyboard(movie, shared, cast).Draw().ToJsonString());
        var sound = movie["sound"] is { } name ? Record(movie, name) : null;
        var lines = new StringBuilder($"{Film.Signature}\npicture {picture.Length}\n");
        if (sound is not null)
            lines.Append($"sound {sound.Frames} {sound.Data.Length}\n");
        foreach (var (seconds, cue) in movie.Children.Where(static child => child.Tag == "cue").Select(static cue => (Storyboard.Number(cue, "at"), cue)).OrderBy(static cue => cue.Item1))
            lines.Append(CultureInfo.InvariantCulture, $"point {seconds} {cue["type"] ?? "0"} {cue["name"]} {cue["parameter"]}\n");
        return [.. Encoding.UTF8.GetBytes(lines.Append('\n').ToString()), .. picture, .. sound?.Data ?? []];
    }

    /// <summary>A song, or an effect that lasts as long as the movie.</summary>
    private EncodedCue Record(Markup movie, string name)
    {
        var file = Path.Combine(sources, name);
        if (!File.Exists(file))
            throw new MarkupException([new Mistake(movie.File, movie.Line, $"no sound '{name}'")]);
        var band = Band.Read(RecipeLine.Read(Instruments, File.ReadAllText(Path.Combine(root, Instruments))));
        var lines = RecipeLine.Read($"content/Movies/{name}", File.ReadAllText(file));
        return name.EndsWith(".song", StringComparison.Ordinal) ? Studio.Record(Song.Read(lines, band))[0] : Sound.Effect.Read(lines, band)[0].Record();
    }
}
