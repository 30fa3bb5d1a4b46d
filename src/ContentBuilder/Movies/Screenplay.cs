using System.Globalization;
using ContentBuilder.Sound;
using Engine;

namespace ContentBuilder.Movies;

/// <summary>A role of a film: how whoever reads it changes her voice, and what she says when she tries it.</summary>
/// <remarks><c>&lt;role id="12" pitch="1.05" range="1.3" tone="#F7B52F">おはようございま'す！&lt;/role></c></remarks>
internal sealed record Role(int Id, float Pitch, float Range, float Tempo, float Breath, Markup Source)
{
    public static Role Read(Markup role) =>
        new((int)Storyboard.Number(role, "id"), Of(role, "pitch", 1), Of(role, "range", 1), Of(role, "tempo", 1), Of(role, "breath", 0), role);

    /// <summary>A heroine's voice in this role.</summary>
    public Speaker Play(Speaker own) => own with
    {
        Pitch = own.Pitch * Pitch, Range = own.Range * Range, Tempo = own.Tempo * Tempo, Breath = Math.Min(0.6f, own.Breath + Breath),
    };

    private static float Of(Markup role, string name, float usual) => role[name] is null ? usual : Storyboard.Number(role, name);
}

/// <summary>A film as its storyboard tells it: what is said and when, what is heard, and all that is drawn.</summary>
/// <remarks>
/// <code>
/// &lt;movie chapter="1" …>
///   &lt;shot from="2" to="6">
///     &lt;say at="1.5" who="12">おはようございます！&lt;/say>
///     &lt;sound at="0.3">marimba 0 C4 0.4 0.9; pizz 0.1 E4 0.3 0.6&lt;/sound>
/// </code>
/// Each line becomes a point at which the voice comes in, and a <c>caption</c>, which the work defines and which gets the words of the
/// line and of its role. <c>reads</c> says how a line sounds where its letters don't. A movie with <c>parts</c> is those in one piece.
/// </remarks>
internal sealed class Screenplay
{
    private const float TimeOfMora = 1 / 6f, TimeOfBreath = 0.3f, TimeOfSilence = 0.5f;

    /// <summary>How long the words stay when they have been said.</summary>
    private const float Afterglow = 0.5f;

    /// <param name="Role">The role that speaks.</param>
    /// <param name="Name">The line's number: the chapter's, and its own among those of the role.</param>
    /// <param name="At">In seconds from the start.</param>
    /// <param name="Length">Seconds that the slowest voice needs.</param>
    public sealed record Line(int Role, string Name, float At, float Length, Markup Source)
    {
        public string Reading => Source["reads"] ?? Source.Text;
    }

    private readonly int chapter;
    private readonly Dictionary<int, Role> roles;

    public Screenplay(Markup movie, IEnumerable<Markup> shared)
    {
        roles = shared.Where(static child => child.Tag == "role").Select(Role.Read).ToDictionary(static role => role.Id);
        chapter = movie["chapter"] is null ? 0 : (int)Storyboard.Number(movie, "chapter");
        Length = Storyboard.Number(movie, "length");
        Read(movie, 0);
        Lines.Sort(static (one, other) => one.At.CompareTo(other.At));
        foreach (var (before, line) in Lines.Zip(Lines.Skip(1)))
            if (before.At + before.Length is var end && line.At > before.At && line.At < end - TimeOfSilence)
            {
                var what = FormattableString.Invariant($"the line before needs until {end:0.0}, and this one comes at {line.At:0.0}");
                throw new MarkupException([new Mistake(movie.File, line.Source.Line, what)]);
            }
        Movie = movie.With(children: [.. movie.Children, .. Lines.Select(Caption)]);
    }

    private Screenplay(Markup movie, Screenplay[] parts)
    {
        (roles, Length) = (parts[0].roles, parts.Sum(static part => part.Length));
        var (children, start) = (new List<Markup>(), 0f);
        foreach (var part in parts)
        {
            Lines.AddRange(part.Lines.Select(line => line with { At = line.At + start }));
            Sounds.AddRange(part.Sounds.Select(sound => (sound.At + start, sound.Source)));
            var content = part.Movie.Children.ToLookup(static child => child.Tag == "define");
            children.AddRange(content[true]);
            children.Add(Element(part.Movie, "shot", [("from", Write(start)), ("to", Write(start + part.Length))], [Ground(part.Movie), .. content[false]]));
            start += part.Length;
        }
        var look = parts[0].Movie.Attributes.Where(static attribute => attribute.Name is "size" or "ground");
        Movie = parts[0].Movie.With([.. look, ("length", Write(Length))], children);
        Parts = parts;
    }

    public static Screenplay Join(Markup movie, Screenplay[] parts) => new(movie, parts);

    /// <summary>The markup of the picture, with the words of all lines.</summary>
    public Markup Movie { get; }
    public float Length { get; }
    public List<Line> Lines { get; } = [];
    public List<(float At, Markup Source)> Sounds { get; } = [];
    public Screenplay[] Parts { get; } = [];

    private void Read(Markup element, float start)
    {
        foreach (var child in element.Children)
            switch (child.Tag)
            {
                case "shot":
                    Read(child, start + Storyboard.Number(child, "from"));
                    break;
                case "say":
                    var who = (int)Storyboard.Number(child, "who");
                    if (!roles.ContainsKey(who))
                        throw new MarkupException([new Mistake(child.File, child.Line, $"there is no role {who}")]);
                    var count = Lines.Count(line => line.Role == who) + 1;
                    Lines.Add(new Line(who, $"{chapter}{count:00}", start + Storyboard.Number(child, "at"), TimeOf(child["reads"] ?? child.Text), child));
                    break;
                case "sound":
                    Sounds.Add((start + Storyboard.Number(child, "at"), child));
                    break;
            }
    }

    private static float TimeOf(string reading) =>
        reading.Count(static sign => char.IsLetter(sign) && !"ゃゅょャュョァィゥェォ".Contains(sign) || sign == 'ー') * TimeOfMora
        + reading.Count(static sign => sign is '、' or '　') * TimeOfBreath + reading.Count(static sign => sign == '…') / 2f * TimeOfSilence + TimeOfBreath;

    private Markup Caption(Line line)
    {
        (string, string)[] words =
        [
            ("say", line.Source.Text), ("wide", Write(64 + 34 * line.Source.Text.Sum(static sign => "！？、。　…".Contains(sign) ? 0.8f : 1))),
            ("later", Write(line.At)), ("till", Write(line.Length + Afterglow)), ("gone", Write(line.Length + Afterglow + 0.15f)), ("of", "caption"),
        ];
        // Attributes of the line itself go before those of its role.
        var own = line.Source.Attributes.Where(static attribute => attribute.Name is not ("at" or "who" or "reads"));
        var role = roles[line.Role].Source.Attributes
            .Where(attribute => line.Source[attribute.Name] is null && attribute.Name is not ("id" or "pitch" or "range" or "tempo" or "breath"));
        var looks = own.Concat(role).Select(static attribute => (attribute.Name == "place" ? "at" : attribute.Name, attribute.Value));
        return Element(line.Source, "use", [.. words, .. looks], []);
    }

    private static Markup Ground(Markup movie)
    {
        var size = movie["size"]!.Split(' ').Select(static side => float.Parse(side, CultureInfo.InvariantCulture) / 2);
        return Element(movie, "rect", [("size", movie["size"]!), ("at", string.Join(' ', size.Select(Write))), ("fill", movie["ground"] ?? "#000000")], []);
    }

    private static Markup Element(Markup from, string tag, (string, string)[] attributes, Markup[] children) =>
        new() { File = from.File, Line = from.Line, Tag = tag, Attributes = attributes, Children = children };

    private static string Write(float number) => number.ToString("0.###", CultureInfo.InvariantCulture);
}
