using System.Diagnostics;
using System.Reflection;
using ContentBuilder;
using ContentBuilder.Heroines;
using ContentBuilder.Movies;
using ContentBuilder.Pages;
using ContentBuilder.Pictures;
using ContentBuilder.Sound;
using Engine;

if (args is ["heroines", .. var wish])
    return Sheets.Draw(wish);
if (args is ["movie", .. var strip])
    return FilmStrip.Draw(strip);
if (args is ["pictures", var pattern, var sheet, .. var rest])
    return ContactSheet.Draw(pattern, sheet, rest is [var width, ..] ? int.Parse(width) : 1600, rest is [_, var scale] ? float.Parse(scale) : 1);

// The exit code of a program that the system has stopped for want of memory
const int OutOfMemory = 137;

// Builds content/ into build/content, and says all that is wrong with it at once.
var clock = Stopwatch.StartNew();
// Each thread holds a picture or a sound in memory, and the pool would add more and more of them.
// With two for a core none of the parts below waits for another.
var threads = 2 * Environment.ProcessorCount;
ThreadPool.SetMinThreads(threads, threads);
ThreadPool.SetMaxThreads(threads, threads);
// Markup names the game's classes.
Assembly.Load("Game");
var root = args.Length > 0 ? args[0] : "content";
var output = args.Length > 1 ? args[1] : "build/content";
List<Mistake> mistakes;
try
{
    using var progress = Progress.Show();
    mistakes = await Build();
}
catch (OutOfMemoryException)
{
    return OutOfMemory;
}
catch (AggregateException e) when (e.Flatten().InnerExceptions.Any(static fault => fault is OutOfMemoryException))
{
    return OutOfMemory;
}
foreach (var mistake in mistakes)
    Console.Error.WriteLine(mistake);
Console.Error.WriteLine(mistakes.Count switch
{
    0 => $"content is whole ({clock.Elapsed.TotalSeconds:0.0} s)",
    1 => "1 mistake",
    var count => $"{count} mistakes",
});
return mistakes.Count == 0 ? 0 : 1;

async Task<List<Mistake>> Build()
{
    // Each of them has long pieces at its end, during which the others fill the cores.
    Task<List<Mistake>>[] others =
    [
        Start("Sound", () => new SoundBuilder(root, output).Build()),
        Start("Movies", () => new MovieBuilder(root, output).Build()),
        Start("Pages", () => new PageBuilder(root, output).Build()),
    ];
    var mistakes = new Packer(root, output).Build();
    foreach (var other in others)
        mistakes.AddRange(await other);
    if (mistakes.Count == 0 && Directory.Exists(Path.Combine(root, "Sound")) && Directory.Exists(Path.Combine(root, "Movies")))
    {
        MediaCatalogue.Write(output);
        mistakes.AddRange(SoundCheck.Run(root, output));
    }
    if (mistakes.Count == 0)
        BundleCatalogue.Build(output);
    return [.. mistakes.Distinct()];
}

Task<List<Mistake>> Start(string folder, Func<List<Mistake>> build) =>
    Task.Run(() => Directory.Exists(Path.Combine(root, folder)) ? build() : []);
