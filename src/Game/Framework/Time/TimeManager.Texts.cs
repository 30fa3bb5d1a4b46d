/*
 * Turns Unix seconds into Japanese dates and times of day, and joins them into spans written with
 * a ~. The overloads for seconds convert through GetDateTimeFromUnixTime and then share the path
 * of the DateTime ones, which print the value as it is, without changing its zone. Texts that
 * begin with today's date read the server's clock; the others depend on their arguments alone.
 */
using System.Globalization;

namespace BRIO;

/// <summary>Dates and times of day as screens show them.</summary>
public sealed partial class TimeManager
{
    private const string Day = "yyyy/MM/dd";
    private const string ShortDay = "MM/dd";
    private const string TimeOfDay = "HH:mm";

    /// <summary>
    /// The date is today's by the server's clock, not that of startTime, so a span on another day
    /// still shows today.
    /// </summary>
    public string GetDurationString(long startTime, long endTime) =>
        $"{Text(GetCurrentDateTime(), Day)} {Text(startTime, TimeOfDay)} ~ {Text(endTime, TimeOfDay)}";

    public string GetShortDurationString(long startTime, long endTime) => $"{Text(startTime, TimeOfDay)} ~ {Text(endTime, TimeOfDay)}";

    public string GetLongDurationString(long startTime, long endTime) =>
        $"{Text(startTime, Day)} {GetDayOfWeekString(startTime)} ~ {Text(endTime, Day)} {GetDayOfWeekString(endTime)}";

    public string GetLongDurationStringInShort(long startTime, long endTime) => $"{Text(startTime, ShortDay)} ~ {Text(endTime, ShortDay)}";

    public string GetLongDetailDurationString(long startTime, long endTime) =>
        $"{Text(startTime, ShortDay)} {Text(startTime, TimeOfDay)} ~ {Text(endTime, ShortDay)} {Text(endTime, TimeOfDay)}";

    public string GetStartTimeString(long startTime) => $"{Text(GetCurrentDateTime(), "M/d")} {Text(startTime, TimeOfDay)} ~";
    public string GetStartTimeStringFormat(long startTime, string format) => Text(startTime, format);

    public string GetLongEndTimeString(long time) => GetLongEndTimeString(GetDateTimeFromUnixTime(time));
    public string GetLongEndTimeString(DateTime time) => GetLongTimeString(time) + "まで";

    public string GetLongTimeString(long time) => GetLongTimeString(GetDateTimeFromUnixTime(time));
    public string GetLongTimeString(DateTime time) => $"{time.Year}/{GetSemiLongTimeStaring(time)}";

    public string GetSemiLongTimeStaring(long time) => GetSemiLongTimeStaring(GetDateTimeFromUnixTime(time));
    /// <summary>
    /// Only the minute is padded: five past nine on Tuesday, March 5 gives 3/5(火) 9:05.
    /// </summary>
    public string GetSemiLongTimeStaring(DateTime time) =>
        $"{time.Month}/{time.Day}{GetDayOfWeekString(time)} {time.Hour}:{time.Minute:D2}";

    /// <summary>Hours, which may be more than a day's, minutes and seconds.</summary>
    public string GetRestTimeString(long restTime) => $"{restTime / 3600}:{restTime / 60 % 60:00}:{restTime % 60:00}";

    public string GetDayOfWeekString(long time) => GetDayOfWeekString(GetDateTimeFromUnixTime(time));
    /// <summary>
    /// DayOfWeek counts from Sunday as 0, so the characters must stay in this order.
    /// </summary>
    public string GetDayOfWeekString(DateTime time) => $"({"日月火水木金土"[(int)time.DayOfWeek]})";

    private static string Text(long time, string format) => Text(GetDateTimeFromUnixTime(time), format);
    /// <summary>
    /// In a format / and : stand for the culture's own separators; the invariant culture keeps them
    /// as written.
    /// </summary>
    private static string Text(DateTime time, string format) => time.ToString(format, CultureInfo.InvariantCulture);
}
