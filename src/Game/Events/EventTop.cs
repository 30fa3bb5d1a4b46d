/*
 * Runs the first screen of an event: it loads the event's state, shows it and leads on to stories,
 * lessons, recordings, scout and exchange. EventTop.Prepare fetches the state, but only when
 * IsRequestTop is set or no event is loaded. EventTopPresenter ties the taps of EventTopView to
 * actions and has the view draw itself from EventModel. ReadStories and OnRelease set IsRequestTop
 * when the state may go stale, and the next Prepare acts on it.
 */
using BRIO.Menu.Scenario;
using Quill.AssetBundle;

namespace BRIO.Menu.Event;

/// <summary>The first screen of an event of points.</summary>
public sealed class EventTop : Screen<Destination>
{
    private static EventModel Model => EventModel.Instance;

    protected override int MusicId => EventModel.Instance.BgmId;

    /// <summary>For who has just asked for its data.</summary>
    public static void Open()
    {
        // The data is fresh, so the flag is cleared to keep Prepare from asking a second time.
        Model.IsRequestTop = false;
        EventEnd.Go(SceneType.EventTop);
    }

    protected override async Task Prepare(Destination to)
    {
        if (Model.IsRequestTop || Model.EventInfo is null)
            await EventEnd.AtDoor(Model.RequestTop(Model.EventId));
        Model.IsRequestTop = false;
    }

    // The usual lessons earn points for such an event without telling it.
    protected override void OnRelease() => Model.IsRequestTop |= Model.IsScenariolessEvent;
}

public sealed class EventTopPresenter : PresenterBase
{
    [Authored] private EventTopView view;
    [Authored] private EventRewardPopup rewardPopup;
    [Authored] private RankingPopup rankPopup;

    private static EventModel Model => EventModel.Instance;

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        Bind(view.OnRankingAsObservable, () => this.Perform(ShowRanking, tell: EventEnd.TellAtDoor));
        Bind(view.OnRewardListAsObservable, ShowRewards);
        Bind(view.OnEventStoryAsObservable, ReadStories);
        Bind(view.OnBannerClickAsObservable, static () => Model.ScoutBanner?.Link?.DoLink(null));
        Bind(view.OnScoutAsObservable, static () => EventEnd.Go(SceneType.EventGacha));
        Bind(view.OnExchangeAsObservable, static () => Go.To(new Exchange.Exchange.To(LinkType.Exchange, Model.ExchangeId)));
        Bind(view.OnRecordingAsObservable, static () => EventEnd.Go(SceneType.EventRecordingSelect));
        Bind(view.OnLessonAsObservable, static () => EventEnd.Go(Model.IsNormalLesson ? SceneType.LessonSelect : SceneType.EventLessonSelect));
        DebugButton.Add(Object, "デバッグ", EventDebugPopup.ShowEvent);
        view.Load(completedEvent);

        void Bind(Observable<Unit> taps, Action action) => taps.Subscribe(_ => action()).AddTo(this);
        // SetRank goes along so that a place found in the ranking can reach the model; the view
        // watches Rank and changes its label by itself.
        Task ShowRanking() =>
            RankingPopup.Show(rankPopup, new EventRankingModel(Model.EventId, Model.LogoCmd!), ShowRewards, Model.SetRank, EventEnd.TellAtDoor);
        void ShowRewards() => PopupManager.Instance.Open(rewardPopup).Init(0);
    }

    protected override void OnInitialize(Action completedEvent, Action<Exception> errorEvent)
    {
        view.SetView();
        completedEvent();
    }

    protected override void OnStart()
    {
        var settings = GameManager.Instance.SaveData;
        if (!settings.IsEventTutorial(Model.EventId))
        {
            // Marked before the manual opens, so it comes up by itself once for each event id.
            // Manual is set by SetTop, so the event must be loaded by now.
            settings.SetIsEventTutorial(Model.EventId);
            ManualPopup.Show(Model.Manual!, null);
        }
        EventEnd.Guard(this);
    }

    /// <summary>Goes to the event's own stories. Reading them changes what the event shows.</summary>
    public static void ReadStories()
    {
        // Without the flag the screen would come back with the old unread mark and story progress.
        Model.IsRequestTop = true;
        ScenarioModel.Instance.SetEventChapterModel(Model.StoryChapterId);
        SequenceManager.Instance.ChangeScene(SceneType.Story, (int)Story.Story.Scene.EventScenario, false, SceneLoadMode.Additive, LoadType.Auto, null);
    }

    protected override void Destroyed()
    {
        Model.ScoutBanner?.Release();
        Model.Manual?.Release();
        base.Destroyed();
    }
}
