using BRIO;
using Engine;
using LocalServer;
using Quill.Network;
using R3;

namespace Looks;

/// <summary>What the player sees of each level of the server's errors. The server really sends them.</summary>
public static class ErrorLevels
{
    private const int IdsPerLevel = 100000;

    [Look("Framework/ErrorLevels")]
    public static void Open(Run run)
    {
        var world = Playing.Start(run, SceneType.Title);
        var page = Run.Assets.BuiltIn<Template>("Framework/ErrorLevels")!.Make();
        foreach (var button in page.GetAllBelow<Button>())
            button.Clicks.Subscribe(_ => Provoke(world, int.Parse(button.Object.Name), button.Text));
        var clock = page.GetAllBelow<Label>().Find(static label => label.Object.Name == "clock")!;
        clock.Watch(static () => TimeManager.Instance.GetCurrentTime(), _ => clock.Text = $"{TimeManager.Instance.GetCurrentDateTime():M月d日 HH:mm:ss}");
    }

    private static void Provoke(World world, int id, string message)
    {
        // The client repeats a request after a warning before the player hears of it.
        var times = id / IdsPerLevel == (int)ErrorLevel.Warning ? NetworkManager.Config.RetryCount + 1 : 1;
        for (var i = 0; i < times; i++)
            world.Refusals.Enqueue(new Refusal(id, message));
        new UserLogin().Play(static () => { }, static error => PopupManager.Instance.Error(error));
    }
}
