/*
 * Translates SDL's mouse, touch, text and key events into calls on the current run's input. The
 * window handles quitting, resizing and its full-screen key itself, and hands each remaining event
 * to Take; it also keeps Size up to date, on which mouse positions depend. Positions become shares
 * of the window first and then screen pixels counted from the bottom left. The mouse is finger 0,
 * and touching fingers get small numbers that they hold until they lift or are cancelled.
 */
using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Turns what the window system reports about hands into the run's input.</summary>
internal sealed class WindowInput
{
    private const int MouseFinger = 0;

    /// <summary>Some window managers of X11 let a short click through twice. No hand is that fast; in nanoseconds.</summary>
    private const ulong Echo = 5_000_000;

    private static readonly Dictionary<SDL_Keycode, Key> Keys = new()
    {
        [SDL_Keycode.SDLK_ESCAPE] = Key.Back, [SDL_Keycode.SDLK_AC_BACK] = Key.Back,
        [SDL_Keycode.SDLK_RETURN] = Key.Enter, [SDL_Keycode.SDLK_KP_ENTER] = Key.Enter,
        [SDL_Keycode.SDLK_BACKSPACE] = Key.Backspace, [SDL_Keycode.SDLK_DELETE] = Key.Delete,
        [SDL_Keycode.SDLK_LEFT] = Key.Left, [SDL_Keycode.SDLK_RIGHT] = Key.Right,
        [SDL_Keycode.SDLK_UP] = Key.Up, [SDL_Keycode.SDLK_DOWN] = Key.Down,
        [SDL_Keycode.SDLK_HOME] = Key.Home, [SDL_Keycode.SDLK_END] = Key.End,
    };

    /// <summary>
    /// Looked up instead of the other table while the shortcut key is held, so Ctrl with an arrow
    /// gives no key at all.
    /// </summary>
    private static readonly Dictionary<SDL_Keycode, Key> Shortcuts = new()
    {
        [SDL_Keycode.SDLK_A] = Key.SelectAll, [SDL_Keycode.SDLK_C] = Key.Copy,
        [SDL_Keycode.SDLK_X] = Key.Cut, [SDL_Keycode.SDLK_V] = Key.Paste,
    };

    private static readonly SDL_Keymod ShortcutKey = OperatingSystem.IsMacOS() ? SDL_Keymod.SDL_KMOD_GUI : SDL_Keymod.SDL_KMOD_CTRL;

    // A finger's place in the list is its number, one above the mouse.
    private readonly List<SDL_FingerID?> fingers = [];
    /// <summary>
    /// True from an accepted press until its release or the loss of focus; a release without it is
    /// ignored.
    /// </summary>
    private bool isMouseDown;
    private ulong lastUp;

    /// <summary>The window's inside in the units in which the mouse is reported.</summary>
    public Vector2 Size { get; set; } = Vector2.One;

    public unsafe void Take(in SDL_Event e)
    {
        var input = Run.Input;
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                // A press 3,000,000 ns after the last release is dropped, and its release with it,
                // since isMouseDown stays false. Before the first release lastUp is 0 and nothing
                // is dropped.
                if (lastUp > 0 && e.button.timestamp - lastUp < Echo)
                    break;
                isMouseDown = true;
                input.Down(FromWindow(e.button.x, e.button.y), MouseFinger);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.Button == SDLButton.SDL_BUTTON_LEFT && isMouseDown:
                isMouseDown = false;
                lastUp = e.button.timestamp;
                input.Up(FromWindow(e.button.x, e.button.y), MouseFinger);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_X1:
                input.Press(Key.Back);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                input.Move(FromWindow(e.motion.x, e.motion.y), MouseFinger);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                input.Wheel(FromWindow(e.wheel.mouse_x, e.wheel.mouse_y), e.wheel.y);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                input.Down(FromTouch(e.tfinger), Number(e.tfinger.fingerID));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                input.Move(FromTouch(e.tfinger), Number(e.tfinger.fingerID));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                // Number has to run before Forget, which empties the finger's slot. It also makes
                // sure that the finger is in the list, without which Forget would index at -1.
                input.Up(FromTouch(e.tfinger), Number(e.tfinger.fingerID));
                Forget(e.tfinger.fingerID);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                input.Cancel(Number(e.tfinger.fingerID));
                Forget(e.tfinger.fingerID);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                input.Type(e.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                var text = e.edit.GetText() ?? "";
                // A negative start puts the caret behind the whole text.
                input.Compose(text, e.edit.start < 0 ? text.Length : Utf16Length(text, e.edit.start));
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when KeyOf(e.key) is { } key:
                input.Press(key, repeated: e.key.repeat, selects: (e.key.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0);
                break;
            // The release may go to another window, so the press is cancelled here, and a late
            // release finds isMouseDown false.
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST when isMouseDown:
                isMouseDown = false;
                input.Cancel(MouseFinger);
                break;
        }
    }

    private static Key? KeyOf(in SDL_KeyboardEvent e) =>
        ((e.mod & ShortcutKey) != 0 ? Shortcuts : Keys).TryGetValue(e.key, out var key) ? key : null;

    /// <summary>From the window's units, with y down, to screen pixels.</summary>
    private Vector2 FromWindow(float x, float y) => FromShare(x / Size.X, y / Size.Y);

    /// <summary>
    /// SDL gives touches as shares of the window already, so Size plays no part.
    /// </summary>
    private static Vector2 FromTouch(in SDL_TouchFingerEvent touch) => FromShare(touch.x, touch.y);

    /// <summary>
    /// Turns y round: on a screen of 1334 by 750, the share (0.25, 0.25) becomes (333.5, 562.5).
    /// </summary>
    private static Vector2 FromShare(float x, float y) => new(x * Run.Screen.Width, (1 - y) * Run.Screen.Height);

    /// <summary>
    /// Finds the finger's slot, or takes the first empty one, or adds one. If fingers A and B hold
    /// 1 and 2 and A lifts, the next finger gets 1 while B stays 2.
    /// </summary>
    private int Number(SDL_FingerID finger)
    {
        var index = fingers.IndexOf(finger);
        if (index < 0 && (index = fingers.IndexOf(null)) >= 0)
            fingers[index] = finger;
        if (index < 0)
        {
            index = fingers.Count;
            fingers.Add(finger);
        }
        return index + 1;
    }

    /// <summary>
    /// The slot is emptied and not removed, as removing it would shift the numbers of fingers still
    /// down.
    /// </summary>
    private void Forget(SDL_FingerID finger) => fingers[fingers.IndexOf(finger)] = null;

    /// <summary>Input methods count whole characters.</summary>
    private static int Utf16Length(string text, int characters)
    {
        var length = 0;
        // A rune takes one or two UTF-16 units: with "a😀b" and 2 characters the result is 1 + 2 =
        // 3. A count beyond the end gives the whole length.
        foreach (var character in text.EnumerateRunes())
            if (characters-- > 0)
                length += character.Utf16SequenceLength;
        return length;
    }
}
