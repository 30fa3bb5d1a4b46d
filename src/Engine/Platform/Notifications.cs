namespace Engine;

/// <summary>Messages that the system shows later, also while the window is minimised; not after the program's end.</summary>
public sealed class Notifications : IDisposable
{
    private readonly Dictionary<int, ITimer> pending = [];
    private readonly TimeProvider time = Run.Current.Options.Stepped ? Run.Current.RealTime : TimeProvider.System;
    private readonly Run run = Run.Current;

    /// <summary>Shows a message; from any thread.</summary>
    internal Action<string, string> Show { get; set; } = static (_, _) => { };

    /// <summary>Notifications that have not been shown or cleared.</summary>
    public IReadOnlyCollection<int> Pending => pending.Keys;

    /// <summary>Shows a message after some seconds. It takes the place of an earlier one with this number.</summary>
    public void Set(int id, string title, string text, long seconds)
    {
        Clear(id);
        ITimer? timer = null;
        timer = time.CreateTimer(_ =>
        {
            Exception? fault = null;
            try
            {
                Show(title, text);
            }
            catch (Exception e)
            {
                fault = e;
            }
            run.Post(() =>
            {
                if (fault is null)
                    Run.Log.Info($"Notification: {title}: {text}");
                else
                    Run.Log.Exception(fault);
                if (pending.GetValueOrDefault(id) == timer)
                    Clear(id);
            });
        }, null, TimeSpan.FromSeconds(Math.Max(0, seconds)), Timeout.InfiniteTimeSpan);
        pending[id] = timer;
    }

    public void Clear(int id)
    {
        if (pending.Remove(id, out var timer))
            timer.Dispose();
    }

    public void Dispose()
    {
        foreach (var timer in pending.Values)
            timer.Dispose();
        pending.Clear();
    }
}
