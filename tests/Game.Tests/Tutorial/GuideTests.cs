/*
 * Checks the guides that point a player to places not visited before. The tests change the
 * server's account, restart the game so that it learns of this, and then tap whatever the pointers
 * mark. Besides the plain way to each place they cover a guide that waits for another, a refused
 * step, and a target that never appears. All of them look at the state of the one tutorial
 * manager, which tells whether a guide is playing.
 */
using BRIO;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Tutorial;

/// <summary>The guides to places that a player has never seen.</summary>
public sealed class GuideTests() : ScreenTest(SampleAccount.Weeks, downloads: false)
{
    /// <summary>
    /// Gives an empty array when no guide is playing, and leaves out pointers whose target is
    /// missing or gone. Callers can thus wait for Length &gt; 0 and tap the first entry.
    /// </summary>
    private static SceneObject[] Targets
    {
        get
        {
            if (!TutorialManager.IsPlaying)
                return [];
            var pointers = TutorialManager.Instance.Object.GetAllBelow<TutorialObjectHighlight>();
            return [.. pointers.Select(static pointer => pointer.Target).Where(static target => target.Exists())!];
        }
    }

    /// <summary>
    /// Brings the player home with exactly these guides due. The list on the account is replaced,
    /// and the manual of each place is marked as unread, as for somebody who has not been there.
    /// </summary>
    private void ComeHomeFor(params NavigationId[] guides)
    {
        Playing.Enter(Run);
        Account.Get<Standing>().navigations = [.. guides.Select(static guide => (int)guide)];
        foreach (var guide in guides)
            Account.Get<Standing>().manuals_read.Remove((int)SceneInfo.Of(NavigationModel.PlaceOf(guide)).Manual);
        // The account was changed behind the game's back, so the game has to start anew to load
        // it.
        GameManager.Instance.Restart();
        Playing.Await(Run, SceneType.Title);
        Playing.Enter(Run);
        Run.Until(static () => Targets.Length > 0);
    }

    /// <summary>Taps whatever the guide points at, up to its end.</summary>
    private void Follow()
    {
        // Targets is read anew in each pass, as a tap usually moves the guide on to another
        // button. The inner loop works on a copy, so pointers that change during a tap don't
        // disturb it. The frames let the guide react before it is asked again.
        while (TutorialManager.IsPlaying)
        {
            foreach (var target in Targets)
                Hand.Tap(target);
            Run.Frames(10);
        }
    }

    [Theory]
    [InlineData(NavigationId.Recording)]
    [InlineData(NavigationId.Showing)]
    [InlineData(NavigationId.GradeFes)]
    public void Who_taps_what_is_pointed_at_gets_there(NavigationId guide)
    {
        ComeHomeFor(guide);
        // The way can end at the place itself or at a popup that asks to download something first.
        // Only in the second case is there an OK to tap.
        Follow();
        // What is shown there may have to be fetched first.
        Run.Until(() => Popups.IsOpenPopup || SequenceManager.Instance.IsScene(NavigationModel.PlaceOf(guide)));
        if (!SequenceManager.Instance.IsScene(NavigationModel.PlaceOf(guide)))
            Hand.Tap("OK");
        Playing.Await(Run, NavigationModel.PlaceOf(guide));
    }

    /// <summary>A first recording opens a film, and then somebody shows the way to it.</summary>
    [Fact]
    public void The_way_to_the_theatre_is_shown_as_soon_as_that_to_recordings_is_known()
    {
        ComeHomeFor(NavigationId.Recording, NavigationId.Showing);
        // Both guides are on the list, but the second isn't needed as long as the first is open.
        // It becomes so only after the way to recordings has been followed and the text there
        // closed.
        Assert.False(UserModelManager.Instance.IsNeedNavigation(NavigationId.Showing));
        Follow();
        Hand.Tap("とじる"); // what there is to read about recordings
        Run.Until(static () => UserModelManager.Instance.IsNeedNavigation(NavigationId.Showing));
    }

    [Fact]
    public void A_guide_lets_go_at_once_when_its_step_is_refused_and_comes_again()
    {
        Playing.Enter(Run);
        Account.Get<Standing>().navigations = [(int)NavigationId.Lesson];
        Account.Get<Standing>().manuals_read.Remove((int)ManualId.Lesson);
        GameManager.Instance.Restart();
        new Beginner(Run).PlayUntil(static () => Targets.Length > 0);
        // The refusal is queued only once a pointer is up, since the commands of the restart would
        // otherwise use it up.
        World.Refusals.Enqueue(new Refusal(Refusal.BadInput, "いまは、だめです"));
        Hand.Tap(Targets[0]);
        Hand.See("いまは、だめです");
        Hand.Tap("OK");
        // Three seconds separate letting go at once from giving up after a long wait, which the
        // last test allows 60 seconds for. The guide must still be needed afterwards, or it would
        // not come again.
        Run.Until(static () => !TutorialManager.IsPlaying, seconds: 3);
        Assert.True(UserModelManager.Instance.IsNeedNavigation(NavigationId.Lesson));
        Hand.See("motionChangeButton");
    }

    /// <summary>The guide comes again next time.</summary>
    [Fact]
    public void A_guide_ends_also_when_the_server_does_not_hear_of_it()
    {
        Playing.Enter(Run);
        var user = UserModelManager.Instance;
        // The guide is added on the game's side only. As the server refuses the report of its
        // completion, it must still be in the list afterwards.
        user.NavigationList.Add(new NavigationModel(NavigationId.Recording));
        World.Refusals.Enqueue(new Refusal(Refusal.BadInput, "いまは聞こえません"));
        Await(user.RequestNavigationCompleted(NavigationId.Recording));
        Assert.Contains(user.NavigationList, static guide => guide.Id == NavigationId.Recording);
    }

    [Fact]
    public void A_pointer_whose_target_never_comes_lets_go()
    {
        ComeHomeFor(NavigationId.Recording);
        // Leaving for another scene takes away the button that the guide waits for. The guide must
        // end by itself, and the taps below show that the screen can be used again.
        Go.To(SceneType.Story);
        Run.Until(static () => !TutorialManager.IsPlaying, seconds: 60);
        Assert.NotEmpty(Complaints);
        Tap("放送");
        Hand.See("放送アーカイブ");
    }
}
