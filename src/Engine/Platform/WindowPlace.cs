/*
 * Keeps the window's position, size and state in window.json between sessions. The constructor
 * reads the file into one record, Restore applies that to the window while it is still hidden, and
 * Keep updates the same record and writes it back before the window is destroyed. A file that
 * cannot be read only costs the remembered place.
 */
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Where the player has put the window, written down for the next time.</summary>
internal sealed unsafe class WindowPlace
{
    /// <summary>
    /// In window units, needed both across and down.
    /// </summary>
    private const int LeastInSight = 100;
    /// <summary>
    /// States in which the window's current bounds are not those to remember.
    /// </summary>
    private const SDL_WindowFlags Special = SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_MINIMIZED;

    private readonly string? file;
    private readonly Record last;

    /// <summary>
    /// A width of 0 means that no place is known, and Restore then leaves the window where it
    /// opened.
    /// </summary>
    private sealed class Record
    {
        public int x, y, width, height; // of the window when it fills no screen
        public bool isMaximised, isFullScreen;
    }

    /// <param name="folder">Without one nothing is kept.</param>
    public WindowPlace(string? folder)
    {
        file = folder is null ? null : Path.Combine(folder, "window.json");
        last = Read();
    }

    public bool IsFullScreen => last.isFullScreen;

    private Record Read()
    {
        try
        {
            // File.Exists answers false for null, so having no folder also ends in an empty
            // record.
            return File.Exists(file) ? Json.Read<Record>(File.ReadAllBytes(file)) : new();
        }
        catch (Exception e)
        {
            Log.Print($"{file}: {e.Message}");
            return new();
        }
    }

    /// <summary>Puts the window there, if some display has it in sight and is as large: it may be another than the last time.</summary>
    public void Restore(SDL_Window* window)
    {
        var place = new SDL_Rect { x = last.x, y = last.y, w = last.width, h = last.height };
        if (place.w > 0 && IsInSight(place))
        {
            SDL_SetWindowSize(window, place.w, place.h);
            SDL_SetWindowPosition(window, place.x, place.y);
        }
        // Both states are applied even if the place was unknown or refused.
        if (last.isMaximised)
            SDL_MaximizeWindow(window);
        if (last.isFullScreen)
            SDL_SetWindowFullscreen(window, true);
    }

    private static bool IsInSight(SDL_Rect place)
    {
        SDL_Rect room, seen;
        // The order matters: room is filled by the first call before the second reads it, and seen
        // counts only if they overlap. With a usable width of 1920 from 0, a window 800 wide at x
        // 1850 shows 70 and is refused; at 1800 it shows 120 and passes this test.
        return SDL_GetDisplayUsableBounds(SDL_GetDisplayForRect(&place), &room) && SDL_GetRectIntersection(&place, &room, &seen)
            && seen.w >= LeastInSight && seen.h >= LeastInSight && place.w <= room.w && place.h <= room.h;
    }

    public void Keep(SDL_Window* window)
    {
        var flags = SDL_GetWindowFlags(window);
        (last.isMaximised, last.isFullScreen) = (flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_MAXIMIZED), flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN));
        // Otherwise the record keeps the bounds it was read with, so a window closed while
        // maximised still has an ordinary size for later.
        if ((flags & Special) == 0)
        {
            int x, y, width, height;
            SDL_GetWindowPosition(window, &x, &y);
            SDL_GetWindowSize(window, &width, &height);
            (last.x, last.y, last.width, last.height) = (x, y, width, height);
        }
        try
        {
            // Only failures of disk or permission are caught here; others reach the caller, which
            // is in the middle of disposing the window.
            if (file is not null)
                File.WriteAllBytes(file, Json.WriteBytes(last));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Print($"{file}: {e.Message}");
        }
    }
}
