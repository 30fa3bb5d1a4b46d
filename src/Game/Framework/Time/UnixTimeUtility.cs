namespace BRIO;

/// <summary>Unix times in the device's own zone, and how long ago something was.</summary>
public static class UnixTimeUtility
{
    private static readonly DateTime UNIX_ADD = DateTime.UnixEpoch;

    public static long ToUnixTime(DateTime dateTime) => TimeManager.GetUnixTimeFromDateTime(dateTime);
    public static DateTime FromUnixTime(long unixTime) => UNIX_ADD.AddSeconds(unixTime).ToLocalTime();

    public static string LoginTimeText(TimeSpan timeSpan) =>
        timeSpan.Days >= 1 ? $"{timeSpan.Days}日前" : timeSpan.Hours < 1 ? $"{timeSpan.Minutes}分前" : $"{timeSpan.Hours}時間前";
}
