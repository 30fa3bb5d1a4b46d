using BRIO;
using Engine;
using LocalServer;
using Quill.AssetBundle;

namespace Looks;

/// <summary>The way into a recording, the recording itself, and what it came to.</summary>
public static class Recordings
{
    [Look("RecordingSelect")] public static void Select(Run run) => Open(run);
    [Look("RecordingSelect/New")] public static void New(Run run) => Open(run, SampleAccount.New);
    [Look("RecordingSelect/Orders")] public static void Orders(Run run) => Open(run).Tap(run, "くわしく");

    internal static Hand Open(Run run, SampleAccount account = SampleAccount.Weeks)
    {
        Playing.Start(run, SceneType.Title, account);
        Playing.Enter(run);
        SequenceManager.Instance.ChangeScene(SceneType.RecordingSelect, SceneLoadMode.Additive, LoadType.Auto, null);
        Playing.Await(run, SceneType.RecordingSelect);
        run.Frames(20);
        return new Hand(run);
    }
}
