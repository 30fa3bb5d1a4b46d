using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>Sounds that are loaded together, each known by its name and its number.</summary>
/// <remarks>
/// The index is text: a first line <see cref="Signature"/>, a line of name, frames, turning frame, offset and size for
/// each cue, and an empty line. The sounds follow it, or lie in a second file; offsets count from the first of them.
/// Further takes of a cue <c>hello</c> are named <c>hello+2</c>, <c>hello+3</c> and so on.
/// </remarks>
public sealed class CueSheet
{
    internal const string Signature = "cue sheet";

    private readonly Dictionary<string, Cue> byName = new(StringComparer.Ordinal);

    /// <summary>The take of each cue that was heard last.</summary>
    private readonly Dictionary<string, int> heard = [];

    private CueSheet(string name) => Name = name;

    public string Name { get; }

    /// <summary>In the order of their numbers. The first is the sheet's default.</summary>
    public IReadOnlyList<Cue> Cues { get; private init; } = [];

    public Cue? Find(string name) => byName.GetValueOrDefault(name);

    /// <summary>The takes of a cue in turn.</summary>
    public Cue? Next(string name)
    {
        var take = heard.GetValueOrDefault(name) + 1;
        var cue = take > 1 ? Find($"{name}+{take}") : null;
        heard[name] = cue is null ? 1 : take;
        return cue ?? Find(name);
    }

    public Cue? Find(int number) => number >= 0 && number < Cues.Count ? Cues[number] : null;

    /// <param name="data">The file with the sounds, or nothing when they follow the index.</param>
    /// <exception cref="InvalidDataException">Names the file that is damaged.</exception>
    public static CueSheet Read(string name, string index, string? data = null)
    {
        using var reader = new StreamReader(index, Encoding.UTF8);
        if (reader.ReadLine() != Signature)
            throw new InvalidDataException($"{index} is no cue sheet");
        var lines = new List<string>();
        while (reader.ReadLine() is { Length: > 0 } line)
            lines.Add(line);

        var start = data is null ? Encoding.UTF8.GetByteCount(Signature) + 2 + lines.Sum(static line => Encoding.UTF8.GetByteCount(line) + 1) : 0;
        var file = data ?? index;
        var length = new FileInfo(file) is { Exists: true } info ? info.Length : throw new FileNotFoundException($"{file} is missing", file);
        var cues = new List<Cue>();
        var sheet = new CueSheet(name) { Cues = cues };
        foreach (var line in lines)
        {
            var parts = line.Split(' ');
            if (parts.Length != 5 || !Number(parts[1], out var frames) || !Number(parts[2], out var turn)
                || !Number(parts[3], out var offset) || !Number(parts[4], out var size) || turn == 0 || turn > frames)
                throw new InvalidDataException($"{index} is damaged at '{line}'");
            if ((long)start + offset + size > length)
                throw new InvalidDataException($"{file} is cut short: {parts[0]} is not whole");
            var cue = new Cue
            {
                Name = parts[0], Number = cues.Count, Sheet = name, Frames = frames, Turn = turn,
                File = file, Offset = start + offset, Size = size,
            };
            cues.Add(cue);
            sheet.byName.TryAdd(cue.Name, cue);
        }
        return sheet;

        static bool Number(string text, out int value) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out value);
    }
}
