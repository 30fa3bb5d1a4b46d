namespace ContentBuilder.Sound;

/// <summary>A short sound of the interface or the stage: a few notes at given seconds.</summary>
/// <remarks>
/// A file names a cue sheet and then its cues. Each line below a cue is an instrument and what it plays: the second at
/// which it starts, the note (<c>C5+E5</c> together, <c>C5>C6</c> gliding), its length and its force.
/// </remarks>
internal sealed class Effect
{
    public required string Cue { get; init; }

    /// <summary>In decibels against the usual effect.</summary>
    public float Level { get; set; }

    /// <summary>How much room is around it.</summary>
    public float Room { get; set; } = 0.15f;

    /// <summary>The second at which it begins anew when it is looped.</summary>
    public float Loop { get; set; }

    private readonly List<(Instrument Instrument, Note Note)> notes = [];

    public static List<Effect> Read(List<RecipeLine> lines, IReadOnlyDictionary<string, Instrument> instruments)
    {
        var effects = new List<Effect>();
        var sheet = "";
        foreach (var line in lines)
            if (line.Word == "sheet")
                sheet = line.Rest;
            else if (line.Word == "cue")
                effects.Add(line.Fill(new Effect { Cue = $"{sheet}/{line.Words[0]}" }, line.Words[1..]));
            else if (effects.Count > 0)
                effects[^1].AddNotes(line, instruments.GetValueOrDefault(line.Word) ?? throw line.Wrong($"no instrument '{line.Word}'"));
            else
                throw line.Wrong("notes need a cue above them");
        return effects;
    }

    private void AddNotes(RecipeLine line, Instrument instrument)
    {
        if (line.Words is not [var start, var names, var length, var force])
            throw line.Wrong("a note needs its second, its pitch, its length and its force");
        foreach (var name in names.Split('+'))
        {
            var way = name.Split('>');
            if (!Pitch.TryParse(way[0], out var pitch) || !Pitch.TryParse(way[^1], out var end))
                throw line.Wrong($"\"{name}\" should be a note");
            notes.Add((instrument, new Note(line.Float(start), line.Float(length), pitch, end, line.Float(force))));
        }
    }

    public EncodedCue Record()
    {
        var played = notes.ConvertAll(static note => (Sound: note.Instrument.Play(note.Note), At: Stereo.At(note.Note.Start)));
        var dry = new Stereo(played.Max(static one => one.At + one.Sound.Frames));
        foreach (var (sound, at) in played)
            dry.Add(sound, 1, at: at);
        var whole = new Stereo(dry.Frames + Stereo.At(0.4));
        whole.Add(dry, 1);
        if (Room > 0)
            AddRoom(whole);
        var peak = Math.Max(whole.Left.Max(MathF.Abs), whole.Right.Max(MathF.Abs));
        whole.Scale(Math.Min(Studio.Decibels(Level - 15) / Loudness.Loudest(whole), 0.7f / peak));
        whole = whole.Trimmed(Stereo.At(Loop));
        return EncodedCue.Encode(Cue, [whole.Left, whole.Right], Loop > 0 ? Stereo.At(Loop) : whole.Frames);
    }

    private void AddRoom(Stereo sound)
    {
        var send = new Stereo(sound.Frames);
        send.Add(sound, Room);
        Sound.Room.Add(sound, send, 0.7f);
    }
}
