using R3;

namespace Engine;

/// <summary>
/// A request and, in time, its answer, whatever that says. The values are those of the present frame. Disposing it ends it
/// on the wire too, and nothing is reported any more.
/// </summary>
public sealed class WebRequest : Subscription, IFrameRunnerWorkItem
{
    private readonly Func<float> progress;
    private readonly Func<bool> isWaiting;
    private IDisposable? errand;

    internal WebRequest(string address, Func<float> progress, Func<bool> isWaiting)
    {
        (Address, this.progress, this.isWaiting) = (address, progress, isWaiting);
        Run.Current.Update.Register(this);
    }

    public string Address { get; }
    public bool IsDone { get; private set; }

    /// <summary>The share of the answer that is here, from 0 to 1.</summary>
    public float Progress { get; private set; }

    /// <summary>Seconds without progress, once it is its turn.</summary>
    public float Stalled { get; private set; }

    /// <summary>The answer's status code; 0 when none came, or not all of it.</summary>
    public int Status { get; private set; }

    /// <summary>The error, be it on the way or by the answer's status; empty when all is well.</summary>
    public string Error { get; private set; } = "";

    /// <summary>All of it came, but it was not what had been promised.</summary>
    public bool IsDamaged { get; private set; }

    /// <summary>The answer's headers under upper-case names, with its first line as STATUS; none without an answer.</summary>
    public IReadOnlyDictionary<string, string>? Headers { get; private set; }

    /// <summary>The bytes as they came, still compressed if they were; empty for a download into a file.</summary>
    public byte[] Body { get; private set; } = [];

    internal void Start(IDisposable work) => errand = work;

    internal void Finish(WebAnswer answer)
    {
        (Status, Headers, Body) = (answer.Status, answer.Headers, answer.Body);
        End(Status >= 400 ? answer.Headers["STATUS"] : "");
    }

    internal void Fail(Exception reason)
    {
        IsDamaged = reason is InvalidDataException;
        End(reason.Message);
    }

    private void End(string error)
    {
        Error = error;
        Progress = error.Length == 0 ? 1 : Progress;
        IsDone = Ended = true;
    }

    bool IFrameRunnerWorkItem.MoveNext(long frame)
    {
        if (Ended)
            return false;
        var now = progress();
        // A program that stood still for a while has not waited.
        Stalled = now == Progress && !isWaiting() ? Stalled + MathF.Min(Run.Clock.RealDelta, 0.1f) : 0;
        Progress = now;
        return true;
    }

    public override void Dispose()
    {
        base.Dispose();
        errand?.Dispose();
    }
}
