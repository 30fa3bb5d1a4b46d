using BRIO;
using BRIO.Menu.Event;
using BRIO.Menu.Recording;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Events;

/// <summary>The recording of an event, from its cast to what it opens.</summary>
public sealed class EventRecordingTests : ScreenTest
{
    public EventRecordingTests() : base(SampleAccount.Everything) { }

    private static RecordingModel Session => RecordingModel.Instance;

    [Fact]
    public void Aptitudes_bring_what_they_promise_and_the_best_recording_leads_to_another_one()
    {
        Playing.Enter(Run);
        Playing.Change(static account => account.Get<EventBook>().parts[0].is_recording_open = true);
        Tap("メニュー", "イベント", "scrollRect/button", "nextButton", "closeButton", "recordingButton", "キャスティングへ", "guestIcon", "呼ぶ");
        var preparation = Session.Preparation!;
        var promised = preparation.EventModel!.GetProperParamTotal(preparation.CurrentDeckModel, preparation.Parameter).PointValue;
        Assert.True(promised > 0);

        Tap("収録スタート", "結果へ");
        Assert.Equal(promised, Session.Result!.ActionSceneModel.EventResult!.ProperBonusPoint.rate);
        Run.Frames(240);
        Tap("proceedButton");
        for (var seconds = 0; seconds < 60 && !SequenceManager.Instance.IsScene(SceneType.RecordingPreparation); seconds++)
        {
            if (Popups.IsOpenPopup)
                Tap("closeButtonList");
            Run.Frames(30);
        }
        Assert.Equal((EventRecordingType.Add, false, null), (Session.SelectProduct!.EventRecordingType, Session.EnableBoost, Session.SelectGuest));
    }

    private void Tap(params ReadOnlySpan<string> buttons)
    {
        foreach (var button in buttons)
        {
            Run.Until(static () => UI.IsTouchEnabled);
            Hand.Tap(button);
            Run.Frames(20);
        }
    }
}
