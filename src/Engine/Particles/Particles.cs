using System.Numerics;
using SkiaSharp;

namespace Engine;

public enum EmitterShape
{
    /// <summary>Anywhere in the object's rectangle; a size of 0 makes it a line or a point.</summary>
    Box,

    /// <summary>Anywhere in the ellipse within the rectangle.</summary>
    Disc,

    /// <summary>On the edge of that ellipse.</summary>
    Ring,
}

/// <summary>
/// Throws small pictures from its rectangle and draws them in one go. Emitters below it belong to the same effect: what is
/// called on the outermost one reaches all.
/// </summary>
/// <remarks>
/// Where a particle is follows from its age alone, so an effect looks the same however long the frames are. It draws its
/// chances from a generator of its own. While it plays, its canvas is drawn anew in every frame: over a busy screen it wants
/// a canvas of its own.
/// </remarks>
public sealed partial class Particles : Graphic
{
    private const float ShortestRound = 1 / 30f;

    private static readonly RunLocal<int> Played = new(static () => 0);

    private SeededRandom random = new(0);
    private Particles[]? effect;
    private bool isEmitting;
    private float time;
    private int born;

    /// <summary>Particles don't catch touches: nobody taps what only flies past.</summary>
    public Particles() => Touchable = false;

    // The thrown particles

    /// <summary>A soft dot if there is none.</summary>
    [Authored] public Sprite? Sprite { get; set; }

    /// <summary>Pictures side by side in the sprite, which a particle shows in turn: a sheet of paper from all sides.</summary>
    [Authored] public int Pictures { get; set; } = 1;

    /// <summary>How often a second a particle goes through its pictures.</summary>
    [Authored] public Between Tumble { get; set; }

    /// <summary>The longer side of a particle.</summary>
    [Authored] public Between Diameter { get; set; } = 24;

    /// <summary>Each particle has one of these.</summary>
    [Authored] public List<Color> Colors { get; set; } = [];

    /// <summary>The colour that all have at the end of their life.</summary>
    [Authored] public Color? LastColor { get; set; }

    /// <summary>Adds its light to what lies below instead of covering it.</summary>
    [Authored] public bool Glows { get; set; }

    // When

    /// <summary>Seconds before the first one.</summary>
    [Authored] public float Delay { get; set; }

    /// <summary>Seconds in which particles are thrown.</summary>
    [Authored] public float Duration { get; set; } = 1;
    [Authored] public bool Loop { get; set; }

    /// <summary>Particles thrown at once at the beginning, and at each return to it.</summary>
    [Authored] public int Burst { get; set; }

    /// <summary>Particles a second.</summary>
    [Authored] public float Rate { get; set; }

    /// <summary>Seconds that a particle lives.</summary>
    [Authored] public Between Lifetime { get; set; } = 1;

    /// <summary>Runs on while the game is paused, and no faster when it is hurried.</summary>
    [Authored] public bool RealTime { get; set; }

    [Authored] public bool PlaysAtOnce { get; set; } = true;
    [Authored] public bool DestroysWhenDone { get; set; }

    // How they fly

    [Authored] public EmitterShape Shape { get; set; }

    /// <summary>The direction in degrees, 90 upwards.</summary>
    [Authored] public float Aim { get; set; } = 90;

    /// <summary>The whole angle over which directions differ.</summary>
    [Authored] public float Spread { get; set; }

    /// <summary>Away from the middle instead of where it aims.</summary>
    [Authored] public bool Outwards { get; set; }

    [Authored] public Between Speed { get; set; }

    /// <summary>The pull on the particles; y grows upwards.</summary>
    [Authored] public Vector2 Gravity { get; set; }

    /// <summary>The share of its speed that the air takes from a particle, a second. Light things have much.</summary>
    [Authored] public float Drag { get; set; }

    /// <summary>How far to each side a particle swings, and how many seconds it takes there and back.</summary>
    [Authored] public Vector2 Sway { get; set; }

    /// <summary>The angle at birth.</summary>
    [Authored] public Between Tilt { get; set; }

    /// <summary>Degrees a second.</summary>
    [Authored] public Between Spin { get; set; }

    /// <summary>The share of its diameter over its life.</summary>
    [Authored] public Curve? Grow { get; set; }

    /// <summary>How much it shows over its life.</summary>
    [Authored] public Curve Fade { get; set; } = FadeOut;

    private static readonly Curve FadeOut = new(new(0, 1), new(0.5f, 1), new(1, 0));

    /// <summary>Particles stay where they were thrown when the emitter moves on.</summary>
    [Authored] public bool InWorld { get; set; }

    /// <summary>An object at whose place the emitter stays.</summary>
    [Authored] public SceneObject? Follows { get; set; }

    // Playing

    /// <summary>Throws or still shows particles, be it paused.</summary>
    public bool IsPlaying => Array.Exists(Effect, static part => part.isEmitting || part.count > 0);

    public bool IsPaused { get; private set; }

    /// <summary>Seconds until the last particle is gone; without end for an effect that goes on by itself.</summary>
    public float Length => Effect.Max(static part => part.Loop ? float.PositiveInfinity : part.Delay + part.Duration + part.Lifetime.High);

    private Particles[] Effect => effect ??= [.. Object.GetAllBelow<Particles>(inactiveToo: true)];

    /// <summary>Begins anew, or goes on if it was paused.</summary>
    public void Play()
    {
        var goesOn = IsPaused && IsPlaying;
        foreach (var part in Effect)
        {
            if (!goesOn)
                part.Begin();
            part.IsPaused = false;
        }
    }

    /// <summary>Throws no more; those in the air live out their time.</summary>
    public void Stop()
    {
        foreach (var part in Effect)
            part.isEmitting = false;
    }

    public void Pause()
    {
        foreach (var part in Effect)
            part.IsPaused = true;
    }

    /// <summary>Lets time pass by hand and leaves the effect paused, so that only whoever calls this moves it.</summary>
    public void Advance(float seconds)
    {
        Pause();
        foreach (var part in Effect)
            part.Move(seconds);
    }

    /// <summary>The outermost emitter speaks for all below it.</summary>
    private Particles Whole => Object.Parent?.GetAbove<Particles>() is { } outer ? outer.Whole : this;

    protected override void Activated()
    {
        if (!Whole.PlaysAtOnce)
            return;
        count = 0;
        IsPaused = false;
        Begin();
    }

    protected override void LateUpdated()
    {
        if (Follows.Exists())
            Place.WorldPosition = Follows.Place.WorldPosition;
        if (!IsPaused && !(Loop && Object.Rests))
            Move(RealTime ? Run.Clock.RealDelta : Run.Clock.Delta);
        if (DestroysWhenDone && !IsPlaying)
            Object.Destroy();
    }

    private void Begin()
    {
        random = new SeededRandom(++Played.Value);
        (isEmitting, time, born) = (true, -Delay, 0);
        // The code that starts the emitter may put it in its place in the next line.
        before = null;
    }

    private void Move(float seconds)
    {
        if (!isEmitting && count == 0)
            return;
        before ??= Place.ToWorld(Vector2.Zero);
        Age(seconds);
        time += seconds;
        while (isEmitting && NextBirth is var next && next <= time)
            if (next < MathF.Max(Duration, ShortestRound))
            {
                Throw(age: time - next, of: seconds);
                born++;
            }
            else if (Loop)
            {
                time -= MathF.Max(Duration, ShortestRound);
                born = 0;
            }
            else
            {
                isEmitting = false;
            }
        before = Place.ToWorld(Vector2.Zero);
        Object.Touch();
    }

    /// <summary>When the next particle is due in this round; its end, when none is.</summary>
    private float NextBirth => born < Burst ? 0
        : MathF.Min(Rate > 0 ? (born - Burst) / Rate : float.PositiveInfinity, MathF.Max(Duration, ShortestRound));
}
