namespace BRIO.Menu.Housing;

/// <summary>
/// Rain over the building, on some of its afternoons. It follows from the building's clock alone, so that it falls for
/// everybody at the same time and goes on when one comes back.
/// </summary>
public sealed class HousingWeather : Component
{
    private const int DayLength = 600;
    private const int Stride = 381;
    private const int UsualRate = 300;
    private const float FadeTime = 4;

    /// <summary>The things that are there while it rains.</summary>
    [Authored] private Group rain;

    /// <summary>On how many of a thousand days it rains.</summary>
    [Authored] private int rate = UsualRate;

    /// <summary>The minutes of the day between which it rains.</summary>
    [Authored] private int from = 840;

    [Authored] private int to = 1110;

    public bool IsRaining
    {
        get
        {
            var minutes = HousingScheduler.Instance.GetTotalMinutes();
            return minutes >= from && minutes < to && IsWet(rate);
        }
    }

    /// <summary>Whether it rains some time today. Such days lie as evenly apart as can be.</summary>
    public static bool IsWet(int rate = UsualRate) => (long)(HousingScheduler.Instance.Now / DayLength) * Stride % HousingRandomObject.LotDenominator < rate;

    protected override void Started()
    {
        (rain.Alpha, rain.Object.Active) = (IsRaining ? 1 : 0, IsRaining);
        this.Watch(() => IsRaining, isRaining =>
        {
            if (isRaining)
                rain.Object.Active = true;
            rain.FadeTo(isRaining ? 1 : 0, FadeTime).Then(() => rain.Object.Active = IsRaining);
        });
    }
}
