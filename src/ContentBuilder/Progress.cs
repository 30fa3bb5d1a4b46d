using System.Collections.Concurrent;
using R3;

namespace ContentBuilder;

/// <summary>Tells whoever sits at the terminal how far the build is, on one line that renews itself. A log gets nothing of it.</summary>
internal static class Progress
{
    private const int Interval = 250; // milliseconds

    /// <summary>The kinds of work, by their names in the cache.</summary>
    private static readonly (string Kind, string Name)[] Shown = [("character", "heroines"), ("picture", "pictures"), ("cues", "sounds"), ("movie", "films")];

    private static readonly ConcurrentDictionary<string, int> Expected = new(), Done = new();

    /// <summary>So many of a kind are going to be made, or taken from the cache.</summary>
    public static void Expect(string kind, int count) => Expected[kind] = count;

    public static void Count(string kind) => Done.AddOrUpdate(kind, 1, static (_, before) => before + 1);

    /// <summary>Shows the line until it is disposed of.</summary>
    public static IDisposable Show()
    {
        if (Console.IsErrorRedirected)
            return Disposable.Empty;
        var timer = new Timer(static _ => Write("making " + string.Join(", ", Shown.Where(static part => Expected.ContainsKey(part.Kind))
            .Select(static part => $"{part.Name} {Done.GetValueOrDefault(part.Kind)}/{Expected[part.Kind]}"))), null, Interval, Interval);
        return Disposable.Create(() =>
        {
            using var ended = new ManualResetEvent(false);
            if (timer.Dispose(ended))
                ended.WaitOne();
            Write("");
        });
    }

    /// <summary>Takes the place of what stood in the line.</summary>
    private static void Write(string text) => Console.Error.Write($"\r{text}\e[K");
}
