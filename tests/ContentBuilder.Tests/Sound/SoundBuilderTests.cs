/*
 * Builds small song, effect and voice recipes in a temporary content folder and inspects the cue
 * sheets or mistakes that come out. The test class is constructed anew for each test, so each one
 * starts from the same valid recipes and may overwrite one before building. Cue sheets are read
 * back to check names, order and lengths, while a second output folder and file times show that
 * builds repeat and skip unchanged work. Two tests stand apart: one searches the real content
 * folder, the other only reads kana.
 */
using System.Text.RegularExpressions;
using ContentBuilder.Sound;
using Engine;
using Xunit;

namespace ContentBuilder.Tests.Sound;

public sealed class SoundBuilderTests : IDisposable
{
    /// <summary>
    /// Two bars of chords at tempo 240 last two seconds: eight beats of a quarter second each. The
    /// line numbers expected in the mistake test count from the cue line as 1, so adding a line
    /// here shifts them.
    /// </summary>
    private const string Song = """
        cue bgm/Test/one
        tempo 240
        form A
        part lead bell
        part beat drum
        section A
          chords | C | F/A G |
          lead   | C5 . E G | A>G . - C5+E5 |
          beat   | x-xx |
        """;

    private const string Effects = "sheet se/Test\ncue hit\nbell 0 C5 0.1 0.7\ncue again loop 0.2\nbell 0 C5 0.1 0.7";
    /// <summary>
    /// This names the same sheet as the effects, so se/Test is put together from two recipe files
    /// and their cue names must not collide.
    /// </summary>
    private const string Voice = "speaker range 6\nsheet se/Test\nsaid こんにちは！";

    private readonly string folder = Directory.CreateTempSubdirectory("sounds").FullName;

    public SoundBuilderTests()
    {
        // The song and the effects refer to bell and drum by name, so these instruments must be
        // written before any build.
        Write("Instruments.txt", "struck bell ratios 1,3 levels 1,0.2 decays 0.5,0.1\ndrum drum high 200");
        Directory.CreateDirectory(Path.Combine(folder, "content/Heroines"));
        // The voice recipe 007.voice has its heroine's file under the same number, and her pitch
        // and tempo stand in the profile.
        File.WriteAllText(Path.Combine(folder, "content/Heroines/007.xml"), "<heroine><profile voice='285,0.96'/></heroine>");
        Write("A.song", Song);
        Write("B.effects", Effects);
        Write("007.voice", Voice);
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private void Write(string name, string text)
    {
        Directory.CreateDirectory(Path.Combine(folder, "content/Sound"));
        File.WriteAllText(Path.Combine(folder, "content/Sound", name), text);
    }

    private List<Mistake> Build(string output = "build/content") =>
        new SoundBuilder(Path.Combine(folder, "content"), Path.Combine(folder, output)).Build();

    private string Sheet(string name, string output = "build/content") => Path.Combine(folder, output, "sound", name + ".acb");

    [Fact]
    public void Recipes_become_cue_sheets_whose_cues_have_their_length_and_turn()
    {
        Assert.Empty(Build());
        var music = CueSheetWriter.Read(File.ReadAllBytes(Sheet("bgm/Test")));
        // Turn is counted in frames at 48000 a second, so the two-second song turns at 96000.
        Assert.Equal(("one", 2 * 48000), (music[0].Name, music[0].Turn));
        // The cue goes on past its turn, since the last notes still ring, but for no more than
        // four seconds.
        Assert.InRange(music[0].Frames, music[0].Turn + 1, music[0].Turn + 4 * 48000);
        var sounds = CueSheetWriter.Read(File.ReadAllBytes(Sheet("se/Test")));
        Assert.Equal(["hit", "again", "said"], sounds.Select(static cue => cue.Name));
        // "loop 0.2" gives 0.2 × 48000 = 9600 frames.
        Assert.Equal(9600, sounds[1].Turn);
    }

    /// <summary>Music that keeps the range of speech for itself drowns half of what is said.</summary>
    [Fact]
    public void Each_song_that_stories_play_gives_way_to_those_who_speak()
    {
        var content = Path.Combine(AppContext.BaseDirectory, "../../../../../content");
        // Numbers are padded to three digits to match the names in the songs, so "music 6" asks
        // for BGM_006. The set counts a song once however many stories play it.
        var asked = Directory.GetFiles(content, "*.scenario", SearchOption.AllDirectories)
            .SelectMany(static file => Regex.Matches(File.ReadAllText(file), @"\bmusic (\d+)"))
            .Select(static music => $"BGM_{int.Parse(music.Groups[1].Value):D3}").ToHashSet();
        var songs = Directory.GetFiles(Path.Combine(content, "Sound/Music")).Select(File.ReadAllLines)
            .Where(song => Array.Exists(song, line => asked.Any(line.Contains))).ToList();
        // Without this count a song that is asked for but has no recipe would go unnoticed,
        // because the check below sees only the songs found.
        Assert.Equal(asked.Count, songs.Count);
        Assert.All(songs, static song => Assert.Contains(song, static line => line.StartsWith("yields ", StringComparison.Ordinal)));
    }

    [Fact]
    public void The_same_recipes_give_the_same_bytes_and_only_what_changed_is_written()
    {
        Build();
        Build("other/content");
        foreach (var sheet in (string[])["bgm/Test", "se/Test"])
            Assert.Equal(File.ReadAllBytes(Sheet(sheet)), File.ReadAllBytes(Sheet(sheet, "other/content")));

        // All files, recipes, cache and output alike, get one old time, so whatever the next build
        // writes stands out by a newer one.
        var old = DateTime.UtcNow.Date;
        foreach (var file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories))
            File.SetLastWriteTimeUtc(file, old);
        Write("B.effects", Effects.Replace("C5", "D5"));
        Build();
        Assert.Equal(old, File.GetLastWriteTimeUtc(Sheet("bgm/Test")));
        Assert.NotEqual(old, File.GetLastWriteTimeUtc(Sheet("se/Test")));
        // One changed recipe may renew exactly one cache file; the others must keep the old time.
        Assert.Single(Directory.GetFiles(Path.Combine(folder, "build/cache/sound")), file => File.GetLastWriteTimeUtc(file) != old);
    }

    [Theory]
    [InlineData("A.song", "tempo 240", "tempo fast", 2, "fast")]
    [InlineData("A.song", "bell", "harp", 4, "harp")]
    [InlineData("A.song", "F/A G", "F/A H", 7, "H")]
    [InlineData("A.song", "C5 . E G", "C5 . E Q", 8, "Q")]
    [InlineData("A.song", "x-xx |", "x-xx | x | x |", 9, "3 bars of beat")]
    [InlineData("A.song", "form A", "form A B", 3, "B")]
    [InlineData("B.effects", "0.1 0.7", "0.1", 3, "force")]
    [InlineData("B.effects", "loop", "lop", 4, "lop")]
    [InlineData("007.voice", "は", "葉", 3, "葉")]
    [InlineData("007.voice", "said", "hit", 1, "2 times")]
    public void A_mistake_is_told_with_its_file_and_line(string file, string right, string wrong, int line, string text)
    {
        Write(file, (file switch { "A.song" => Song, "B.effects" => Effects, _ => Voice }).Replace(right, wrong));
        var mistake = Build()[0];
        Assert.Equal(line, mistake.Line);
        Assert.Contains(text, mistake.Text);
        // One mistake in one recipe keeps all sheets from being written, even those whose recipes
        // are right.
        Assert.False(Directory.Exists(Path.Combine(folder, "build/content/sound")));
    }

    /// <summary>
    /// A dash marks a vowel that lengthens the one before, Q the small っ and N the ん. は and へ at
    /// the end of a word are read wa and e, as in よるは and まえへ, but stay ha and he in あはは and えへ.
    /// The accent mark ' adds no mora.
    /// </summary>
    [Theory]
    [InlineData("おはよう", "o ha yo -o")]
    [InlineData("マネージャー", "ma ne -e ja -a")]
    [InlineData("きって、ちゅうい", "ki Q te chu u i")]
    [InlineData("せんせい", "se N se -e")]
    [InlineData("ファンです", "fa N de su")]
    [InlineData("ひゃくえん", "hya ku e N")]
    [InlineData("よ'るは まえ'へ、はい", "yo ru wa ma e e ha i")]
    [InlineData("あはは、えへ", "a ha ha e he")]
    public void Kana_are_read_as_they_are_spoken(string text, string spoken) =>
        Assert.Equal(spoken, string.Join(' ', Kana.Read(text).Select(static mora => mora.Consonant + mora.Vowel)));
}
