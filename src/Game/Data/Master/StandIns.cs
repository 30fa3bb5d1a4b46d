// Until the framework is there.

public abstract class SingletonClass<T> where T : SingletonClass<T>, new()
{
    /// <summary>
    /// A static of a generic class exists once for each T, so singletons do not share a slot.
    /// </summary>
    private static readonly RunLocal<T?> Slot = new(static () => new T());

    public static T Instance => Slot.Value!;

    /// <summary>
    /// An override has to call this base method, or the slot keeps the old instance.
    /// </summary>
    public virtual void Release() => Slot.Value = null;
}

namespace Quill
{
    public static class QuillDebug
    {
        public static void Log(object? log) => Run.Log.Info($"{log}");
        public static void LogError(object? log) => Run.Log.Error($"{log}");
    }
}

namespace BRIO
{
    public sealed class TimeManager : SingletonClass<TimeManager>
    {
        public long GetCurrentTime() => new DateTimeOffset(Run.Clock.UtcNow).ToUnixTimeSeconds();

        /// <summary>
        /// Shifted to UTC+9, so 0 gives 09:00, yet Kind still says Utc.
        /// </summary>
        public static DateTime GetDateTimeFromUnixTime(long unixTime) => DateTime.UnixEpoch.AddSeconds(unixTime).AddHours(9);
    }
}
