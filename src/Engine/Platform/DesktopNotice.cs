using System.Diagnostics;

namespace Engine;

/// <summary>Hands a message to the desktop's notification service, where its command is installed.</summary>
internal static class DesktopNotice
{
    private const string Command = "notify-send";

    public static void Show(string title, string text)
    {
        var folders = Environment.GetEnvironmentVariable("PATH")?.Split(Path.PathSeparator) ?? [];
        if (folders.Select(static folder => Path.Combine(folder, Command)).FirstOrDefault(File.Exists) is { } program)
            Process.Start(program, ["--", title, text])?.Dispose();
    }
}
