/*
 * Checks the debug log in both kinds of build, which Configure chooses before anything is logged.
 * With debug mode on, lines collect in a channel that can be shown, written to a file and cleared;
 * without it, the same calls leave no trace.
 */
using Engine;
using Quill;
using Xunit;

namespace Game.Tests.Framework;

public sealed class DebugLogTests : FrameworkTest
{
    [Fact]
    public void Debug_builds_show_the_last_hundred_lines_and_the_latest_values()
    {
        Configure("isDebugMode='true'");
        Assert.Equal("", QuillDebug.BasicLogOutput);
        for (var i = 1; i <= 150; i++)
            QuillDebug.LogFormat("line {0}", i);
        var channel = QuillDebug.GetQuillDebug("BasicLog", true);
        Assert.Same(QuillDebug.BasicLogObject, channel);
        Assert.StartsWith("line 51\n", channel.Output);
        Assert.EndsWith("\nline 150", channel.Output);
        // All 150 lines are kept, though the output shows only 51 to 150.
        Assert.Equal((150, 150), (channel.Logs.Count, channel.LatestLogIndex));

        QuillDebug.WriteLogsToFile("logs/basic.txt", false);
        channel.Clear();
        QuillDebug.LogError("over");
        QuillDebug.WriteLogsToFile("logs/basic.txt", true);
        Assert.Equal(151, channel.LatestLogIndex);
        var written = System.Text.Encoding.UTF8.GetString(Run.Files.Data.Read("logs/basic.txt")!);
        Assert.EndsWith("line 150\n<color=red>over</color>\n", written);

        QuillDebug.LogKey("status", 1);
        // A key holds one value, and the later one replaces the earlier.
        QuillDebug.LogKey("status", 2);
        Assert.Equal("status: 2\n", channel.KeyLogs);
    }

    [Fact]
    public void Other_builds_record_nothing()
    {
        Configure("");
        QuillDebug.Log("secret plans");
        QuillDebug.LogKey("status", 1);
        QuillDebug.BasicLogObject.AddLine();
        Assert.Equal(("", ""), (QuillDebug.BasicLogOutput, QuillDebug.BasicLogObject.KeyLogs));
        Assert.Empty(LogViewerManager.DebugList);
    }
}
