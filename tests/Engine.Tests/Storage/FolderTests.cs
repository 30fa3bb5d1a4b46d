/*
 * Checks the Folder through which a run reads and writes its files, on the cache folder of a fresh
 * Run: which names it refuses, how it replaces and deletes, and how it dates an access. The folder
 * comes from the static Run.Files, so the run has to be created first, which the order of the two
 * fields ensures.
 */
using Xunit;

namespace Engine.Tests.Storage;

public sealed class FolderTests : IDisposable
{
    private readonly Run run = new();
    private readonly Folder folder = Run.Files.Cache;

    public void Dispose() => run.Dispose();

    [Theory]
    [InlineData("../data/account")]
    [InlineData("pictures/../../x")]
    [InlineData("/etc/passwd")]
    [InlineData("../cache-of-another/x")]
    [InlineData("..")]
    [InlineData("a/..")]
    public void A_name_that_leads_outside_is_refused(string name)
    {
        // Names that resolve to the folder itself, such as "a/..", are refused like those that
        // leave it.
        Assert.Throws<ArgumentException>(() => folder.Write(name, [1]));
        Assert.Throws<ArgumentException>(() => folder.Delete(name));
        Assert.Throws<ArgumentException>(() => folder.Read(name));
    }

    [Fact]
    public void Files_are_replaced_as_a_whole()
    {
        folder.Write("a/b.bin", [1, 2, 3]);
        // A draft that is disposed without being completed leaves the old content in place.
        using (var draft = folder.Create("a/b.bin"))
            draft.Write([9]);
        Assert.Equal([1, 2, 3], folder.Read(folder.PathOf("a/b.bin"))!);
        folder.Write("a/b.bin", [4]);
        Assert.Equal(1, folder.Length("a/b.bin"));
        Assert.Equal(["b.bin"], folder.List("a"));
        Assert.Equal(["a"], folder.List());
        Assert.Null(folder.Read("a/missing"));
        Assert.True(folder.Delete("a"));
        Assert.False(folder.Has("a/b.bin"));
        // Deleting what is already gone still counts as success.
        Assert.True(folder.Delete("a"));
        Assert.Empty(folder.List("a"));
    }

    [Fact]
    public void The_last_access_follows_the_clock_of_the_run()
    {
        folder.Write("a", [1]);
        Assert.Equal(Run.Clock.UtcNow, folder.LastAccess("a"), TimeSpan.FromSeconds(1));
        // Three days pass only on the run's clock, so a time taken from the system would be far
        // off.
        run.Step(3 * 86400);
        folder.Read("a");
        Assert.Equal(Run.Clock.UtcNow, folder.LastAccess("a"), TimeSpan.FromSeconds(1));
    }

    [Fact]
    public void A_run_without_a_folder_leaves_none_behind()
    {
        using (new Run())
            Run.Files.Data.Write("x", [1]);
        folder.Write("x", [1]);
        var path = Path.GetDirectoryName(folder.Path)!;
        // Dispose runs again after the test and must bear it.
        run.Dispose();
        Assert.False(Directory.Exists(path));
    }
}
