using BRIO;
using ContentBuilder.Master;
using Engine;
using LocalServer;
using Quill.Network;

namespace Game.Tests;

/// <summary>
/// A stepped run whose client plays on a world of its own, under the same clock. All runs of the process share one web server.
/// </summary>
public sealed class ServerRun : IDisposable
{
    private static readonly GameServer Server = new();
    private static readonly string Content = Path.Combine(AppContext.BaseDirectory, "../../../../../content");
    private static readonly MasterAssets Master = MasterTables.Build(Content).Assets;
    private static readonly SituationAsset.SituationData[] Situations = ContentBuilder.Heroines.Situations.Read(Content, []);
    private static int count;

    /// <param name="timeoutSeconds">For one attempt.</param>
    /// <param name="retryCount">How many more attempts there are.</param>
    /// <param name="contentFolder">What the resource server hands out.</param>
    /// <param name="account">Who logs in.</param>
    /// <param name="welcome">What they see before the home screen.</param>
    public ServerRun(int timeoutSeconds = 2, int retryCount = 2, string? contentFolder = null, SampleAccount account = SampleAccount.New,
        Welcome welcome = Welcome.Nothing)
    {
        Run.Log.Printer = line => Log.Add(line.Text);
        var clock = Run.Clock;
        World = Server.Open(new WorldOptions
        {
            Name = $"test{Interlocked.Increment(ref count)}",
            ContentFolder = contentFolder,
            Master = Master,
            Situations = Situations,
            NewPlayers = account,
            Clock = () => clock.UtcNow,
            Seed = 1,
            Welcome = welcome,
            IsDebug = true,
            Log = Log.Add,
        });
        Configure("Quill.Basic.Config", """class="Quill.BasicConfig" isDebugMode="true" encryptHashKey="0123456789abcdef" """);
        Configure("Quill.Network.Config", $"""class="Quill.Network.NetworkConfig" timeoutSeconds="{timeoutSeconds}" retryCount="{retryCount}" """);
        NetworkManager.Config.Use(World.ApiHost, World.InitialKey);
        ErrorScreens.Instance.Error = (text, pressed) => Dialogs.Add((text, pressed));
        ErrorScreens.Instance.Restart = () => Restarts++;
        ErrorScreens.Instance.Maintenance = (isRelease, text) => Dialogs.Add(($"maintenance {isRelease}: {text}", static () => { }));
        NetworkManager.CreateInstance();
        NetworkManager.Instance.Initialize();
    }

    public Run Run { get; } = new();
    public World World { get; }
    public List<string> Log { get; } = [];

    /// <summary>The errors that the player was shown, and what their buttons do.</summary>
    public List<(string Text, Action Press)> Dialogs { get; } = [];

    public int Restarts { get; private set; }

    private static void Configure(string name, string attributes) =>
        Run.Assets.Add($"Config/{name}", Markup.Read($"<asset {attributes}/>", name));

    /// <summary>Plays a command to its end, which must be a good one.</summary>
    public T Play<T>(T command) where T : CommandBase
    {
        var (hasSucceeded, shown) = (false, Dialogs.Count);
        NetworkException? error = null;
        command.Play(() => hasSucceeded = true, exception => error = exception);
        Run.Until(() => hasSucceeded || error is not null || Dialogs.Count > shown);
        if (!hasSucceeded)
            throw new InvalidOperationException($"{command.ApiName}: {error?.Message ?? Dialogs[^1].Text}\n{string.Join('\n', Log)}");
        return command;
    }

    /// <summary>Makes a new player and logs in.</summary>
    public UserLogin LogIn()
    {
        Play(new GateOpen());
        Play(new UserEntry());
        var login = Play(new UserLogin());
        GameModel.IsTutorialEnd = login.ResponseData.is_tutorial_end;
        return login;
    }

    public void Dispose()
    {
        Run.Dispose();
        Server.Close(World);
    }
}
