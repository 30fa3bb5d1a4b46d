/*
 * Checks the game's clock and its texts: Japanese time whatever the device's zone, the server's
 * time put before the device's, and the wording of dates, remaining times and spans. Tests set the
 * clock with SetServerTime, let it run by stepping frames, 30 to a second, and compare exact
 * results. The zone test sets the zone before it fetches the clock and puts the old one back
 * afterwards.
 */
using System.Globalization;
using BRIO;
using Engine;
using Xunit;

namespace Game.Tests.Framework;

/// <summary>These tests set the zone of the whole process, so no other test may run beside them.</summary>
[CollectionDefinition(nameof(TimeTests), DisableParallelization = true)]
[Collection(nameof(TimeTests))]
public sealed class TimeTests : FrameworkTest
{
    public static TheoryData<string> Zones => ["UTC", "Asia/Tokyo", "America/New_York"];

    private static long Japanese(string text) =>
        DateTimeOffset.Parse(text + " +9", CultureInfo.InvariantCulture).ToUnixTimeSeconds();

    /// <summary>The night in which New York's clocks jump, seen from Japan.</summary>
    [Theory]
    [MemberData(nameof(Zones))]
    public void Dates_are_japanese_wherever_the_device_is(string zone)
    {
        var before = Environment.GetEnvironmentVariable("TZ");
        try
        {
            Environment.SetEnvironmentVariable("TZ", zone);
            // .NET keeps the local zone once it has been read, so without this call the new TZ
            // could go unnoticed and the cases would all test one zone.
            TimeZoneInfo.ClearCachedData();

            var clock = TimeManager.Instance;
            // 15:59:30 in Japan is 01:59:30 in New York, half a minute before its clocks jump from
            // 2:00 to 3:00.
            clock.SetServerTime(Japanese("2026-03-08 15:59:30"));
            Assert.Equal(new DateTime(2026, 3, 8, 15, 59, 30), clock.GetCurrentDateTime());
            Assert.Equal(TimeSpan.FromSeconds(30), clock.GetTimeToTargetTime(new DateTime(2026, 3, 8, 16, 0, 0)));
            // These 1815 frames are 60.5 seconds, so the clock passes the jump and stands at
            // 16:00:30.5, read as 16:00:30.
            Run.Frames(60 * 30 + 15);
            Assert.Equal(new DateTime(2026, 3, 8, 16, 0, 30), clock.GetCurrentDateTime());
            Assert.Equal(clock.GetCurrentTime() + 90, clock.GetFutureUnixTime(90));
            Assert.Equal(clock.GetCurrentTime(), UnixTimeUtility.ToUnixTime(UnixTimeUtility.FromUnixTime(clock.GetCurrentTime())));
            Assert.Equal(0, TimeManager.GetUnixTimeFromDateTime(DateTime.UnixEpoch));
        }
        finally
        {
            Environment.SetEnvironmentVariable("TZ", before);
            TimeZoneInfo.ClearCachedData();
        }
    }

    [Fact]
    public void The_clock_follows_each_answer_of_the_server_and_else_the_device()
    {
        var clock = TimeManager.Instance;
        var device = new DateTimeOffset(Run.Clock.UtcNow).ToUnixTimeSeconds();
        Assert.Equal(device, clock.GetCurrentTime());
        clock.SetServerTime(1000);
        Run.Frames(75);
        Assert.Equal((1002, 1002.5), (clock.GetCurrentTime(), Math.Round(clock.GetCurrentDoubleTime(), 3)));
        // Zero, a negative number, milliseconds in place of seconds and the largest long are
        // turned down. The device's time then holds, two whole seconds on because of the 75
        // frames.
        foreach (var strange in new[] { 0, -5, 1000 * device, long.MaxValue })
        {
            clock.SetServerTime(strange);
            Assert.Equal(device + 2, clock.GetCurrentTime());
        }
    }

    /// <summary>
    /// The parts of the span count, not its total: 2 days and 3 hours with Hours as the largest
    /// unit give 3, not 51. Parts that are zero are passed over down to the smallest unit, which is
    /// shown even at 0. A target in the past counts as 0.
    /// </summary>
    [Theory]
    [InlineData("0.00:00:59", TimeStringType.Days, TimeStringType.Minutes, "あと0分")]
    [InlineData("0.00:00:59", TimeStringType.Days, TimeStringType.Seconds, "あと59秒")]
    [InlineData("2.03:00:00", TimeStringType.Days, TimeStringType.Minutes, "あと2日")]
    [InlineData("2.03:00:00", TimeStringType.Hours, TimeStringType.Minutes, "あと3時間")]
    [InlineData("2.00:00:10", TimeStringType.Hours, TimeStringType.Seconds, "あと10秒")]
    [InlineData("1.23:59:59", TimeStringType.Days, TimeStringType.Seconds, "あと1日")]
    [InlineData("0.00:05:00", TimeStringType.Days, TimeStringType.Hours, "あと0時間")]
    [InlineData("-1.00:00:00", TimeStringType.Days, TimeStringType.Seconds, "あと0秒")]
    public void Remaining_time_shows_its_largest_unit(string rest, TimeStringType max, TimeStringType min, string expected)
    {
        var clock = TimeManager.Instance;
        var target = clock.GetCurrentTime() + (long)TimeSpan.Parse(rest, CultureInfo.InvariantCulture).TotalSeconds;
        Assert.Equal(expected, clock.GetTimeToTargetTimeString(target, max, min, "あと{0}{1}"));
    }

    [Fact]
    public void Dates_and_times_of_day_are_written_in_their_fixed_forms()
    {
        var clock = TimeManager.Instance;
        var start = Japanese("2020-03-05 09:07");
        var end = Japanese("2020-11-15 21:30");
        // The clock's own day shows in two of the texts: GetDurationString and GetStartTimeString
        // take the date 3/7 from here and only the times of day from their arguments.
        clock.SetServerTime(Japanese("2020-03-07 00:00"));
        Assert.Equal(
            [
                "2020/03/07 09:07 ~ 21:30", "09:07 ~ 21:30", "2020/03/05 (木) ~ 2020/11/15 (日)", "03/05 ~ 11/15",
                "03/05 09:07 ~ 11/15 21:30", "3/7 09:07 ~", "2020/3/5(木) 9:07まで", "2020/11/15(日) 21:30", "3/5(木) 9:07", "25:01:01",
            ],
            [
                clock.GetDurationString(start, end), clock.GetShortDurationString(start, end),
                clock.GetLongDurationString(start, end), clock.GetLongDurationStringInShort(start, end),
                clock.GetLongDetailDurationString(start, end), clock.GetStartTimeString(start),
                clock.GetLongEndTimeString(start), clock.GetLongTimeString(end), clock.GetSemiLongTimeStaring(start), clock.GetRestTimeString(90061),
            ]);
    }

    [Theory]
    [InlineData("1.02:03:04", "d日hh:mm:ss", "1日02:03:04")]
    [InlineData("-1.02:03:04", "d日hh:mm:ss", "-1日02:03:04")]
    [InlineData("1.02:03:04", "dd h m s", "01 2 3 4")]
    public void Spans_of_time_fill_a_format(string span, string format, string expected) =>
        Assert.Equal(expected, TimeSpan.Parse(span, CultureInfo.InvariantCulture).ToStringEx(format));
}
