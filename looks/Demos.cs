/*
 * Opens the demo scenes from the title. Scenes with a SceneType go through the SequenceManager,
 * and those known only by name through DemoScene; the two Open overloads differ in how they learn
 * that the scene is there.
 */
using BRIO;
using Engine;
using Quill.AssetBundle;

namespace Looks;

/// <summary>The scenes in which developers try heroines, figures and voices.</summary>
public static class Demos
{
    [Look("Live2DDemo")] public static void Live2D(Run run) => Open(run, "Live2DDemo");
    [Look("SpineDemo")] public static void Spine(Run run) => Open(run, "SpineDemo");
    [Look("Live2DFull")] public static void All(Run run) => Open(run, "Live2DFull");
    [Look("BroadcastDemo")] public static void Broadcast(Run run) => Open(run, SceneType.BroadcastDemo);
    [Look("LayoutDemo2")] public static void Layout(Run run) => Open(run, SceneType.LayoutDemo2);

    /// <summary>
    /// Playing.Await can follow this change, because the SequenceManager makes it.
    /// </summary>
    private static void Open(Run run, SceneType scene)
    {
        Playing.Start(run, SceneType.Title);
        SequenceManager.Instance.ChangeScene(scene, SceneLoadMode.Single, LoadType.Auto, null);
        Playing.Await(run, scene);
        run.Frames(30);
    }

    public static void Open(Run run, string scene)
    {
        Playing.Start(run, SceneType.Title);
        DemoScene.Open(scene);
        // Waits until a scene of this name can be found, for up to 60 seconds.
        run.Until(() => Run.Scenes.Find(scene) is not null, seconds: 60);
        run.Frames(60);
    }
}
