using System.Text.RegularExpressions;
using BRIO;
using BRIO.Menu.Scenario;
using ContentBuilder.Sound;
using Engine;

namespace ContentBuilder.Scenario;

/// <summary>A story that was read: its script, and what is heard in it.</summary>
internal sealed partial record Story(string File, ScenarioAddress Address, ScenarioAsset.Script Script, List<SpokenLine> Lines)
{
    public const string Ending = ".scenario";

    public string AssetPath => Address.GetResourceCommand().AssetPath;

    /// <summary>All stories of a content folder that can be read; what is wrong with the others joins the mistakes.</summary>
    public static List<Story> All(string root, List<Mistake> mistakes) => All(root, ["Scenario/Stories", "Event"], StoryReader.Read, mistakes);

    internal static List<T> All<T>(string root, string[] folders, Func<string, string, StoryCast, T> read, List<Mistake> mistakes)
    {
        var found = new List<T>();
        var files = folders.Select(folder => Path.Combine(root, folder)).Where(Directory.Exists)
            .SelectMany(static folder => Directory.GetFiles(folder, "*" + Ending, SearchOption.AllDirectories)).Order(StringComparer.Ordinal).ToArray();
        if (files.Length == 0)
            return found;
        var cast = new StoryCast(root);
        foreach (var file in files)
            try
            {
                found.Add(read(root, file, cast));
            }
            catch (MarkupException e)
            {
                mistakes.AddRange(e.Mistakes);
            }
        return found;
    }

    /// <summary>
    /// A file's name says which story it is: <c>Main_01_00_01</c>, <c>Card_0000101_2</c>, <c>Lesson_10101</c>, <c>Link_001</c>, <c>Event_001_01</c>,
    /// <c>Broadcast_003_01_02</c>.
    /// </summary>
    /// <exception cref="MarkupException">The name says nothing.</exception>
    public static ScenarioAddress AddressOf(string file)
    {
        var name = Path.GetFileNameWithoutExtension(file);
        int[] n = [.. Numbers().Matches(name).Select(static number => int.Parse(number.Value))];
        return (name.Split('_')[0], n) switch
        {
            ("Main", [var part, var chapter, var story]) => new(ScenarioType.Main, part, chapter, story),
            // A card's number begins with its heroine's.
            ("Card", [var card, var intimacy]) => new(ScenarioType.Card, 0, card / 100, card % 100, card, intimacy),
            ("Lesson", [var story]) => new(ScenarioType.LessonTalk, 0, story % 10000 / 100, story),
            ("Link", [var link]) => new(ScenarioType.LinkSkill, 0, link, 1),
            ("Event", [var happening, var story]) => new(ScenarioType.Event, 0, happening, story),
            ("LoginBonus", [var bonus]) => new(ScenarioType.LoginBonus, 0, 0, bonus),
            ("RealEvent", [var happening, var story]) => new(ScenarioType.RealEvent, 0, happening, story),
            ("Broadcast", [var happening, var evening, var part]) => new(ScenarioType.Broadcast, part, happening, evening),
            _ => throw new MarkupException([new Mistake(file, 1, $"'{name}' names no story")]),
        };
    }

    [GeneratedRegex("[0-9]+")]
    private static partial Regex Numbers();
}
