/*
 * Opens the game on data folders from before and checks that the player still gets home with the
 * same account. A test unpacks or damages files in a temporary folder, and Play starts the game
 * there, enters it and returns what the test wants to see. Every Play closes the game again, so
 * the next one reads only what was written to disk. Log lines above Info gather in complaints.
 */
using System.IO.Compression;
using System.Runtime.CompilerServices;
using BRIO;
using Engine;
using Looks;
using Xunit;

namespace Game.Tests.Data;

/// <summary>Data folders as earlier versions of the game have left them. Who has played once can go on for ever.</summary>
public sealed class SavedGameTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("saved").FullName;
    private readonly List<string> complaints = [];

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// Each archive is a case of its own, so a further saved folder is tested as soon as its file
    /// is there.
    /// </summary>
    public static TheoryData<string> Moments => [.. Directory.GetFiles(Saved(), "*.zip").Select(static file => Path.GetFileNameWithoutExtension(file)).Order()];

    /// <summary>
    /// The compiler fills in the path of this source file, so the archives are read from beside the
    /// source and need not be copied to the output.
    /// </summary>
    private static string Saved([CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, "Saved");

    /// <summary>Opens the game in the folder and goes home.</summary>
    private T Play<T>(Func<T> look)
    {
        // The data must be looked at before the run is disposed, which is why look is called
        // inside and returns plain values.
        using var run = new Run(new RunOptions { ContentFolder = Path.Combine(AppContext.BaseDirectory, "../../../../..", Look.Content), DataFolder = folder });
        Run.Log.Printer = line =>
        {
            if (line.Kind != LogKind.Info)
                complaints.Add(line.Text);
        };
        Playing.Start(run, SceneType.Title);
        Playing.Enter(run);
        return look();
    }

    [Theory, MemberData(nameof(Moments))]
    public void Who_has_played_before_gets_home_and_has_what_is_new(string moment)
    {
        ZipFile.ExtractToDirectory(Path.Combine(Saved(), moment + ".zip"), folder);
        var (volume, cards, heroines) = Play(static () =>
            (GameManager.Instance.SaveData.SoundVolumes[1], UserModelManager.Instance.CardCount, UserModelManager.Instance.HeroineList.Length));
        // The end of the archive's name tells the expected cards: 8 for New, otherwise 28. The
        // volume of 33 shows that the settings were read from the folder and not set anew.
        Assert.Equal((33, moment.EndsWith("New") ? 8 : 28, 16), (volume, cards, heroines));
        Assert.Empty(complaints);
    }

    /// <summary>One half of what was saved leads to the other.</summary>
    [Fact]
    public void Who_has_lost_their_settings_or_their_world_keeps_their_account()
    {
        var account = Play(static () => UserModelManager.Instance.UserCode);
        var world = Path.Combine(folder, "world");

        File.Delete(Path.Combine(folder, "preferences.json"));
        Assert.Equal(account, Play(static () => UserModelManager.Instance.UserCode));

        // The settings are back by now, for the Play before has written them again. So only one
        // half is missing at a time.
        Directory.Delete(world, recursive: true);
        Assert.Equal(account, Play(static () => UserModelManager.Instance.UserCode));

        // A damaged world must be treated like a lost one. The folder exists again because the
        // last Play made it.
        File.WriteAllText(Path.Combine(world, "world.db"), new string('x', 5000));
        Assert.Equal(account, Play(static () => UserModelManager.Instance.UserCode));

        Directory.Delete(world, recursive: true);
        // Without the world and its copy, only the settings are left to lead to the account.
        Directory.Delete(Path.Combine(folder, "copy"), recursive: true);
        Assert.Equal(account, Play(static () => UserModelManager.Instance.UserCode));
    }
}
