using System.Diagnostics;
using System.Reflection;
using ContentBuilder;
using ContentBuilder.Heroines;
using ContentBuilder.Sound;
using ContentBuilder.Movies;
using ContentBuilder.Pages;

if (args is ["heroines", .. var wish])
    return Sheets.Draw(wish);

// Builds content/ into build/content, and says all that is wrong with it at once.
var clock = Stopwatch.StartNew();
// Markup names the game's classes.
Assembly.Load("Game");
var root = args.Length > 0 ? args[0] : "content";
var output = args.Length > 1 ? args[1] : "build/content";
var mistakes = new Packer(root, output).Build();
if (Directory.Exists(Path.Combine(root, "Heroines")))
    HeroineModels.Build(Path.Combine(root, "Heroines"), output);
if (Directory.Exists(Path.Combine(root, "Sound")))
    mistakes.AddRange(new SoundBuilder(root, output).Build());
mistakes.AddRange(new MovieBuilder(Path.Combine(root, "Movies"), Path.Combine(root, "Heroines"), Path.Combine(output, "movie"), Path.Combine(output, "../cache/movie")).Build());
mistakes.AddRange(new PageBuilder(Path.Combine(root, "Pages"), Path.Combine(output, "pages")).Build());
foreach (var mistake in mistakes)
    Console.Error.WriteLine(mistake);
Console.Error.WriteLine(mistakes.Count == 0 ? $"content is whole ({clock.Elapsed.TotalSeconds:0.0} s)" : $"{mistakes.Count} mistakes");
return mistakes.Count == 0 ? 0 : 1;
