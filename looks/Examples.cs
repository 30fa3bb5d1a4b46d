/*
 * Opens demo scenes by name and, for two of them, taps buttons and runs some frames to let the
 * result show.
 */
using Engine;

namespace Looks;

/// <summary>Developers' scenes that show how something is done.</summary>
public static class Examples
{
    [Look("Examples")]
    public static void Open(Run run)
    {
        Demos.Open(run, "Examples");
        new Hand(run).Tap("loadButton");
        // LoadButton, with a capital, is tapped only once the Mvrp scene can be found.
        run.Until(static () => Run.Scenes.Find("Mvrp") is not null);
        new Hand(run).Tap("LoadButton");
        run.Frames(60);
    }

    [Look("NetworkDemo")]
    public static void Network(Run run)
    {
        DebugTools.Start(run);
        BRIO.DemoScene.Open("NetworkDemo");
        new Hand(run).Tap("AlbumCardList");
        run.Frames(20);
    }

    [Look("Mvrp")] public static void Mvrp(Run run) => Demos.Open(run, "Mvrp");
}
