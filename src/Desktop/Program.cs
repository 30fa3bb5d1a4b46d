/*
 * Starts the game with a world served from this same process. The arguments choose the account and
 * with it the data folder; then the world is opened, the client is pointed at it unless the
 * settings name another host, and the window is shown. Failures after the log is open are logged
 * and told to the player. The exit code is 0 after play, 1 after a failure and 2 for arguments it
 * doesn't know.
 */
using BRIO;
using BRIO.Load;
using Engine;
using LocalServer;
using Quill.Network;

// Each sample account is a game of its own, beside the player's.
var account = SampleAccount.Beginner;
var isDebug = args.Contains("--debug");
// Taken out first, so that the flag may stand before or after the account.
args = [.. args.Where(static arg => arg != "--debug")];
// Without arguments the pattern fails before TryParse can overwrite the account, which stays
// Beginner.
var isSample = args is ["--account", var name] && Enum.TryParse(name, ignoreCase: true, out account);
if (args.Length > 0 && !isSample)
{
    Console.Error.WriteLine($"./brio play [--account {string.Join('|', Enum.GetNames<SampleAccount>()).ToLowerInvariant()}] [--debug]");
    return 2;
}
var home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);
var pictures = Environment.GetFolderPath(Environment.SpecialFolder.MyPictures);
// An empty last part adds nothing to the path: the player's data lies in brio, a sample's in
// brio/sample-beginner, for example.
var options = new RunOptions
{
    Name = "BRIO!",
    Stepped = false,
    Start = DateTime.UtcNow,
    DataFolder = Path.Combine(home, "brio", isSample ? $"sample-{account}".ToLowerInvariant() : ""),
    PictureFolder = pictures.Length > 0 ? Path.Combine(pictures, "BRIO!") : null,
    ContentFolder = RunOptions.FindContent(),
};
// Stands outside the try so that the catch can still write to it; run, server and window are
// disposed before the catch begins.
using var log = new LogFile(options.DataFolder);
try
{
    if (options.ContentFolder is null)
        throw new FileNotFoundException("The built content is missing; the README tells how it is made");
    using var window = new Window(options);
    InstalledFiles.Check(options.ContentFolder);
    using var server = new GameServer();
    var world = server.Open(new WorldOptions
    {
        DataFolder = Path.Combine(options.DataFolder, "world"), CopyFolder = Path.Combine(options.DataFolder, "copy"),
        ContentFolder = options.ContentFolder, NewPlayers = account, Welcome = Welcome.All, IsDebug = isDebug, Log = log.Write,
    });
    if (world.Loss is { } loss)
        Window.Tell(options.Name, loss.CopiedAt is { } copiedAt
            ? $"前回のデータを読みこめなかったので、\n{copiedAt.ToLocalTime():M月d日 H:mm}のバックアップから、つづけます。\nそのあとに遊んだぶんは、のこっていません。"
            : $"ゲームのデータを読みこめなかったので、はじめからになります。\n読みこめなかったデータは、ここにのこしてあります：\n{options.DataFolder}");
    using var run = new Run(options);
    Run.Log.Printer = log.Write;
    Run.Platform.Posting.SignInPage = $"{world.Address}web/posting";
    if (isDebug)
        Quill.BasicConfig.Instance.ForceDebugOn();
    // A player who has named another server in the settings plays there.
    if (NetworkManager.Config.HostName.Length == 0)
    {
        NetworkManager.Config.Use(world.ApiHost, world.InitialKey);
        // Loss may be null here, which also passes the pattern below; only a loss without a copy
        // keeps the second message back.
        NetworkSaveData.Reunite(world.Recognize);
        // A world that could be neither read nor restored has been told already.
        if (world.HasForgotten && world.Loss is not { CopiedAt: null })
            Window.Tell(options.Name, "前回のデータが見つからなかったので、はじめからになります。");
        ResourcesConfig.UseOwnContent();
    }
    GameManager.InitializeBeforeSceneLoad();
    GameManager.Instance.OpenBoot();
    window.Show();
    return 0;
}
catch (Exception e)
{
    // Failures that explain themselves leave just their message, others the whole stack trace.
    log.Write(e is NoDisplayException or ClosedWorldException or FileNotFoundException ? e.Message : $"{e}");
    // The first arm that fits wins, so missing content gets its own text only after the exception
    // types above it.
    Window.Tell(options.Name, e switch
    {
        ClosedWorldException { IsInUse: true } => "ゲームは、もうひらいています。",
        ClosedWorldException { IsNewer: true } => "このデータは、もっと新しいゲームで遊ばれています。\nゲームを更新してから、ひらいてください。",
        ClosedWorldException { IsDiskFull: true } => "ディスクに空きがないので、ゲームをひらけません。\n空きをふやしてから、もう一度ひらいてください。",
        DamagedFileException => LoadException.DamagedText,
        UnauthorizedAccessException => $"ここに書きこめないので、ゲームをひらけません：\n{options.DataFolder}",
        _ when options.ContentFolder is null => "ゲームのファイルが見つかりません。\nもう一度、入れなおしてください。",
        _ => $"ゲームをつづけられませんでした。\n{e.Message}{(log.Path is { } record ? $"\n\nくわしい記録：{record}" : "")}",
    });
    return 1;
}
