/*
 * Starts a lesson of an event, waits for its first turn and moves World's clock and the client's
 * on by 14 or 30 days, then plays to the end and expects to arrive at home both times.
 */
using BRIO;
using Game.Tests.Lesson;
using Looks;
using Xunit;

namespace Game.Tests.Events;

/// <summary>A lesson outlives its event.</summary>
public sealed class EventLessonEndTests : LessonScreenTest
{
    [Theory]
    [InlineData(14)] // its rewards still wait
    [InlineData(30)]
    public void Who_is_in_one_plays_it_to_its_end_and_goes_home(int days)
    {
        Tap("メニュー", "イベント", "scrollRect/button", "nextButton", "closeButton", "lessonButton", "Chapter 1", "レッスン開始");
        AwaitTurn(1);
        World.TimeOffset += days * 24 * 3600;
        TimeManager.Instance.SetServerTime(World.Time);
        End();
        Playing.Await(Run, SceneType.Home);
    }
}
