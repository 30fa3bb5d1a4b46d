using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>This machine, or this session, shows no windows.</summary>
public sealed class NoDisplayException(string? reason) : Exception($"There is no display to open a window on: {reason}.");

/// <summary>Shows a run to a person in real time, and brings it what their hands do. Several may follow each other in it.</summary>
public sealed unsafe class Window : IDisposable
{
    private const double LongestWait = 0.25;

    // The shapes that screens are laid out for, from tablets to long phones, with a little to spare.
    private const float Narrowest = 1.25f;
    private const float Widest = 2.4f;

    private readonly RunOptions options;
    private readonly WindowPlace place;
    private readonly WindowPicture picture;
    private readonly SDL_Window* window;
    private readonly PosixSignalRegistration[] signals;
    private readonly GCHandle self;
    private readonly int thread = Environment.CurrentManagedThreadId;
    private volatile bool isAskedToEnd;
    private bool isExposed;
    private bool isWaiting;
    private volatile bool hasShown;

    // These fields belong to the run that shows.
    private readonly WindowInput input = new();
    private SteadyClock clock = new();
    private double last;
    private double next;
    private (bool FullScreen, bool KeepAwake, Rectangle? TextArea) applied;

    /// <summary>Says something to the player when there is no game to say it in. False where no display shows it.</summary>
    public static bool Tell(string title, string text) => SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);

    /// <summary>Opens it with the name of a run of these options, where and as large as it was the last time, or in the run's size.</summary>
    public Window(RunOptions options)
    {
        this.options = options;
        SDL_SetAppMetadata(options.Name, options.Version, null);
        // Fingers come as themselves, and what an input method composes is drawn by the text field.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NoDisplayException(SDL_GetError());
        window = CardPicture.MayExist ? Open(SDL_WindowFlags.SDL_WINDOW_OPENGL) : null;
        var card = window is null ? null : CardPicture.On(window);
        if (card is null)
        {
            if (window is not null)
                SDL_DestroyWindow(window);
            window = Open(0);
            if (window is null)
                throw new NoDisplayException(SDL_GetError());
        }
        picture = card ?? new MemoryPicture(window) as WindowPicture;
        place = new WindowPlace(options.DataFolder);
        place.Restore(window);
        applied.FullScreen = place.IsFullScreen;
        SDL_ShowWindow(window);
        SDL_EnableScreenSaver();
        self = GCHandle.Alloc(this);
        SDL_AddEventWatch(&Watch, GCHandle.ToIntPtr(self));
        signals = [.. new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP }.Select(signal => PosixSignalRegistration.Create(signal, End))];
    }

    private SDL_Window* Open(SDL_WindowFlags kind)
    {
        CardPicture.Prepare();
        var scale = FirstScale();
        var opened = SDL_CreateWindow(options.Name, (int)(options.Width * scale), (int)(options.Height * scale),
            kind | SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        SDL_SetWindowMinimumSize(opened, options.Width / 3, options.Height / 3);
        SDL_SetWindowAspectRatio(opened, Narrowest, Widest);
        return opened;
    }

    /// <summary>As large as the player likes things to be, and with some of the desktop still in sight.</summary>
    private float FirstScale()
    {
        var display = SDL_GetPrimaryDisplay();
        SDL_Rect room;
        return SDL_GetDisplayUsableBounds(display, &room)
            ? Math.Min(SDL_GetDisplayContentScale(display), 0.95f * Math.Min((float)room.w / options.Width, (float)room.h / options.Height))
            : 1;
    }

    /// <summary>Shows the thread's run until the player closes the window or the run quits. What the run failed with is thrown.</summary>
    public void Show()
    {
        Begin();
        try
        {
            while (!Run.Application.IsQuitting)
            {
                // Hands are heard before each frame, also where every frame is late.
                Wait(Run.Application.IsPaused ? LongestWait : Math.Max(0, next - clock.Elapsed.TotalSeconds));
                if (isAskedToEnd)
                    Run.Application.Quit();
                else if (!Run.Application.IsPaused && clock.Elapsed.TotalSeconds >= next)
                    Frame();
            }
            if (Run.Application.Failure is { } failure)
                throw failure;
        }
        finally
        {
            picture.End();
        }
    }

    private void Begin()
    {
        picture.Begin();
        Measure();
        Run.Screen.FullScreen = applied.FullScreen;
        Run.Application.Minimise = Minimise;
        Run.Input.ReadClipboard = static () => SDL_GetClipboardText() ?? "";
        Run.Input.WriteClipboard = static text => SDL_SetClipboardText(text);
        Run.Platform.Opener = static address =>
        {
            if (!SDL_OpenURL(address))
                // The query of an address may tell who the player is.
                Run.Log.Warning($"Nothing opens {address.Split('?')[0]}: {SDL_GetError()}");
        };
        Run.Platform.Notifications.Show = DesktopNotice.Show;
        clock = new SteadyClock();
        (last, next) = (0, 0);
    }

    private void End(PosixSignalContext signal)
    {
        // Before the first picture a message may be open, which waits for the player alone. There is nothing to wind up then.
        signal.Cancel = hasShown;
        isAskedToEnd = true;
    }

    private void Frame()
    {
        // On time, a frame lasts exactly its share of a second, whatever the timers of the system say.
        var now = clock.Elapsed.TotalSeconds;
        var due = now - next < 1.0 / Run.Clock.FrameRate ? next : now;
        Run.Current.Step(due - last);
        (last, next) = (due, due + 1.0 / Run.Clock.FrameRate);
        Apply();
        picture.Show(isExposed);
        isExposed = false;
        if (!hasShown)
            Run.Log.Info("The window is open");
        hasShown = true;
    }

    private void Wait(double seconds)
    {
        SDL_Event e;
        isWaiting = true;
        var came = SDL_WaitEventTimeout(&e, (int)Math.Ceiling(seconds * 1000));
        isWaiting = false;
        for (; came; came = SDL_PollEvent(&e))
            Take(e);
    }

    /// <summary>
    /// While a player drags the window's edge, some systems do not return from waiting. They only tell that the window needs
    /// a picture.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Watch(nint self, SDL_Event* e)
    {
        if (e->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && GCHandle.FromIntPtr(self).Target is Window window
            && Environment.CurrentManagedThreadId == window.thread && window.isWaiting && !Run.Application.IsPaused)
        {
            window.isWaiting = false;
            window.Measure();
            if (window.next <= window.clock.Elapsed.TotalSeconds)
                window.Frame();
            else
                window.picture.Show(anew: true);
            window.isWaiting = true;
        }
        return true;
    }

    private void Take(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                Run.Application.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                isExposed = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_RESIZED:
                Measure();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED or SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                Run.Application.Pause(e.Type == SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when IsFullScreenKey(e.key):
                Run.Screen.FullScreen = !Run.Screen.FullScreen;
                break;
            default:
                input.Take(e);
                break;
        }
    }

    private static bool IsFullScreenKey(in SDL_KeyboardEvent key) =>
        key.key == SDL_Keycode.SDLK_F11 || (key.key == SDL_Keycode.SDLK_RETURN && (key.mod & SDL_Keymod.SDL_KMOD_ALT) != 0);

    private bool Minimise()
    {
        SDL_MinimizeWindow(window);
        SDL_SyncWindow(window);
        return (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0;
    }

    private void Measure()
    {
        int width, height;
        SDL_GetWindowSize(window, &width, &height);
        input.Size = new Vector2(width, height);
        SDL_GetWindowSizeInPixels(window, &width, &height);
        Run.Screen.Resize(width, height);
        var display = SDL_GetDesktopDisplayMode(SDL_GetDisplayForWindow(window));
        if (display is not null)
            Run.Screen.Display = new Vector2(display->w, display->h) * display->pixel_density;
        isExposed = true;
    }

    /// <summary>Does what the game has asked of the window since the last frame.</summary>
    private void Apply()
    {
        var wanted = (Run.Screen.FullScreen, Run.Screen.KeepAwake, Run.Input.TextArea);
        if (wanted.FullScreen != applied.FullScreen)
            SDL_SetWindowFullscreen(window, wanted.FullScreen);
        if (wanted.KeepAwake != applied.KeepAwake)
            _ = wanted.KeepAwake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
        if (wanted.TextArea != applied.TextArea)
            EnterText(wanted.TextArea);
        applied = wanted;
    }

    private void EnterText(Rectangle? area)
    {
        if (area is not { } place)
        {
            SDL_StopTextInput(window);
            return;
        }
        var scale = input.Size / new Vector2(Run.Screen.Width, Run.Screen.Height);
        var field = new SDL_Rect
        {
            x = (int)(place.X * scale.X), y = (int)((Run.Screen.Height - place.Top) * scale.Y),
            w = (int)(place.Width * scale.X), h = (int)(place.Height * scale.Y),
        };
        SDL_SetTextInputArea(window, &field, 0);
        if (!SDL_TextInputActive(window))
            SDL_StartTextInput(window);
    }

    public void Dispose()
    {
        foreach (var signal in signals)
            signal.Dispose();
        SDL_RemoveEventWatch(&Watch, GCHandle.ToIntPtr(self));
        self.Free();
        place.Keep(window);
        picture.Dispose();
        SDL_DestroyWindow(window);
        // Sound may still play.
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }
}
