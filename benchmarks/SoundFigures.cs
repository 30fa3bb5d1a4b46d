/*
 * Plays 16 looping voices through one stepped mixer and times how long it takes to mix a second of
 * them.
 */
using Engine;

namespace Benchmarks;

internal static class SoundFigures
{
    private const int Sources = 16;

    public static IEnumerable<Figure> Measure()
    {
        using var mixer = new Mixer(new Log(), stepped: true);
        for (var i = 1; i <= Sources; i++)
        {
            // D3 pads the number to three digits, so 1 gives Voice_Title_001.
            var sheet = $"Voice_Title_{i:D3}";
            mixer.AddSheet(sheet, $"build/content/sound/voice/system/title/{sheet}.acb");
            new SoundPlayer(mixer, mixer.Voices) { Sheet = sheet, Loop = true }.Play();
        }
        // After the first rounds all of them are decoded.
        var second = new float[Mixer.Rate * 2];
        // Ten milliseconds of work for 1000 of sound make the 1 %.
        yield return Figure.Lasting($"A second of {Sources} sources, 1 % of a core", () => mixer.Pull(second), 10);
    }
}
