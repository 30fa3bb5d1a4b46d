using LocalServer;

// Runs the game server alone until it is told to stop.
int port = 0;
string? data = null;
for (var i = 0; i < args.Length; i += 2)
    switch (args[i], args.ElementAtOrDefault(i + 1))
    {
        case ("--port", { } text) when int.TryParse(text, out port): break;
        case ("--data", { } folder): data = folder; break;
        default:
            Console.Error.WriteLine("server [--port N] [--data DIR]");
            return 2;
    }

using var server = new GameServer(port);
var world = server.Open(new WorldOptions { DataFolder = data, ContentFolder = "build/content", IsDebug = true });
Console.WriteLine($"The game server is at {world.Address}");
using var end = new ManualResetEventSlim();
using var onTerm = System.Runtime.InteropServices.PosixSignalRegistration.Create(System.Runtime.InteropServices.PosixSignal.SIGTERM, context => { context.Cancel = true; end.Set(); });
Console.CancelKeyPress += (_, press) => { press.Cancel = true; end.Set(); };
end.Wait();
return 0;
