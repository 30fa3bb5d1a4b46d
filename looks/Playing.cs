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
    private static int count;

    /// <summary>Starts the game up to its first scene.</summary>
    public static World Start(Run run)
    {
        var clock = Run.Clock;
        var world = Server.Open(new WorldOptions
        {
            Name = $"look{Interlocked.Increment(ref count)}", ContentFolder = run.Options.ContentFolder,
            Clock = () => clock.UtcNow, Seed = 1, IsDebug = true,
        });
        NetworkManager.Config.Use(world.ApiHost, world.InitialKey);
        GameManager.InitializeBeforeSceneLoad();
        Disposable.Create(() => Server.Close(world)).AddTo(GameManager.Instance);
        GameManager.Instance.OpenBoot();
        return world;
    }

    /// <summary>Starts the game and waits for a scene that comes by itself.</summary>
    public static World Start(Run run, SceneType scene)
    {
        var world = Start(run);
        Await(run, scene);
        return world;
    }

    public static void Await(Run run, SceneType scene) =>
        run.Until(() => SequenceManager.IsValid && SequenceManager.Instance.IsScene(scene) && UIManager.Instance.IsTouchEnabled, seconds: 60);

    /// <summary>Logs in and takes what the player has, once the account is as wanted.</summary>
    public static void LogIn(Run run, World world, Action<Account> prepare)
    {
        var (login, isIn) = (new UserLogin(), false);
        login.Play(() =>
        {
            prepare(world.Accounts.Find(long.Parse(login.ResponseData.user_code))!);
            // The server saves what it finds changed with the next command that may change something.
            new UserLogin().Play(() => UserModelManager.Instance.RequestPlayer(() => isIn = true, Fail), Fail);
        }, Fail);
        run.Until(() => isIn);

        static void Fail(NetworkException error) => throw error;
    }
}
