using System.Collections.Concurrent;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Pictures;

/// <summary>The game's own letters, for all that is drawn of them.</summary>
internal static class Typeface
{
    private static readonly ConcurrentDictionary<int, Lazy<SKTypeface>> Known = new();

    public static SKTypeface Of(int weight) => Known.GetOrAdd(weight, static weight => new(() =>
    {
        using var file = FontFiles.Open(weight);
        return SKTypeface.FromData(SKData.Create(file));
    })).Value;
}
