using System.Collections.Concurrent;

namespace Game.Tests.Framework;

/// <summary>Many runs at the same time. They wait for work that the thread pool does for them, so they have threads of their own.</summary>
internal static class SideBySide
{
    /// <summary>Plays each item on one of as many threads as there are cores, and answers all that they complained of.</summary>
    public static IReadOnlyCollection<string> Play<T>(IEnumerable<T> items, Action<T, Action<string>> play)
    {
        var (left, complaints) = (new ConcurrentQueue<T>(items), new ConcurrentQueue<string>());
        var threads = Enumerable.Range(0, Environment.ProcessorCount).Select(_ => new Thread(() =>
        {
            while (left.TryDequeue(out var item))
                try
                {
                    play(item, complaint => complaints.Enqueue($"{item}: {complaint}"));
                }
                catch (Exception e)
                {
                    complaints.Enqueue($"{item}: {e}");
                }
        })).ToList();
        threads.ForEach(static thread => thread.Start());
        threads.ForEach(static thread => thread.Join());
        return complaints;
    }
}
