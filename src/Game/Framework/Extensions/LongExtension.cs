/*
 * Picks a unit by size, then scales and rounds; anything below 1000, negatives included, keeps all
 * its digits.
 */
using System.Globalization;

namespace BRIO;

public static class LongExtension
{
    /// <summary>A count that fits anywhere: 999, 1.50K, 2.00M, 2.15G.</summary>
    public static string ToShortString(this long self)
    {
        float value = self;
        return self switch
        {
            < 1000 => self.ToString(CultureInfo.InvariantCulture),
            < 1_000_000 => Short(value / 1e3f, 'K'),
            < 1_000_000_000 => Short(value / 1e6f, 'M'),
            _ => Short(value / 1e9f, 'G'),
        };
    }

    /// <summary>
    /// The invariant culture keeps a point as decimal sign whatever the device's language: 1500
    /// gives 1.50K.
    /// </summary>
    private static string Short(float value, char unit) => value.ToString("F2", CultureInfo.InvariantCulture) + unit;
}
