/*
 * Brings the game to the theatre's foyer or into a film and leaves it there to be drawn. Open
 * starts an account, enters the game and calls Enter, which asks for the foyer through Ask,
 * accepts the popup if one came, and waits for the scene. Play builds on Open and goes on from the
 * foyer to the film, so each step needs the one before it on the same run.
 */
using BRIO;
using BRIO.Menu.Showing;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>The theatre: its foyer, the choice of voices, and the film itself.</summary>
public static class Showings
{
    [Look("ShowingPreparation")] public static void Foyer(Run run) => Open(run, SampleAccount.Everything);
    [Look("ShowingPreparation/Weeks")] public static void Weeks(Run run) => Open(run, SampleAccount.Weeks);
    /// <summary>A first visit.</summary>
    [Look("ShowingPreparation/Ask", Downloads = true)]
    public static void Question(Run run)
    {
        // Calls Ask and not Enter, so that a popup that opens stays unanswered in the picture.
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.Enter(run);
        Ask(run);
    }

    [Look("ShowingPreparation/Detail")] public static void Detail(Run run) => Open(run, SampleAccount.Everything, "配役とあらすじ");
    [Look("ShowingPreparation/Staff")] public static void Staff(Run run) => Open(run, SampleAccount.Everything, "配役とあらすじ", "スタッフ");
    [Look("ShowingPreparation/Voices")] public static void Voices(Run run) => Open(run, SampleAccount.Everything, "ハルコ");

    /// <summary>A while into the first chapter, with the controls.</summary>
    [Look("ShowingAction")]
    public static void Film(Run run)
    {
        Play(run, ShowingChapterState.Chapter01);
        // 720 frames pass before the tap on the screen, and 30 more before the look is done.
        run.Frames(60 * 12);
        new Hand(run).Tap("screenButton");
        run.Frames(30);
    }

    [Look("ShowingAction/Title")]
    public static void Title(Run run)
    {
        Play(run, ShowingChapterState.AllPlay);
        run.Frames(20);
    }

    public static void Open(Run run, SampleAccount account, params ReadOnlySpan<string> buttons)
    {
        Playing.Start(run, SceneType.Title, account);
        Playing.Enter(run);
        Enter(run);
        run.Frames(30);
        foreach (var button in buttons)
        {
            new Hand(run).Tap(button);
            run.Frames(40);
        }
    }

    /// <summary>With the music and the voices, which a first visit fetches unless they lie beside the program.</summary>
    public static void Enter(Run run)
    {
        Ask(run);
        // Ask returns on either the popup or the foyer, so the tap is made only if there is
        // something to accept.
        if (PopupManager.Instance.IsOpenPopup)
            new Hand(run).Tap("okButton");
        Playing.Await(run, SceneType.ShowingPreparation);
    }

    private static void Ask(Run run)
    {
        Go.To(new ShowingPreparation.To());
        // Waiting for the scene alone could run out of time while the popup waits for its answer.
        run.Until(static () => PopupManager.Instance.IsOpenPopup || SequenceManager.Instance.IsScene(SceneType.ShowingPreparation), seconds: 60);
    }

    public static void Play(Run run, ShowingChapterState play)
    {
        Open(run, SampleAccount.Everything);
        Go.To(new ShowingAction.To(ShowingModel.Instance.ShowingDataList[0], play));
        // The scene can be there while it still loads; waiting for both lets callers count their
        // frames from the film itself.
        run.Until(static () => SequenceManager.Instance.IsScene(SceneType.ShowingAction) && !LoadingManager.Instance.IsLoading, seconds: 60);
    }
}
