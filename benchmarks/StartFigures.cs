/*
 * Starts the game and an empty window as separate processes and times each until it reports on its
 * error stream that its window is open. The empty window is this same program, started with an
 * argument that leads to OpenEmptyWindow. The game may take a second longer than the empty window.
 */
using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Benchmarks;

/// <summary>How long a person waits for the game's window, beside a program that opens an empty one.</summary>
internal static unsafe class StartFigures
{
    public const string EmptyWindow = "--empty-window";

    /// <summary>
    /// Relative to the working directory, and built for release beforehand.
    /// </summary>
    private const string Game = "src/Desktop/bin/Release/net10.0/Brio";
    private const int Rounds = 9;

    public static IEnumerable<Figure> Measure()
    {
        var (game, empty) = (new double[Rounds], new double[Rounds]);
        // The two take turns in each round, so a change in the machine's load touches both.
        for (var i = 0; i < Rounds; i++)
            (game[i], empty[i]) = (Start(Game), Start(Environment.ProcessPath!, EmptyWindow));
        var bare = Figure.Middle(empty);
        yield return new Figure("From the program's start to its first picture", Figure.Middle(game), bare, bare + 1000, "ms");
    }

    private static double Start(string program, params string[] arguments)
    {
        var clock = Stopwatch.StartNew();
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardError = true })!;
        // Stops at the awaited line or when the stream ends, so a program that quits early is
        // timed up to its end.
        while (process.StandardError.ReadLine() is { } line && !line.EndsWith("The window is open")) { }
        var time = clock.Elapsed.TotalMilliseconds;
        process.Kill();
        process.WaitForExit();
        return time;
    }

    public static int OpenEmptyWindow()
    {
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            return 1;
        var window = SDL_CreateWindow("Empty", 1334, 750, SDL_WindowFlags.SDL_WINDOW_RESIZABLE);
        SDL_FillSurfaceRect(SDL_GetWindowSurface(window), null, uint.MaxValue);
        SDL_UpdateWindowSurface(window);
        // Start waits for exactly this ending, so the two texts must change together. It is
        // written after the surface is shown, so the first picture is part of the time.
        Console.Error.WriteLine("The window is open");
        // Keeps the window open until Start kills the process.
        Thread.Sleep(Timeout.Infinite);
        return 0;
    }
}
