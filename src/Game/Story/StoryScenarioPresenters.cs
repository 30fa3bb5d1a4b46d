/*
 * Fits the general story list to main, lesson, event and broadcast stories. StoryListPresenter
 * drives the flow: it awaits Request, builds rows from Stories, and on a tap loads and reads an
 * open story, offers a key or explains what is missing. The classes here name the source in the
 * scene model, the saved filter and the session call for each kind. Broadcasts differ most: they
 * open another scene, keep closed evenings in the filtered list, and have a row of their own with
 * a thumbnail and performers.
 */
using BRIO.Menu.Broadcast.Scenario;
using RefineType = BRIO.UserSaveData.StoryRefineType;

namespace BRIO.Menu.Story;

/// <summary>The stories of a chapter.</summary>
public sealed class StoryMainScenarioPresenter : StoryListPresenter<StoryMainScenarioModel>
{
    protected override Story.Scene Screen => Story.Scene.MainScenario;
    protected override RefineType Refine => RefineType.Main;
    protected override StoryMainScenarioModel[] Stories => Model.StoryMainScenarioList;
    /// <summary>
    /// Read by the base only after Request has finished, since RequestMainList may be what fills in
    /// the chapter.
    /// </summary>
    protected override StoryChapterModel? Chapter => Model.SelectMainModel;

    protected override Task Request() => Model.RequestMainList();
    /// <summary>
    /// listIndex is the place in the whole Stories array, not in the filtered rows. SelectMainModel
    /// is set by then, because the request fills the list only after it has a chapter. During the
    /// tutorial the session also gets the saved point in the scenario; afterwards it gets 0.
    /// </summary>
    protected override void Load(StoryMainScenarioModel story, int listIndex, Action onCompleted) =>
        Session.LoadModel(story, Model.SelectMainModel!, GameModel.IsTutorialEnd ? 0 : TutorialManager.GetScenarioSavePoint(), listIndex, onCompleted);
    /// <summary>
    /// UnlockRank 5 reads RANK5達成. Unlock is not overridden for this kind, as its model leaves
    /// IsItemUnlock false and the key branch is not reached.
    /// </summary>
    protected override void Explain(StoryReleaseInfoPopup popup, StoryMainScenarioModel story) => popup.InitRank(story.Master.UnlockRank);

    protected override void OnStart()
    {
        if (!GameModel.IsTutorialEnd)
            TutorialManager.Begin();
    }
}

/// <summary>The stories that a heroine's lessons have opened.</summary>
public sealed class StoryLessonScenarioPresenter : StoryListPresenter<StoryLessonScenarioModel>
{
    protected override Story.Scene Screen => Story.Scene.LessonScenario;
    protected override RefineType Refine => RefineType.Lesson;
    protected override StoryLessonScenarioModel[] Stories => Model.StoryLessonScenarioList;
    protected override StoryChapterModel? Chapter => Model.SelectLessonModel;

    protected override Task Request() => Model.RequestLessonList();
    protected override void Load(StoryLessonScenarioModel story, int listIndex, Action onCompleted) =>
        Session.LoadModel(story, Model.SelectLessonModel!, listIndex, onCompleted);
    protected override void Explain(StoryReleaseInfoPopup popup, StoryLessonScenarioModel story) => popup.InitLesson(story);
    /// <summary>
    /// Needed because the server can mark these stories as open to a key; the inherited Unlock
    /// would finish without sending anything.
    /// </summary>
    protected override Task Unlock(StoryLessonScenarioModel story) => Model.RequestLessonUnlock(story);
}

/// <summary>The stories of an event.</summary>
public sealed class StoryEventScenarioPresenter : StoryListPresenter<StoryEventScenarioModel>
{
    protected override Story.Scene Screen => Story.Scene.EventScenario;
    protected override RefineType Refine => RefineType.Event;
    protected override StoryEventScenarioModel[] Stories => Model.StoryEventScenarioList;
    protected override StoryChapterModel? Chapter => Model.SelectEventModel;

    protected override Task Request() => Model.RequestEventList();
    protected override void Load(StoryEventScenarioModel story, int listIndex, Action onCompleted) =>
        Session.LoadModel(story, Model.SelectEventModel!, listIndex, onCompleted);
    /// <summary>
    /// An UnlockPoint below 1 is shown as taking part in the event, 300 as イベントポイント300.
    /// </summary>
    protected override void Explain(StoryReleaseInfoPopup popup, StoryEventScenarioModel story) => popup.InitEvent(story.Master.UnlockPoint);
    protected override Task Unlock(StoryEventScenarioModel story) => Model.RequestEventUnlock(story);
}

/// <summary>The evenings of an event with live shows. A replay takes no likes.</summary>
public sealed class StoryBroadcastScenarioPresenter : StoryListPresenter<StoryBroadcastScenarioModel>
{
    protected override Story.Scene Screen => Story.Scene.BroadcastScenario;
    protected override RefineType Refine => RefineType.Broadcast;
    protected override StoryBroadcastScenarioModel[] Stories => Model.StoryBroadcastScenarioList;
    protected override StoryChapterModel? Chapter => Model.SelectBroadcastModel;

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        // Added before the base runs, because base.OnAwake ends by reporting completion.
        DebugButton.Add(Object, "デバッグ", EventDebugPopup.ShowBroadcast);
        base.OnAwake(completedEvent, errorEvent);
    }

    protected override Task Request() => Model.RequestBroadcastList();

    /// <summary>
    /// This LoadModel takes no callback, so onCompleted is called right after it; without that call
    /// Read would not run. The list index is not handed over.
    /// </summary>
    protected override void Load(StoryBroadcastScenarioModel evening, int listIndex, Action onCompleted)
    {
        Session.LoadModel(evening);
        onCompleted();
    }

    /// <summary>
    /// Replaces the base's additive scenario scene. The target carries its own way back, to this
    /// screen of the story scene.
    /// </summary>
    protected override void Read(StoryBroadcastScenarioModel evening) =>
        Go.To(new BroadcastScenario.To(new BroadcastScenarioModel(evening), new(SceneType.Story, (int)Screen)));

    /// <summary>A key opens the closed ones.</summary>
    protected override bool IsWorthALook(StoryBroadcastScenarioModel evening) => !evening.IsUnlock || evening.IsUnread;

    /// <summary>
    /// 0 selects the text for taking part in the event. Evenings accept a key, so this is shown
    /// only when the player has none left.
    /// </summary>
    protected override void Explain(StoryReleaseInfoPopup popup, StoryBroadcastScenarioModel evening) => popup.InitEvent(0);
    /// <summary>
    /// Runs from the confirm popup, which awaits it before it closes and reports success.
    /// </summary>
    protected override Task Unlock(StoryBroadcastScenarioModel evening) => Model.RequestBroadcastUnlock(evening);
}

public sealed class StoryBroadcastListItem : StoryListItem
{
    [Authored] private Image thumbnail;
    [Authored] private Image[] performerIconList = [];
    [Authored] private SpriteList heroineIconSpriteList;

    /// <summary>
    /// Called by StoryListItem.Init after caption and title. The cast demands that this row be used
    /// only in a list of broadcasts; another kind of story would throw.
    /// </summary>
    protected override void Show(StoryScenarioModel story)
    {
        var evening = (StoryBroadcastScenarioModel)story;
        // Event and day together pick the picture, so each day can have its own.
        thumbnail.Show(new ResourceCommand<Sprite>(ResourceType.BroadcastThumbnail, evening.EventId, evening.DayCount));
        heroineIconSpriteList.Show(performerIconList, evening.HeroineIds);
    }
}
