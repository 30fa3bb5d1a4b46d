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
}
