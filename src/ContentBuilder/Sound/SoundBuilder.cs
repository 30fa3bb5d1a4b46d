using System.Security.Cryptography;
using System.Text;
using ContentBuilder.Scenario;
using Engine;

namespace ContentBuilder.Sound;

/// <summary>Makes the cue sheets from the recipes below <c>content/Sound</c>: songs, effects and voices.</summary>
/// <remarks>
/// Every recipe is built on its own and kept until it, the instruments or this program's sound code change. Its cues
/// are named with their sheet, so that one file can fill several sheets, and several files one.
/// </remarks>
internal sealed class SoundBuilder(string root, string output)
{
    /// <summary>What the game's catalogue of sounds calls a cue sheet.</summary>
    private const string Extension = ".acb";

    /// <summary>Changes with the code that makes sounds, and not with the rest of the program.</summary>
    private static readonly string Code = Source.CodeStamp("SoundCode");

    private readonly string recipes = Path.Combine(root, "Sound");
    private readonly string sheets = Path.Combine(output, "sound");
    private readonly Cache cache = new(Path.Combine(output, "../cache/sound"));
    private readonly List<Mistake> mistakes = [];

    /// <summary>What is wrong with the recipes; empty when all sheets were written.</summary>
    public List<Mistake> Build()
    {
        var band = Path.Combine(recipes, "Instruments.txt");
        var instruments = File.ReadAllText(band);
        var files = Directory.EnumerateFiles(recipes, "*", SearchOption.AllDirectories)
            .Where(static file => Path.GetExtension(file) is ".song" or ".effects" or ".voice").Order(StringComparer.Ordinal).ToArray();
        var built = new List<EncodedCue>[files.Length];
        // The long ones first, so that none of them is left over at the end.
        Parallel.ForEach(Enumerable.Range(0, files.Length).OrderBy(i => Path.GetExtension(files[i]) != ".song"), i => built[i] = Build(files[i], band, instruments));
        var all = built.SelectMany(static cues => cues).Concat(BuildStories()).Concat(BuildBroadcasts()).ToList();
        foreach (var twice in all.GroupBy(static cue => cue.Name).Where(static same => same.Count() > 1))
            mistakes.Add(new Mistake(recipes, 1, $"{twice.Key} is there {twice.Count()} times"));
        if (mistakes.Count == 0)
            Write(all);
        cache.Sweep();
        return mistakes;
    }

    private List<EncodedCue> Build(string file, string band, string instruments)
    {
        try
        {
            var text = File.ReadAllText(file);
            var voice = Path.GetExtension(file) == ".voice" ? VoiceOf(file) : "";
            var stamp = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes($"{Code}\n{instruments}\n{voice}\n{text}")))[..32];
            var sheet = cache.Get(stamp, "cues", () => CueSheetWriter.Sheet(Record(file, text, voice, Band.Read(RecipeLine.Read(band, instruments)))));
            var cues = CueSheetWriter.Read(sheet);
            return cues.Find(static cue => cue.Name.IndexOf('/') <= 0) is { } lost ? throw new MarkupException([new Mistake(file, 1, $"'{lost.Name}' has no cue sheet")]) : cues;
        }
        catch (MarkupException e)
        {
            lock (mistakes)
                mistakes.AddRange(e.Mistakes);
            return [];
        }
    }

    /// <summary>The voices of the stories. Each line is kept by itself, so that whoever writes does not wait for the others.</summary>
    private IEnumerable<EncodedCue> BuildStories() => Story.All(root, mistakes).SelectMany(static story => story.Lines).AsParallel().AsOrdered().Select(line =>
    {
        var said = $"{Code}\n{string.Join<Speaker>('\n', line.Speakers)}\n{string.Join(' ', line.Morae)}";
        var stamp = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(said)))[..32];
        return CueSheetWriter.Read(cache.Get(stamp, "cues", () => CueSheetWriter.Sheet([line.Record()])))[0] with { Name = line.Cue };
    });

    /// <summary>A part of a broadcast is one long voice.</summary>
    private IEnumerable<EncodedCue> BuildBroadcasts() => Broadcast.All(root, mistakes).AsParallel().AsOrdered().Select(part =>
    {
        var said = string.Join('\n', part.Lines.Select(static line => $"{line.Start} {string.Join<Speaker>(' ', line.Said.Speakers)} {string.Join(' ', line.Said.Morae)}"));
        var stamp = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes($"{Code}\n{part.Script.length}\n{said}")))[..32];
        return CueSheetWriter.Read(cache.Get(stamp, "cues", () => CueSheetWriter.Sheet([part.Record()])))[0] with { Name = part.Cue };
    });

    /// <summary>The pitch and the tempo of a heroine's voice stand in her description, whose number begins the file's name.</summary>
    private string VoiceOf(string file)
    {
        var name = Path.GetFileName(file)[..3] + ".xml";
        var heroine = Markup.Read(File.ReadAllText(Path.Combine(root, "Heroines", name)), $"content/Heroines/{name}");
        return heroine.Children.FirstOrDefault(static part => part.Tag == "profile")?["voice"]
            ?? throw new MarkupException([new Mistake(heroine.File, heroine.Line, "her profile has no voice")]);
    }

    private static List<EncodedCue> Record(string file, string text, string voice, Dictionary<string, Instrument> band)
    {
        var lines = RecipeLine.Read(file, text);
        return Path.GetExtension(file) switch
        {
            ".song" => Studio.Record(Song.Read(lines, band)),
            ".effects" => [.. Effect.Read(lines, band).AsParallel().AsOrdered().Select(static effect => effect.Record())],
            _ => [.. SpokenLine.Read(lines, voice).AsParallel().AsOrdered().Select(static line => line.Record())],
        };
    }

    private void Write(IEnumerable<EncodedCue> cues)
    {
        Directory.CreateDirectory(sheets);
        var written = new HashSet<string>();
        foreach (var sheet in cues.GroupBy(static cue => cue.Name[..cue.Name.LastIndexOf('/')]))
        {
            var file = Path.GetFullPath(Path.Combine(sheets, sheet.Key + Extension));
            written.Add(file);
            var bytes = CueSheetWriter.Sheet([.. sheet.Select(static cue => cue with { Name = cue.Name[(cue.Name.LastIndexOf('/') + 1)..] })]);
            if (!File.Exists(file) || !File.ReadAllBytes(file).AsSpan().SequenceEqual(bytes))
                Files.Write(file, bytes);
        }
        foreach (var old in Directory.EnumerateFiles(sheets, "*" + Extension, SearchOption.AllDirectories))
            if (!written.Contains(Path.GetFullPath(old)))
                File.Delete(old);
    }
}
