/*
 * Feeds SDL events to a Window and checks what reaches the run as touches, typed keys, composed
 * text, pauses and quits. Events are pushed into SDL's queue, mostly before the window is shown,
 * and wait there until Show takes them up. Show blocks until the application quits, so Watch
 * subscribes first, notes something in each frame and quits after the last. Run and window are
 * made anew for each test.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using R3;
using SDL;
using Xunit;
using static SDL.SDL3;

namespace Engine.Tests.Platform;

/// <summary>A real window without a display, fed with the events of the window system.</summary>
public sealed unsafe class WindowTests : IDisposable
{
    /// <summary>
    /// Not stepped: the clock follows real time, which the test of the minimised window depends on.
    /// </summary>
    private readonly Run run = new(new RunOptions { Stepped = false, Start = DateTime.UtcNow, Width = 800, Height = 450 });
    private readonly Window window;

    public WindowTests()
    {
        Run.Log.Printer = static _ => { };
        // SDL chooses its video driver when video starts, so the hint has to stand before the
        // first window is made.
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "dummy"u8);
        window = new Window(run.Options);
    }

    public void Dispose()
    {
        // The window goes before the run it was made for.
        window.Dispose();
        run.Dispose();
    }

    [Fact]
    public void On_a_smaller_display_it_opens_within_it()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        // A remembered size too large for the display. The window must fall back to the 640 by 360
        // of its options.
        File.WriteAllText(Path.Combine(folder, "window.json"), """{"x":35,"y":76,"width":3000,"height":1700}""");
        using (new Window(run.Options with { DataFolder = folder, Width = 640, Height = 360 }))
        {
            int count, width, height;
            // Two windows are open, this one and that of the constructor; SDL lists the newest
            // first.
            var newest = SDL_GetWindows(&count)[0];
            SDL_GetWindowSize(newest, &width, &height);
            Assert.Equal((2, 640, 360), (count, width, height));
        }
        Directory.Delete(folder, true);
    }

    /// <summary>
    /// Builds the event on the stack; SDL copies it into its queue, so the address given to fill is
    /// valid only during that call. It is passed as nint because a pointer can't be a type
    /// argument.
    /// </summary>
    private static void Send(SDL_EventType type, Action<nint>? fill = null)
    {
        var e = new SDL_Event();
        e.type = (uint)type;
        fill?.Invoke((nint)(&e));
        SDL_PushEvent(&e);
    }

    /// <summary>
    /// SDL counts timestamps in nanoseconds, hence the factor. Button 1 is the left one.
    /// </summary>
    private static void Mouse(SDL_EventType type, float x, float y, ulong milliseconds) => Send(type, e =>
    {
        var button = (SDL_MouseButtonEvent*)e;
        (button->x, button->y, button->button, button->timestamp) = (x, y, 1, milliseconds * 1_000_000);
    });

    /// <summary>
    /// Finger places are fractions of the window from 0 to 1, measured from the top left.
    /// </summary>
    private static void Finger(SDL_EventType type, ulong id, float x, float y) => Send(type, e =>
    {
        var finger = (SDL_TouchFingerEvent*)e;
        (finger->fingerID, finger->x, finger->y) = ((SDL_FingerID)id, x, y);
    });

    /// <summary>Composed and finished texts stand at the same place in their events.</summary>
    private static void Write(SDL_EventType type, nint text) => Send(type, e => ((SDL_TextInputEvent*)e)->text = (byte*)text);

    /// <summary>
    /// The flag again marks a repeat from a key held down.
    /// </summary>
    private static void KeyDown(SDL_Keycode code, SDL_Keymod with = 0, bool again = false) => Send(SDL_EventType.SDL_EVENT_KEY_DOWN, e =>
    {
        var key = (SDL_KeyboardEvent*)e;
        (key->key, key->mod, key->repeat) = (code, with, again);
    });

    /// <summary>Shows the window for some frames and notes something in each.</summary>
    private List<T> Watch<T>(int frames, Func<IEnumerable<T>> note)
    {
        var notes = new List<T>();
        using var watch = Observable.EveryUpdate().Subscribe(_ =>
        {
            // The notes are taken out of a lazy query here, within the frame they describe.
            notes.AddRange(note());
            if (--frames == 0)
                Run.Application.Quit();
        });
        window.Show();
        return notes;
    }

    [Fact]
    public void Hands_reach_the_run_in_screen_pixels_from_the_bottom_left()
    {
        // Limits the 800 by 450 window to a screen of 400 by 225, so places are halved and turned
        // upside down: the click at (100, 50) arrives at (50, 225 - 25).
        Run.Screen.Limit = 400;
        Mouse(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, 100, 50, 10);
        Mouse(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, 100, 50, 12);
        // The same click once more, as some window managers report it.
        Mouse(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, 100, 50, 12);
        // This second click begins in the same millisecond in which the first ended, and must
        // leave no touch.
        Mouse(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, 100, 50, 12);
        Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 77, 0.5f, 0);
        Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 5, 0, 1);
        Finger(SDL_EventType.SDL_EVENT_FINGER_UP, 77, 0.5f, 0);
        // Gets number 1 again, since finger 77 was lifted. The mouse holds number 0, and finger 5
        // keeps number 2.
        Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 78, 1, 1);

        var touches = Watch(8, static () => Run.Input.Touches.Where(static touch => touch.Phase != TouchPhase.Stationary));
        Assert.Equal((400, 225), (Run.Screen.Width, Run.Screen.Height));
        // The sorting is stable, so the phases of each number stay in the order of their frames.
        Assert.Equal(
            [
                new Touch(0, TouchPhase.Began, new Vector2(50, 200)), new Touch(0, TouchPhase.Ended, new Vector2(50, 200)),
                new Touch(1, TouchPhase.Began, new Vector2(200, 225)), new Touch(1, TouchPhase.Ended, new Vector2(200, 225)),
                new Touch(1, TouchPhase.Began, new Vector2(400, 0)), new Touch(2, TouchPhase.Began, new Vector2(0, 0)),
            ], touches.OrderBy(static touch => touch.Id));
    }

    [Fact]
    public void Japanese_is_composed_in_the_field_and_becomes_its_text_when_it_is_finished()
    {
        Run.Assets.Add("Field", Markup.Read("<canvas><textinput size='300 50'><label field='label' fill='parent'/></textinput></canvas>", "Field"));
        var field = Run.Assets.Find<Template>("Field")!.Make().GetBelow<TextInput>()!;
        field.Text = "声";
        field.Focus();
        // The event carries just the pointer, so both texts must stay allocated until Show has
        // returned.
        var (composed, finished) = (Marshal.StringToCoTaskMemUTF8("ゆう"), Marshal.StringToCoTaskMemUTF8("優"));
        Write(SDL_EventType.SDL_EVENT_TEXT_EDITING, composed);
        var seen = Watch(6, () =>
        {
            // Sent from within a running frame, so the composed text has been seen before it is
            // finished.
            if (Run.Clock.Frame == 3)
                Write(SDL_EventType.SDL_EVENT_TEXT_INPUT, finished);
            return new[] { $"{field.Text} {field.Object.GetBelow<Label>()!.Text}" };
        });
        // While composing, the label shows 声ゆう but the field's text stays 声. Distinct folds equal
        // frames together, so any state in between would appear as a third entry.
        Assert.Equal(["声 声ゆう", "声優 声優"], seen.Distinct());
        Marshal.FreeCoTaskMem(composed);
        Marshal.FreeCoTaskMem(finished);
    }

    [Fact]
    public void Keys_belong_to_the_input_method_while_it_composes()
    {
        var text = Marshal.StringToCoTaskMemUTF8("せいゆう");
        Write(SDL_EventType.SDL_EVENT_TEXT_EDITING, text);
        KeyDown(SDL_Keycode.SDLK_ESCAPE);
        KeyDown(SDL_Keycode.SDLK_RETURN);
        // Escape would otherwise arrive as Key.Back; during composition neither key may go down in
        // the run.
        Assert.Empty(Watch(3, static () => Enum.GetValues<Key>().Where(Run.Input.WentDown)));
        Marshal.FreeCoTaskMem(text);
    }

    [Fact]
    public void Keys_are_known_by_what_they_do()
    {
        KeyDown(SDL_Keycode.SDLK_ESCAPE);
        KeyDown(SDL_Keycode.SDLK_V, OperatingSystem.IsMacOS() ? SDL_Keymod.SDL_KMOD_LGUI : SDL_Keymod.SDL_KMOD_LCTRL);
        KeyDown(SDL_Keycode.SDLK_LEFT, SDL_Keymod.SDL_KMOD_LSHIFT, again: true);
        KeyDown(SDL_Keycode.SDLK_A);
        var typed = Watch(3, static () => Run.Input.Typed.Select(static typed => (typed.Key, typed.Selects, Run.Input.WentDown(typed.Key!.Value))));
        // The repeated arrow is typed again but did not go down again, and Shift makes it select.
        // The plain letter A gives no entry, as letters come as text.
        Assert.Equal([(Key.Back, false, true), (Key.Paste, false, true), (Key.Left, true, false)], typed);
    }

    [Fact]
    public void A_minimised_window_runs_no_frame_and_saves_what_there_is()
    {
        var pauses = new List<(bool Away, long Frame)>();
        using var watch = Run.Application.Pauses.Subscribe(away =>
        {
            pauses.Add((away, Run.Clock.Frame));
            // No frame runs while the window is minimised, so the event that brings it back has to
            // come from another thread.
            if (away)
                Task.Delay(300).ContinueWith(static _ => Send(SDL_EventType.SDL_EVENT_WINDOW_RESTORED));
        });
        var before = DateTime.UtcNow;
        Send(SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED);
        Watch(3, static () => new[] { 0 });
        Assert.Equal([true, false], pauses.Select(static pause => pause.Away));
        Assert.Equal(pauses[0].Frame, pauses[1].Frame);
        // The clock has to take in the 0.3 seconds spent away, although no frame ran.
        Assert.InRange(Run.Clock.UtcNow - before, TimeSpan.FromSeconds(0.3), TimeSpan.FromSeconds(5));
    }

    [Fact]
    public void Closing_the_window_ends_the_program_after_its_frame()
    {
        var quits = 0;
        using var watch = Run.Application.Quits.Subscribe(_ => quits++);
        Send(SDL_EventType.SDL_EVENT_QUIT);
        // Returns without Watch, because the waiting quit event ends the loop.
        window.Show();
        Assert.Equal(1, quits);
        Assert.False(Run.Application.SendToBackground(), "this display can't minimise");
    }
}
