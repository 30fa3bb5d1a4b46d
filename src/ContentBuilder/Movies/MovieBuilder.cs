using System.Globalization;
using System.Text;
using Engine;

namespace ContentBuilder.Movies;

/// <summary>Makes the movies from the sources below <c>content/Movies</c>.</summary>
internal sealed class MovieBuilder(string sources, string output, string cacheFolder)
{
    private const string Extension = ".usm";

    private readonly Cache cache = new(cacheFolder);
    private readonly List<Mistake> mistakes = [];

    /// <summary>What is wrong with the sources; the movies without mistakes are written.</summary>
    public List<Mistake> Build()
    {
        var movies = Source.All(sources).FindAll(static source => source.Kind == ".movie");
        Directory.CreateDirectory(output);
        foreach (var old in Directory.GetFiles(output))
            if (!movies.Exists(source => source.Path == Path.GetFileNameWithoutExtension(old)))
                File.Delete(old);
        Parallel.ForEach(movies, source =>
        {
            try
            {
                var built = cache.Get(source.Stamp, "movie", () => Build(source));
                var file = Path.Combine(output, source.Path + Extension);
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

    private static byte[] Build(Source source)
    {
        var movie = Markup.Read(File.ReadAllText(source.File), $"content/Movies/{source.Path}.movie");
        var picture = Encoding.UTF8.GetBytes(new Storyboard(movie).Draw().ToJsonString());
        var lines = new StringBuilder($"{Film.Signature}\npicture {picture.Length}\n");
        foreach (var (seconds, cue) in movie.Children.Where(static child => child.Tag == "cue").Select(static cue => (Storyboard.Number(cue, "at"), cue)).OrderBy(static cue => cue.Item1))
            lines.Append(CultureInfo.InvariantCulture, $"point {seconds} {cue["type"] ?? "0"} {cue["name"]} {cue["parameter"]}\n");
        return [.. Encoding.UTF8.GetBytes(lines.Append('\n').ToString()), .. picture];
    }
}
