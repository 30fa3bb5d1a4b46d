using R3;

namespace Engine;

/// <summary>The program as the window system sees it: in front, away for a while, or asked to end.</summary>
public sealed class Application
{
    private readonly Run run;
    private readonly Subject<bool> pauses = new();
    private readonly Subject<Unit> quits = new();

    internal Application(Run run)
    {
        this.run = run;
        Minimise = () =>
        {
            run.Post(() => Pause(true));
            return true;
        };
    }

    public string Name => run.Options.Name;
    public string Version => run.Options.Version;

    /// <summary>Minimised. No frame runs until the player comes back.</summary>
    public bool IsPaused { get; private set; }

    /// <summary>True when the player leaves, false when they are back.</summary>
    public Observable<bool> Pauses => pauses;

    /// <summary>The program ends after this frame.</summary>
    public Observable<Unit> Quits => quits;

    public bool IsQuitting { get; private set; }

    /// <summary>How the window goes away; without one, the run only pauses.</summary>
    internal Func<bool> Minimise { get; set; }

    /// <summary>Minimises the window. Answers whether the window system did it.</summary>
    public bool SendToBackground() => Minimise();

    public void Quit()
    {
        if (IsQuitting)
            return;
        IsQuitting = true;
        quits.OnNext(Unit.Default);
    }

    /// <summary>Why the program ends, if it can't go on. Whoever started it tells the player.</summary>
    public Exception? Failure { get; private set; }

    /// <summary>Ends the program, because without something that is missing it can't even say so itself.</summary>
    public void Fail(Exception reason)
    {
        Failure ??= reason;
        Quit();
    }

    internal void Pause(bool away)
    {
        if (IsPaused == away)
            return;
        IsPaused = Run.Sound.Suspended = away;
        pauses.OnNext(away);
        if (away)
            Run.Preferences.Settle();
    }
}
