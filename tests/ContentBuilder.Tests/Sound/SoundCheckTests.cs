/*
 * Runs the sound check over a made-up content folder and a folder of built cue sheets, and
 * compares the mistakes as text. The content asks for music and voices, the recorded sheets supply
 * nearly all of them, and the gaps left on purpose must be reported with file and line.
 */
using ContentBuilder.Sound;
using Xunit;

namespace ContentBuilder.Tests.Sound;

public sealed class SoundCheckTests : IDisposable
{
    private static readonly float[] Click = [0.5f, 0.2f, 0];

    private readonly string folder = Directory.CreateTempSubdirectory("sounds").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private void Write(string name, string text)
    {
        var file = Path.Combine(folder, "content", name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    /// <summary>
    /// The order of the cues matters, for it decides the number of each cue in its sheet.
    /// </summary>
    private void Record(string sheet, IEnumerable<string> cues)
    {
        var file = Path.Combine(folder, "built/sound", sheet + ".acb");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, CueSheetWriter.Sheet([.. cues.Select(static cue => EncodedCue.Encode(cue, [Click], Click.Length))]));
    }

    private string[] Run() => [.. SoundCheck.Run(Path.Combine(folder, "content"), Path.Combine(folder, "built")).Select(static mistake => mistake.ToString())];

    [Fact]
    public void What_a_screen_would_play_in_vain_is_named_with_its_place()
    {
        Write("Heroines/007.xml", "<heroine id='7' unit='1'/>");
        // No voices are recorded for this heroine, who has no unit, and the exact list below shows
        // that none are missed.
        Write("Heroines/101.xml", "<heroine id='101'/>");
        Write("Home/Home.xml", "<scene param.bgmId=\"2\">\n<object param.bgmId=\"3\"/>\n<object param.bgmId=\"-1\"/></scene>");
        Record("bgm/BGM_002", ["002"]);
        string[] swapped = ["common_001", "common_003", "common_002"];
        // Union keeps the order of first appearance and drops repeats, so the swapped three lead
        // and the remaining effects follow. Counted from zero, common_003 stands at 1 where 2 is
        // expected.
        Record("se/SE_Common", swapped.Union(SoundCheck.Effects.Select(static effect => effect.Cue)));
        foreach (var sheet in SoundCheck.LinesOf(7).GroupBy(static line => line.Sheet.CueSheetName, static line => line.Cue))
            Record(sheet.Key, sheet.Where(static cue => cue != "voice_home_night_001"));
        var mistakes = Run();
        Assert.Contains("content/Sound/Effects:1: 'se/SE_Common/common_003' is number 1 of its sheet, and must be 2", mistakes);
        // The filter leaves out mistakes about numbering, so the list holds just the two missing
        // sounds, in the order they are reported.
        Assert.Equal(
        [
            "content/Heroines/007.xml:1: there is no sound 'voice/system/home/Voice_Home_007/voice_home_night_001'",
            "content/Home/Home.xml:2: there is no music 3",
        ], mistakes.Where(static mistake => mistake.Contains("there is no")));
    }
}
