/*
 * Reads the movie sources and pairs each with the symbols it may use, found by comparing folder
 * paths. Read gives every movie that parses; Plays builds on it and groups those with a chapter
 * into one work for each folder. Neither stops at a MarkupException: the mistakes are added to the
 * caller's list and the rest goes on.
 */
using Engine;

namespace ContentBuilder.Movies;

/// <summary>The sources of all movies, each with the symbols that it can use: those of its own folder and of the folders around it.</summary>
internal static class Films
{
    public sealed record Movie(Source Source, Markup Markup, Markup[] Shared, string SharedStamp);

    public static List<Movie> Read(string root, List<Mistake> mistakes)
    {
        var sources = Path.Combine(root, "Movies");
        var read = new List<(Source Source, Markup Markup)>();
        foreach (var source in Source.All(sources).Where(static source => source.Kind == ".movie"))
            try
            {
                read.Add((source, Markup.Read(File.ReadAllText(source.File), $"content/Movies/{source.Path}.movie")));
            }
            catch (MarkupException e)
            {
                mistakes.AddRange(e.Mistakes);
            }
        var symbols = read.FindAll(static file => file.Markup.Tag == "symbols");
        return [.. read.Where(static file => file.Markup.Tag != "symbols").Select(file =>
        {
            // The folder keeps its slash at the end, so symbols in "a/b/" reach "a/b/x" and
            // "a/b/c/x" but not "a/bc/x". Symbols at the top have the folder "", which every path
            // starts with.
            var known = symbols.FindAll(other => file.Source.Path.StartsWith(FolderOf(other.Source), StringComparison.Ordinal));
            var stamp = string.Concat(known.Select(static other => other.Source.Stamp));
            return new Movie(file.Source, file.Markup, [.. known.SelectMany(static other => other.Markup.Children)], stamp);
        })];
    }

    /// <summary>The films with roles, work by work.</summary>
    public static List<(Markup[] Shared, List<Screenplay> Plays)> Plays(string root, List<Mistake> mistakes)
    {
        var works = new List<(Markup[] Shared, List<Screenplay> Plays)>();
        foreach (var work in Read(root, mistakes).Where(static movie => movie.Markup["chapter"] is not null).GroupBy(static movie => FolderOf(movie.Source)))
            try
            {
                // Movies of one folder see the same symbols, so those of the first stand for all.
                // A mistake in one screenplay leaves out the whole work.
                works.Add((work.First().Shared, [.. work.Select(static movie => new Screenplay(movie.Markup, movie.Shared))]));
            }
            catch (MarkupException e)
            {
                mistakes.AddRange(e.Mistakes);
            }
        return works;
    }

    public static string FolderOf(Source source) => source.Path[..(source.Path.LastIndexOf('/') + 1)];
}
