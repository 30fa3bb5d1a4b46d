using BRIO;

namespace Quill;

/// <summary>Small things that the system does for the game.</summary>
public static class PluginManager
{
    public static void SetClipBoard(string text) => Run.Input.Clipboard = text;

    public static string GetBundleVersion() => Run.Application.Version;

    /// <summary>Opens the microblog's page for a new post.</summary>
    public static void PostToTwitter(string text) =>
        Run.Platform.Browse($"{ServiceConfig.Instance.PostSite}/intent/tweet?text={Uri.EscapeDataString(text)}");

    /// <summary>Opens the messenger's page for a new message.</summary>
    public static void PostTextToLine(string text) =>
        Run.Platform.Browse($"{ServiceConfig.Instance.MessageSite}/R/msg/text/?{Uri.EscapeDataString(text)}");
}
