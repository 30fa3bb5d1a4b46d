/*
 * Turns command line arguments into a Shot and picks who carries it out: Play.Show for a look that
 * is played, Sheet for a whole folder or a story, or Take for a single picture. Main first reads
 * all arguments, replacing the immutable record with changed copies, and only then chooses, in
 * that order of precedence. Take lets Start make the run, opens the named look on it, taps, lets
 * time pass and returns the bytes that Main writes to the file.
 */
using System.Globalization;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>Draws a look or a scene into a picture, without a window.</summary>
public sealed record Shot
{
    public string Name { get; init; } = "";
    public int Width { get; init; } = 1334;
    public int Height { get; init; } = 750;

    /// <summary>Game time that passes before the picture is taken.</summary>
    public float After { get; init; } = 1;

    /// <summary>Buttons that are tapped on the way, one after another.</summary>
    public IReadOnlyList<string> Taps { get; init; } = [];

    /// <summary>Whether a story is read with the last answer of each choice, not with the first.</summary>
    public bool GivesLastAnswers { get; init; }

    /// <summary>The number of the story's line that is drawn alone; 0 draws all of them side by side.</summary>
    public int Line { get; init; }

    /// <summary>The account that plays, if not the one that the look chooses.</summary>
    public SampleAccount? Account { get; init; }

    private const string Help = "./brio shot --help says what it can do";

    public static int Main(string[] args)
    {
        var names = new List<string>();
        var shot = new Shot();
        string? played = null, folder = null, story = null;
        for (var i = 0; i < args.Length; i++)
        {
            // At the end of the arguments this is "", so an option that lacks its value fails its
            // guard and falls through to the help.
            var value = i + 1 < args.Length ? args[i + 1] : "";
            switch (args[i])
            {
                // Flags continue, which skips the i++ below the switch; options with a value
                // break, so that their value is not read again as a name. This flag is looked up
                // in args later on.
                case "--watch":
                    continue;
                case "--last-answers":
                    shot = shot with { GivesLastAnswers = true };
                    continue;
                case "--look" when value != "":
                    played = value;
                    break;
                case "--all" when value != "":
                    folder = value;
                    break;
                case "--story" when value != "":
                    story = value;
                    break;
                case "--line" when int.TryParse(value, out var line):
                    shot = shot with { Line = line };
                    break;
                case "--tap" when value != "":
                    shot = shot with { Taps = [.. shot.Taps, value] };
                    break;
                case "--account" when Enum.TryParse(value, ignoreCase: true, out SampleAccount account):
                    shot = shot with { Account = account };
                    break;
                // 800x600 gives a width of 800 and a height of 600; 800 alone or 800x600x2 does
                // not fit the pattern and ends in the help.
                case "--size" when value.Split('x') is [var x, var y] && int.TryParse(x, out var width) && int.TryParse(y, out var height):
                    shot = shot with { Width = width, Height = height };
                    break;
                // Both 2.5 and 2.5s give 2.5. The invariant culture keeps the point as the decimal
                // sign on every machine.
                case "--after" when float.TryParse(value.TrimEnd('s'), CultureInfo.InvariantCulture, out var seconds):
                    shot = shot with { After = seconds };
                    break;
                // Must stand below the options, because it also catches a known one whose guard
                // failed.
                case ['-', '-', ..]:
                    Console.Error.WriteLine(Help);
                    return 2;
                default:
                    names.Add(args[i]);
                    continue;
            }
            i++;
        }
        if (played is not null)
            return Play.Show(played, watches: args.Contains("--watch"), shot.Account);
        if (folder is not null)
        {
            Sheet.DrawAll(shot, folder);
            return 0;
        }
        if (story is not null && names is [var sheet])
        {
            Sheet.DrawStory(shot, story, sheet);
            return 0;
        }
        if (names is not [var name, var file])
        {
            Console.Error.WriteLine(Help);
            return 2;
        }
        // A missing file or folder behind the exception ends in its message and 2; other
        // exceptions pass through.
        try
        {
            File.WriteAllBytes(file, (shot with { Name = name }).Take());
            return 0;
        }
        catch (InvalidOperationException e) when (e.InnerException is FileNotFoundException or DirectoryNotFoundException)
        {
            Console.Error.WriteLine(e.Message);
            return 2;
        }
    }

    /// <summary>
    /// The account is chosen before a look opens, because looks start the game themselves. The
    /// caller owns the run and disposes of it.
    /// </summary>
    internal Run Start()
    {
        var run = new Run(new RunOptions { Width = Width, Height = Height, ContentFolder = Look.Content });
        Playing.Choose(Account);
        return run;
    }

    public byte[] Take()
    {
        using var run = Start();
        Look.Open(run, Name);
        var hand = new Hand(run);
        foreach (var target in Taps)
            hand.Tap(target);
        // Counted from the last tap, not from the opening of the look.
        run.Frames(Clock.Frames(After));
        return run.Picture();
    }
}
