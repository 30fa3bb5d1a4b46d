using System.Diagnostics;
using System.Reflection;
using ContentBuilder;
using ContentBuilder.Heroines;
using ContentBuilder.Movies;
using ContentBuilder.Pages;
using ContentBuilder.Pictures;
using ContentBuilder.Sound;

if (args is ["heroines", .. var wish])
    return Sheets.Draw(wish);
if (args is ["movie", .. var strip])
    return FilmStrip.Draw(strip);
if (args is ["pictures", var pattern, var sheet, .. var rest])
    return ContactSheet.Draw(pattern, sheet, rest is [var width, ..] ? int.Parse(width) : 1600, rest is [_, var scale] ? float.Parse(scale) : 1);

// Builds content/ into build/content, and says all that is wrong with it at once.
var clock = Stopwatch.StartNew();
// Markup names the game's classes.
Assembly.Load("Game");
var root = args.Length > 0 ? args[0] : "content";
var output = args.Length > 1 ? args[1] : "build/content";
var mistakes = new Packer(root, output).Build();
if (Directory.Exists(Path.Combine(root, "Heroines")))
    mistakes.AddRange(HeroineModels.Build(Path.Combine(root, "Heroines"), output));
if (Directory.Exists(Path.Combine(root, "Sound")))
    mistakes.AddRange(new SoundBuilder(root, output).Build());
if (Directory.Exists(Path.Combine(root, "Movies")))
    mistakes.AddRange(new MovieBuilder(root, output).Build());
if (Directory.Exists(Path.Combine(root, "Sound")) && Directory.Exists(Path.Combine(root, "Movies")))
    MediaCatalogue.Write(output);
if (Directory.Exists(Path.Combine(root, "Pages")))
    mistakes.AddRange(new PageBuilder(root, output).Build());
mistakes = [.. mistakes.Distinct()];
foreach (var mistake in mistakes)
    Console.Error.WriteLine(mistake);
Console.Error.WriteLine(mistakes.Count == 0 ? $"content is whole ({clock.Elapsed.TotalSeconds:0.0} s)" : $"{mistakes.Count} mistakes");
return mistakes.Count == 0 ? 0 : 1;
