using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using ContentBuilder.Movies;
using ContentBuilder.Scenario;
using Engine;
using Job = System.Func<System.Collections.Generic.List<ContentBuilder.Sound.EncodedCue>>;

namespace ContentBuilder.Sound;

/// <summary>Makes the cue sheets from the recipes below <c>content/Sound</c>: songs, effects and voices.</summary>
/// <remarks>
/// Every song, every file of effects and every spoken line is built on its own and kept until it, the instruments or the code
/// that makes it change. Cues are named with their sheet, so that one file can fill several sheets, and several files one.
/// </remarks>
internal sealed class SoundBuilder(string root, string output)
{
    /// <summary>The ending of cue sheets in the game's catalogue of sounds.</summary>
    private const string Extension = ".acb";

    /// <summary>Each changes with the code that plays or speaks, and not with the rest of the program.</summary>
    private static readonly string MusicCode = Source.CodeStamp("MusicCode"), VoiceCode = Source.CodeStamp("VoiceCode");

    private readonly string recipes = Path.Combine(root, "Sound");
    private readonly string sheets = Path.Combine(output, "sound");
    private readonly Cache cache = new(Path.Combine(output, "../cache/sound"));
    private readonly List<Mistake> mistakes = [];
    private readonly Lazy<StoryCast> cast = new(() => new StoryCast(root));

    /// <summary>Builds all sheets. Answers with the mistakes in the recipes; without any, all sheets were written.</summary>
    public List<Mistake> Build()
    {
        var band = Path.Combine(recipes, "Instruments.txt");
        var instruments = File.ReadAllText(band);
        var songs = Recipes("*.song");
        var lines = Recipes("*.voice").SelectMany(LinesOf).Concat(Story.All(root, mistakes).SelectMany(static story => story.Lines));
        // The long ones first, so that none of them is left over at the end.
        Job[] jobs =
        [
            .. songs.Concat(Recipes("*.effects")).Select<string, Job>(file => () => Play(file, band, instruments)),
            .. Broadcast.All(root, mistakes).Select<Broadcast, Job>(part => () => Speak(part)),
            .. lines.Concat(FilmVoices.Lines(root, mistakes)).Select<SpokenLine, Job>(line => () => Speak(line)),
        ];
        var built = new List<EncodedCue>[jobs.Length];
        Progress.Expect("cues", jobs.Length);
        // A song fills hundreds of megabytes until it is mixed.
        Parallel.Invoke(() => Make(0, songs.Length, atOnce: 2), () => Make(songs.Length, jobs.Length - songs.Length, atOnce: Environment.ProcessorCount));
        var all = built.SelectMany(static cues => cues).ToList();
        foreach (var twice in all.GroupBy(static cue => cue.Name).Where(static same => same.Count() > 1))
            mistakes.Add(new Mistake(recipes, 1, $"{twice.Key} is there {twice.Count()} times"));
        if (mistakes.Count == 0)
            Write(all);
        cache.Sweep();
        return mistakes;

        void Make(int first, int count, int atOnce)
        {
            var numbers = Partitioner.Create(Enumerable.Range(first, count), EnumerablePartitionerOptions.NoBuffering);
            Parallel.ForEach(numbers, new ParallelOptions { MaxDegreeOfParallelism = atOnce }, i => built[i] = jobs[i]());
        }
    }

    private string[] Recipes(string pattern) => [.. Directory.EnumerateFiles(recipes, pattern, SearchOption.AllDirectories).Order(StringComparer.Ordinal)];

    private List<EncodedCue> Play(string file, string band, string instruments) => Try(file, static cue => cue.Name, () =>
    {
        var text = File.ReadAllText(file);
        return Kept($"{MusicCode}\n{instruments}\n{text}", () =>
        {
            var (lines, players) = (RecipeLine.Read(file, text), Band.Read(RecipeLine.Read(band, instruments)));
            return Path.GetExtension(file) == ".song" ? Studio.Record(Song.Read(lines, players))
                : [.. Effect.Read(lines, players).Select(static effect => effect.Record())];
        });
    });

    private List<SpokenLine> LinesOf(string file) =>
        Try(file, static line => line.Cue, () =>
        {
            var written = RecipeLine.Read(file, File.ReadAllText(file));
            var acts = written.Exists(static line => line.Word == "acts");
            var moods = acts ? cast.Value.Find(int.Parse(Path.GetFileName(file)[..3]))!.Moods : [];
            return Acting.Play(SpokenLine.Read(written, VoiceOf(file)), written, moods);
        });

    private List<EncodedCue> Speak(SpokenLine line) =>
        [Kept($"{VoiceCode}\n{line.Manner}", () => [line.Record()])[0] with { Name = line.Cue }];

    /// <summary>A part of a broadcast is one long voice.</summary>
    private List<EncodedCue> Speak(Broadcast part)
    {
        var said = string.Join('\n', part.Lines.Select(static line => $"{line.Start} {line.Said.Manner}"));
        return [Kept($"{VoiceCode}\n{part.Script.length}\n{said}", () => [part.Record()])[0] with { Name = part.Cue }];
    }

    private List<EncodedCue> Kept(string source, Func<List<EncodedCue>> make) =>
        CueSheetWriter.Read(cache.Get(Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(source)))[..32], "cues", () => CueSheetWriter.Sheet(make())));

    /// <summary>Reads the songs or sounds of a recipe; none if something is wrong with it.</summary>
    private List<T> Try<T>(string file, Func<T, string> name, Func<List<T>> read)
    {
        try
        {
            var found = read();
            if (found.Find(one => name(one).IndexOf('/') <= 0) is { } lost)
                throw new MarkupException([new Mistake(file, 1, $"'{name(lost)}' has no cue sheet")]);
            return found;
        }
        catch (MarkupException e)
        {
            lock (mistakes)
                mistakes.AddRange(e.Mistakes);
            return [];
        }
    }

    /// <summary>The pitch and the tempo of a heroine's voice stand in her description, whose number begins the file's name.</summary>
    private string VoiceOf(string file)
    {
        var name = Path.GetFileName(file)[..3] + ".xml";
        var heroine = Markup.Read(File.ReadAllText(Path.Combine(root, "Heroines", name)), $"content/Heroines/{name}");
        return heroine.Children.FirstOrDefault(static part => part.Tag == "profile")?["voice"]
            ?? throw new MarkupException([new Mistake(heroine.File, heroine.Line, "her profile has no voice")]);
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
