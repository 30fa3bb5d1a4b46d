using System.Runtime.CompilerServices;

/// <summary>Lets code await the first value of a stream.</summary>
public static class StreamAwaitExtensions
{
    /// <summary>A stream that ends without a value ends the waiting code too, by a cancellation.</summary>
    public static TaskAwaiter<T> GetAwaiter<T>(this Observable<T> stream)
    {
        var first = new TaskCompletionSource<T>();
        stream.OnErrorResumeAsFailure().Take(1).Subscribe(
            first,
            static (value, first) => first.TrySetResult(value),
            static (_, _) => { },
            static (end, first) => _ = end.IsFailure ? first.TrySetException(end.Exception) : first.TrySetCanceled());
        return first.Task.GetAwaiter();
    }
}
