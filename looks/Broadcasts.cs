using BRIO;
using BRIO.Menu.Broadcast.Scenario;
using BRIO.Menu.Story;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>Live shows.</summary>
public static class Broadcasts
{
    [Look("Broadcast/Past")] public static void Past(Run run) => Hear(run, 6, 2, 1, [2, 13, 4], seconds: 20);

    /// <summary>Hears an evening again.</summary>
    private static void Hear(Run run, int held, int evening, int parts, int[] heroines, float seconds)
    {
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.Enter(run);
        var past = new StoryBroadcastScenarioModel(held, held, new() { day_count = evening, part_count = parts, heroine_id_list = heroines });
        SequenceManager.Instance.ChangeScene(new BroadcastScenario.To(new BroadcastScenarioModel(past), new(SceneType.Home)));
        Playing.Await(run, SceneType.BroadcastScenario);
        run.Frames((int)(seconds * 30));
    }
}
