using BRIO;
using BRIO.Menu.Recording;
using Engine;
using LocalServer;
using Looks;

namespace Game.Tests.Framework;

/// <summary>The whole game with its built content, started up to the title, and a hand that plays it.</summary>
public abstract class ScreenTest : IDisposable
{
    /// <param name="account">The account that plays.</param>
    /// <param name="isDebug">With the developers' tools.</param>
    /// <param name="downloads">Fetches the content from the server. Without it lies beside the program, which takes less time.</param>
    protected ScreenTest(SampleAccount account = SampleAccount.New, bool isDebug = false, bool downloads = true)
    {
        Run = new Run(new RunOptions { ContentFolder = Path.Combine(AppContext.BaseDirectory, "../../../../..", Look.Content) });
        Run.Log.Printer = line =>
        {
            if (line.Kind != LogKind.Info)
                Complaints.Add(line.Text);
        };
        if (isDebug)
            Quill.BasicConfig.Instance.ForceDebugOn();
        if (!downloads)
            ResourcesConfig.UseOwnContent();
        World = Playing.Start(Run, SceneType.Title, account);
        GameModel.IsTutorialEnd = true;
        Hand = new Hand(Run);
    }

    protected Run Run { get; }
    protected World World { get; }
    protected Hand Hand { get; }

    /// <summary>Warnings and errors in the log.</summary>
    protected List<string> Complaints { get; } = [];

    protected static PopupManager Popups => PopupManager.Instance;
    protected static UIManager UI => UIManager.Instance;

    /// <summary>The player's account on the server.</summary>
    protected Account Account => World.Accounts.Find(long.Parse(UserModelManager.Instance.UserCode))!;

    /// <summary>The part of this name below something on the screen.</summary>
    protected static T Part<T>(Component owner, string name) where T : Component => owner.Object.GetAllBelow<T>().Find(part => part.Object.Name == name)!;

    /// <summary>Taps one after the other; each time the screen comes to rest first.</summary>
    protected void Tap(params ReadOnlySpan<Aim> targets)
    {
        foreach (var target in targets)
        {
            Hand.Tap(target);
            Settle();
        }
    }

    /// <summary>Waits until nothing loads or keeps touches away, and for what moves in then.</summary>
    protected void Settle()
    {
        Run.Frames(3);
        Run.Until(static () => UI.IsTouchEnabled && !LoadingManager.Instance.IsLoading, seconds: 120);
        Run.Frames(20);
    }

    /// <summary>
    /// Lets the server stop at a command, until <see cref="AnswerTrouble"/>. What has to be downloaded is not asked for there, and
    /// is fetched again by itself.
    /// </summary>
    /// <param name="command">A part of the command's address.</param>
    /// <param name="standsStill">Its answers stand still; otherwise it refuses.</param>
    protected static void StopServer(bool standsStill, string command = "/api/") => Engine.Run.Web.Trouble = address =>
        !address.Contains(command) ? null : standsStill ? new WebTrouble { StallsAt = 0 } : new WebTrouble { Status = 0 };

    /// <summary>The game tells of the trouble. When the player answers, the server is there again.</summary>
    protected void AnswerTrouble()
    {
        Run.Until(static () => Popups.IsOpenPopup, seconds: 120);
        Engine.Run.Web.Trouble = static _ => null;
        while (Popups.Object.GetAllBelow<Button>().Exists(static button => button.Object.Name == "okButton"))
            Tap("okButton");
    }

    /// <summary>Taps a button while the server has stopped.</summary>
    protected void TapInVain(Aim button, bool standsStill)
    {
        StopServer(standsStill);
        Hand.Tap(button);
        AnswerTrouble();
    }

    /// <summary>Invites the first guest to a recording who is not in its cast.</summary>
    protected void InviteGuest()
    {
        var session = RecordingModel.Instance;
        session.SetGuest(Await(session.RequestGuestList())
            .First(guest => !session.Preparation!.HasSameHeroineInCurrentMainDeck(guest.GuestCard.HeroineMaster.Id)));
    }

    protected void Await(Task task) => Playing.Await(Run, task);

    protected T Await<T>(Task<T> task)
    {
        Await((Task)task);
        return task.Result;
    }

    public void Dispose()
    {
        Run.Dispose();
        GC.SuppressFinalize(this);
    }
}
