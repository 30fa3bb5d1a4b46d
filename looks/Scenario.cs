using BRIO;
using BRIO.Menu.Scenario;
using Engine;
using LocalServer;
using Quill.AssetBundle;

namespace Looks;

/// <summary>Stories as they are read.</summary>
public static class Scenario
{
    [Look("Scenario")] public static void Line(Run run) => Read(run, ScenarioType.Main, 1, 1, 1);

    /// <summary>Opens a story and goes on to its first line.</summary>
    public static void Read(Run run, ScenarioType type, int part, int chapter, int story, bool isDebug = false)
    {
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.Enter(run);
        Open(run, type, part, chapter, story, isDebug);
        run.Until(static () => ScenarioManager.Instance.Model.LogList.Count > 0, seconds: 30);
        run.Frames(60);
    }

    public static void Open(Run run, ScenarioType type, int part, int chapter, int story, bool isDebug = false)
    {
        var model = ScenarioModel.Instance;
        model.SetReturnSceneParam(SceneType.Home, 0, SceneLoadMode.Additive);
        model.SetDebug(type, part, chapter, story, isVoice: true, isDebug,
            static () => SequenceManager.Instance.ChangeScene(SceneType.Scenario, SceneLoadMode.Additive, LoadType.Auto, null));
        run.Until(static () => ScenarioManager.IsValid, seconds: 30);
    }
}
