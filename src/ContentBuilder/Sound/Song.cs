namespace ContentBuilder.Sound;

/// <summary>One player of a song: an instrument and its place in the mix.</summary>
internal sealed class Part
{
    public required string Name { get; init; }
    public required Instrument Instrument { get; init; }

    /// <summary>How loud it is heard while it plays, in decibels. The melody stands at 0.</summary>
    public float Level { get; set; }

    /// <summary>From -1, left, to 1, right.</summary>
    public float Pan { get; set; }

    /// <summary>How much of it goes into the room, the chorus and the echo.</summary>
    public float Room { get; set; } = 0.2f;
    public float Chorus { get; set; }
    public float Echo { get; set; }

    /// <summary>The lowest note of what it plays by pattern.</summary>
    public Pitch Lowest { get; set; } = new(60);

    /// <summary>Milliseconds between the notes of a chord.</summary>
    public float Strum { get; set; }
}

/// <summary>Some bars of a song: their chords, and a line for each part that plays.</summary>
internal sealed class Section
{
    public required string Name { get; init; }
    public float Level { get; set; }
    public Dictionary<string, (RecipeLine Line, List<string> Bars)> Lines { get; } = [];

    /// <summary>Attributes that the section has itself; the rest is taken from another section.</summary>
    public HashSet<string> Own { get; } = [];

    public int Bars => Lines["chords"].Bars.Count;
}

/// <summary>A piece of music as its recipe tells it.</summary>
/// <remarks>
/// After the settings and the parts come the sections. Each of their lines holds bars between upright strokes, and a bar
/// is cut evenly by what stands in it. A melody names its notes: <c>D5</c>, or <c>E</c> for the nearest one; <c>.</c> goes
/// on, <c>-</c> is silent, <c>D5+F#5</c> sounds together, <c>D5>E5</c> glides. A pattern needs no blanks and follows the
/// chords: <c>x</c>, <c>X</c> and <c>o</c> strike them normally, hard and softly, digits play a single note of them, and
/// <c>=</c> holds each one. A line shorter than its section begins again.
/// </remarks>
internal sealed class Song
{
    /// <summary>Under which names it can be played, each with its cue sheet.</summary>
    public string[] Cues { get; private set; } = [];

    public float Tempo { get; private set; } = 120;
    public int Beats { get; private set; } = 4;

    /// <summary>Where the off-beat lies between two beats: 0.5 is straight, 0.67 swings.</summary>
    public float Swing { get; private set; } = 0.5f;

    /// <summary>How long the room sounds, in seconds.</summary>
    public float Room { get; private set; } = 1.4f;

    /// <summary>By how many decibels it gives way in the range of speech, if people speak over it.</summary>
    public float Yields { get; private set; }

    public List<Part> Parts { get; } = [];
    public List<Section> Form { get; } = [];

    public double Bar => Beats * 60.0 / Tempo;
    public int Bars => Form.Sum(static section => section.Bars);

    public static Song Read(List<RecipeLine> lines, IReadOnlyDictionary<string, Instrument> instruments)
    {
        var song = new Song();
        var sections = new Dictionary<string, Section>();
        RecipeLine? form = null;
        Section? section = null;
        foreach (var line in lines)
        {
            switch (line.Word)
            {
                case "cue": song.Cues = line.Words; break;
                case "tempo": song.Tempo = line.Float(line.Rest); break;
                case "beats": song.Beats = (int)line.Float(line.Rest); break;
                case "swing": song.Swing = line.Float(line.Rest); break;
                case "room": song.Room = line.Float(line.Rest); break;
                case "yields": song.Yields = line.Float(line.Rest); break;
                case "form": form = line; break;
                case "part": song.Parts.Add(ReadPart(line, instruments)); break;
                case "section": sections[line.Rest] = section = new Section { Name = line.Rest }; break;
                case "like" when section is not null:
                    foreach (var (name, bars) in (sections.GetValueOrDefault(line.Rest) ?? throw line.Wrong($"no section '{line.Rest}' before this one")).Lines)
                        section.Lines[name] = bars;
                    break;
                case "level" when section is not null: section.Level = line.Float(line.Rest); break;
                default:
                    if (section is null || (line.Word != "chords" && song.Parts.All(part => part.Name != line.Word)))
                        throw line.Wrong($"no part '{line.Word}'");
                    AddBars(section, line);
                    break;
            }
        }
        foreach (var name in form?.Words ?? [])
            song.Form.Add(sections.GetValueOrDefault(name) ?? throw form!.Wrong($"no section '{name}'"));
        if (song.Form.Count == 0 || song.Cues.Length == 0)
            throw lines[0].Wrong("a song needs a cue and a form");
        foreach (var one in song.Form)
            foreach (var (name, (line, bars)) in one.Lines)
                if (!one.Lines.ContainsKey("chords") || one.Bars % bars.Count != 0)
                    throw line.Wrong($"{bars.Count} bars of {name} do not fit into section {one.Name}");
        return song;
    }

    private static Part ReadPart(RecipeLine line, IReadOnlyDictionary<string, Instrument> instruments)
    {
        if (line.Words is not [var name, var instrument, .. var settings])
            throw line.Wrong("a part needs a name and an instrument");
        return line.Fill(new Part
        {
            Name = name,
            Instrument = instruments.GetValueOrDefault(instrument) ?? throw line.Wrong($"no instrument '{instrument}'"),
        }, settings);
    }

    /// <summary>The first line of a part replaces what the section took from another one; further lines go on.</summary>
    private static void AddBars(Section section, RecipeLine line)
    {
        var bars = line.Rest.Trim('|').Split('|', StringSplitOptions.TrimEntries);
        if (section.Own.Add(line.Word))
            section.Lines[line.Word] = (line, [.. bars]);
        else
            section.Lines[line.Word].Bars.AddRange(bars);
    }
}
