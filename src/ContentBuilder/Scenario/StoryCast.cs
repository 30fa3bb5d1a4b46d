using System.Xml.Linq;
using ContentBuilder.Sound;
using Engine;

namespace ContentBuilder.Scenario;

/// <summary>Everybody who can appear in a story, by the name that stories call her.</summary>
internal sealed class StoryCast
{
    /// <param name="Id">Her number.</param>
    /// <param name="Moods">The moods that she can show.</param>
    /// <param name="Speaker">Her voice; none for heroines without one.</param>
    public sealed record Member(int Id, CharacterMood[] Moods, Speaker? Speaker);

    private readonly Dictionary<string, Member> members = [];

    public StoryCast(string root)
    {
        var folder = Path.Combine(root, "Heroines");
        var studio = new Heroines.Studio(folder);
        var voices = Directory.GetFiles(Path.Combine(root, "Sound/Voices"), "*.voice").ToDictionary(static file => int.Parse(Path.GetFileName(file)[..3]));
        foreach (var source in Directory.GetFiles(folder, "*.xml").Select(XElement.Load).Where(static source => source.Name == "heroine"))
        {
            var id = (int)source.Attribute("id")!;
            var manner = (string?)source.Element("profile")?.Attribute("voice") ?? "";
            var speaker = voices.TryGetValue(id, out var voice) ? SpokenLine.SpeakerOf(RecipeLine.Read(voice, File.ReadAllText(voice)), manner) : null;
            members[(string)source.Attribute("given")!] = new Member(id, studio.Moods(source), speaker);
        }
    }

    public Member? Find(string name) => members.GetValueOrDefault(name);
    public Member? Find(int id) => members.Values.FirstOrDefault(member => member.Id == id);
}
