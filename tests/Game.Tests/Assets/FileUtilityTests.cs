/*
 * Tests FileUtility on the folders of a running game: readable sizes, copying and deleting of
 * folder trees, and CSV text read into rows keyed by column name. xUnit makes a new instance for
 * every test, so each has its own Run, which Dispose ends.
 */
using BRIO;
using Engine;
using Xunit;

namespace Game.Tests.Assets;

public sealed class FileUtilityTests : IDisposable
{
    private readonly Run run = new();

    public void Dispose() => run.Dispose();

    /// <summary>
    /// The next unit starts above 1024, not at it: 1024 stays in bytes and 1025 is 1.001 KB, told
    /// as 1 KB. With 5e15 / 2^30 = 4656612.87 the number just grows in GB.
    /// </summary>
    [Theory]
    [InlineData(0, "0 B")]
    [InlineData(1024, "1024 B")]
    [InlineData(1025, "1 KB")]
    [InlineData(1536, "1.5 KB")]
    [InlineData(5 << 20, "5 MB")]
    [InlineData(5e15, "4656612.87 GB")]
    public void Sizes_are_told_in_the_unit_that_suits_them(double bytes, string text) => Assert.Equal(text, FileUtility.ToReadableSize(bytes));

    [Fact]
    public void Whole_folders_are_copied_and_deleted_within_the_games_own()
    {
        var (a, b) = (Run.Files.Data.PathOf("a"), Run.Files.Cache.PathOf("b"));
        Run.Files.Data.Write("a/x/1", "1"u8);
        Run.Files.Data.Write("a/2", "2"u8);
        Run.Files.Cache.Write("b/old", "old"u8);
        FileUtility.CopyDirectory(a, b);
        // The copy replaces its target, so the file old is gone.
        Assert.Equal(["2", "x"], Run.Files.Cache.List("b"));
        Assert.Equal("1"u8, Run.Files.Cache.Read("b/x/1")!);
        // With false the files go, those in x too, but the folder x stays.
        FileUtility.DeleteDirectory(b, false);
        Assert.Equal(["x"], Run.Files.Cache.List("b"));
        Assert.Empty(Run.Files.Cache.List("b/x"));
        Assert.False(FileUtility.SafeCreateDirectory(a));
        // Refused are the source itself, a folder in it, its parent and places outside the game's
        // folders.
        foreach (var path in new[] { a, a + "/x", Path.GetDirectoryName(a)!, "/tmp", a + "/../../../b" })
            Assert.Throws<ArgumentException>(() => FileUtility.CopyDirectory(a, path));
        Assert.Equal("1"u8, Run.Files.Data.Read("a/x/1")!);
    }

    [Fact]
    public void A_table_in_text_is_read_by_the_names_of_its_columns()
    {
        var rows = FileUtility.CreateMapListFromCSV(new TextAsset { Text = "id,name\r\n1,a b,rest\r\n2,\r\n" });
        // A cell beyond the header, here rest, is dropped and an empty one is kept; a row with too
        // few cells throws.
        Assert.Equal([("1", "a b"), ("2", "")], rows.Select(static row => (row["id"], row["name"])));
        Assert.Empty(FileUtility.CreateMapListFromCSV(new TextAsset { Text = "" }));
        Assert.Throws<FormatException>(() => FileUtility.CreateMapListFromCSV(new TextAsset { Text = "id,name\n1" }));
    }
}
