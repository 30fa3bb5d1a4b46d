namespace BRIO.Menu.Housing;

[Flags]
public enum TimeType { Morning = 1, Day = 2, Evening = 4, Night = 8 }

/// <summary>
/// The clock of the agency building, on which a day passes in ten minutes and three days come round again. It begins with the
/// server's time and goes on by itself, wherever the player is.
/// </summary>
public sealed class HousingScheduler : SingletonComponent<HousingScheduler>
{
    public const int Days = 3;

    /// <summary>Some hours of the day, and the real seconds that they take.</summary>
    public sealed record Data(int BeginHour, int EndHour, float Seconds)
    {
        public float OneHourSeconds => Seconds / (EndHour - BeginHour);
    }

    // Nights are short, afternoons long.
    private static readonly Data[] DataList =
    [
        new(0, 6, 51.428574f), new(6, 13, 120), new(13, 16, 150), new(16, 19, 120), new(19, 23, 150), new(23, 24, 8.571429f),
    ];

    private static readonly float OneDaySeconds = DataList.Sum(static data => data.Seconds);

    private double startTime;

    // In double precision: frames add up for hours.
    private double delta;

    /// <summary>The state of the building when the player left it.</summary>
    internal HousingMemory? Memory { get; set; }

    /// <summary>Since the clock's own beginning of time.</summary>
    internal double Now => startTime + delta;

    /// <summary>Real seconds since midnight.</summary>
    public int Seconds => (int)(Now % OneDaySeconds);

    protected override void Created()
    {
        base.Created();
        startTime = TimeManager.Instance.GetCurrentDoubleTime();
    }

    protected override void Updated() => AddTime(Run.Clock.Delta);

    public void AddTime(double seconds) => delta += seconds;

    public void GetTime(out int day, out int hour, out int minutes) => (day, hour, minutes) = TimeAt(Now);

    public int GetDay() => TimeAt(Now).Day;

    public int GetTotalMinutes()
    {
        var (_, hour, minutes) = TimeAt(Now);
        return hour * 60 + minutes;
    }

    public TimeType GetTimeType() => TimeAt(Now).Hour switch
    {
        < 6 => TimeType.Night,
        < 12 => TimeType.Morning,
        < 16 => TimeType.Day,
        < 19 => TimeType.Evening,
        _ => TimeType.Night,
    };

    public string GetTimeString()
    {
        var (day, hour, minutes) = TimeAt(Now);
        return $"{day}日{hour:00}時{minutes:00}分";
    }

    public static (int Day, int Hour, int Minutes) TimeAt(double time)
    {
        var day = (int)((long)(time / OneDaySeconds) % Days);
        var seconds = time % OneDaySeconds;
        foreach (var data in DataList)
        {
            if (seconds < data.Seconds)
            {
                var hours = (int)(seconds / data.OneHourSeconds);
                return (day, data.BeginHour + hours, (int)((seconds - data.OneHourSeconds * hours) / data.OneHourSeconds * 60));
            }
            seconds -= data.Seconds;
        }
        return (day, 0, 0);
    }
}
