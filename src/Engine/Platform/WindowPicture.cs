using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>How the picture of a run gets into a window.</summary>
internal abstract class WindowPicture : IDisposable
{
    /// <summary>Makes ready for the thread's run.</summary>
    public abstract void Begin();

    /// <summary>Shows what is new, or everything again.</summary>
    public abstract void Show(bool anew);

    /// <summary>Lets go of the run.</summary>
    public abstract void End();

    public virtual void Dispose() { }
}

/// <summary>Drawn by the graphics card.</summary>
internal sealed unsafe class CardPicture : WindowPicture
{
    /// <summary>Where a Linux machine shows that it has a card.</summary>
    private static readonly string[] Places = ["/dev/dri", "/dev/nvidiactl", "/dev/dxg"];

    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* context;
    private readonly string name;
    private WindowSurface? surface;

    private CardPicture(SDL_Window* window, SDL_GLContextState* context, string name)
    {
        this.window = window;
        this.context = context;
        this.name = name;
    }

    /// <summary>Looking for a card that is not there takes longer than all the rest of the start.</summary>
    public static bool MayExist => !OperatingSystem.IsLinux() || Places.Any(Path.Exists);

    /// <summary>Says what is needed of a window that is opened next.</summary>
    public static void Prepare()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        if (!OperatingSystem.IsMacOS())
            return;
        // Without these a Mac gives an OpenGL that is too old to be drawn with.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, 1);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 2);
    }

    /// <summary>The picture on the graphics card; none where the window has no OpenGL that a card computes and that can be drawn with.</summary>
    public static CardPicture? On(SDL_Window* window)
    {
        var context = SDL_GL_CreateContext(window);
        if (context is null)
            return null;
        if (CardName() is { } name && !IsProcessor(name) && WindowSurface.IsPossible)
        {
            SDL_GL_SetSwapInterval(1);
            return new CardPicture(window, context, name);
        }
        SDL_GL_DestroyContext(context);
        return null;
    }

    private static bool IsProcessor(string name) =>
        name.Contains("llvmpipe") || name.Contains("softpipe") || name.Contains("Software") || name.Contains("GDI Generic");

    private static string? CardName()
    {
        const uint Renderer = 0x1F01;
        var getString = (delegate* unmanaged<uint, nint>)SDL_GL_GetProcAddress("glGetString"u8);
        return getString is null ? null : Marshal.PtrToStringUTF8(getString(Renderer));
    }

    public override void Begin()
    {
        surface = new WindowSurface();
        Run.Platform.Device.Graphics = name;
    }

    public override void Show(bool anew)
    {
        var (width, height) = Run.Screen.Inside;
        if (surface!.Draw(width, height, anew))
            SDL_GL_SwapWindow(window);
    }

    public override void End() => surface?.Dispose();

    public override void Dispose() => SDL_GL_DestroyContext(context);
}

/// <summary>Drawn by the processor and copied into the window.</summary>
internal sealed unsafe class MemoryPicture(SDL_Window* window) : WindowPicture
{
    private WindowPixels? pixels;

    public override void Begin() => pixels = new WindowPixels();

    public override void Show(bool anew)
    {
        var (width, height) = (Run.Screen.Width, Run.Screen.Height);
        if (!pixels!.Draw(width, height) && !anew)
            return;
        var inside = SDL_GetWindowSurface(window);
        if (inside is null)
            return;
        var drawn = SDL_CreateSurfaceFrom(width, height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888, pixels.Start, pixels.RowBytes);
        if (inside->w == width && inside->h == height)
            SDL_BlitSurface(drawn, null, inside, null);
        else
            SDL_BlitSurfaceScaled(drawn, null, inside, null, SDL_ScaleMode.SDL_SCALEMODE_LINEAR);
        SDL_DestroySurface(drawn);
        SDL_UpdateWindowSurface(window);
    }

    public override void End() => pixels?.Dispose();
}
