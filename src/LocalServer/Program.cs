/*
 * Reads the options, opens the server, writes a settings file with which a client can reach it,
 * and waits for a signal. The exit code is 0 after a stop, 1 when files or access fail, and 2 for
 * wrong options.
 */
using System.Runtime.InteropServices;
using LocalServer;

// Runs a game server alone until it is told to stop.
var (port, folder) = ((ushort)7070, "build/server");
var isDebug = args.Contains("--debug");
args = [.. args.Where(static arg => arg != "--debug")];
// Options come in pairs, which is why --debug, having no value, was taken out before. A missing
// value is null, matches no case and ends in the usage text.
for (var i = 0; i < args.Length; i += 2)
    switch (args[i], args.ElementAtOrDefault(i + 1))
    {
        case ("--port", { } text) when ushort.TryParse(text, out port): break;
        case ("--data", { } path): folder = path; break;
        default:
            Console.Error.WriteLine("./brio server [--port N] [--data DIR] [--debug]");
            return 2;
    }

// Declared outside the try, so it outlives the signal handlers that set it.
using var end = new ManualResetEventSlim();
try
{
    using var server = new GameServer(port);
    var world = server.Open(new WorldOptions
    {
        DataFolder = folder, ContentFolder = Engine.RunOptions.FindContent(), Welcome = Welcome.All, IsDebug = isDebug,
    });

    // Says to a client what ./brio play says to the game that it starts.
    var settings = Path.Combine(folder, "settings.xml");
    // Comes before the write, because the text holds the shared key.
    Database.MakePrivate(settings);
    File.WriteAllText(settings, $"""
        <settings>
          <asset of="Config/{NetworkConfig.ConfigName}">
            <list of="settingList">
              <item networkType="Production" protocolType="Http" hostName="{world.ApiHost}" initialSharedKey="{world.InitialKey}"/>
            </list>
          </asset>
        </settings>

        """);
    Console.WriteLine($"The game server is at {world.Address}\nA client plays on it with {settings} in its data folder.");

    using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
    using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
    end.Wait();
    return 0;
}
catch (Exception e) when (e is IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}

void Stop(PosixSignalContext signal)
{
    // Keeps the signal from ending the process at once, so that Wait returns and the server is
    // disposed.
    signal.Cancel = true;
    end.Set();
}
