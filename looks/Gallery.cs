using Engine;

namespace Looks;

/// <summary>The pages of the gallery.</summary>
public static class Gallery
{
    [Look("Gallery/Lists")] public static void Lists(Run run) => Open(run, "ならび");
    [Look("Gallery/Picture")] public static void Picture(Run run) => Open(run, "ならび", "しゃしん");
    [Look("Gallery/Time")] public static void Time(Run run) => Open(run, "ならび", "じかん");
    [Look("Gallery/Items")] public static void Items(Run run) => Open(run, "こもの");
    [Look("Gallery/Texts")] public static void Texts(Run run) => Open(run, "文字");
    [Look("Gallery/Motion")] public static void Motion(Run run) => Open(run, "動き");
    [Look("Gallery/Layers")] public static void Layers(Run run) => Open(run, "かさね");

    private static void Open(Run run, params ReadOnlySpan<string> pages)
    {
        Look.OpenScene(run, "Gallery");
        var hand = new Hand(run);
        foreach (var page in pages)
            hand.Tap(page);
    }
}
