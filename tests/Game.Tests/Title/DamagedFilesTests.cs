using BRIO;
using BRIO.Load;
using Engine;
using Game.Tests.Framework;
using Looks;
using Quill.AssetBundle;
using Xunit;

namespace Game.Tests.Title;

/// <summary>Installed games in which a file was damaged, from the start to the home screen.</summary>
public sealed class DamagedFilesTests
{
    private static readonly string Content = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../../..", Look.Content));

    /// <summary>Opened at the start and by the server, whatever a player does. The catalogue is called differently on each system.</summary>
    private static readonly string[] Catalogues =
    [
        AssetBundleUtil.ManifestName(AssetBundleUtil.PlatformFolderForAssetBundles),
        "masterassets.bundle", "crisoundmanifest.bundle", "crimoviemanifest.bundle",
    ];

    /// <summary>The fate of a game that finds such files.</summary>
    /// <param name="IsHome">It came to the home screen.</param>
    /// <param name="Said">What its dialogs said, but for the terms of use.</param>
    /// <param name="Failure">Why it ended, which the player reads in a window of the system.</param>
    private sealed record Outcome(bool IsHome, List<string> Said, Exception? Failure);

    [Theory]
    [InlineData("damaged")]
    [InlineData("gone")]
    public void What_adorns_may_be_missing_and_all_else_is_called_damaged(string how)
    {
        var (read, spares) = (new SortedSet<string>(StringComparer.Ordinal), new HashSet<string>());
        var whole = Play(Content, () =>
        {
            var files = Directory.EnumerateFiles(Content, "*" + BundleShelf.Extension, SearchOption.AllDirectories);
            foreach (var file in files.Select(static file => Path.GetRelativePath(Content, file).Replace('\\', '/')))
                if (file[..^BundleShelf.Extension.Length] is var name && Run.Bundles.IsOpen(name) && read.Add(file) && ResourcePaths.IsSpare(name))
                    spares.Add(file);
        });
        Assert.True(whole.IsHome && whole.Said.Count == 0, string.Join("\n", whole.Said));

        // Each class of files has some of its own: those of a folder, as far as they are treated alike.
        var some = read.GroupBy(file => (spares.Contains(file), file.Split('/')[0])).SelectMany(static group => group.Take(2)).Concat(Catalogues);
        var complaints = SideBySide.Play(some, (file, complain) =>
        {
            var folder = Damage(file, isGone: how == "gone");
            try
            {
                var (isHome, said, failure) = Play(folder);
                var isTold = failure is DamagedFileException || said.Count > 0 && said.TrueForAll(static text => text.Contains(LoadException.DamagedText));
                if (isHome ? said.Count > 0 : !isTold)
                    complain($"{failure?.ToString() ?? "no failure"}, said: {string.Join(" | ", said)}");
                else if (!isHome && spares.Contains(file))
                    complain("could be done without");
            }
            finally
            {
                Directory.Delete(folder, recursive: true);
            }
        });
        Assert.True(complaints.Count == 0, string.Join("\n", complaints));
    }

    /// <summary>Presses on until the home screen, or until the game has said something three times.</summary>
    private static Outcome Play(string content, Action? look = null)
    {
        using var run = new Run(new RunOptions { ContentFolder = content });
        Run.Log.Printer = static _ => { };
        var said = new List<string>();
        try
        {
            InstalledFiles.Check(content);
            Playing.Start(run);
            ResourcesConfig.UseOwnContent();
            var hand = new Hand(run);
            for (int idle = 0, left = Clock.Frames(60); !IsAt(SceneType.Home) && said.Count < 3; left--)
            {
                Assert.True(left > 0, "The screen is frozen");
                run.Frames(1);
                if (Run.Application.Failure is { } failure)
                    return new Outcome(false, said, failure);
                idle = IsAt(SceneType.Title) && LoadingManager.IsValid && !LoadingManager.Instance.IsLoading ? idle + 1 : 0;
                if (PopupManager.IsValid && PopupManager.Instance.IsOpenPopup)
                {
                    var text = string.Join(' ', PopupManager.Instance.Object.GetAllBelow<Label>().Select(static label => label.Text));
                    if (!text.Contains("利用規約"))
                        said.Add(text);
                    hand.Tap("okButton");
                }
                else if (idle > Clock.Frames(1.5f))
                {
                    idle = 0;
                    look?.Invoke();
                    hand.Tap("はじめる");
                }
            }
            look?.Invoke();
            return new Outcome(IsAt(SceneType.Home), said, null);
        }
        catch (DamagedFileException e)
        {
            return new Outcome(false, said, e);
        }
    }

    private static bool IsAt(SceneType scene) => SequenceManager.IsValid && SequenceManager.Instance.IsScene(scene) && UIManager.Instance.IsTouchEnabled;

    /// <summary>A folder like the content's, in which one file is damaged or missing.</summary>
    private static string Damage(string file, bool isGone)
    {
        var folder = Directory.CreateTempSubdirectory("damaged").FullName;
        var (from, to) = (Content, folder);
        foreach (var part in file.Split('/'))
        {
            foreach (var item in Directory.EnumerateFileSystemEntries(from).Where(item => Path.GetFileName(item) != part))
                File.CreateSymbolicLink(Path.Combine(to, Path.GetFileName(item)), item);
            (from, to) = (Path.Combine(from, part), Path.Combine(to, part));
            if (Directory.Exists(from))
                Directory.CreateDirectory(to);
        }
        if (isGone)
            return folder;
        var bytes = File.ReadAllBytes(from);
        for (var i = bytes.Length / 3; i < bytes.Length * 2 / 3; i++)
            bytes[i] ^= 0x5A;
        File.WriteAllBytes(to, bytes);
        return folder;
    }
}
