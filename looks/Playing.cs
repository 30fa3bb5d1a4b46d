using BRIO;
using Engine;
using LocalServer;
using Quill.Network;
using R3;

namespace Looks;

/// <summary>The game itself, started against a world of its own and under one clock with it.</summary>
public static class Playing
{
    private static readonly GameServer Server = new();
    private static readonly RunLocal<SampleAccount?> ChosenAccount = new();
    private static readonly RunLocal<World> OpenWorlds = new();
    private static int count;

    /// <summary>Changes what the server knows of the run's player, while no command is on its way.</summary>
    public static void Change(Action<Account> change)
    {
        var accounts = OpenWorlds.Value.Accounts;
        accounts.Change(() => change(accounts.Find(long.Parse(UserModelManager.Instance.UserCode))!));
    }

    /// <summary>Lets a run's player be this one, whatever the look says.</summary>
    public static void Choose(SampleAccount? account) => ChosenAccount.Value = account;

    /// <summary>Starts the game up to its first scene.</summary>
    public static World Start(Run run, SampleAccount account = SampleAccount.New)
    {
        var world = OpenWorld(run, account);
        GameManager.InitializeBeforeSceneLoad();
        Disposable.Create(() => Server.Close(world)).AddTo(GameManager.Instance);
        GameManager.Instance.OpenBoot();
        return world;
    }

    /// <summary>Goes on to noon of that day of the next year.</summary>
    public static void SetDate(World world, (int Month, int Day) date)
    {
        var now = DateTimeOffset.FromUnixTimeSeconds(world.Time).ToOffset(TimeManager.UTCJapan);
        world.TimeOffset += (long)(new DateTimeOffset(now.Year + 1, date.Month, date.Day, 12, 0, 0, TimeManager.UTCJapan) - now).TotalSeconds;
    }

    /// <summary>Lets a component play on a world of its own, without the game around it.</summary>
    public static World Connect(Run run, Component component)
    {
        var world = OpenWorld(run, SampleAccount.Weeks);
        Disposable.Create(() => Server.Close(world)).AddTo(component);
        return world;
    }

    private static World OpenWorld(Run run, SampleAccount account)
    {
        var clock = Run.Clock;
        var world = Server.Open(new WorldOptions
        {
            Name = $"look{Interlocked.Increment(ref count)}", ContentFolder = run.Options.ContentFolder,
            Clock = () => clock.UtcNow, Seed = 1, IsDebug = true,
            NewPlayers = ChosenAccount.Value ?? account,
            DataFolder = run.Options.DataFolder is { } data ? Path.Combine(data, "world") : null,
            CopyFolder = run.Options.DataFolder is { } own ? Path.Combine(own, "copy") : null,
        });
        NetworkManager.Config.Use(world.ApiHost, world.InitialKey);
        NetworkSaveData.Reunite(world.Recognize);
        OpenWorlds.Value = world;
        return world;
    }

    /// <summary>Starts the game and waits for a scene that comes by itself.</summary>
    public static World Start(Run run, SceneType scene, SampleAccount account = SampleAccount.New)
    {
        var world = Start(run, account);
        Await(run, scene);
        return world;
    }

    /// <summary>A player's way from the title to the home screen, or to a scene before it, who agrees to whatever they are asked.</summary>
    public static void Enter(Run run, SceneType scene = SceneType.Home)
    {
        var hand = new Hand(run);
        hand.Tap("はじめる");
        while (true)
        {
            run.Until(() => PopupManager.Instance.IsOpenPopup || SequenceManager.Instance.IsScene(scene), seconds: 60);
            // A popup of the home screen that only tells something has no such button.
            if (!PopupManager.Instance.Object.GetAllBelow<Button>().Exists(static button => button.Object.Name == "okButton"))
                break;
            hand.Tap("okButton");
        }
        Await(run, scene);
    }

    public static void Await(Run run, SceneType scene) =>
        run.Until(() => SequenceManager.IsValid && SequenceManager.Instance.IsScene(scene) && UIManager.Instance.IsTouchEnabled, seconds: 60);

    /// <summary>Taps one button after the other, each as soon as the screen takes touches.</summary>
    public static void Tap(Run run, params ReadOnlySpan<string> buttons)
    {
        var hand = new Hand(run);
        foreach (var button in buttons)
        {
            run.Until(static () => UIManager.Instance.IsTouchEnabled);
            hand.Tap(button);
            // A popup may come from the server, and slides in.
            run.Frames(2);
            run.Until(static () => UIManager.Instance.IsTouchEnabled);
        }
    }

    /// <summary>Taps one button after the other, and each time lets what opens come to rest.</summary>
    public static void Tap(this Hand hand, Run run, params ReadOnlySpan<string> buttons)
    {
        foreach (var button in buttons)
        {
            hand.Tap(button);
            run.Frames(5);
            run.Until(static () => UIManager.Instance.IsTouchEnabled);
            run.Frames(25);
        }
    }

    /// <summary>Waits until the task is done. What goes wrong in it goes wrong here.</summary>
    public static void Await(Run run, Task task)
    {
        run.Until(() => task.IsCompleted);
        task.GetAwaiter().GetResult();
    }

    /// <summary>Logs in and takes what the player has, once the account is as wanted.</summary>
    public static void LogIn(Run run, World world, Action<Account>? prepare = null)
    {
        Await(run, Enter());

        async Task Enter()
        {
            var login = await new UserLogin().Send();
            prepare?.Invoke(world.Accounts.Find(long.Parse(login.user_code))!);
            // The server saves what it finds changed with the next command that may change something.
            await new UserLogin().Send();
            await UserModelManager.Instance.RequestPlayer();
        }
    }
}
