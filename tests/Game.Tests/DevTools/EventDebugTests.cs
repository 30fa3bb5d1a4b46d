/*
 * Uses the controls that forced debug mode brings to the event, card and lesson screens, and
 * checks the outcome in the client's models, in the account or by the scene that follows. The
 * constructor forces debug on before it enters the game; each test then finds its way to a screen,
 * awaits the scene and compares. Each ends by asserting that Complaints is empty.
 */
using BRIO;
using BRIO.Menu.Event;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.Network;
using Xunit;

namespace Game.Tests.DevTools;

/// <summary>What developers change on the screens of events.</summary>
public sealed class EventDebugTests : ScreenTest
{
    private const string Debug = "デバッグ";

    public EventDebugTests() : base(SampleAccount.Weeks)
    {
        Quill.BasicConfig.Instance.ForceDebugOn();
        Playing.Enter(Run);
    }

    [Fact]
    public void An_event_gets_points_and_opens()
    {
        Tap("メニュー", "イベント", "scrollRect/button");
        Playing.Await(Run, SceneType.EventTop);
        Tap("nextButton", "closeButton");
        // Both are read before the debug buttons change anything: the total must grow by exactly
        // 100, and `held` picks the part of the same event out of the account's book.
        var (held, before) = (EventModel.Instance.EventId, EventModel.Instance.TotalPoint);
        Tap(Debug, "ポイントを増やす", "OK", "レッスンを開放", "OK", "収録を開放", "OK");
        Assert.Equal(before + 100, EventModel.Instance.TotalPoint);
        Assert.True(Account.Get<EventBook>().parts.Find(part => part.held == held)!.is_recording_open);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_card_shows_how_it_is_scouted()
    {
        Popups.OpenPopupFromResources<CardDetailPopup>("Cards/CardDetailPopup").Init(UserModelManager.Instance.CardList[0], CardDetailType.Normal);
        Tap("スカウト演出");
        Playing.Await(Run, SceneType.GachaAnime);
        Tap("skipButton");
        Playing.Await(Run, SceneType.Home);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void The_server_plays_a_lesson_alone()
    {
        Go.To(SceneType.LessonSelect);
        Playing.Await(Run, SceneType.LessonSelect);
        Tap("Chapter 3");
        Playing.Await(Run, SceneType.LessonPreparation);
        // Progress is summed from the account's book and stamina is read from the client's model,
        // so the asserts below need both sides to have taken in the lesson.
        var (before, stamina) = (Learned(), UserModelManager.Instance.GetStamina(StaminaType.Lesson)!.Current);
        Tap("debugButton", "通信だけで1回すませる");
        Hand.See("レッスンを1回すませました。");
        Assert.True(Learned() > before);
        Assert.True(UserModelManager.Instance.GetStamina(StaminaType.Lesson)!.Current < stamina);
        Assert.Empty(Complaints);

        int Learned() => Account.Get<LessonBook>().chapters.Sum(static chapter => chapter.progress);
    }
}
