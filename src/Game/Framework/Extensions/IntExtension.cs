/*
 * Widens an int to long, so both types share the same thresholds.
 */
namespace BRIO;

public static class IntExtension
{
    /// <inheritdoc cref="LongExtension.ToShortString"/>
    public static string ToShortString(this int self) => ((long)self).ToShortString();
}
