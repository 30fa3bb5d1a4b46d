using System.Runtime.ExceptionServices;

namespace Engine;

/// <summary>
/// Threads that draw the bands of a picture side by side. All runs of the process share them; whoever finds them busy
/// draws alone.
/// </summary>
internal static class Workers
{
    private static readonly Lock Busy = new();
    private static readonly SemaphoreSlim Called = new(0);
    private static readonly ManualResetEventSlim Finished = new(true);
    private static readonly int Count = Hire(Environment.ProcessorCount - 1);

    private static Action<int> work = static _ => { };
    private static int next;
    private static int end;
    private static int left;
    private static Exception? problem;

    /// <summary>Calls the work once for each number below the count, in any order, and waits for all of them. What goes wrong there goes wrong here.</summary>
    public static void Share(int count, Action<int> action)
    {
        if (count < 2 || Count == 0 || Busy.IsHeldByCurrentThread || !Busy.TryEnter())
        {
            for (var i = 0; i < count; i++)
                action(i);
            return;
        }
        try
        {
            var called = Math.Min(Count, count - 1);
            (work, next, end, left) = (action, -1, count, called);
            Finished.Reset();
            Called.Release(called);
            Work();
            Finished.Wait();
            if (Interlocked.Exchange(ref problem, null) is { } wrong)
                ExceptionDispatchInfo.Throw(wrong);
        }
        finally
        {
            work = static _ => { };
            Busy.Exit();
        }
    }

    private static void Work()
    {
        try
        {
            while (Interlocked.Increment(ref next) is var i && i < end)
                work(i);
        }
        catch (Exception e)
        {
            problem = e;
        }
    }

    private static int Hire(int count)
    {
        for (var i = 0; i < count; i++)
            new Thread(Wait) { IsBackground = true, Name = "Drawing" }.Start();
        return count;
    }

    private static void Wait()
    {
        while (true)
        {
            Called.Wait();
            Work();
            if (Interlocked.Decrement(ref left) == 0)
                Finished.Set();
        }
    }
}
