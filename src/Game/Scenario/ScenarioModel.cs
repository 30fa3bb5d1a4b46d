using BRIO.Menu.Story;

namespace BRIO.Menu.Scenario;

/// <summary>
/// The story that is read next, now, or was read last. Whoever starts one says where to return to and calls one of the overloads of
/// <c>LoadModel</c>; when that calls back, everything is here and the scene can be opened.
/// </summary>
public sealed partial class ScenarioModel : SingletonClass<ScenarioModel>
{
    private const float CoverTime = 0.3f;

    // Which story. What a kind of story does not need keeps its value from the last one.

    public ScenarioType Type { get; set; } = ScenarioType.Main;
    public int PartId { get; set; } = 1;

    /// <summary>By type: the chapter, the heroine, the link or the event.</summary>
    public int ChapterId { get; set; }
    public int StoryId { get; set; } = 1;
    public int CardMasterId { get; set; }
    public int CardStoryId { get; set; }
    public string LoginBonusTitle { get; set; } = "";

    // The way of reading

    public bool IsUnread { get; set; }
    public bool IsVoice { get; set; }

    /// <summary>The save point at which the story goes on; 0 for its beginning.</summary>
    public int SavePointId { get; set; }

    /// <summary>Started from the tools of the developers: nothing is reported.</summary>
    public bool IsDebug { get; set; }

    public ScenarioKpiModel KpiModel { get; set; } = new();

    /// <summary>Where the player goes after the story.</summary>
    public Destination ReturnTo { get; set; } = new(SceneType.Home);

    /// <summary>The place of the story in its caller's list.</summary>
    public int SelectListIndex { get; set; }

    public StoryMainChapterModel? SelectMainModel { get; set; }
    public StoryCardHeroineModel? SelectCardModel { get; set; }
    public StoryLessonHeroineModel? SelectLessonModel { get; set; }
    public StoryLinkSkillModel? SelectLinkModel { get; set; }
    public StoryEventChapterModel? SelectEventModel { get; set; }
    public StoryBroadcastEventModel? SelectBroadcastModel { get; set; }

    public ScenarioAddress Address => new(Type, PartId, ChapterId, StoryId, CardMasterId, CardStoryId);

    /// <summary>The story is over: its stage goes under a cover, which rises where the player came from, or where the tutorial goes on.</summary>
    internal void Leave(Component scene, Component stage) => TransitionManager.Instance.FadeIn(BRIO.TransitionType.Normal, CoverTime, () =>
    {
        stage.Object.Destroy();
        if (GameModel.IsTutorialEnd)
            ScreenStep.Leave(scene, ReturnTo, static () => TransitionManager.Instance.FadeOut(BRIO.TransitionType.Normal, CoverTime));
        else
            TutorialManager.Instance.EndScenario();
        Unload();
    });

    // The menus' memory

    public void SetSelectModel(StoryMainChapterModel model) => (Type, SelectMainModel) = (ScenarioType.Main, model);
    public void SetSelectModel(StoryCardHeroineModel model) => (Type, SelectCardModel) = (ScenarioType.Card, model);
    public void SetSelectModel(StoryLessonHeroineModel model) => (Type, SelectLessonModel) = (ScenarioType.LessonTalk, model);
    public void SetSelectModel(StoryEventChapterModel model) => (Type, SelectEventModel) = (ScenarioType.Event, model);
    public void SetSelectModel(StoryBroadcastEventModel model) => (Type, SelectBroadcastModel) = (ScenarioType.Broadcast, model);

    public void SetScenarioType(ScenarioType type) => Type = type;

    public void SetEventChapterModel(int chapterId) => (Type, ChapterId, SelectEventModel) = (ScenarioType.Event, chapterId, null);

    /// <summary>The menus start afresh.</summary>
    public void SetScenarioTypeDefault()
    {
        (Type, SelectListIndex) = (ScenarioType.None, 0);
        (SelectMainModel, SelectCardModel, SelectLessonModel) = (null, null, null);
        (SelectLinkModel, SelectEventModel, SelectBroadcastModel) = (null, null, null);
    }

    // Entries. Each ends in its callback; if the story can't be had, the player has been told, and it does not come.

    public void LoadModel(StoryMainScenarioModel model, StoryMainChapterModel chapter, int savePointId, int listIndex, Action? completed)
    {
        (Type, SelectMainModel, PartId, ChapterId, StoryId) = (ScenarioType.Main, chapter, model.PartId, model.ChapterId, model.ScenarioId);
        Read(model.IsUnread, isVoice: true, listIndex, savePointId);
        if (GameModel.IsTutorialEnd)
            AskAndLoad(completed);
        else
            LoadAsset(completed);
    }

    public void LoadModel(StoryCardScenarioModel model, StoryCardHeroineModel heroine, int listIndex, Action? completed)
    {
        (Type, SelectCardModel, ChapterId, StoryId) = (ScenarioType.Card, heroine, model.HeroineId, model.ScenarioId);
        (CardMasterId, CardStoryId) = (model.Master.CardMasterId, model.Master.Friendship);
        Read(model.IsUnread, model.Master.IsVoice, listIndex);
        AskAndLoad(completed);
    }

    public void LoadModel(StoryLessonScenarioModel model, StoryLessonHeroineModel heroine, int listIndex, Action? completed)
    {
        (Type, SelectLessonModel, ChapterId, StoryId) = (ScenarioType.LessonTalk, heroine, model.HeroineId, model.ScenarioId);
        Read(model.IsUnread, model.Master.IsVoice, listIndex);
        AskAndLoad(completed);
    }

    public void LoadModel(StoryEventScenarioModel model, StoryEventChapterModel chapter, int listIndex, Action? completed)
    {
        (Type, SelectEventModel, ChapterId, StoryId) = (ScenarioType.Event, chapter, model.StoryEventId, model.ScenarioId);
        Read(model.IsUnread, model.Master.IsVoice, listIndex);
        AskAndLoad(completed);
    }

    public void LoadModel(StoryLinkScenarioModel model, StoryLinkSkillModel link, int listIndex, Action? completed)
    {
        (Type, SelectLinkModel, ChapterId, StoryId) = (ScenarioType.LinkSkill, link, model.LinkSkillId, model.ScenarioId);
        Read(model.IsUnread, isVoice: true, listIndex);
        AskAndLoad(completed);
    }

    /// <summary>The broadcast loads its own script.</summary>
    public void LoadModel(StoryBroadcastScenarioModel model)
    {
        (Type, ChapterId, StoryId) = (ScenarioType.Broadcast, model.ChapterId, model.DayCount);
        (IsUnread, IsDebug) = (model.IsUnread, false);
    }

    /// <summary>The first story of an event, which a login bonus brings.</summary>
    public void LoadModel(int eventId, int listIndex, Action completed, Action failed)
    {
        var master = MasterModelManager.Instance;
        if (master.GetStoryEventManagerEventId(eventId) is not { } manager || master.GetEventStoryAll(manager.Id) is not [var story, ..])
        {
            Run.Log.Warning($"Event {eventId} has no story");
            failed();
            return;
        }
        (Type, ChapterId, StoryId) = (ScenarioType.Event, story.Id, story.ScenarioId);
        Read(isUnread: false, story.IsVoice, listIndex);
        LoadAsset(displayImage: false, completed, failed);
    }

    public void LoadModel(int loginBonusId, bool isVoice, string title, Action completed, Action failed)
    {
        (Type, StoryId, LoginBonusTitle) = (ScenarioType.LoginBonus, loginBonusId, title);
        Read(isUnread: false, isVoice, listIndex: 0);
        LoadAsset(displayImage: true, completed, failed);
    }

    /// <summary>A performance before an audience.</summary>
    public void LoadPerformance(int happening, int storyId, Action? completed)
    {
        (Type, ChapterId, StoryId) = (ScenarioType.RealEvent, happening, storyId);
        Read(isUnread: false, isVoice: true, listIndex: 0);
        LoadAsset(completed);
    }

    /// <summary>Loads the prologue of the tutorial.</summary>
    public void SetLoadTutorialChapterParam(Action? completed)
    {
        (Type, PartId, ChapterId, StoryId) = (ScenarioType.Main, 1, 0, 1);
        Read(isUnread: false, isVoice: true, listIndex: 0);
        LoadAsset(displayImage: false, completed);
    }

    public void SetDebug(ScenarioAddress story, bool isVoice, bool isDebug, Action? completed)
    {
        (CardMasterId, CardStoryId) = (story.CardMasterId, story.CardStoryId);
        SetDebug(story.Type, story.PartId, story.ChapterId, story.StoryId, isVoice, isDebug, completed);
    }

    public void SetDebug(ScenarioType type, int partId, int chapterId, int storyId, bool isVoice, bool isDebug, Action? completed)
    {
        (Type, PartId, ChapterId, StoryId) = (type, partId, chapterId, storyId);
        (IsVoice, IsDebug, IsUnread, SavePointId) = (isVoice, isDebug, false, 0);
        LoadAsset(completed);
    }

    public void SetDebugCard(ScenarioType type, int chapterId, int storyId, int cardMasterId, int cardStoryId, bool isVoice, Action? completed)
    {
        (CardMasterId, CardStoryId) = (cardMasterId, cardStoryId);
        SetDebug(type, PartId, chapterId, storyId, isVoice, isDebug: true, completed);
    }

    private void Read(bool isUnread, bool isVoice, int listIndex, int savePointId = 0) =>
        (IsUnread, IsVoice, SelectListIndex, SavePointId, IsDebug) = (isUnread, isVoice, listIndex, savePointId, false);

    private void AskAndLoad(Action? completed) => VoiceDownloadPopup(() => LoadAsset(completed));
}
