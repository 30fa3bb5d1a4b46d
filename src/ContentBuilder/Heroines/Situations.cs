/*
 * Builds the table of heroines' situations from their voice files. For each file, Read loads the
 * heroine's moods, LinesOf collects the words and motions written before each cue, and SetsOf asks
 * for each situation which sheet and cue it would play and looks that pair up. The pair of sheet
 * and cue is thus the only link between a written line and its situation. Mistakes in the markup
 * are gathered for each file, so one bad file doesn't hide those of the next.
 */
using System.Globalization;
using System.Xml.Linq;
using BRIO;
using BRIO.Sound;
using ContentBuilder.Sound;
using Engine;
using MotionSet = BRIO.Live2DCharaAsset.MotionSet;
using SituationData = BRIO.SituationAsset.SituationData;
using SituationSet = BRIO.SituationAsset.SituationSet;

namespace ContentBuilder.Heroines;

/// <summary>
/// The table of what heroines say and do, from the files that also hold their voices: which situation a line belongs to, its cue
/// tells.
/// </summary>
/// <remarks>
/// Before a cue stand <c>says</c> with the words in her bubble and <c>acts</c> with her motions, each a mood or a pair like
/// <c>23/2</c> of a motion and an expression. Before it may stand the seconds after which it comes, behind it an angle to look to,
/// or <c>closed</c> for her eyes.
/// </remarks>
internal static class Situations
{
    /// <summary>Some bonuses are handed over with a line that she also says elsewhere.</summary>
    public static (SituationType, CueSheetCommand Sheet, string Cue)[] BonusLines(int heroine) =>
    [
        (SituationType.TotalLoginBonus, new CueSheetCommand(CueSheetType.PartVoice, heroine), "voice_part_021"),
        (SituationType.ComebackLoginBonus, new CueSheetCommand(CueSheetType.CardOverlimit), $"voice_limitbreak_{heroine:D3}"),
    ];

    /// <summary>
    /// What was written before one cue; the motions may be empty, the message not.
    /// </summary>
    private sealed record Line(string Message, MotionSet[] Motions);

    public static SituationData[] Read(string root, List<Mistake> mistakes)
    {
        var voices = Path.Combine(root, "Sound/Voices");
        // Without either folder there is nothing to read, which counts as an empty table and not
        // as a mistake.
        if (!Directory.Exists(voices) || !Directory.Exists(Path.Combine(root, "Heroines")))
            return [];
        var studio = new Studio(Path.Combine(root, "Heroines"));
        var heroines = new List<SituationData>();
        // Ordinal order makes the table independent of how the file system lists the files.
        foreach (var file in Directory.GetFiles(voices, "*.voice").Order(StringComparer.Ordinal))
            try
            {
                // The first three characters are the heroine's number: 007 gives 7, which leads to
                // Heroines/007.xml.
                var id = int.Parse(Path.GetFileName(file)[..3], CultureInfo.InvariantCulture);
                var moods = studio.Moods(XElement.Load(Path.Combine(root, $"Heroines/{id:D3}.xml")));
                var sets = SetsOf(id, LinesOf(RecipeLine.Read(file, File.ReadAllText(file)), moods));
                if (sets.Length > 0)
                    heroines.Add(new SituationData(id, sets));
            }
            catch (MarkupException e)
            {
                // Only markup mistakes are collected, and this heroine is left out; other
                // exceptions end the reading.
                mistakes.AddRange(e.Mistakes);
            }
        return [.. heroines];
    }

    private static Dictionary<(string Sheet, string Cue), Line> LinesOf(List<RecipeLine> written, CharacterMood[] moods)
    {
        var lines = new Dictionary<(string, string), Line>();
        var sheet = "";
        // Gathers says and acts until a cue takes them. The sheet, in contrast, stays in force
        // until another is named.
        var next = new Line("", []);
        foreach (var line in written)
            switch (line.Word)
            {
                case "speaker":
                    break;
                case "sheet":
                    sheet = line.Rest;
                    break;
                case "says":
                    next = next with { Message = line.Rest };
                    break;
                case "acts":
                    next = next with { Motions = [.. line.Rest.Split(',').Select(act => MotionOf(line, act, moods))] };
                    break;
                default:
                    // Any other word is a cue. It needs words for the bubble, while acts may be
                    // missing; a cue repeated in the same sheet replaces the earlier one.
                    lines[(sheet, line.Word)] = next.Message.Length > 0 ? next : throw line.Wrong("nobody can read what she says here");
                    // Starts afresh, or the next cue would inherit these words and motions.
                    next = new Line("", []);
                    break;
            }
        return lines;
    }

    /// <summary>
    /// Reads one act from front to back: "0.5 23/2 -30 closed" is motion 23 with expression 2 after
    /// 0.5 seconds, looking to -30 with closed eyes.
    /// </summary>
    private static MotionSet MotionOf(RecipeLine line, string act, CharacterMood[] moods)
    {
        var words = new Queue<string>(act.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        // A leading number is a duration only if more follows and it has no slash; otherwise "23/2
        // 15" would lose its motion.
        var duration = words.Count > 1 && char.IsAsciiDigit(words.Peek()[0]) && !words.Peek().Contains('/') ? line.Float(words.Dequeue()) : 0;
        if (!words.TryDequeue(out var name))
            throw line.Wrong("an act is missing");
        var (motion, expression) = name.Split('/') is [var first, var second] ? ((int)line.Float(first), (int)line.Float(second))
            : Array.Find(moods, mood => mood.Name == name) is { } mood ? (mood.Motion, mood.Expression)
            : throw line.Wrong($"no mood '{name}'");
        var isEyeClose = false;
        var angle = 0;
        // The queue now holds only what stood behind the name. Of several angles the last one
        // counts, and its fraction is cut off.
        foreach (var word in words)
            if (word == "closed")
                isEyeClose = true;
            else
                angle = (int)line.Float(word);
        // A mood named like a member of MotionSetType also passes on that type; pairs and other
        // moods give Invalid.
        return new MotionSet(Enum.TryParse<MotionSetType>(name, out var type) ? type : MotionSetType.Invalid, motion, expression, angle, isEyeClose, duration);
    }

    private static SituationSet[] SetsOf(int heroine, Dictionary<(string Sheet, string Cue), Line> lines)
    {
        var sets = new List<SituationSet>();
        foreach (var type in Enum.GetValues<SituationType>())
            for (var id = 1; Find(type, id) is { } line; id++)
                sets.Add(new SituationSet(type, id, line.Motions, line.Message, 0));
        // Bonus lines are looked up by their fixed cues and added as number 1 of their type, so
        // one written line can serve two situations.
        foreach (var (type, sheet, cue) in BonusLines(heroine))
            if (lines.GetValueOrDefault((sheet.CueSheetName, cue)) is { } line)
                sets.Add(new SituationSet(type, 1, line.Motions, line.Message, 0));
        return [.. sets];

        Line? Find(SituationType type, int id)
        {
            var voice = new VoiceModel(heroine, new SituationSet(type, id));
            // Null either because the situation has no cue sheet or because nothing was written
            // for its cue; both end the count above.
            return voice.CreateCueSheetCommand() is { } sheet ? lines.GetValueOrDefault((sheet.CueSheetName, voice.CreateCueName())) : null;
        }
    }
}
