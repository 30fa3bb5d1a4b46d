using RefineType = BRIO.UserSaveData.StoryRefineType;

namespace BRIO.Menu.Story;

/// <summary>The stories of a chapter.</summary>
public sealed class StoryMainScenarioPresenter : StoryListPresenter<StoryMainScenarioModel>
{
    protected override Story.Scene Screen => Story.Scene.MainScenario;
    protected override RefineType Refine => RefineType.Main;
    protected override StoryMainScenarioModel[] Stories => Model.StoryMainScenarioList;
    protected override StoryChapterModel? Chapter => Model.SelectMainModel;

    protected override void Request(Action onCompleted, Api.ErrorDelegate onError) => Model.RequestMainList(onCompleted, onError);
    protected override void Load(StoryMainScenarioModel story, int listIndex, Action onCompleted) => Session.LoadModel(story, Model.SelectMainModel!, 0, listIndex, onCompleted);
    protected override void Explain(StoryReleaseInfoPopup popup, StoryMainScenarioModel story) => popup.InitRank(story.Master.UnlockRank);
}

/// <summary>The stories that a heroine's lessons have opened.</summary>
public sealed class StoryLessonScenarioPresenter : StoryListPresenter<StoryLessonScenarioModel>
{
    protected override Story.Scene Screen => Story.Scene.LessonScenario;
    protected override RefineType Refine => RefineType.Lesson;
    protected override StoryLessonScenarioModel[] Stories => Model.StoryLessonScenarioList;
    protected override StoryChapterModel? Chapter => Model.SelectLessonModel;

    protected override void Request(Action onCompleted, Api.ErrorDelegate onError) => Model.RequestLessonList(onCompleted, onError);
    protected override void Load(StoryLessonScenarioModel story, int listIndex, Action onCompleted) => Session.LoadModel(story, Model.SelectLessonModel!, listIndex, onCompleted);
    protected override void Explain(StoryReleaseInfoPopup popup, StoryLessonScenarioModel story) => popup.InitLesson(story);
    protected override void Unlock(StoryLessonScenarioModel story, Action onCompleted, Api.ErrorDelegate onError) => Model.RequestLessonUnlock(story, onCompleted, onError);
}

/// <summary>The stories of an event.</summary>
public sealed class StoryEventScenarioPresenter : StoryListPresenter<StoryEventScenarioModel>
{
    protected override Story.Scene Screen => Story.Scene.EventScenario;
    protected override RefineType Refine => RefineType.Event;
    protected override StoryEventScenarioModel[] Stories => Model.StoryEventScenarioList;
    protected override StoryChapterModel? Chapter => Model.SelectEventModel;

    protected override void Request(Action onCompleted, Api.ErrorDelegate onError) => Model.RequestEventList(onCompleted, onError);
    protected override void Load(StoryEventScenarioModel story, int listIndex, Action onCompleted) => Session.LoadModel(story, Model.SelectEventModel!, listIndex, onCompleted);
    protected override void Explain(StoryReleaseInfoPopup popup, StoryEventScenarioModel story) => popup.InitEvent(story.Master.UnlockPoint);
    protected override void Unlock(StoryEventScenarioModel story, Action onCompleted, Api.ErrorDelegate onError) => Model.RequestEventUnlock(story, onCompleted, onError);
}
