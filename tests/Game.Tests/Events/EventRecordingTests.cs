using BRIO;
using BRIO.Menu.Event;
using BRIO.Menu.Recording;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Events;

/// <summary>Recordings of events, from their cast to what they open.</summary>
public sealed class EventRecordingTests : ScreenTest
{
    private const int Encore = 5;

    public EventRecordingTests() : base(SampleAccount.Everything, downloads: false) { }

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
        GoOnTo(SceneType.RecordingPreparation);
        Assert.Equal((EventRecordingType.Add, false, null), (Session.SelectProduct!.EventRecordingType, Session.EnableBoost, Session.SelectGuest));

        // Whoever takes too long over its cast hears so, and chooses again.
        Tap("guestIcon", "呼ぶ", "スキル");
        Assert.NotNull(Popups.Object.GetBelow<RecordingSkillInfoListItem>());
        Tap("とじる");
        World.TimeOffset += 24 * 3600;
        Tap("収録スタート", "OK");
        Playing.Await(Run, SceneType.EventRecordingSelect);
    }

    [Fact]
    public void An_encore_leads_back_to_its_page_where_the_next_level_is_open()
    {
        CastEncore();
        Tap("収録スタート", "結果へ");
        GoOnTo(SceneType.EventExtraRecordingTop);
        Tap("STANDARD", "キャスティングへ");
        Assert.Equal((RecordingType.Extra, LevelType.Standard), (Session.Preparation!.Product.RecordingType, Session.Preparation.Stage.Level));
    }

    [Fact]
    public void Who_comes_too_late_for_an_encore_hears_so_once_and_goes_home()
    {
        CastEncore();
        World.TimeOffset += 10 * 24 * 3600;
        TimeManager.Instance.SetServerTime(World.Time);
        Tap("収録スタート", "OK");
        Run.Until(static () => SequenceManager.Instance.IsScene(SceneType.Home));
        Run.Frames(60);
        Assert.False(Popups.IsOpenPopup);
    }

    private void CastEncore()
    {
        World.GoTo(Encore);
        Playing.Enter(Run);
        Tap("メニュー", "イベント", "scrollRect/button", "closeButton", "キャスティングへ", "guestIcon", "呼ぶ");
    }

    /// <summary>Closes all that a recording has to tell.</summary>
    private void GoOnTo(SceneType scene)
    {
        Run.Frames(240);
        Tap("proceedButton");
        for (var seconds = 0; seconds < 60 && !SequenceManager.Instance.IsScene(scene); seconds++)
        {
            if (Popups.IsOpenPopup)
                Tap("closeButtonList");
            Run.Frames(30);
        }
    }
}
