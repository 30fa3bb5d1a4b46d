/*
 * Runs the chosen groups of figures one after another and prints a line for each figure as soon as
 * it is measured. The exit code is 0 if all figures are fine, 1 if one is not and 2 if the
 * argument fits no group. Some arguments start a special mode instead.
 */
using Benchmarks;

// StartFigures and MemoryFigures start this same program again with these arguments, so they must
// be caught before the groups are searched, where they would fit no name.
if (args is [StartFigures.EmptyWindow])
    return StartFigures.OpenEmptyWindow();
if (args is [MemoryFigures.Hour])
    return MemoryFigures.Play();
if (args is [Economy.Name])
    return Economy.Play();

// One group of figures a file; an argument picks those whose name holds it.
(string Name, Func<IEnumerable<Figure>> Measure)[] groups =
[
    ("assets", AssetsFigures.Measure),
    ("cards", CardFigures.Measure),
    ("decks", DeckFigures.Measure),
    ("drawing", DrawingFigures.Measure),
    ("frames", FrameFigures.Measure),
    ("lessons", LessonFigures.Measure),
    ("watching", LessonSceneFigures.Measure),
    ("listening", BroadcastFigures.Measure),
    ("cycling", CyclingFigures.Measure),
    ("housing", HousingFigures.Measure),
    ("lists", ListFigures.Measure),
    ("heroines", HeroineFigures.Measure),
    ("master", MasterFigures.Measure),
    ("movies", MovieFigures.Measure),
    ("pages", PageFigures.Measure),
    ("popups", PopupFigures.Measure),
    ("home", HomeFigures.Measure),
    ("stage", StageFigures.Measure),
    ("sound", SoundFigures.Measure),
    ("road", RoadFigures.Measure),
    ("start", StartFigures.Measure),
    ("storage", StorageFigures.Measure),
    ("memory", MemoryFigures.Measure),
    ("network", NetworkFigures.Measure),
    ("tools", ToolFigures.Measure),
];

// Case is ignored and any part of a name will do: "ho" picks housing and home. Only the first
// argument counts.
var wanted = Array.FindAll(groups, group => args.Length == 0 || group.Name.Contains(args[0], StringComparison.OrdinalIgnoreCase));
// Without arguments all groups are wanted, so args[0] exists here.
if (wanted.Length == 0)
{
    Console.Error.WriteLine($"no figures '{args[0]}', only {string.Join(", ", groups.Select(static group => group.Name))}");
    return 2;
}
var isFine = true;
Console.WriteLine($"{"",-52} {"ours",14} {"bare",14} {"bound",14}");
foreach (var figure in wanted.SelectMany(static group => group.Measure()))
{
    Console.WriteLine(figure);
    isFine &= figure.IsFine;
}
return isFine ? 0 : 1;
