using System.Collections.Concurrent;
using System.Text;

namespace Engine;

/// <summary>Settings of a run, which it needs before its first frame.</summary>
public sealed record RunOptions
{
    /// <summary>No window and no real time: whoever made the run steps its frames.</summary>
    public bool Stepped { get; init; } = true;

    public int Width { get; init; } = 1334;
    public int Height { get; init; } = 750;

    /// <summary>The UTC time at the first frame.</summary>
    public DateTime Start { get; init; } = new(2026, 4, 1, 3, 0, 0, DateTimeKind.Utc);

    /// <summary>Where preferences and caches go; a stepped run without a folder keeps them in memory.</summary>
    public string? DataFolder { get; init; }

    /// <summary>The product's name and version.</summary>
    public string Name { get; init; } = "Run";
    public string Version { get; init; } = "1.0.0";

    /// <summary>Where saved pictures go, if not into the data folder.</summary>
    public string? PictureFolder { get; init; }

    /// <summary>The built content.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>The built content that belongs to this program: beside it, or where the sources around it were built.</summary>
    public static string? FindContent()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = at.Parent)
            foreach (var name in (string[])["content", "build/content"])
                if (Path.Combine(at.FullName, name) is var folder && HoldsBundles(folder))
                    return folder;
        return null;

        static bool HoldsBundles(string folder) => Directory.Exists(folder) && Directory.EnumerateFiles(folder, "*" + BundleShelf.Extension).Any();
    }
}

/// <summary>
/// One life of the program: its objects, singletons, clocks, generators and preferences. A run belongs to the thread
/// that made it, so that many can live side by side and none leaves anything behind.
/// </summary>
public sealed class Run : IDisposable
{
    [ThreadStatic] private static Run? current;
    private static int slotCount;

    private readonly ConcurrentQueue<(SendOrPostCallback Callback, object? State)> posted = new();
    private readonly Run? outer;
    private readonly SynchronizationContext? outerContext;
    private object?[] slots = new object?[slotCount];
    private bool ended;

    static Run()
    {
        RunStreams.Install();
        // The game counts the bytes of some texts in old Japanese encodings.
        Encoding.RegisterProvider(CodePagesEncodingProvider.Instance);
    }

    public Run(RunOptions? options = null)
    {
        Options = options ?? new RunOptions();
        if (!Options.Stepped)
            ReleasedMemory.GiveBack();
        outer = current;
        current = this;
        outerContext = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(new Context(this));
        clock = new Clock(Options.Start);
        ScaledTime = new RunTime(() => clock.Scaled);
        RealTime = new RunTime(() => clock.Real);
        sound = new Mixer(log, Options.Stepped);
        errands = new Errands(Options.Stepped);
        random = new SeededRandom(Options.Stepped ? 1 : Environment.TickCount);
        bundles = new BundleShelf(Options.ContentFolder, isAhead: !Options.Stepped);
        screen = new Screen(Options.Width, Options.Height);
        application = new Application(this);
        platform = new Platform();
    }

    public static Run Current => current ?? throw new InvalidOperationException("No run on this thread");

    internal static bool IsHere => current is not null;

    public static Clock Clock => Current.clock;
    public static Log Log => Current.log;
    public static Errands Errands => Current.errands;
    public static Screen Screen => Current.screen;
    public static Scenes Scenes => Current.scenes;
    public static Drawing Drawing => Current.drawing;
    public static Assets Assets => Current.assets;
    public static BundleShelf Bundles => Current.bundles;
    public static Input Input => Current.input;
    public static Pointers Pointers => Current.pointers;
    public static Files Files => Current.files ??= new Files(Current.Options, Clock);
    public static Preferences Preferences => Current.preferences ??= new Preferences(Current.Options.DataFolder);
    public static Mixer Sound => Current.sound;
    public static Web Web => Current.web;
    public static Application Application => Current.application;
    public static Platform Platform => Current.platform;

    /// <summary>The generator that the game shares. The engine itself never draws from it.</summary>
    public static SeededRandom Random => Current.random;

    private readonly Clock clock;
    private readonly Log log = new();
    private readonly Errands errands;
    private readonly Screen screen;
    private readonly SeededRandom random;
    private readonly Scenes scenes = new();
    private readonly Drawing drawing = new();
    private readonly Assets assets = new();
    private readonly BundleShelf bundles;
    private readonly Input input = new();
    private readonly Pointers pointers = new();
    private readonly Mixer sound;
    private readonly Web web = new();
    private readonly Application application;
    private readonly Platform platform;
    private Files? files;
    private Preferences? preferences;

    public RunOptions Options { get; }

    public Ticks Update { get; } = new();
    public Ticks Animate { get; } = new();
    public Ticks Late { get; } = new();

    /// <summary>After layout, before drawing.</summary>
    public Ticks EndOfFrame { get; } = new();

    /// <summary>Timers on the scaled clock, the default of all streams, and on the real one.</summary>
    public RunTime ScaledTime { get; }
    public RunTime RealTime { get; }

    internal ComponentLists Components { get; } = new();
    internal LayoutQueue Layout { get; } = new();

    /// <summary>Calls the action on this run's thread in the next frame; from any thread.</summary>
    public void Post(Action action) => posted.Enqueue((static state => ((Action)state!)(), action));

    /// <summary>One logic frame of the given real length.</summary>
    public void Step(double seconds)
    {
        clock.Advance(seconds);
        sound.Advance(seconds);
        input.Step();
        pointers.Step(input);
        Arrive();
        Components.StepFixed(clock);
        Components.Start();
        ScaledTime.Step();
        RealTime.Step();
        Components.Update();
        Update.Step(clock.Frame);
        Animate.Step(clock.Frame);
        Components.LateUpdate();
        Late.Step(clock.Frame);
        drawing.Refit();
        Layout.Settle();
        EndOfFrame.Step(clock.Frame);
        scenes.Bury();
    }

    /// <summary>Steps frames of a thirtieth of a second.</summary>
    public void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            Step(1.0 / clock.FrameRate);
    }

    /// <summary>Steps frames until the condition holds; fails after the given game time.</summary>
    public void Until(Func<bool> condition, float seconds = 20)
    {
        for (var left = Clock.Frames(seconds); !condition(); left--)
        {
            if (left <= 0)
                throw new TimeoutException($"Still waiting after {seconds} s of game time");
            Frames(1);
        }
    }

    /// <summary>The screen as it is now, as PNG.</summary>
    public byte[] Picture() => drawing.Picture().ToPng();

    private void Arrive()
    {
        for (var count = posted.Count; count > 0 && posted.TryDequeue(out var post); count--)
        {
            try
            {
                post.Callback(post.State);
            }
            catch (OperationCanceledException)
            {
                // The caller that gave the errand up knows.
            }
            catch (Exception e)
            {
                log.Exception(e);
            }
        }
        errands.Deliver();
    }

    internal static int NewSlot() => Interlocked.Increment(ref slotCount) - 1;

    internal ref object? Slot(int index)
    {
        if (index >= slots.Length)
            Array.Resize(ref slots, Math.Max(index + 1, slotCount));
        return ref slots[index];
    }

    public void Dispose()
    {
        if (ended)
            return;
        ended = true;
        scenes.End();
        errands.GiveUp();
        // Code that still awaits an errand now runs into its cancellation.
        Arrive();
        bundles.CloseAll();
        drawing.End();
        sound.Dispose();
        platform.Notifications.Dispose();
        preferences?.Settle();
        files?.Dispose();
        SynchronizationContext.SetSynchronizationContext(outerContext);
        current = outer;
    }

    /// <summary>Brings every continuation of an await back into a frame of its run.</summary>
    private sealed class Context(Run run) : SynchronizationContext
    {
        public override void Post(SendOrPostCallback d, object? state) => run.posted.Enqueue((d, state));
        public override void Send(SendOrPostCallback d, object? state) => throw new NotSupportedException();
        public override SynchronizationContext CreateCopy() => this;
    }
}
