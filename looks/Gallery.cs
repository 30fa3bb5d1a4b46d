using Engine;

namespace Looks;

/// <summary>The pages of the gallery.</summary>
public static class Gallery
{
    [Look("Gallery/Texts")] public static void Texts(Run run) => Open(run, "文字");
    [Look("Gallery/Motion")] public static void Motion(Run run) => Open(run, "動き");
    [Look("Gallery/Layers")] public static void Layers(Run run) => Open(run, "かさね");

    private static void Open(Run run, string page)
    {
        Look.OpenScene(run, "Gallery");
        new Hand(run).Tap(page);
    }
}
