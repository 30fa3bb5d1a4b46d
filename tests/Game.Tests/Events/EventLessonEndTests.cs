using BRIO;
using Game.Tests.Lesson;
using Xunit;

namespace Game.Tests.Events;

/// <summary>A lesson outlives its event.</summary>
public sealed class EventLessonEndTests : LessonScreenTest
{
    [Theory]
    [InlineData(14, SceneType.EventTop)]
    [InlineData(30, SceneType.Home)]
    public void Who_is_in_one_plays_it_to_its_end_and_is_led_out_then(int days, SceneType way)
    {
        Tap("メニュー", "イベント", "scrollRect/button", "nextButton", "closeButton", "lessonButton", "Chapter 1", "レッスン開始");
        AwaitTurn(1);
        World.TimeOffset += days * 24 * 3600;
        TimeManager.Instance.SetServerTime(World.Time);
        End();
        Hand.See("このイベントは終了しました");
        Tap("OK");
        Assert.Equal((way, false), (SequenceManager.Instance.CurrentSceneType, Popups.IsOpenPopup));
    }
}
