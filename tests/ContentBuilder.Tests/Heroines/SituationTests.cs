/*
 * Writes a small voice script beside a copy of the first heroine's files and checks the
 * situations, or the mistakes, that come out of it. The constructor fills a temporary folder, Read
 * adds the script and reads it, and Dispose removes everything. The test framework makes a new
 * object for each case, so no case sees the script of another.
 */
using BRIO;
using ContentBuilder.Heroines;
using Engine;
using Xunit;

namespace ContentBuilder.Tests.Heroines;

public sealed class SituationTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("situations-").FullName;

    public SituationTests()
    {
        foreach (var part in new[] { "Parts", "Expressions.xml", "Motions.xml", "Moods.xml", "001.xml" })
        {
            var from = Path.Combine(AppContext.BaseDirectory, "../../../../../content/Heroines", part);
            // Parts is a folder and the others are single files; this makes one loop do for both.
            foreach (var file in Directory.Exists(from) ? Directory.GetFiles(from) : [from])
            {
                var to = Path.Combine(folder, "Heroines", part == "Parts" ? "Parts" : "", Path.GetFileName(file));
                Directory.CreateDirectory(Path.GetDirectoryName(to)!);
                File.Copy(file, to);
            }
        }
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private (SituationAsset.SituationData[] Table, string Mistakes) Read(string lines)
    {
        Directory.CreateDirectory(Path.Combine(folder, "Sound/Voices"));
        File.WriteAllText(Path.Combine(folder, "Sound/Voices/001.voice"), $"speaker range 7\nsheet voice/system/home/Voice_Home_001\n{lines}");
        var mistakes = new List<Mistake>();
        // The table is read first and fills the list, which is joined only then; the other way
        // round the text would stay empty.
        return (Situations.Read(folder, mistakes), string.Join('\n', mistakes));
    }

    [Fact]
    public void The_cue_tells_the_situation_of_what_stands_before_it()
    {
        var (table, mistakes) = Read("""
            says はい！
            acts Smile2, 1.5 23/4 90 closed, 0 Sad
            voice_home_noon_001  は'い
            says ひみつ
            something_else  ひみつ
            """);
        Assert.Equal("", mistakes);
        // The cue voice_home_noon_001 gives HomeNoon and 1, and takes the text and acts above it.
        // something_else yields no situation, so its text must not turn up.
        var set = Assert.Single(Assert.Single(table).situationSets);
        Assert.Equal((SituationType.HomeNoon, 1, "はい！"), (set.type, set.situationId, set.message));
        // A second motion at the start would never be seen.
        Assert.Equal([(2, 13, 0, false, 0f), (23, 4, 90, true, 1.5f)],
            set.motionSetList.Select(static motion => (motion.motionId, motion.facialId, motion.angle, motion.isEyeClose, motion.duration)));
    }

    /// <summary>
    /// In turn: a cue with no text before it, a mood that does not exist, and a comma with nothing
    /// after it.
    /// </summary>
    [Theory]
    [InlineData("voice_home_noon_001  は'い", "nobody can read")]
    [InlineData("says はい\nacts Grumpy\nvoice_home_noon_001  は'い", "no mood 'Grumpy'")]
    [InlineData("says はい\nacts Sad, \nvoice_home_noon_001  は'い", "an act is missing")]
    public void What_is_left_out_or_misspelt_is_told(string lines, string mistake) => Assert.Contains(mistake, Read(lines).Mistakes);
}
