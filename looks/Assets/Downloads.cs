/*
 * Shows the loading display in its three modes, and the popup for clearing the cache, over the
 * Gallery scene. Show waits for the master data, opens the scene and the loading manager, sets the
 * mode, and then queues downloads that get different answers by their address.
 */
using BRIO;
using BRIO.Load;
using Engine;

namespace Looks;

/// <summary>Downloads on their way, from a server that answers only some of the requests.</summary>
public static class Downloads
{
    [Look("Loading/Main")] public static void Large(Run run) => Show(run, DownloadViewMode.Main);
    [Look("Loading/Sub")] public static void Small(Run run) => Show(run, DownloadViewMode.Sub);
    [Look("Loading/Wait")] public static void Wait(Run run) => Show(run, DownloadViewMode.None);

    [Look("Loading/CacheClear")]
    public static void CacheClear(Run run)
    {
        Look.OpenScene(run, "Gallery");
        CacheClearMessage.Instance.Show();
        run.Frames(10);
    }

    private static void Show(Run run, DownloadViewMode mode)
    {
        var isReady = false;
        MasterModelManager.Instance.Load(() => isReady = true);
        run.Until(() => isReady);
        Look.OpenScene(run, "Gallery");
        const string Manager = "Loading/LoadingManager";
        // The manager comes from a bundle that opens over some frames, so the wait below must end
        // before Instance is used.
        Run.Bundles.Open(Manager, static () => Run.Scenes.Keep(Run.Assets.Find<Template>(Manager)!.Make()), Run.Log.Exception);
        run.Until(static () => LoadingManager.IsInitialized);
        LoadingManager.Instance.DownloadViewMode = mode;
        LoadingManager.Instance.SetLoading(true);
        LoadingManager.Instance.SetRequesting(true);
        // Set before the requests are queued, so that they meet these answers.
        Run.Web.Trouble = static address => new WebTrouble { Status = 200, Frames = address.Contains("late") ? Errands.Silent : 1 };
        // Numbers 0 to 12 go to the early address and 13 to 20 to the late one: 13 of 21 are
        // answered after one frame.
        LoadManager.Instance.AddRequestDownloadOnly(Enumerable.Range(0, 21).Select(static i =>
            new LoadCriMovieRequest($"{i}", new FileLoaderFromWebRequest(i < 13 ? "http://early" : "http://late", $"{i}"), static _ => { }, null)));
        run.Frames(30);
    }
}
