namespace Engine;

/// <summary>
/// Reflexes of a character, on top of her motions: she blinks, follows with her eyes and moves her mouth. Her own
/// generator decides when, so the game's random numbers stay as they are.
/// </summary>
public sealed class CharacterReflexes(int seed)
{
    private readonly SeededRandom random = new(seed);
    // Characters who come together do not blink together.
    private float untilBlink = new SeededRandom(seed).Range(0.5f, 4f), blink = -1, talk, gazeX, gazeY, untilGlance = 2;
    private (float X, float Y) glance;

    public bool Blinks { get; set; } = true;

    /// <summary>How far the eyes are open by the game's will, from 0 to 1.</summary>
    public float Eyes { get; set; } = 1;

    /// <summary>How far the mouth is open, from 0 to 1.</summary>
    public float Mouth { get; set; }

    /// <summary>Moves the mouth without a voice: how fast, and how wide. Off at 0.</summary>
    public float TalkSpeed { get; set; }
    public float TalkSize { get; set; } = 1;

    /// <summary>Where she looks, from -1 to 1 to the right and up; without one her eyes wander a little.</summary>
    public (float X, float Y)? Gaze { get; set; }

    /// <summary>How far the body turns with the gaze, from 0 to 10.</summary>
    public float BodyFollows { get; set; }

    /// <summary>Looks straight ahead again without a way there.</summary>
    public void ResetGaze() => gazeX = gazeY = 0;

    /// <summary>Moves on by a frame and adds to what the motions have set.</summary>
    public void Apply(float time, CharacterFigure figure)
    {
        var eyes = Eyes * (Blinks ? Blink(time) : 1);
        figure[CharacterParameter.EyeOpenLeft] *= eyes;
        figure[CharacterParameter.EyeOpenRight] *= eyes;
        figure[CharacterParameter.MouthOpen] = MathF.Max(figure[CharacterParameter.MouthOpen], MathF.Max(Mouth, Talk(time)));

        var follow = 1 - MathF.Exp(-10 * time);
        var (x, y) = Gaze ?? Glance(time);
        gazeX += (x - gazeX) * follow;
        gazeY += (y - gazeY) * follow;
        figure[CharacterParameter.GazeX] = Math.Clamp(figure[CharacterParameter.GazeX] + gazeX, -1.2f, 1.2f);
        figure[CharacterParameter.GazeY] = Math.Clamp(figure[CharacterParameter.GazeY] + gazeY, -1.2f, 1.2f);
        figure[CharacterParameter.HeadYaw] += gazeX * 0.55f;
        figure[CharacterParameter.HeadPitch] += gazeY * 0.6f;
        figure[CharacterParameter.HeadRoll] += gazeX * gazeY * -4;
        figure[CharacterParameter.BodyYaw] += gazeX * BodyFollows * 0.035f;
        figure[CharacterParameter.BodyRoll] += gazeX * BodyFollows * 0.2f;
    }

    private (float X, float Y) Glance(float time)
    {
        untilGlance -= time;
        if (untilGlance > 0)
            return glance;
        untilGlance = random.Range(1.2f, 3.6f);
        // Every other time back to the player.
        return glance = glance == default ? (random.Range(-0.24f, 0.24f), random.Range(-0.1f, 0.14f)) : default;
    }

    private float Blink(float time)
    {
        const float Closing = 0.07f, Closed = 0.04f, Opening = 0.13f;
        if (blink < 0)
        {
            untilBlink -= time;
            if (untilBlink > 0)
                return 1;
            // Now and then twice in a row.
            untilBlink = random.Value() < 0.15f ? 0.12f : random.Range(2f, 5.5f);
            blink = 0;
        }
        blink += time;
        if (blink < Closing)
            return 1 - blink / Closing;
        if (blink < Closing + Closed)
            return 0;
        var open = (blink - Closing - Closed) / Opening;
        if (open < 1)
            return open;
        blink = -1;
        return 1;
    }

    private float Talk(float time)
    {
        if (TalkSpeed <= 0)
            return 0;
        talk += time * TalkSpeed;
        // Two uneven rhythms sound less like a machine than one.
        return Math.Clamp(MathF.Abs(MathF.Sin(talk * 7.3f)) * (0.65f + 0.35f * MathF.Sin(talk * 3.1f)) * TalkSize, 0, 1);
    }
}
