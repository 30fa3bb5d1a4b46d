namespace ContentBuilder.Sound;

/// <summary>How an actress says some of her words. In a reading its name stands before them, and holds until the next such name.</summary>
/// <param name="Lift">Semitones above her usual voice.</param>
/// <param name="Fall">Semitones that each beat lies below the one before.</param>
/// <param name="Gap">Seconds between two words.</param>
/// <param name="Breath">The air that comes with the tone.</param>
/// <param name="Puff">The part of each vowel that is only breath.</param>
/// <param name="Smile">How much wider lips raise what resonates in the mouth.</param>
/// <param name="Level">How loud a line is that is all said like this.</param>
internal sealed record Delivery(
    float Tempo = 1, float Lift = 0, float Range = 1, float Fall = 0.15f, float Gap = 0, float Pause = 1,
    float Voice = 1, float Breath = 0, float Puff = 0, float Smile = 1, float Level = 1)
{
    /// <summary>The name of a sound of its own, with no words.</summary>
    public const string Sigh = "sigh";
    public const string Plain = "plain", Laugh = "laugh";

    private static readonly Dictionary<string, Delivery> All = new()
    {
        [Plain] = new(),
        ["whisper"] = new(Tempo: 0.92f, Range: 0.6f, Voice: 0.1f, Breath: 0.45f, Level: 0.5f),
        ["shout"] = new(Tempo: 0.95f, Lift: 3, Range: 1.2f, Voice: 1.3f, Level: 1.25f),
        ["smile"] = new(Lift: 0.7f, Range: 1.1f, Smile: 1.04f),
        [Laugh] = new(Tempo: 1.05f, Lift: 1.5f, Fall: 0.5f, Breath: 0.1f, Puff: 0.4f, Smile: 1.04f),
        ["falter"] = new(Tempo: 0.88f, Range: 0.7f, Gap: 0.13f, Pause: 1.3f, Breath: 0.06f),
        ["hurry"] = new(Tempo: 1.3f, Pause: 0.5f),
        ["linger"] = new(Tempo: 0.75f, Gap: 0.04f, Pause: 1.5f),
    };

    public static bool IsKnown(string name) => All.ContainsKey(name);
    public static Delivery Of(Mora mora) => All[mora.Delivery];
}
