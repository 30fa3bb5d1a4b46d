using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>This machine, or this session, shows no windows.</summary>
public sealed class NoDisplayException(string? reason) : Exception($"There is no display to open a window on: {reason}.");

/// <summary>Shows a run to a person in real time, and brings it what their hands do.</summary>
public sealed unsafe class Window : IDisposable
{
    private const double LongestWait = 0.25;

    private readonly Run run;
    private readonly Stopwatch clock = Stopwatch.StartNew();
    private readonly WindowInput input;
    private readonly WindowPicture picture;
    private readonly SDL_Window* window;
    private readonly TimeSpan ahead = DateTime.UtcNow - Run.Clock.UtcNow;
    private readonly PosixSignalRegistration[] signals;
    private volatile bool isAskedToEnd;
    private double last;
    private double next;
    private bool isExposed;
    private (bool FullScreen, bool KeepAwake, Rectangle? TextArea) applied;

    public Window(Run run)
    {
        this.run = run;
        SDL_SetAppMetadata(run.Options.Name, run.Options.Version, null);
        // Fingers come as themselves, and what an input method composes is drawn by the text field.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NoDisplayException(SDL_GetError());
        window = WindowPicture.MayHaveCard ? Open(SDL_WindowFlags.SDL_WINDOW_OPENGL) : null;
        picture = window is null ? null! : CardPicture.On(window)!;
        if (picture is null)
        {
            if (window is not null)
                SDL_DestroyWindow(window);
            window = Open(0);
            if (window is null)
                throw new NoDisplayException(SDL_GetError());
            picture = new MemoryPicture(window);
        }
        input = new WindowInput();
        Measure();
        signals = [.. new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP }.Select(signal => PosixSignalRegistration.Create(signal, End))];
        Run.Application.Minimise = Minimise;
        Run.Platform.ReadClipboard = static () => SDL_GetClipboardText() ?? "";
        Run.Platform.WriteClipboard = static text => SDL_SetClipboardText(text);
        Run.Platform.Opener = static address => SDL_OpenURL(address);
        Run.Platform.Notifications.Show = DesktopNotice.Show;
    }

    private SDL_Window* Open(SDL_WindowFlags kind)
    {
        CardPicture.Prepare();
        var opened = SDL_CreateWindow(run.Options.Name, run.Options.Width, run.Options.Height,
            kind | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        SDL_SetWindowMinimumSize(opened, run.Options.Width / 3, run.Options.Height / 3);
        return opened;
    }

    /// <summary>Runs until the player closes the window or the game quits.</summary>
    public void Show()
    {
        while (!Run.Application.IsQuitting)
        {
            if (isAskedToEnd)
                Run.Application.Quit();
            else if (Run.Application.IsPaused)
                Wait(LongestWait);
            else if (next - clock.Elapsed.TotalSeconds is > 0 and var left)
                Wait(left);
            else
                Frame();
        }
    }

    private void End(PosixSignalContext signal)
    {
        signal.Cancel = true;
        isAskedToEnd = true;
    }

    private void Frame()
    {
        // On time, a frame lasts exactly its share of a second, whatever the timers of the system say.
        var now = clock.Elapsed.TotalSeconds;
        var due = now - next < 1.0 / Run.Clock.FrameRate ? next : now;
        run.Step(due - last + Slept(due - last));
        (last, next) = (due, due + 1.0 / Run.Clock.FrameRate);
        Apply();
        picture.Show(isExposed);
        isExposed = false;
        if (Run.Clock.Frame == 1)
            Run.Log.Info("The window is open");
    }

    /// <summary>The stopwatch stands still while the machine sleeps; the world's clock does not.</summary>
    private double Slept(double passed) =>
        (DateTime.UtcNow - Run.Clock.UtcNow - ahead).TotalSeconds - passed is > 5 and var gap ? gap : 0;

    private void Wait(double seconds)
    {
        SDL_Event e;
        if (!SDL_WaitEventTimeout(&e, (int)Math.Ceiling(seconds * 1000)))
            return;
        do
            Take(e);
        while (SDL_PollEvent(&e));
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
        picture.Dispose();
        SDL_DestroyWindow(window);
        // Sound may still play.
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }
}
