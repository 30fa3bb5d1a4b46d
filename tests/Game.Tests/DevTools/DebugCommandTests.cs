/*
 * Tests the debug console from its text arguments up to its screen, in a running game with a local
 * server behind it. A line is split into words, DebugArguments turns the words into values, and
 * DebugApi makes a request from them, which DebugCommandExecuter sends. Scripts are lists of such
 * lines. What the console has to object to is gathered in Complaints, and effects are read from
 * the server's account through Count.
 */
using BRIO;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.Network;
using Xunit;

namespace Game.Tests.DevTools;

/// <summary>The console, as a developer types into it, with the scripts that come with the game.</summary>
public sealed class DebugCommandTests : ScreenTest
{
    /// <summary>
    /// xUnit makes a new instance for each test, so each one enters the game afresh. The board
    /// comes some time after the game is entered, so it has to be waited for.
    /// </summary>
    public DebugCommandTests() : base(SampleAccount.Weeks, isDebug: true)
    {
        Playing.Enter(Run);
        Run.Until(static () => DebugTools.Board.Exists());
    }

    /// <summary>
    /// Adds a script written as markup to the assets and finds it again by its path.
    /// </summary>
    private static DebugCommandData Script(string name, string attributes)
    {
        Run.Assets.Add($"Test/{name}", Markup.Read($"<asset class='BRIO.DebugCommandData' {attributes}/>", name));
        return Run.Assets.Find<DebugCommandData>($"Test/{name}")!;
    }

    /// <summary>
    /// Reads the quantity from the server's purse and not from the client's models. First throws if
    /// the account has no such item.
    /// </summary>
    private int Count(int type, int id) => Account.Get<Purse>().AllItems.First(item => item.type == type && item.id == id).quantity;

    [Fact]
    public void Words_become_the_values_that_commands_want()
    {
        var cards = Array.ConvertAll(UserModelManager.Instance.CardList, static card => card.Id);
        (string Text, object Value)[] arguments =
        [
            ("12", 12), ("-3", -3), ("12L", 12L), ("12l", 12L), ("abcl", "abcl"), ("{}", Array.Empty<int>()), ("{1,2}", new[] { 1, 2 }),
            ("{3L,4L}", new[] { 3L, 4L }), ("{\"a\",\"b,c\"}", new[] { "a", "b,c" }), ("{a,b}", new[] { "a,b" }), ("\"abc\"", "abc"),
            ("3000000000", "3000000000"), ("UserCode", UserModelManager.Instance.UserCode), ("CardIdList", cards),
        ];
        // A number needs an L to become a long, so 3000000000, too large for an int, stays text.
        // So does "abcl", which merely ends in l. Without inner quotes {a,b} is one string, while
        // quoted items are separated and may hold commas.
        Assert.Equal<object>(arguments.Select(static one => one.Value), DebugArguments.CreateArgs([.. arguments.Select(static one => one.Text)]));

        var present = (DebugPresent)DebugApi.Find("debug/present")!.Create([2, 1, 5]);
        Assert.Equal((2, 1, 5), (present.Request.item_type, present.Request.item_id, present.Request.quantity));
        // Arguments fill the request's fields in order and are converted to their types: the int 9
        // becomes the long deck_id.
        var start = (LessonStart)DebugApi.Find("lesson/start")!.Create([1, 2, 3, 9]);
        Assert.Equal(9L, start.Request.deck_id);
        Assert.Equal("DebugEventfesBorderReset", DebugApi.Find("debug/eventfes_border_reset")!.ClassName);
    }

    [Fact]
    public void Scripts_run_line_by_line_and_say_what_they_expected()
    {
        // Blank lines are dropped and both kinds of line ending separate commands. The loop
        // command is then appended twice, which gives four lines.
        var script = Script("Loop", "command='network&#10;&#10;UNKNOWN x&#13;&#10;' loopCount='2' loopCommand='script Sub %1 x'");
        Assert.Equal(["network", "UNKNOWN x", "script Sub %1 x", "script Sub %1 x"], script.CommandList);
        // Sub takes two arguments, so %1 and %2 are replaced and %3 stays as written.
        DebugCommandExecuter.SetDataList([script, Script("Sub", "argCount='2' command='api debug/present 2 1 %1&#10;say_%2_%3'")]);

        var before = Count(2, 1);
        Assert.True(Await(DebugCommandExecuter.CallScript("Loop", "5")));
        // The 5 given to Loop reaches Sub as its %1, and Sub runs twice: 2 * 5 = 10. Unknown
        // commands are reported but do not stop the script.
        Assert.Equal(before + 10, Count(2, 1));
        Assert.Equal(["network 未定義の命令です。", "UNKNOWN 未定義の命令です。", "say_x_%3 未定義の命令です。", "say_x_%3 未定義の命令です。"], Complaints);

        // Errors end the script, but for refusals of the server.
        Complaints.Clear();
        Assert.True(Await(DebugCommandExecuter.Execute("api debug/present 99 1 1")));
        foreach (var (line, expected) in new[]
        {
            ("api debug/presant 2 1 1", "DebugPresant は見つかりませんでした。\nもしかして: debug/present"),
            ("api debug//present 2 1 1", "FormatException: 'debug//present' はコマンドの名前になりません。"),
            ("api debug/present 2", "ArgumentException: 値が足りません。 debug/present item_type:int item_id:int quantity:int"),
            ("api debug/present  2 1", "FormatException: 空白がつづいています。"),
        })
        {
            Complaints.Clear();
            // A valid present follows each faulty line. It must not be carried out, which the
            // unchanged count after the loop confirms.
            Assert.False(Await(DebugCommandExecuter.ExcuteArray([line, "api debug/present 2 1 1"])));
            Assert.Equal([expected], Complaints);
        }
        Assert.Equal(before + 10, Count(2, 1));

        // A missing script opens a dialog, and the call ends when that is closed. Awaiting it
        // before the tap would never finish.
        var lost = DebugCommandExecuter.CallScript("Sup");
        Hand.See("Sup が見つかりませんでした。\nもしかして: Sub");
        Hand.Tap("okButton");
        Assert.True(Await(lost));
    }

    [Fact]
    public void A_line_records_a_work_and_the_log_tells_what_brought_its_points()
    {
        Assert.True(Await(DebugCommandExecuter.Execute("recording 2")));
        var points = BRIO.Menu.Recording.RecordingModel.Instance.Result!.ActionSceneModel.Result.ResultLog.TotalPoint;
        Assert.Contains($"Total: {points}pt", Quill.LogViewerManager.DebugList.Find(static channel => channel.LogName.StartsWith("Recording-"))!.Output);
    }

    [Fact]
    public void Scripts_that_are_not_what_the_catalogue_says_are_never_opened()
    {
        byte[] Built(string bundle) => File.ReadAllBytes(Path.Combine(Run.Options.ContentFolder!, bundle + BundleShelf.Extension));
        // The cache path is made from the hash of the true bundle. Writing another bundle's bytes
        // there gives a file whose content does not match its name, and it must be in place before
        // the menu asks for the scripts.
        var kept = BundleCache.PathOf("Debug/DebugCommand", BundleHash.Of(Built("debug/debugcommand")));
        Run.Files.Cache.Write(kept, Built("debug/parts"));
        DebugTools.Board!.StartDebugMode();
        Hand.Tap("DebugCommand");
        // The true ones have been fetched again.
        Hand.See(" - アイテム - ");
        Assert.Equal(Built("debug/debugcommand"), Run.Files.Cache.Read(kept));
    }

    [Fact]
    public void The_console_completes_what_is_typed_and_has_a_button_for_each_script()
    {
        DebugTools.Board!.StartDebugMode();
        Hand.ScrollTo("DebugCommand");
        Hand.Tap("DebugCommand");
        Hand.Type("line", "api present");
        Hand.Tap("api debug/present");
        Hand.See("debug/present item_type:int item_id:int quantity:int");
        var before = Count(2, 1);
        // No field is named, so the typing goes on behind the command that was just completed.
        Hand.Type("2 1 7");
        Hand.Press(Key.Enter);
        // The end message has to be seen before the count is read, since the command runs on over
        // several frames.
        Hand.See("終了");
        Assert.Equal(before + 7, Count(2, 1));

        Hand.Tap(" - アイテム - ");
        Hand.Tap("プレゼントをすべて受け取る");
        Run.Until(static () => !NetworkManager.IsConnection && UserModelManager.Instance.PresentCount == 0);
    }
}
