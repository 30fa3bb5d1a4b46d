/*
 * Checks that Preferences survive from one run to the next, also when the file is damaged or
 * cannot be written. The temporary folder belongs to the test and outlasts the runs, which are
 * started one after another on it; each must be disposed before the next begins, since
 * Run.Preferences is static.
 */
using Xunit;

namespace Engine.Tests.Storage;

public sealed class PreferencesTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("preferences-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private Run Start() => new(new RunOptions { DataFolder = folder });

    [Fact]
    public void What_was_set_is_there_in_the_next_run()
    {
        using (Start())
        {
            // Many saves in quick succession: the last one has to win.
            for (var i = 0; i < 200; i++)
            {
                Run.Preferences.Set("volume", $"{i}");
                Run.Preferences.Flush();
            }
            // Nothing is flushed from here on, so ending the run must save it.
            Run.Preferences.Set("gone", "x");
            Run.Preferences.Set("名前", "声\n\"優\"");
            Run.Preferences.Delete("gone");
        }
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Combine(folder, "preferences.json")));
        using (Start())
        {
            Assert.Equal(("199", "声\n\"優\"", "none", ""),
                (Run.Preferences.Get("volume"), Run.Preferences.Get("名前"), Run.Preferences.Get("gone", "none"), Run.Preferences.Get("gone")));
            Assert.False(Run.Preferences.Has("gone"));
        }
    }

    [Fact]
    public void A_damaged_file_is_put_aside_and_the_run_starts_fresh()
    {
        var file = Path.Combine(folder, "preferences.json");
        File.WriteAllText(file, """{"a":"1","b":""");
        var log = new List<string>();
        using (Start())
        {
            // The printer is attached only after the start, and the single line about the damage
            // must still reach it.
            Run.Log.Printer = line => log.Add(line.Text);
            Assert.False(Run.Preferences.Has("a"));
            Run.Preferences.Set("c", "3");
        }
        Assert.Single(log);
        Assert.True(File.Exists(file + ".damaged"));
        using (Start())
            Assert.Equal("3", Run.Preferences.Get("c"));
    }

    [Fact]
    public void What_could_not_be_saved_is_tried_again()
    {
        var target = Path.Combine(folder, "preferences.json");
        var run = Start();
        var errors = 0;
        Run.Log.Printer = _ => errors++;
        // A directory in the file's place makes saving fail.
        Directory.CreateDirectory(target);
        Run.Preferences.Set("a", "1");
        Run.Preferences.Settle();
        run.Frames(1);
        Assert.Equal(1, errors);
        Directory.Delete(target);
        // Ten seconds of 30 frames and one frame more, after which saving is tried again.
        run.Frames(10 * 30 + 1);
        // Waits in real time, because the file need not be there as soon as the frames are done.
        Assert.True(SpinWait.SpinUntil(() => File.Exists(target), TimeSpan.FromSeconds(10)));
        run.Dispose();
        using (Start())
            Assert.Equal("1", Run.Preferences.Get("a"));
    }
}
