namespace Engine;

/// <summary>
/// Work done beside the frame loop: files, pictures, requests. Each errand ends exactly once on the run's thread, with a
/// value or a failure, and silently when the caller gives it up.
/// </summary>
/// <remarks>
/// In a stepped run an errand arrives in the frame after it was sent, in the order of sending, whatever the machine
/// does meanwhile. <see cref="Frames"/> lets a test make some of them slow, or silent for good.
/// </remarks>
public sealed class Errands(bool stepped)
{
    /// <summary>Never delivers the errand.</summary>
    public const int Silent = int.MaxValue;

    private readonly List<Errand> pending = [];
    private readonly List<Errand> arrived = [];

    /// <summary>In a stepped run, how many frames an errand of this name takes.</summary>
    public Func<string, int> Frames { get; set; } = static _ => 1;

    /// <summary>How long a stepped run waits for one that is due. Then it has failed.</summary>
    public TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(60);

    public int Count => pending.Count;

    /// <param name="name">What is being done, for the log and for tests: "GET http://…", "read settings".</param>
    /// <param name="work">Its result, if disposable, is disposed when nobody waits for it any more.</param>
    /// <param name="done">Gets the result.</param>
    /// <param name="failed">Gets what went wrong instead.</param>
    /// <param name="take">How many frames it takes in a stepped run, where that is known better than by name.</param>
    public IDisposable Send<T>(string name, Func<CancellationToken, Task<T>> work, Action<T> done, Action<Exception> failed, int? take = null)
    {
        var errand = new Errand<T>(name, done, failed);
        var frames = stepped ? take ?? Frames(name) : 0;
        errand.Due = frames == Silent ? long.MaxValue : Run.Clock.Frame + frames;
        errand.Task = frames == Silent ? Task.FromCanceled<T>(new CancellationToken(true)) : Task.Run(() => work(errand.Token));
        pending.Add(errand);
        return errand;
    }

    /// <summary>Sends work that only computes or reads.</summary>
    public IDisposable Send<T>(string name, Func<T> work, Action<T> done, Action<Exception> failed) =>
        Send(name, _ => Task.FromResult(work()), done, failed);

    internal void Deliver()
    {
        if (pending.Count == 0)
            return;
        foreach (var errand in pending)
            if (errand.Cancelled || (stepped ? errand.Due <= Run.Clock.Frame : errand.Done))
                arrived.Add(errand);
        foreach (var errand in arrived)
            pending.Remove(errand);
        try
        {
            foreach (var errand in arrived)
                if (!errand.Cancelled)
                    errand.Deliver(Patience);
        }
        finally
        {
            arrived.Clear();
        }
    }

    internal void GiveUp()
    {
        foreach (var errand in pending)
            errand.Dispose();
        pending.Clear();
    }

    private abstract class Errand : IDisposable
    {
        private readonly CancellationTokenSource cancellation = new();

        public long Due;
        public bool Cancelled => cancellation.IsCancellationRequested;
        public CancellationToken Token => cancellation.Token;
        public abstract bool Done { get; }
        public abstract void Deliver(TimeSpan patience);
        protected abstract void Release();

        public void Dispose()
        {
            if (Cancelled)
                return;
            cancellation.Cancel();
            Release();
        }
    }

    private sealed class Errand<T>(string name, Action<T> done, Action<Exception> failed) : Errand
    {
        public Task<T> Task = null!;
        private bool delivered;

        public override bool Done => Task.IsCompleted;

        public override void Deliver(TimeSpan patience)
        {
            var isLate = !Task.IsCompleted && !((IAsyncResult)Task).AsyncWaitHandle.WaitOne(patience);
            if (isLate)
                Dispose();
            try
            {
                delivered = true;
                if (isLate)
                    failed(new TimeoutException($"No answer within {patience.TotalSeconds:0} s: {name}"));
                else if (Task.IsCompletedSuccessfully)
                    done(Task.Result);
                else
                    failed(Task.Exception?.InnerException ?? new OperationCanceledException(name));
            }
            catch (Exception e)
            {
                Run.Log.Exception(e);
            }
        }

        protected override void Release()
        {
            if (!delivered)
                Task.ContinueWith(static task => (task.Result as IDisposable)?.Dispose(),
                    default, TaskContinuationOptions.OnlyOnRanToCompletion, TaskScheduler.Default);
        }
    }
}
