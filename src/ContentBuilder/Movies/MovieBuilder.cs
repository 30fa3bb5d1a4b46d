/*
 * Builds each movie into one file: a text header, then the picture as JSON, then the sound. Build
 * reads all sources, removes outputs that no longer have one, and makes the movies in parallel
 * through a cache whose key covers what goes into them. Draft makes a single movie without cache
 * or sound. Both must fill the movies field before the private Build runs, because PartsOf looks
 * up chapters there.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using ContentBuilder.Sound;
using Engine;

namespace ContentBuilder.Movies;

/// <summary>Makes the movies from the sources below <c>content/Movies</c>, each with the sound that it names.</summary>
internal sealed class MovieBuilder(string root, string output)
{
    /// <summary>The ending of movies in the game's catalogue.</summary>
    private const string Extension = ".usm";

    private const string Instruments = "Sound/Instruments.txt";

    private static readonly string Code = Source.CodeStamp("MovieCode");

    private readonly string sources = Path.Combine(root, "Movies");
    private readonly string target = Path.Combine(output, "movie");
    private readonly Cache cache = new(Path.Combine(output, "../cache/movie"));
    private readonly Cast cast = new(Path.Combine(root, "Heroines"));
    private readonly Gallery gallery = new(root);
    /// <summary>
    /// Shared by the parallel builds, which lock it to add to it.
    /// </summary>
    private readonly List<Mistake> mistakes = [];
    private readonly Soundtrack soundtrack = new(root, Band.Read(RecipeLine.Read(Instruments, File.ReadAllText(Path.Combine(root, Instruments)))));
    private List<Films.Movie> movies = [];

    /// <summary>Writes the movies without mistakes, and answers with the mistakes of the others.</summary>
    public List<Mistake> Build()
    {
        movies = Films.Read(root, mistakes);
        // The songs and effects of all movies go into every stamp, so a change to one of them
        // makes each movie anew. The same holds for the instruments.
        var sounds = StampsOf(Source.All(sources).Where(static source => source.Kind is ".song" or ".effects"));
        sounds += File.ReadAllText(Path.Combine(root, Instruments));
        var heroines = StampsOf(Source.All(Path.Combine(root, "Heroines")));
        Directory.CreateDirectory(target);
        // Outputs are matched to sources by path without ending: "a/b.usm" belongs to the source
        // "a/b". A movie whose markup could not be read is not in the list, so its old output goes
        // too, while one that fails later, in the loop below, keeps its old file.
        foreach (var old in Directory.GetFiles(target, "*", SearchOption.AllDirectories))
            if (!movies.Exists(movie => movie.Source.Path == Path.ChangeExtension(Path.GetRelativePath(target, old), null).Replace('\\', '/')))
                File.Delete(old);
        // A film fills hundreds of megabytes until it is done.
        Parallel.ForEach(movies, new ParallelOptions { MaxDegreeOfParallelism = 2 }, movie =>
        {
            try
            {
                // A film without heroines stays as it is when they change.
                var seen = movie.Shared.Any(static child => child.Tag == "role") ? "" : heroines;
                // Pictures count only for the movies that name their folder, so a changed picture
                // leaves the other movies in the cache.
                seen += string.Concat(FoldersOf(movie.Markup).Distinct().Select(gallery.Stamp));
                // Whatever influences the result has to be part of this text, or the cache would
                // answer with an outdated movie. The chapters count as well as the movie that
                // joins them. PartsOf throws here if a chapter is missing, before anything is
                // built.
                var stamp = Hash($"{Code}{sounds}{movie.SharedStamp}{string.Concat(PartsOf(movie).Append(movie).Select(StampOf))}{seen}");
                var built = cache.Get($"{movie.Source.Path.Replace('/', '.')}.{stamp}", "movie", () => Build(movie));
                var file = Path.Combine(target, movie.Source.Path + Extension);
                // An equal file is left untouched, so it does not look changed to whatever
                // compares files by time.
                if (!File.Exists(file) || !File.ReadAllBytes(file).AsSpan().SequenceEqual(built))
                    Files.Write(file, built);
            }
            catch (MarkupException e)
            {
                lock (mistakes)
                    mistakes.AddRange(e.Mistakes);
            }
        });
        // Must wait for the loop to end, when every movie has asked the cache for its entry.
        cache.Sweep();
        return mistakes;
    }

    /// <summary>One movie as its source stands now, without its sound: for a quick look.</summary>
    public static byte[] Draft(string root, string name)
    {
        // The output is empty because the result is returned as bytes and nothing is put into the
        // target folder.
        var builder = new MovieBuilder(root, "");
        builder.movies = Films.Read(root, builder.mistakes);
        // A movie that could not be parsed is missing from the list, too. The mistakes from
        // reading are therefore thrown along, since they tell the real reason.
        if (builder.movies.Find(movie => movie.Source.Path == name) is not { } movie)
            throw new MarkupException([.. builder.mistakes, new Mistake($"content/Movies/{name}.movie", 0, "there is no such movie")]);
        return builder.Build(movie, isSilent: true);
    }

    /// <summary>
    /// The first 24 hexadecimal digits, which are 96 bits of the hash, keep the names in the cache
    /// short.
    /// </summary>
    private static string Hash(string text) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..24];

    private static string StampsOf(IEnumerable<Source> files) => string.Concat(files.Select(static file => file.Stamp));

    private string StampOf(Films.Movie movie)
    {
        // These songs lie outside the folder of the movies, so the stamps of its sounds do not
        // cover them. Without a song the path is that of the folder itself, for which File.Exists
        // is false, and nothing is added.
        var song = Path.Combine(root, "Sound/Music", movie.Markup["song"] ?? "");
        return movie.Source.Stamp + (File.Exists(song) ? File.ReadAllText(song) : "");
    }

    /// <summary>Whose pictures a movie shows: what is defined for several movies is told the folder.</summary>
    private static IEnumerable<string> FoldersOf(Markup element) =>
        element.Children.SelectMany(FoldersOf).Concat(element["pictures"] is { } folder ? [folder] : []);

    /// <summary>The chapters that a movie shows in one piece.</summary>
    private Films.Movie[] PartsOf(Films.Movie movie) => Array.ConvertAll(movie.Markup["parts"]?.Split(' ') ?? [], name =>
        movies.Find(part => part.Source.Path == Films.FolderOf(movie.Source) + name)
            ?? throw new MarkupException([new Mistake(movie.Markup.File, movie.Markup.Line, $"there is no movie '{name}'")]));

    /// <summary>
    /// Joins the chapters if the movie names any, otherwise plays the movie itself, and packs
    /// picture, sound and points in time into one file. It runs on several threads at once, with
    /// the cast, gallery and soundtrack shared between them.
    /// </summary>
    private byte[] Build(Films.Movie movie, bool isSilent = false)
    {
        var parts = Array.ConvertAll(PartsOf(movie), static part => new Screenplay(part.Markup, part.Shared));
        var play = parts.Length > 0 ? Screenplay.Join(movie.Markup, parts) : new Screenplay(movie.Markup, movie.Shared);
        var picture = Encoding.UTF8.GetBytes(new Storyboard(play.Movie, movie.Shared, cast, gallery) { Lines = play.Lines }.Draw().ToJsonString());
        // A sound named by the movie takes precedence over its spoken lines and sounds, which are
        // recorded only without it. A movie with none of these gets no sound line in its header.
        var sound = isSilent ? null
            : movie.Markup["sound"] is { } name ? Record(movie.Markup, name)
            : play.Lines.Count + play.Sounds.Count > 0 ? soundtrack.Record(play) : null;
        // The lengths are counted in bytes, so a reader can cut picture and sound apart after the
        // empty line that ends the header. The order here has to match the order of the data in
        // the returned array.
        var lines = new StringBuilder($"{Film.Signature}\npicture {picture.Length}\n");
        if (sound is not null)
            lines.Append($"sound {sound.Frames} {sound.Data.Length}\n");
        var cues = from cue in movie.Markup.Children
                   where cue.Tag == "cue"
                   select (At: Storyboard.Number(cue, "at"), Text: $"{cue["type"] ?? "0"} {cue["name"]} {cue["parameter"]}");
        // The space at the end stands before an empty parameter, so that a spoken line has the
        // same three fields as a cue.
        var speech = play.Lines.Select(static line => (line.At, Text: $"{line.Role} {line.Name} "));
        // The sort is stable: at equal times cues stay before spoken lines. The invariant culture
        // writes 1.5 with a point on every machine.
        foreach (var (at, text) in cues.Concat(speech).OrderBy(static point => point.At))
            lines.Append(CultureInfo.InvariantCulture, $"point {at} {text}\n");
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
        // Only the first song or effect of the file is used, and any ending other than ".song" is
        // read as an effect.
        return name.EndsWith(".song", StringComparison.Ordinal) ? Studio.Record(Song.Read(lines, band))[0] : Sound.Effect.Read(lines, band)[0].Record();
    }
}
