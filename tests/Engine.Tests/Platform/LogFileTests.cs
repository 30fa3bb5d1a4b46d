/*
 * Checks that LogFile still writes its file when the console throws on each character.
 */
using System.Text;
using Xunit;

namespace Engine.Tests.Platform;

public sealed class LogFileTests
{
    /// <summary>A console whose lines go to a full disk, or to a terminal that has been closed.</summary>
    private sealed class DeadConsole : TextWriter
    {
        public override Encoding Encoding => Encoding.UTF8;
        /// <summary>
        /// TextWriter leads its other Write methods here, so overriding this one is enough.
        /// </summary>
        public override void Write(char value) => throw new IOException("No space left on device");
    }

    [Fact]
    public void A_console_that_takes_nothing_stops_nobody()
    {
        var (folder, console) = (Directory.CreateTempSubdirectory("log").FullName, Console.Error);
        Console.SetError(new DeadConsole());
        try
        {
            // Disposes the log before the file is read.
            using (var log = new LogFile(folder))
                log.Write("I go on");
            Assert.Contains("I go on", File.ReadAllText(Path.Combine(folder, "log.txt")));
        }
        finally
        {
            // The error console belongs to the whole process, so it is put back even after a
            // failed check.
            Console.SetError(console);
            Directory.Delete(folder, recursive: true);
        }
    }
}
