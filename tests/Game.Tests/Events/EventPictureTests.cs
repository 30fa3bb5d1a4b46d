/*
 * Enters an event by its link and goes on into its lesson while the downloads of its pictures and
 * stage fail.
 */
using BRIO;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Events;

public sealed class EventPictureTests : ScreenTest
{
    public EventPictureTests() : base(SampleAccount.Weeks) { }

    [Fact]
    public void An_event_whose_pictures_are_missing_can_be_played()
    {
        Playing.Enter(Run);
        // Answers 404 for these addresses and null, which means no trouble, for the rest. It is
        // set after entering, so that the login itself is not disturbed.
        Run.Web.Trouble = static address => address.Contains("/event/0") || address.Contains("/stage.bundle") ? new WebTrouble { Status = 404 } : null;
        LinkModel.DoLink(LinkType.Event, "1", null);
        Playing.Await(Run, SceneType.EventTop);
        Tap("nextButton", "closeButton", "lessonButton", "Chapter 1");
        Assert.True(SequenceManager.Instance.IsScene(SceneType.LessonPreparation));
        Hand.Tap("レッスン開始");
        Playing.Await(Run, SceneType.LessonAction);
    }
}
