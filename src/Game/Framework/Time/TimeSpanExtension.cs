using System.Globalization;

namespace BRIO;

public static class TimeSpanExtension
{
    /// <summary>Puts days, hours, minutes and seconds in the place of d, h, m and s, or with two digits of dd, hh, mm and ss.</summary>
    public static string ToStringEx(this TimeSpan timeSpan, string format)
    {
        foreach (var unit in "dhms")
        {
            var two = new string(unit, 2);
            var (token, digits) = format.Contains(two) ? (two, two) : (unit.ToString(), $"%{unit}");
            var sign = unit == 'd' && timeSpan < TimeSpan.Zero ? "-" : "";
            format = format.Replace(token, sign + timeSpan.ToString(digits, CultureInfo.InvariantCulture));
        }
        return format;
    }
}
