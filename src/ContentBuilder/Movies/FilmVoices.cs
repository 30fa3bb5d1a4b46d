using BRIO;
using BRIO.Sound;
using ContentBuilder.Sound;
using Engine;

namespace ContentBuilder.Movies;

/// <summary>Every heroine reads every role of the films: her own voice, in the manner of the role.</summary>
internal static class FilmVoices
{
    /// <summary>All that they say, and what each of them says to be heard in a role before she is cast.</summary>
    public static List<SpokenLine> Lines(string root, List<Mistake> mistakes)
    {
        List<SpokenLine> spoken = [], samplesOfAll = [];
        if (!Directory.Exists(Path.Combine(root, "Movies")))
            return spoken;
        var speakers = Speakers(root);
        // The builder of the movies tells what is wrong with the rest of them.
        foreach (var (shared, plays) in Films.Plays(root, []))
            foreach (var role in shared.Where(static child => child.Tag == "role").Select(Role.Read))
            {
                var sample = Read(role.Source, role.Source.Text, mistakes);
                var lines = plays.SelectMany(static play => play.Lines).Where(line => line.Role == role.Id)
                    .Select(line => (line.Name, Morae: Read(line.Source, line.Reading, mistakes))).ToList();
                var samples = new CueSheetCommand(CueSheetType.ShowingSample, (int)Storyboard.Number(role.Source, "work"), role.Id).CueSheetName;
                foreach (var (heroine, own) in speakers)
                {
                    var speaker = role.Play(own);
                    var sheet = new CueSheetCommand(CueSheetType.Showing, heroine, role.Id).CueSheetName;
                    samplesOfAll.Add(new SpokenLine($"{samples}/anime_sample_{heroine:000}", [speaker], sample));
                    spoken.AddRange(lines.Select(line => new SpokenLine($"{sheet}/anime_{heroine:00}_{role.Id:0000}_{line.Name}", [speaker], line.Morae)));
                }
            }
        // A sample is a line of the film, too. That one comes first, so that no two make the same at once.
        return [.. spoken, .. samplesOfAll];
    }

    private static List<Mora> Read(Markup place, string reading, List<Mistake> mistakes)
    {
        try
        {
            return Kana.Read(reading);
        }
        catch (FormatException e)
        {
            mistakes.Add(new Mistake(place.File, place.Line, e.Message));
            return [];
        }
    }

    /// <summary>How the heroines speak. Teachers have other things to do.</summary>
    private static SortedDictionary<int, Speaker> Speakers(string root)
    {
        var speakers = new SortedDictionary<int, Speaker>();
        foreach (var file in Directory.GetFiles(Path.Combine(root, "Sound/Voices"), "*.voice"))
        {
            var name = Path.GetFileName(file)[..3];
            var heroine = Markup.Read(File.ReadAllText(Path.Combine(root, "Heroines", name + ".xml")), $"content/Heroines/{name}.xml");
            var voice = heroine.Children.FirstOrDefault(static part => part.Tag == "profile")?["voice"];
            if (heroine["unit"] is not null && voice is not null && SpokenLine.SpeakerOf(RecipeLine.Read(file, File.ReadAllText(file)), voice) is { } speaker)
                speakers[int.Parse(name)] = speaker;
        }
        return speakers;
    }
}
