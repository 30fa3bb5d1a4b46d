using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Engine;

namespace ContentBuilder.Movies;

/// <summary>Makes the movies from the sources below <c>content/Movies</c>.</summary>
internal sealed class MovieBuilder(string sources, string heroines, string output, string cacheFolder)
{
    private const string Extension = ".usm";

    private readonly Cache cache = new(cacheFolder);
    private readonly Cast cast = new(heroines);
    private readonly List<Mistake> mistakes = [];

    /// <summary>What is wrong with the sources; the movies without mistakes are written.</summary>
    public List<Mistake> Build()
    {
        var files = Source.All(sources).FindAll(static source => source.Kind == ".movie");
        // A movie may show any heroine, and whatever the others define.
        var all = string.Concat(files.Concat(Source.All(heroines)).Select(static source => source.Stamp));
        var stamp = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(all)))[..24];
        var movies = files.ConvertAll(Read).OfType<(Source Source, Markup Markup)>().ToList();
        var shared = movies.Where(static movie => movie.Markup.Tag == "symbols").SelectMany(static movie => movie.Markup.Children).ToList();
        movies.RemoveAll(static movie => movie.Markup.Tag == "symbols");
        Directory.CreateDirectory(output);
        foreach (var old in Directory.GetFiles(output))
            if (!movies.Exists(movie => movie.Source.Path == Path.GetFileNameWithoutExtension(old)))
                File.Delete(old);
        Parallel.ForEach(movies, movie =>
        {
            try
            {
                var built = cache.Get($"{movie.Source.Path}.{stamp}", "movie", () => Build(movie.Markup, shared));
                var file = Path.Combine(output, movie.Source.Path + Extension);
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
        var lines = new StringBuilder($"{Film.Signature}\npicture {picture.Length}\n");
        foreach (var (seconds, cue) in movie.Children.Where(static child => child.Tag == "cue").Select(static cue => (Storyboard.Number(cue, "at"), cue)).OrderBy(static cue => cue.Item1))
            lines.Append(CultureInfo.InvariantCulture, $"point {seconds} {cue["type"] ?? "0"} {cue["name"]} {cue["parameter"]}\n");
        return [.. Encoding.UTF8.GetBytes(lines.Append('\n').ToString()), .. picture];
    }
}
