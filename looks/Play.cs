using Engine;

namespace Looks;

/// <summary>Brings a run to a look or a scene and hands it over to a person in a window.</summary>
public static class Play
{
    public static int Show(string name)
    {
        using var run = new Run(new RunOptions { Name = name, ContentFolder = "build/content" });
        Look.Open(run, name);
        try
        {
            using var window = new Window(run);
            window.Show();
            return 0;
        }
        catch (NoDisplayException e)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }
}
