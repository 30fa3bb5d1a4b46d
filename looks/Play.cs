using System.Diagnostics;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>Hands a look or a scene over to a person in a window; if they like, anew whenever the content has changed.</summary>
public static class Play
{
    private const string Builder = "src/ContentBuilder/bin/Release/net10.0/ContentBuilder";

    public static int Show(string name, bool watches, SampleAccount? account)
    {
        var options = new RunOptions { Name = name, ContentFolder = Look.Content };
        try
        {
            using var window = new Window(options);
            while (ShowOnce(window, options, name, watches, account)) { }
            return 0;
        }
        catch (NoDisplayException e)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }

    /// <summary>Answers whether there is new content to be shown.</summary>
    private static bool ShowOnce(Window window, RunOptions options, string name, bool watches, SampleAccount? account)
    {
        using var run = new Run(options);
        Playing.Choose(account);
        Look.Open(run, name);
        var hasChanged = false;
        using var changes = new FileSystemWatcher("content") { IncludeSubdirectories = true, EnableRaisingEvents = watches };
        using var rebuild = new Timer(_ =>
        {
            if (!Build())
                return;
            hasChanged = true;
            run.Post(static () => Run.Application.Quit());
        });
        // Editors write a file in several steps.
        void Wait(object sender, FileSystemEventArgs e) => rebuild.Change(100, Timeout.Infinite);
        changes.Changed += Wait;
        changes.Created += Wait;
        changes.Deleted += Wait;
        changes.Renamed += Wait;
        window.Show();
        return hasChanged;
    }

    private static bool Build()
    {
        using var builder = Process.Start(Builder);
        builder.WaitForExit();
        return builder.ExitCode == 0;
    }
}
