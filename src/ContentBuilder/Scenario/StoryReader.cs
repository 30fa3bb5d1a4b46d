/*
 * Reads a story file into script steps and spoken lines, and stops at the first mistake with a
 * MarkupException. Open makes a reader for one file, sends its lines through Read and checks the
 * frame; then Finish builds a story, or Air lays the same steps along a broadcast's time. A line
 * that is not indented begins a new step, and an indented one joins the step above. Labels,
 * costumes, facings and the stage are gathered in the order of the text, and later lines depend on
 * them, so lines cannot be read out of order or twice.
 */
using BRIO;
using BRIO.Menu.Scenario;
using ContentBuilder.Sound;
using Engine;
using CommandParam = BRIO.Menu.Scenario.ScenarioCommandModel.CommandParam;

namespace ContentBuilder.Scenario;

/// <summary>Reads stories as they are written; content/Scenario/About.txt tells how.</summary>
internal sealed partial class StoryReader
{
    /// <summary>Above all numbers that commands have by their places.</summary>
    private const int FirstLabel = 10000;

    /// <summary>How long subtitles stay when all has been said.</summary>
    private const float SubTitleTail = 0.8f;

    private readonly string root;
    private readonly StoryCast cast;
    private readonly ScenarioAddress address;
    /// <summary>
    /// The first half of the cue name of each voice.
    /// </summary>
    private readonly string sheet;

    /// <summary>
    /// A step's position plus one becomes its index in the finished story, unless it is a label.
    /// </summary>
    private readonly List<Step> steps = [];
    /// <summary>
    /// Commands refer to these by position plus one, so that 0 can mean a line without a voice.
    /// </summary>
    private readonly List<SpokenLine> voices = [];

    /// <summary>The numbers of labels, from where they are first spoken of, and who can be on the stage there.</summary>
    private readonly Dictionary<string, (int Number, StoryLine Line, HashSet<int> Stage)> labels = [];
    /// <summary>
    /// Labels that really stand in the text, while labels also holds those that were only jumped
    /// to. Finish compares the two.
    /// </summary>
    private readonly HashSet<string> reached = [];
    /// <summary>
    /// Costumes by heroine number. Its keys are also the list of performers, so whoever is missing
    /// here is missing from the script.
    /// </summary>
    private readonly Dictionary<int, int> costumes = [];
    private readonly Dictionary<int, DirectionType> facings = [];

    /// <summary>The numbers of the heroines who can be seen.</summary>
    private readonly HashSet<int> stage = [];

    private readonly HashSet<ScenarioAsset.Background> places = [];
    /// <summary>
    /// A set, since a song may be named by several places and music lines but is listed once.
    /// </summary>
    private readonly HashSet<int> music = [];
    private readonly HashSet<string> movies = [];

    /// <summary>A command of the script, with those alongside it.</summary>
    private sealed record Step(ScenarioCommandModel Command, List<ScenarioCommandModel> Meanwhile);

    /// <summary>The story's lines are heard, and read only as subtitles.</summary>
    private bool IsPerformance => address.Type == ScenarioType.RealEvent || IsBroadcast;

    /// <summary>Each heroine who appears, and what she wears.</summary>
    private ScenarioAsset.Heroine[] Performers => [.. costumes.Select(static heroine => new ScenarioAsset.Heroine(heroine.Key, heroine.Key, heroine.Value))];

    /// <summary>
    /// A file name that names no story throws here, before its text is read.
    /// </summary>
    private StoryReader(string root, string file, StoryCast cast)
    {
        (this.root, this.cast, address) = (root, cast, Story.AddressOf(file));
        sheet = address.GetCueSheetCommand()!.CueSheetName;
    }

    /// <exception cref="MarkupException">Tells the first thing that is wrong with it.</exception>
    public static Story Read(string root, string file, StoryCast cast) => Open(root, file, cast).Finish(file);

    private static StoryReader Open(string root, string file, StoryCast cast)
    {
        var reader = new StoryReader(root, file, cast);
        // All lines are needed at once, because speech looks one line ahead and choices several.
        // Empty lines and remarks are already gone, so they do not part a line from its reading.
        StoryLine[] lines = [.. StoryLine.Read(file, File.ReadAllText(file))];
        // Read answers with the last line it used, and the loop goes on behind it: speech at 4
        // with its reading at 5 answers 5, and 6 is next.
        for (var i = 0; i < lines.Length; i++)
            i = reader.Read(lines, i);
        reader.CheckFrame(file);
        return reader;
    }

    private void CheckFrame(string file)
    {
        // 'wears' makes no step and may therefore stand before 'start'; a label may not.
        if (steps is not [{ Command.CommandType: CommandType.Start }, ..])
            throw new MarkupException([new Mistake(file, 1, "a story begins with 'start'")]);
        // Any step will do, since branches may end before the last line. An indented 'end' is not
        // a step and does not count.
        if (!steps.Exists(static step => step.Command.CommandType == CommandType.End))
            throw new MarkupException([new Mistake(file, 1, "the story has no end")]);
    }

    private Story Finish(string file)
    {
        // Only now can this be known, as jumps may lead forward. The mistake points to where the
        // label was first mentioned.
        foreach (var (name, label) in labels)
            if (!reached.Contains(name))
                throw label.Line.Wrong($"no label '{name}'");
        // The third step gets index 3, but a label keeps its own number from 10000 up, which jumps
        // already carry. Steps after a label still count by their position.
        return new Story(file, address, new ScenarioAsset.Script
        {
            mainCommands = [.. steps.Select(static (step, i) => With(step.Command, step.Command.Index > 0 ? step.Command.Index : i + 1, step.Meanwhile))],
            heroines = Performers, backgrounds = [.. places], bgmIds = [.. music], movieNames = [.. movies],
        }, voices);
    }

    /// <summary>
    /// Copies a command field by field into the kind that can have others alongside. A field that
    /// is not copied here is lost from the main commands of stories without any error.
    /// </summary>
    private static ScenarioParentCommandModel With(ScenarioCommandModel command, int index, List<ScenarioCommandModel> meanwhile) => new()
    {
        Index = index, SubCommands = [.. meanwhile], CommandType = command.CommandType, Id = command.Id,
        Time = command.Time, FadeTime = command.FadeTime, Values = command.Values, Rates = command.Rates, IsActive = command.IsActive,
        Name = command.Name, Message = command.Message, VoiceCueName = command.VoiceCueName,
        CommandParams = command.CommandParams, SelectParams = command.SelectParams, MultiHeroineParams = command.MultiHeroineParams,
    };

    /// <summary>Reads what begins in a line, and answers where it ends.</summary>
    private int Read(StoryLine[] lines, int i)
    {
        var line = lines[i];
        // Asked of the whole text before a word is taken out, since speech is cut at its colon and
        // not at spaces.
        if (IsSpeech(line.Text, out var colon))
        {
            if (line.IsMeanwhile)
                throw line.Wrong("nobody speaks while others do");
            // The reading is the indented line right below that begins with '>'. It is used up
            // together with the speech, hence the i + 1 below.
            var reading = i + 1 < lines.Length && lines[i + 1] is { IsMeanwhile: true, Text: ['>', ..] } below ? below : null;
            Speak(line, line.Text[..colon], line.Text[(colon + 1)..].Trim(), reading);
            return reading is null ? i : i + 1;
        }
        // Cannot be missing, since empty lines were dropped.
        var word = line.Next("a word");
        if (IsBroadcast && StudioWords.Contains(word))
            throw line.Wrong($"nobody can '{word}' on the air");
        if (word == "choose")
            return Choose(lines, i);
        if (word == "label")
        {
            // An end right before the target of a jump would end the story.
            if (steps is [.., { Command.CommandType: CommandType.End }])
                Add(line, new ScenarioCommandModel());
            var name = line.Next("a name");
            // The empty command is only a target: its Index is the number that jumps to this name
            // carry, whether they stand above or below.
            Add(line, new ScenarioCommandModel { Index = NumberOf(line, name) });
            if (!reached.Add(name))
                throw line.Wrong($"label '{name}' stands twice");
            // Whoever was on the stage at a jump read so far may be there too. If 3 was there at
            // the jump and 5 is here now, both may act from here on. NumberOf has to run first, as
            // it creates the entry.
            stage.UnionWith(labels[name].Stage);
        }
        else if (word == "wears")
            costumes[Find(line, line.Next("a heroine")).Id] = line.Int("a costume");
        else
            Direct(line, word);
        // Each direction must have taken all its words by now; a leftover, such as a misspelled
        // option, is a mistake.
        line.End();
        return i;
    }

    /// <summary>
    /// After this the last step is the one that holds the command, indented or not. Direct and
    /// Speak rely on that when they add more to steps[^1].
    /// </summary>
    private void Add(StoryLine line, ScenarioCommandModel command)
    {
        if (!line.IsMeanwhile)
            steps.Add(new Step(command, []));
        else if (steps is [.., var above])
            above.Meanwhile.Add(command);
        else
            throw line.Wrong("there is nothing above that this could go with");
    }

    // Lines

    private static readonly char[] SentenceEnds = ['。', '！', '？', '!', '?', '\n'];

    /// <summary>
    /// A colon makes a line speech unless it begins with a small Latin letter: 'telop 10:30' is a
    /// direction. A colon in first place is speech without a name.
    /// </summary>
    private static bool IsSpeech(string text, out int colon)
    {
        colon = text.IndexOfAny([':', '：']);
        // Directions are written in small Latin letters.
        return colon == 0 || colon > 0 && !char.IsAsciiLetterLower(text[0]);
    }

    private void Speak(StoryLine line, string head, string text, StoryLine? reading)
    {
        // Before the colon stand the names, joined by a plus, and then perhaps a mood: 'A+B happy'
        // gives two speakers and 'happy'.
        var parts = head.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var names = parts is [var first, ..] ? first.Split('＋', '+') : [];
        var speakers = Array.ConvertAll(names, cast.Find);
        // A written \n becomes a real line break. This comes before Caption, which counts letters.
        text = text.Replace("\\n", "\n");
        if (IsBroadcast)
            text = Caption(line, names, text);
        if (names is ["マネージャー"])
            Add(line, new ScenarioCommandModel { CommandType = CommandType.ManagerMessage, Message = text });
        else if (speakers is [] or [null])
        {
            // A single name that the cast does not know is shown as a stranger's, and no name as
            // an empty one. Only among several names is an unknown one a mistake.
            var stranger = names.ElementAtOrDefault(0) ?? "";
            Add(line, new ScenarioCommandModel { CommandType = CommandType.MobMessage, Name = stranger, Message = text, Values = [-1] });
        }
        else if (Array.IndexOf(speakers, null) is >= 0 and var unknown)
            throw line.Wrong($"nobody knows '{names[unknown]}'");
        else
            Speak(line, speakers!, parts.ElementAtOrDefault(1), text, reading);
    }

    /// <summary>Written in kana alone, a line is its own reading.</summary>
    private void Speak(StoryLine line, StoryCast.Member[] speakers, string? mood, string text, StoryLine? reading)
    {
        // Repeating one sentence is allowed, because equal ones count once: 'はい！はい！' passes and
        // 'はい。いいえ。' does not.
        if (speakers.Length > 1 && text.Split(SentenceEnds, StringSplitOptions.RemoveEmptyEntries).Distinct().Count() > 1)
            throw line.Wrong("all of them would say all of this: one sentence, or a line for each");
        var (voice, seconds) = Sing(Array.ConvertAll(speakers, Play), text, reading);
        // Air finds the voice at its number minus one, so a 0 must not get that far.
        if (IsBroadcast && voice == 0)
            throw line.Wrong("nobody would hear this: it needs a reading");
        float[] mouth = [1, 1];
        var together = Array.ConvertAll(speakers, speaker => new ScenarioCommandModel.MultiHeroineParam(speaker.Id, mouth));
        // Whoever speaks becomes a performer in costume 1, unless she has one already.
        foreach (var speaker in speakers)
            costumes.TryAdd(speaker.Id, 1);
        if (speakers is [var one])
            Add(line, new ScenarioCommandModel { CommandType = CommandType.HeroineMessage, Id = one.Id, Message = text, Values = [voice], Rates = mouth });
        else
            Add(line, new ScenarioCommandModel
            {
                CommandType = IsPerformance ? CommandType.PlayLongVoice : CommandType.MultiHeroineMessage,
                Message = text, Values = [voice], MultiHeroineParams = together,
            });
        // Speech is never indented, so the last step is the one just added, and lips and subtitle
        // start along with it.
        if (IsPerformance)
        {
            steps[^1].Meanwhile.Add(new ScenarioCommandModel { CommandType = CommandType.SetMultiLipSync, Time = seconds, MultiHeroineParams = together });
            // A voice of 2.5 seconds keeps its subtitle for 3.3. Several speakers have no single
            // number, so they get 0 and a common name.
            steps[^1].Meanwhile.Add(new ScenarioCommandModel
            {
                CommandType = CommandType.SubTitle, Id = speakers.Length == 1 ? speakers[0].Id : 0, Message = text, Rates = [seconds + SubTitleTail],
                Name = speakers.Length == 1 ? "" : "みんな",
            });
        }
        // Only a mood requires the speakers to be on the stage; without one, a heroine can be
        // heard who is not seen.
        if (mood is not null)
            foreach (var speaker in speakers)
            {
                CheckStage(line, speaker);
                steps[^1].Meanwhile.Add(Act(line, speaker, [(0, mood)]));
            }

        // Voice and face share the mood: its expression colours how the line is said, and 0 is
        // used when no mood is given.
        Speaker? Play(StoryCast.Member speaker) =>
            speaker.Speaker is null ? null : Acting.Play(speaker.Speaker, mood is null ? 0 : MoodOf(line, speaker, mood).Expression, text);
    }

    /// <returns>The number of the voice and how long it is; 0 for none.</returns>
    private (int Number, float Seconds) Sing(Speaker?[] speakers, string text, StoryLine? reading)
    {
        Speaker[] throats = [.. speakers.OfType<Speaker>()];
        // If one of them has no voice, the whole line stays silent rather than being said by the
        // others alone.
        if (throats.Length < speakers.Length)
            return (0, 0);
        List<Mora> said;
        try
        {
            // A reading loses its '>'. Without one the text itself is tried, with its line breaks
            // as spaces.
            said = Kana.Read(reading?.Text[1..] ?? text.Replace('\n', ' '));
        }
        catch (FormatException e)
        {
            // Text that is not kana is simply not heard, but a reading that cannot be read is a
            // mistake in its own line.
            return reading is null ? (0, 0) : throw reading.Wrong(e.Message);
        }
        // Held breath is not heard.
        if (said.TrueForAll(static mora => mora.Vowel == 'Q'))
            return (0, 0);
        // Counted before the voice is added, so the first is 1.
        var number = voices.Count + 1;
        voices.Add(new SpokenLine($"{sheet}/{address.GetCueName(number, "")}", throats, said));
        return (number, voices[^1].Length);
    }

    private int Choose(StoryLine[] lines, int i)
    {
        var start = lines[i];
        // Read has already taken 'choose' out of this same line, so nothing may be left.
        start.End();
        // Takes the lines directly below that begin with '-', indented or not. '- Go home > door'
        // gives the text 'Go home' and the label 'door'; a second '>' is refused. NumberOf also
        // notes who is on the stage for each label.
        var choices = lines.Skip(i + 1).TakeWhile(static line => line.Text[0] == '-').Select(line => line.Text[1..].Split('>') is [var text, var label]
            ? new ScenarioCommandModel.SelectParam(NumberOf(line, label.Trim()), text.Trim())
            : throw line.Wrong("a choice is written as '- text > label'")).ToArray();
        if (choices.Length is 0 or > 3)
            throw start.Wrong("there are one to three choices");
        Add(start, new ScenarioCommandModel { CommandType = CommandType.Select, SelectParams = choices });
        // The last choice is the last line used: 'choose' at 10 with three choices answers 13.
        return i + choices.Length;
    }

    private int NumberOf(StoryLine line, string label)
    {
        // The first mention gives the number, be it a jump or the label itself: 10000, then 10001.
        // Its line is kept for the message in Finish.
        if (!labels.TryGetValue(label, out var known))
            labels[label] = known = (FirstLabel + labels.Count, line, []);
        // The set is shared with the dictionary's entry, so adding to it here is enough. It only
        // grows, with the stage of each mention.
        known.Stage.UnionWith(stage);
        return known.Number;
    }

    // People

    private StoryCast.Member Find(StoryLine line, string name) => cast.Find(name) ?? throw line.Wrong($"nobody knows '{name}'");

    /// <summary>
    /// Naming her also makes her a performer in costume 1, unless 'wears' or an earlier line gave
    /// her one.
    /// </summary>
    private StoryCast.Member Member(StoryLine line)
    {
        var member = Find(line, line.Next("a heroine"));
        costumes.TryAdd(member.Id, 1);
        return member;
    }

    /// <summary>
    /// For directions that need her to be seen already; Enter uses Member instead.
    /// </summary>
    private StoryCast.Member Actor(StoryLine line)
    {
        var member = Member(line);
        CheckStage(line, member);
        return member;
    }

    private void CheckStage(StoryLine line, StoryCast.Member member)
    {
        if (!stage.Contains(member.Id))
            throw line.Wrong("nobody sees her: she has not entered");
    }

    /// <summary>A mood by its name, or a motion and an expression like <c>23/2</c>.</summary>
    private static (int Motion, int Expression) MoodOf(StoryLine line, StoryCast.Member member, string name) =>
        name.Split('/') is [var motion, var expression] && int.TryParse(motion, out var first) && int.TryParse(expression, out var second) ? (first, second)
        : Array.Find(member.Moods, mood => mood.Name == name) is { } mood ? (mood.Motion, mood.Expression)
        : throw line.Wrong($"no mood '{name}'");

    /// <summary>
    /// Her facing goes with each mood, so it must be updated before this is called. The moods
    /// differ in time but share that facing.
    /// </summary>
    private ScenarioCommandModel Act(StoryLine line, StoryCast.Member member, IEnumerable<(float Time, string Mood)> moods) => new()
    {
        CommandType = CommandType.CharaMotion, Id = member.Id,
        CommandParams = [.. from act in moods
                            let mood = MoodOf(line, member, act.Mood)
                            let facing = facings.GetValueOrDefault(member.Id, DirectionType.Center)
                            select new CommandParam(act.Time, [mood.Motion, mood.Expression, (int)facing])],
    };
}
