using System.Globalization;
using Quill.Network;

namespace BRIO;

/// <summary>The units of a remaining time, the largest first.</summary>
public enum TimeStringType { Days, Hours, Minutes, Seconds }

/// <summary>
/// The game server's clock, and the texts in which times are shown. Dates are those of Japan wherever the device is: a
/// date without a zone is always Japanese, in both directions.
/// </summary>
public sealed partial class TimeManager : SingletonClass<TimeManager>
{
    public static readonly TimeSpan UTCJapan = TimeSpan.FromHours(9);
    public static readonly TimeSpan DefaultUTC = UTCJapan;
    public static readonly DateTime UnixEpoch = new(1970, 1, 1);

    /// <summary>The year 3000, by which dates can still be computed with.</summary>
    private const long LastTime = 32_503_680_000;

    private long serverTime;

    /// <summary>When the server's time came, by the device's clock. Until then the device's time counts.</summary>
    private DateTime serverCheckTime = UnixEpoch;

    /// <summary>The last time that the server told, in Unix seconds.</summary>
    public long ServerTime
    {
        get => serverTime;
        set => (serverTime, serverCheckTime) = (value, Run.Clock.UtcNow);
    }

    /// <summary>Follows the time that comes with every answer of the server.</summary>
    public void Initialize() => NetworkManager.TimeEvent += SetServerTime;

    public void OnRelease() => NetworkManager.TimeEvent -= SetServerTime;

    /// <summary>Without a time of the server's, or with one that no calendar has, the device's own is taken.</summary>
    public void SetServerTime(long time) => ServerTime = time is > 0 and < LastTime ? time : (long)(Run.Clock.UtcNow - UnixEpoch).TotalSeconds;

    public long GetCurrentTime() => serverTime + (long)(Run.Clock.UtcNow - serverCheckTime).TotalSeconds;
    public double GetCurrentDoubleTime() => serverTime + (Run.Clock.UtcNow - serverCheckTime).TotalSeconds;
    public long GetFutureUnixTime(double seconds) => GetUnixTimeFromDateTime(GetCurrentDateTime().AddSeconds(seconds));

    public DateTime GetCurrentDateTime() => GetCurrentDateTime(DefaultUTC);
    public DateTime GetCurrentDateTime(TimeSpan utc) => GetDateTimeFromUnixTime(GetCurrentTime(), utc);

    /// <summary>0 is spring, which begins in March; then come summer, autumn and winter.</summary>
    public static int GetSeason(DateTime date) => (date.Month + 9) % 12 / 3;

    public static DateTime GetDateTimeFromUnixTime(long unixTime) => GetDateTimeFromUnixTime(unixTime, DefaultUTC);
    public static DateTime GetDateTimeFromUnixTime(long unixTime, TimeSpan utc) => UnixEpoch.AddSeconds(unixTime) + utc;

    /// <summary>A date without a zone is Japanese; one of the device's zone or of UTC says so itself.</summary>
    public static long GetUnixTimeFromDateTime(DateTime dateTime)
    {
        var utc = dateTime.Kind == DateTimeKind.Unspecified ? dateTime - DefaultUTC : dateTime.ToUniversalTime();
        return (long)(utc - UnixEpoch).TotalSeconds;
    }

    /// <summary>Never less than nothing.</summary>
    public TimeSpan GetTimeToTargetTime(long targetTime) => TimeSpan.FromSeconds(Math.Max(0, targetTime - GetCurrentTime()));
    public TimeSpan GetTimeToTargetTime(DateTime targetTime) => GetTimeToTargetTime(GetUnixTimeFromDateTime(targetTime));
    public double GetDoubleTimeToTargetTime(long targetTime) => Math.Max(0, targetTime - GetCurrentDoubleTime());

    /// <summary>The remaining time in its largest unit that is not 0.</summary>
    /// <param name="targetTime">In Unix seconds.</param>
    /// <param name="max">The largest unit to use.</param>
    /// <param name="min">The smallest one; it is shown even at 0.</param>
    /// <param name="format">Gets the number and the name of the unit.</param>
    public string GetTimeToTargetTimeString(long targetTime, TimeStringType max, TimeStringType min, string format)
    {
        var span = GetTimeToTargetTime(targetTime);
        ReadOnlySpan<(int Count, string Name)> units = [(span.Days, "日"), (span.Hours, "時間"), (span.Minutes, "分"), (span.Seconds, "秒")];
        for (var unit = TimeStringType.Days; unit <= TimeStringType.Seconds; unit++)
        {
            var (count, name) = units[(int)unit];
            if (unit == min || (count >= 1 && max <= unit))
                return string.Format(CultureInfo.InvariantCulture, format, count, name);
        }
        return "";
    }

    public string GetTimeToTargetTimeString(DateTime targetTime, TimeStringType max, TimeStringType min, string format) =>
        GetTimeToTargetTimeString(GetUnixTimeFromDateTime(targetTime), max, min, format);
}
