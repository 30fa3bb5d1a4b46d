using ContentBuilder.Sound;
using Engine;

namespace ContentBuilder.Scenario;

/// <summary>The change of a heroine's voice by her mood: each number is a factor, but breath, which is added. Wide lips make her smaller.</summary>
internal readonly record struct Acting(float Pitch = 1, float Range = 1, float Tempo = 1, float Soft = 1, float Breath = 0, float Size = 1)
{
    private static readonly Acting Plain = new(1);
    private static readonly Acting Raised = new(Pitch: 1.05f, Range: 1.15f, Soft: 0.85f);
    private static readonly Acting Hesitant = new(Pitch: 0.98f, Range: 0.85f, Tempo: 0.94f, Breath: 0.04f);

    /// <summary>The voices of expressions, by their numbers.</summary>
    private static readonly Dictionary<int, Acting> Faces = new()
    {
        [2] = new(Pitch: 1.03f, Range: 1.2f, Size: 1.02f), // laughs
        [3] = new(Range: 1.2f, Tempo: 1.02f, Soft: 0.85f), // is angry
        [4] = new(Pitch: 0.96f, Range: 0.65f, Tempo: 0.92f, Soft: 1.15f, Breath: 0.06f), // is sad
        [5] = new(Pitch: 1.06f, Range: 1.25f), // is surprised
        [6] = new(Range: 0.8f, Tempo: 0.94f, Soft: 1.15f, Breath: 0.1f), // is shy
        [7] = new(Range: 0.85f, Tempo: 0.94f), // is serious
        [9] = new(Range: 0.75f, Tempo: 1.03f), // says what isn't true
        [10] = new(Pitch: 0.98f, Range: 0.85f, Breath: 0.05f), // worries
        [11] = new(Pitch: 0.96f, Range: 0.6f, Tempo: 0.88f, Breath: 0.08f), // is sleepy
        [13] = new(Pitch: 1.02f, Range: 1.12f, Size: 1.02f), // beams
        [14] = new(Range: 1.08f, Size: 1.015f), // smiles
        [15] = new(Range: 1.1f, Soft: 0.85f), // is determined
        [16] = new(Range: 0.85f, Tempo: 0.94f), // thinks
    };

    /// <param name="own">Her usual voice.</param>
    /// <param name="expression">The expression of her face meanwhile; 0 for none of its own.</param>
    /// <param name="text">The words: who cries out is louder than her face, and who begins with a silence hesitates.</param>
    public static Speaker Play(Speaker own, int expression, string text)
    {
        var manner = text.Contains("！！", StringComparison.Ordinal) ? Raised
            : text.StartsWith("……", StringComparison.Ordinal) && !text.Contains('！') ? Hesitant : Plain;
        return manner.Change(Faces.GetValueOrDefault(expression, Plain).Change(own));
    }

    /// <summary>The lines of a heroine's file, each as what she does with it wants it.</summary>
    public static List<SpokenLine> Play(List<SpokenLine> spoken, List<RecipeLine> written, CharacterMood[] moods)
    {
        var (played, expression, text) = (new List<SpokenLine>(), 0, "");
        foreach (var line in written)
            if (line.Word == "says")
                text = line.Rest;
            else if (line.Word == "acts")
                expression = ExpressionOf(line.Rest, moods);
            else if (line.Word is not ("speaker" or "sheet"))
            {
                var said = spoken[played.Count];
                played.Add(said with { Speakers = Array.ConvertAll(said.Speakers, own => Play(own, expression, text)) });
                (expression, text) = (0, "");
            }
        return played;
    }

    /// <summary>The expression of the first thing that she does.</summary>
    private static int ExpressionOf(string acts, CharacterMood[] moods)
    {
        var name = Array.Find(acts.Split(',')[0].Split(' '), static word => word.Contains('/') || word.Length > 0 && char.IsAsciiLetter(word[0]));
        return name?.Split('/') is [_, var number] ? int.Parse(number) : Array.Find(moods, mood => mood.Name == name)?.Expression ?? 0;
    }

    private Speaker Change(Speaker own) => this == Plain ? own : own with
    {
        Pitch = own.Pitch * Pitch, Range = own.Range * Range, Tempo = own.Tempo * Tempo, Soft = own.Soft * Soft, Size = own.Size * Size,
        Breath = Math.Min(0.5f, own.Breath + Breath),
    };
}
