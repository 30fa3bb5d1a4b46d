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
    public static List<Story> All(string root, List<Mistake> mistakes)
    {
        var stories = new List<Story>();
        var folder = Path.Combine(root, "Scenario/Stories");
        if (!Directory.Exists(folder))
            return stories;
        var cast = new StoryCast(root);
        foreach (var file in Directory.GetFiles(folder, "*" + Ending).Order(StringComparer.Ordinal))
            try
            {
                stories.Add(StoryReader.Read(root, file, cast));
            }
            catch (MarkupException e)
            {
                mistakes.AddRange(e.Mistakes);
            }
        return stories;
    }

    /// <summary>A file's name says which story it is: <c>Main_01_00_01</c>, <c>Card_0000101_2</c>, <c>Lesson_10101</c>, <c>Link_001</c>, <c>Event_001_01</c>.</summary>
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
            _ => throw new MarkupException([new Mistake(file, 1, $"'{name}' names no story")]),
        };
    }

    [GeneratedRegex("[0-9]+")]
    private static partial Regex Numbers();
}
