/*
 * Checks how the client's NetworkManager queues, repeats and fails commands, against a local
 * server and with frames run by hand, so that order and timing can be asserted exactly. Play notes
 * each outcome in heard: the API name on success, the name and the error id on failure. Meet
 * decides how the next requests go wrong, and server.Dialogs collects the error dialogs, whose
 * Press lets a waiting command go on. Some errors leave the queue occupied for good; tests that
 * cause one call Restart, followed by a new login, before they send anything else.
 */
using Engine;
using LocalServer;
using Quill.Network;
using R3;
using Xunit;

namespace Game.Tests.Network;

/// <summary>The client on a real server, with trouble on the way. A time-out is two seconds, and there are three attempts.</summary>
public sealed class CommandQueueTests : IDisposable
{
    /// <summary>
    /// Counted in frames: two seconds at 30 frames each.
    /// </summary>
    private const int Timeout = 60;

    private readonly ServerRun server = new();
    private readonly List<string> heard = [];

    private Run Run => server.Run;

    public void Dispose() => server.Dispose();

    private void Play(CommandBase command, bool isForceRetry = false) => command.Play(
        () => heard.Add(command.ApiName), error => heard.Add($"{command.ApiName} {error.ErrorId}"), isForceRetry, null);

    /// <summary>Troubles that the next attempts run into; later ones arrive.</summary>
    private static void Meet(params WebTrouble?[] troubles)
    {
        // The count belongs to this one call of Meet and goes up with each request, whichever
        // command sends it. With two troubles the first and second request fail and the third
        // arrives; a null entry would let its request pass.
        var attempt = 0;
        Run.Web.Trouble = _ => attempt < troubles.Length ? troubles[attempt++] : null;
    }

    [Fact]
    public void The_first_start_leads_to_an_account_that_the_next_start_still_has()
    {
        var login = server.LogIn();
        Assert.Equal(server.World.Time, NetworkManager.TimeStamp);
        Assert.Equal("1", NetworkManager.ResourceVersion);
        Assert.Equal(login.ResponseData.UserCode, NetworkManager.SaveData.UserId);
        // Logging in replaces the key that the server starts everybody with by one for this
        // session.
        Assert.NotEqual(server.World.InitialKey, NetworkManager.Instance.Activity.SharedKey);
        Assert.NotEmpty(server.Play(new Player()).ResponseData.CardList);

        // Plays a new start of the game. The saved account has to survive it, so that UserLogin
        // works without a second UserEntry.
        NetworkManager.Instance.LogOut();
        NetworkManager.Instance.Initialize();
        Assert.True(NetworkManager.IsEntry);
        server.Play(new GateOpen());
        Assert.Equal(login.ResponseData.UserCode, server.Play(new UserLogin()).ResponseData.UserCode);
        Assert.DoesNotContain(NetworkManager.SaveData.Password, NetworkLog.Output);
        Assert.DoesNotContain(NetworkManager.Instance.Activity.SessionId, NetworkLog.Output);
        Assert.Empty(server.Dialogs);
    }

    /// <summary>A command of each family, as a player's device would send it. What the server can't do yet, it says by name.</summary>
    [Fact]
    public void Every_family_of_commands_reaches_the_server_and_is_answered()
    {
        server.LogIn();
        // Finds the commands by reflection, so a new one is covered without a change here. It
        // needs a public constructor without parameters, or Activator throws. The family is the
        // part of the name before the slash: player/navigation_completed belongs to player, and
        // home is a family by itself.
        var families = typeof(CommandBase).Assembly.GetTypes().Where(static type => type.BaseType == typeof(CommandBase))
            .Select(static type => (CommandBase)Activator.CreateInstance(type)!)
            .Where(static command => !command.ApiName.StartsWith("user/"))
            .GroupBy(static command => command.ApiName.Split('/')[0]).ToArray();
        Assert.True(families.Length > 25);
        // The ordinally smallest name is taken, so the choice does not depend on the order in
        // which reflection lists the types.
        foreach (var command in families.Select(static family => family.MinBy(static command => command.ApiName, StringComparer.Ordinal)!))
        {
            var (hasSucceeded, error) = (false, default(NetworkException));
            command.Play(() => hasSucceeded = true, exception => error = exception);
            // A dialog ends the wait as well, so that the next line reports it; with a dialog open
            // neither callback may come.
            Run.Until(() => hasSucceeded || error is not null || server.Dialogs.Count > 0);
            Assert.Empty(server.Dialogs);
            if (error?.ErrorId == Refusal.NotBuilt)
                Assert.Contains(command.ApiName, error.Message);
            else
            {
                // These commands are made without arguments, so a refusal of level Others is as
                // good an answer as success. Only Refusal.Failed among them counts as a failure of
                // the server.
                var isAnswered = hasSucceeded || error is { ErrorLevel: ErrorLevel.Others, ErrorId: not Refusal.Failed };
                Assert.True(isAnswered, $"{command.ApiName}: {error?.ErrorId} {error?.Message}");
            }
        }
    }

    [Fact]
    public void Commands_go_one_after_the_other_and_the_player_waits_meanwhile()
    {
        NetworkManager.LoadingEvent += isLoading => heard.Add(isLoading ? "(" : ")");
        Play(new GateOpen());
        Play(new UserEntry());
        // Play only puts commands in the queue. Even the loading event waits for the next frame.
        Assert.Empty(heard);
        Run.Frames(1);
        Assert.Equal(["("], heard);
        Run.Frames(1);
        // One frame sends the command and the next delivers its answer. The callback runs before
        // loading ends, and the second command starts only after that.
        Assert.Equal(["(", "gate/open", ")"], heard);
        Run.Frames(2);
        Assert.Equal(["(", "gate/open", ")", "(", "user/entry", ")"], heard);
        Assert.False(NetworkManager.IsConnection);
    }

    /// <summary>
    /// The number is the error id that the client reports: 3 when the connection fails or is cut, 1
    /// when the time runs out. An answer after Timeout + 5 = 65 frames is just too late for the
    /// limit of 60.
    /// </summary>
    public static readonly TheoryData<WebTrouble, int> Troubles = new()
    {
        { new WebTrouble { Status = 0 }, 3 },
        { new WebTrouble { Cut = true }, 3 },
        { new WebTrouble { StallsAt = 0.5f }, 1 },
        { new WebTrouble { Frames = Errands.Silent }, 1 },
        { new WebTrouble { Frames = Timeout + 5 }, 1 },
    };

    [Theory]
    [MemberData(nameof(Troubles))]
    public void Trouble_on_the_way_is_shown_when_it_does_not_pass(WebTrouble trouble, int id)
    {
        server.LogIn();
        // Two troubles leave the third attempt free. Even when both run out of time they take 120
        // of the 180 frames, so the command succeeds without a dialog.
        Meet(trouble, trouble);
        Play(new PlayerNavigationCompleted(1));
        Run.Frames(3 * Timeout);
        Assert.Equal(["player/navigation_completed"], heard);
        Assert.Empty(server.Dialogs);

        // Now all three attempts fail, after 180 of the 240 frames at the latest. The error
        // reaches the caller only when the dialog is pressed, and Home waits behind it until then,
        // so heard still has just the entry from above.
        Meet(trouble, trouble, trouble);
        Play(new PlayerNavigationCompleted(2));
        Play(new Home());
        Run.Frames(4 * Timeout);
        Assert.Single(heard);
        Assert.StartsWith($"[{id}]\n通信", Assert.Single(server.Dialogs).Text);
        server.Dialogs[0].Press();
        Assert.Equal($"player/navigation_completed {id}", heard[1]);
        Run.Frames(3);
        Assert.Equal("home", heard[2]);
    }

    [Fact]
    public void What_must_not_fail_can_only_be_sent_again()
    {
        server.LogIn();
        var silence = new WebTrouble { Frames = Errands.Silent };
        Meet(silence, silence);
        Play(new PlayerNavigationCompleted(1), isForceRetry: true);
        // A single time-out already brings up the dialog here, without the silent attempts that
        // other commands get. Pressing it sends the command again instead of reporting an error,
        // so heard stays empty until the third request arrives.
        for (var i = 0; i < 2; i++)
        {
            Run.Frames(Timeout + 3);
            Assert.Equal(i + 1, server.Dialogs.Count);
            Assert.Empty(heard);
            server.Dialogs[i].Press();
        }
        Run.Frames(2);
        Assert.Equal(["player/navigation_completed"], heard);
    }

    /// <summary>The server has done the work each time, and the answer came too late.</summary>
    [Fact]
    public void A_request_that_is_sent_again_counts_once()
    {
        server.Play(new GateOpen());
        var late = new WebTrouble { Frames = Timeout + 5 };
        // The first two answers come after 65 frames, five too late, so the entry is sent three
        // times. The server must recognise the repeats, or there would be three accounts.
        Meet(late, late);
        server.Play(new UserEntry());
        Assert.Equal(1, server.World.Accounts.Count);
    }

    [Fact]
    public void Errors_of_the_server_end_where_their_level_says()
    {
        server.LogIn();
        // An event that is over: the screen that asked shows it.
        Play(new CyclingStart(1));
        Run.Frames(3);
        Assert.Equal(["cycling/start 301801"], heard);
        Assert.Empty(server.Dialogs);

        // Newer content: whoever asked for it decides, everyone else starts again.
        server.World.ResourceVersion = "2";
        var player = new Player();
        // The fourth argument takes the error in place of a dialog. Neither of the first two
        // callbacks runs after it, yet the data that came with the answer has been read.
        player.Play(() => heard.Add("good"), _ => heard.Add("bad"), false, error => heard.Add($"{error.ErrorId}"));
        Run.Frames(3);
        Assert.Equal("21", heard[^1]);
        Assert.NotEmpty(player.ResponseData.CardList);
        // The queue is still held after a change of version, even when the caller has handled the
        // error itself.
        Restart();
        server.LogIn();
        server.World.ResourceVersion = "3";
        Expect("[21]\nデータの更新がありました", new Player());

        // A session that the server does not know any more
        server.LogIn();
        NetworkManager.Instance.Activity.Update("", "lost", 1);
        Expect("[800001]\nログイン", new Player());

        // A key that is not the server's
        server.LogIn();
        NetworkManager.Instance.Activity.Update(new string('x', 40), "", 1);
        Expect("[9]\n通信エラー", new Player());
    }

    /// <summary>
    /// For errors that only a restart can end. Home is queued behind the failing command to show
    /// that the queue stands still: even after the dialog is pressed, neither command is heard of.
    /// </summary>
    private void Expect(string text, CommandBase command)
    {
        heard.Clear();
        server.Dialogs.Clear();
        Play(command);
        Play(new Home());
        Run.Frames(5);
        Assert.StartsWith(text, Assert.Single(server.Dialogs).Text);
        server.Dialogs[0].Press();
        Assert.Empty(heard);
        Restart();
    }

    /// <summary>What a restart of the game does to the queue.</summary>
    private static void Restart()
    {
        // IsConnection is still true because the failed command was never released. LogOut and
        // Initialize have to free the queue, or no later command would be sent.
        Assert.True(NetworkManager.IsConnection);
        NetworkManager.Instance.LogOut();
        NetworkManager.Instance.Initialize();
        Assert.False(NetworkManager.IsConnection);
    }

    [Fact]
    public void Whoever_waits_for_a_command_hears_how_it_ended()
    {
        server.LogIn();
        // The tasks are not awaited, since this method itself has to run the frames that complete
        // them. Each call runs up to its first await, so the four commands are queued in the order
        // written here.
        _ = Hear(new Home());
        _ = Hear(new CyclingStart(1));
        new Home().PlayAsObservable().Subscribe(home => heard.Add(home.ApiName), end => heard.Add($"{end.IsSuccess}"));
        new CyclingStart(1).PlayAsObservable().Subscribe(_ => heard.Add("never"), end => heard.Add($"{(end.Exception as NetworkException)?.ErrorId}"));
        Run.Frames(12);
        // A task gives no error for success, noted as 0, and returns the error instead of throwing
        // it. An observable gives its command and then a successful end, or only an end that
        // carries the exception.
        Assert.Equal(["0", "301801", "home", "True", "301801"], heard);

        _ = Hear(new Home());
        // The command is still waiting when the player logs out. Its task must end as cancelled,
        // or whoever awaits it would hang.
        NetworkManager.Instance.LogOut();
        Run.Frames(2);
        Assert.Equal("cancelled", heard[^1]);

        async Task Hear(CommandBase command)
        {
            try
            {
                heard.Add($"{(await command.PlayAsync())?.ErrorId ?? 0}");
            }
            catch (OperationCanceledException)
            {
                heard.Add("cancelled");
            }
        }
    }

    /// <summary>Otherwise the player could never touch anything again.</summary>
    [Fact]
    public void A_screen_that_fails_over_its_answer_does_not_hold_up_the_game()
    {
        server.Play(new GateOpen());
        var loading = 0;
        // Goes up when loading starts and down when it ends, so it is 0 only if the two are
        // balanced, even after a callback that throws or logs out.
        NetworkManager.LoadingEvent += isLoading => loading += isLoading ? 1 : -1;
        new UserEntry().Play(() => throw new InvalidOperationException("oops"), _ => heard.Add("failed"));
        Run.Frames(4);
        // The player hears of it, and then the screen.
        Assert.Empty(heard);
        Assert.Single(server.Dialogs).Press();
        Assert.Equal(["failed"], heard);
        // Logs out from within the command's own callback, while the queue is still busy with that
        // command. The login at the end shows that the queue works afterwards.
        new GateOpen().Play(NetworkManager.Instance.LogOut, _ => { });
        Run.Frames(4);
        Assert.Contains(server.Log, static line => line.Contains("oops"));
        Assert.Equal(0, loading);
        server.Play(new UserLogin());
    }

    [Fact]
    public void Without_a_server_everything_succeeds_at_once()
    {
        using var run = new Run();
        // The configuration has to be among the assets before the manager is created.
        Run.Assets.Add("Config/Quill.Network.Config", Markup.Read("""<asset class="Quill.Network.NetworkConfig" isConnectServer="false"/>""", "offline"));
        NetworkManager.CreateInstance();
        // Starts at -1, so that the 0 below proves that the event was raised.
        var time = -1L;
        NetworkManager.TimeEvent += now => time = now;
        // No frame is run after this, so both the time and the callback must have come within the
        // call.
        Play(new Home());
        Assert.Equal(0, time);
        Assert.Equal(["home"], heard);
    }
}
