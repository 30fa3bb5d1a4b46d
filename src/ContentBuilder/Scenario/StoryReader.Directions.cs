/*
 * Turns the words of a stage direction into a script command. Direct gets the lines that are not
 * speech, labels, choices or costumes; it lets Read pick a handler by the first word, then adds
 * the command that comes back. Handlers take their words out of the line, and what they leave over
 * is refused by the caller's End. Options are found anywhere in what is left of the line, while
 * other words count by their order. The handlers also update stage, spots, facings and effect in
 * the order of the text, and later directions and moods are checked or filled in from these.
 */
using BRIO;
using BRIO.Menu.Scenario;
using CommandParam = BRIO.Menu.Scenario.ScenarioCommandModel.CommandParam;
using TransitionType = BRIO.Menu.Scenario.TransitionType;

namespace ContentBuilder.Scenario;

/// <summary>Stage directions: what happens besides the lines.</summary>
partial class StoryReader
{
    /// <summary>
    /// Seconds for entering, leaving and moving when the line has no 'in'.
    /// </summary>
    private const float SlideTime = 0.4f;

    /// <summary>
    /// Numbers of the backgrounds, as in their file names. 'room' and 'picture' are only bases:
    /// Place adds a heroine's or a picture's number, so the room of heroine 5 is 105.
    /// </summary>
    private static readonly Dictionary<string, int> Places = new()
    {
        ["booth"] = 1, ["theatre"] = 2, ["lesson"] = 3, ["reception"] = 4, ["archive"] = 5,
        ["street"] = 6, ["cafe"] = 7, ["park"] = 8, ["hill"] = 9, ["roof"] = 10, ["office"] = 14, ["door"] = 15,
        ["train"] = 21, ["bus"] = 22, ["field"] = 23, ["planetarium"] = 24, ["cape"] = 28, ["foyer"] = 56,
        ["room"] = 100, ["picture"] = 200,
    };

    /// <summary>
    /// The position plus one is the variant in the background's file name: 'evening' is 2.
    /// Reordering these would pick other files.
    /// </summary>
    private static readonly string[] Hours = ["day", "evening", "night", "rain"];

    /// <summary>Names of sounds, as in <c>content/Sound/Effects/Scenario.effects</c>.</summary>
    private static readonly string[] Sounds =
    [
        "", "knock", "door", "phone", "run", "fall", "idea", "huh", "shock", "stomach", "oven", "applause", "crow", "rain", "clock", "slide", "tada",
        "lamp", "bell", "keys", "plate", "bowl", "drop",
    ];

    /// <summary>
    /// The position goes into the command as its Id, so the order matters. Unlike the lists that
    /// OneOf reads, position 0 is a real choice here.
    /// </summary>
    private static readonly string[] Transitions = ["plain", "black", "white", "cut", "cross", "dissolve"];
    /// <summary>
    /// The empty name holds position 0, which means no effect; OneOf never accepts it. 'sepia' is
    /// 4.
    /// </summary>
    private static readonly string[] Effects = ["", "black", "white", "shade", "sepia", "memory", "green"];

    private static readonly string[] Overlays = ["", "finder", "cinema", "flowers", "umbrella"];

    /// <summary>
    /// Negative is left of the middle. A line may also give a plain number instead of a name.
    /// </summary>
    private static readonly Dictionary<string, int> Spots = new() { ["farleft"] = -430, ["left"] = -300, ["center"] = 0, ["right"] = 300, ["farright"] = 430 };

    /// <summary>Anything this far is out of sight.</summary>
    private const int Outside = 1150;

    /// <summary>
    /// Where each heroine last entered or moved to, in the order of the text. Entries outlast her
    /// leaving; entering again overwrites them.
    /// </summary>
    private readonly Dictionary<int, int> spots = [];

    /// <summary>The effect that lies over the picture; 0 for none.</summary>
    private int effect;

    private void Direct(StoryLine line, string word)
    {
        // Read is done before Add begins, so a command that a handler adds by itself, as Scene
        // does, stands before the one it returns.
        Add(line, Read(line, word));
        // Looked for only now, because Read must first have taken the words before it.
        if (word != "scene" || line.NextOf("stay") is not null)
            return;
        // The hiding joins the step that holds the change of scene. Clearing the stage with it
        // makes a later 'act' or 'leave' fail until she enters again.
        steps[^1].Meanwhile.Add(new ScenarioCommandModel { CommandType = CommandType.CharaHideAll });
        stage.Clear();
    }

    /// <summary>
    /// Values in an initializer are read from the line in the order they are written here. In
    /// 'sound', 'after' is taken out first, so that 'sound after 2 bell' still finds 'bell' as its
    /// next word; swapping the two would break that.
    /// </summary>
    private ScenarioCommandModel Read(StoryLine line, string word) => word switch
    {
        "start" => Start(line),
        "scene" => Scene(line),
        "end" => End(line),
        "go" => new ScenarioCommandModel { CommandType = CommandType.Jump, Id = NumberOf(line, line.Next("a label")) },
        "wait" => new ScenarioCommandModel { CommandType = CommandType.Wait, Time = line.Float("seconds") },
        "enter" => Enter(line),
        "leave" => Leave(line),
        "move" => Timed(line, CommandType.CharaMove, Move),
        "act" => Act(line),
        "look" => Timed(line, CommandType.CharaEyeControl, static (line, after, _) =>
            new CommandParam(after, [line.NextOf("others") is null ? line.Int("an angle") : 0])),
        "eyes" => Timed(line, CommandType.CharaEyeClose, static (line, after, _) => new CommandParam(after, [Switch(line, "closed", "open") ? 1 : 0])),
        "music" => Music(line),
        "sound" => new ScenarioCommandModel { CommandType = CommandType.SetSe, Time = line.Option("after", 0), Id = OneOf(line, Sounds, "a sound") },
        "loop" => Loop(line),
        "telop" => Telop(line),
        "window" => new ScenarioCommandModel { CommandType = CommandType.WindowView, IsActive = Switch(line, "on", "off") },
        "still" => new ScenarioCommandModel
        {
            CommandType = CommandType.Still, FadeTime = line.Option("in", 0.5f), Id = line.Int("a still"), IsActive = line.NextOf("off") is null,
        },
        "flash" => new ScenarioCommandModel { CommandType = CommandType.ViewEffect, Id = (int)ViewEffectType.CameraFlash },
        "effect" => Effect(line),
        "overlay" => line.NextOf("off") is not null ? new ScenarioCommandModel { CommandType = CommandType.SetOverlay }
            : new ScenarioCommandModel { CommandType = CommandType.SetOverlay, Id = OneOf(line, Overlays, "an overlay"), IsActive = true },
        "sway" => Sway(line),
        "movie" => Movie(line),
        _ => throw line.Wrong($"nobody knows how to '{word}'"),
    };

    // Places

    private ScenarioCommandModel Start(StoryLine line) => new() { CommandType = CommandType.Start, Values = Place(line) };

    /// <summary>Changes the place. Heroines and words of the old one go, unless the line ends with <c>stay</c>: then only the words do.</summary>
    private ScenarioCommandModel Scene(StoryLine line)
    {
        // The position in Transitions is the number: 'by cut' gives 3. An unknown name gives -1
        // and is refused below.
        var transition = line.Option("by") is { } name ? Array.IndexOf(Transitions, name) : (int)TransitionType.FadeBlack;
        if (transition < 0)
            throw line.Wrong($"a scene changes by {string.Join(", ", Transitions)}");
        var save = (int)line.Option("save", 0);
        // Left inactive, this closes the window. It is added here because Direct adds the returned
        // command afterwards, and the words must go before the place does.
        Add(line, new ScenarioCommandModel { CommandType = CommandType.WindowView });
        return new ScenarioCommandModel { CommandType = CommandType.ChangeScene, Id = transition, Values = [.. Place(line), save] };
    }

    /// <summary>The place, its variant, its music, and how it is there.</summary>
    private int[] Place(StoryLine line)
    {
        // The options go first, or 'scene music 3 cafe' would take 'music' for the place. 0 stands
        // for no song.
        var song = (int)line.Option("music", 0);
        var action = (int)line.Option("as", 0);
        var name = line.Next("a place");
        if (!Places.TryGetValue(name, out var id))
            throw line.Wrong($"there are these places: {string.Join(", ", Places.Keys)}");
        // Member also enters her among the performers, even if only her room is seen.
        if (name == "room")
            id += Member(line).Id;
        else if (name == "picture")
            id += line.Int("which picture");
        // Without a word for the hour the variant is 1, the same as 'day'.
        var hour = line.NextOf(Hours) is { } word ? Array.IndexOf(Hours, word) + 1 : 1;
        // A missing picture is found while reading: 'cafe evening' needs
        // Backgrounds/Background007_2.xml.
        if (!File.Exists(Path.Combine(root, $"Backgrounds/Background{id:D3}_{hour}.xml")))
            throw line.Wrong($"'{name}' is not there by {Hours[hour - 1]}");
        places.Add(new ScenarioAsset.Background(id, hour));
        if (song > 0)
            music.Add(song);
        // Air reads these by position, with the song third and the action fourth; keep the order.
        return [id, hour, song, action];
    }

    private ScenarioCommandModel Music(StoryLine line)
    {
        var fade = line.Option("in", 1);
        var isOn = line.NextOf("off") is null;
        // 'off' has to be tried before this, since it is followed by no number.
        var song = isOn ? line.Int("a song") : 0;
        if (isOn)
            music.Add(song);
        return new ScenarioCommandModel { CommandType = CommandType.SetBgm, Id = song, IsActive = isOn, FadeTime = fade };
    }

    private ScenarioCommandModel Effect(StoryLine line)
    {
        // Read from left to right: 'effect sepia on in 2' takes out the 2, then 'sepia' as 4, then
        // 'on'.
        var (fade, kind, isOn) = (line.Option("in", 0.5f), OneOf(line, Effects, "an effect"), Switch(line, "on", "off"));
        // One number is remembered: another 'on' replaces it, 'off' sets it to 0.
        effect = isOn ? kind : 0;
        return new ScenarioCommandModel { CommandType = CommandType.ViewEffectLoop, Time = fade, Id = kind, IsActive = isOn };
    }

    private ScenarioCommandModel End(StoryLine line)
    {
        // Whatever Effect or Movie left on must be switched off before the end, judged by the
        // order of the text and not by jumps.
        if (effect > 0)
            throw line.Wrong($"'{Effects[effect]}' is still on");
        // 'credits' is looked for before 'continued', and each only as the next word, so the two
        // must be written in that order.
        return new ScenarioCommandModel
        {
            CommandType = CommandType.End, IsActive = line.NextOf("credits") is not null,
            Id = (int)(line.NextOf("continued") is null ? EndAnimeType.End : EndAnimeType.ToBeContinued),
        };
    }

    private static ScenarioCommandModel Loop(StoryLine line)
    {
        // 'off' is tried before a sound is asked for, so a loop is stopped without naming it.
        var (after, fade, isOn) = (line.Option("after", 0), line.Option("in", 0.5f), line.NextOf("off") is null);
        var sound = isOn ? OneOf(line, Sounds, "a sound") : 0;
        return new ScenarioCommandModel { CommandType = CommandType.SetSeLoop, Time = after, FadeTime = fade, IsActive = isOn, Id = sound };
    }

    private static ScenarioCommandModel Telop(StoryLine line)
    {
        // Taken out first, since all words left over become the text.
        var time = line.Option("for", 1.5f);
        var text = line.Next("a text");
        // The words were split at spaces, so several spaces in a row come out as one.
        while (line.HasMore)
            text += " " + line.Next("");
        return new ScenarioCommandModel { CommandType = CommandType.SetTelop, Name = text, Time = time };
    }

    /// <summary>
    /// An effect named by 'behind' counts as switched on, so 'end' is refused until an 'effect'
    /// line turns it off. Without 'behind' none is remembered.
    /// </summary>
    private ScenarioCommandModel Movie(StoryLine line)
    {
        // The effect stays over the screen when the movie is over.
        var cover = effect = line.Option("behind") is { } name ? Array.IndexOf(Effects, name) : 0;
        var (time, movie) = (line.Option("in", 0.5f), line.Next("a movie"));
        movies.Add(movie);
        return new ScenarioCommandModel { CommandType = CommandType.SetMovie, Name = movie, Id = cover, Time = time };
    }

    // People

    /// <summary>She faces the middle, unless told otherwise.</summary>
    private ScenarioCommandModel Enter(StoryLine line)
    {
        var (after, fade, scale, height) = (line.Option("after", 0), line.Option("in", SlideTime), line.Option("near", 1), line.Option("up", 0));
        var (from, facing) = (line.Option("from"), line.Option("facing"));
        var member = Member(line);
        // Add answers false for a heroine who is on the stage, so entering twice is a mistake.
        if (!stage.Add(member.Id))
            throw line.Wrong("she is there already");
        // She has no side yet, hence the 0: 'outside' as her spot means the right one.
        var spot = spots[member.Id] = Spot(line, 0);
        // A spot of -300 gives 2, 300 gives 3 and the middle 1.
        var direction = facing is null ? (DirectionType)(spot == 0 ? 1 : spot < 0 ? 2 : 3) : Direction(line, facing);
        // Kept for later, because Act sends her facing along with each mood.
        facings[member.Id] = direction;
        var (motion, expression) = MoodOf(line, member, line.HasMore ? line.Next("") : "Normal");
        // Where she slides in from: with 'left from outside' she starts at -1150 and ends at -300.
        // Without 'from' both are the same and she does not slide.
        var start = from switch
        {
            null => spot,
            "outside" => spot < 0 ? -Outside : Outside,
            _ => Spots.TryGetValue(from, out var known) ? known : int.TryParse(from, out var place) ? place : throw line.Wrong($"no spot '{from}'"),
        };
        return new ScenarioCommandModel
        {
            CommandType = CommandType.CharaShow, Id = member.Id, Time = after, FadeTime = fade,
            Values = [motion, expression, (int)direction, start, spot], Rates = [height, scale],
        };
    }

    private ScenarioCommandModel Leave(StoryLine line)
    {
        var (after, fade) = (line.Option("after", 0), line.Option("in", SlideTime));
        // Must come before Actor, which would look for a heroine called 'all'.
        if (line.NextOf("all") is not null)
        {
            stage.Clear();
            return new ScenarioCommandModel { CommandType = CommandType.CharaHideAll, Time = after, FadeTime = fade };
        }
        var member = Actor(line);
        stage.Remove(member.Id);
        var here = spots.GetValueOrDefault(member.Id);
        // 'outside' goes by the side she stands on. With no spot given she disappears where she
        // is.
        int[] way = [line.HasMore ? Spot(line, here) : here];
        return new ScenarioCommandModel { CommandType = CommandType.CharaHide, Id = member.Id, Time = after, FadeTime = fade, Values = way };
    }

    private ScenarioCommandModel Act(StoryLine line)
    {
        var member = Actor(line);
        // Taken out before the loop, which would read it as a mood. The new facing also holds for
        // her later acts.
        if (line.Option("facing") is { } facing)
            facings[member.Id] = Direction(line, facing);
        var acts = new List<(float, string)>();
        // At least one mood is needed. 'happy sad at 1.5' gives happy at 0 and sad at 1.5.
        do
        {
            var mood = line.Next("a mood");
            acts.Add((line.NextOf("at") is null ? 0 : line.Float("seconds"), mood));
        }
        while (line.HasMore);
        return Act(line, member, acts);
    }

    /// <summary>Her head drifts while she listens; only performances know it.</summary>
    private ScenarioCommandModel Sway(StoryLine line)
    {
        var (after, member) = (line.Option("after", 0), Actor(line));
        return new ScenarioCommandModel
        {
            CommandType = CommandType.CharaWaveFace, Id = member.Id, Time = after, IsActive = Switch(line, "on", "off"), Rates = [0.35f, 1.6f, 1, 0.5f],
        };
    }

    /// <summary>
    /// Takes what these directions share, the delay and the heroine, and leaves the rest to read.
    /// The delay goes into the parameter and not into the command's Time. She must be on the stage.
    /// </summary>
    private ScenarioCommandModel Timed(StoryLine line, CommandType type, Func<StoryLine, float, int, CommandParam> read)
    {
        var (after, member) = (line.Option("after", 0), Actor(line));
        return new ScenarioCommandModel { CommandType = type, Id = member.Id, CommandParams = [read(line, after, member.Id)] };
    }

    private CommandParam Move(StoryLine line, float after, int heroine)
    {
        var time = line.Option("in", SlideTime);
        // The old spot is looked up before the new one replaces it, so 'outside' from -300 leads
        // to -1150. She stays on the stage even there, and can still act or move back.
        return new CommandParam(after, [spots[heroine] = Spot(line, spots.GetValueOrDefault(heroine)), time]);
    }

    private static DirectionType Direction(StoryLine line, string facing) =>
        Enum.TryParse<DirectionType>(facing, ignoreCase: true, out var direction) ? direction : throw line.Wrong("she faces left, right or center");

    /// <param name="line">Names it, or gives its place.</param>
    /// <param name="here">Where she stands: she goes out on that side.</param>
    private static int Spot(StoryLine line, int here) => line.Next("a spot") is var word && Spots.TryGetValue(word, out var spot) ? spot
        : int.TryParse(word, out var place) ? place
        : word == "outside" ? here < 0 ? -Outside : Outside
        : throw line.Wrong($"there are these spots: {string.Join(", ", Spots.Keys)}, outside");

    /// <summary>
    /// The word is required: neither of the two is a mistake, not a default.
    /// </summary>
    private static bool Switch(StoryLine line, string on, string off) =>
        line.NextOf(on, off) is { } word ? word == on : throw line.Wrong($"expected '{on}' or '{off}' here");

    /// <summary>
    /// Answers with the position in the list. Position 0 is the empty name, so it counts as not
    /// found, like -1, and the message leaves it out.
    /// </summary>
    private static int OneOf(StoryLine line, string[] names, string what) =>
        Array.IndexOf(names, line.Next(what)) is > 0 and var place ? place : throw line.Wrong($"there are {string.Join(", ", names[1..])}");
}
