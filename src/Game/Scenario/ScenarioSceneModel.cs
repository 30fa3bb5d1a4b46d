/*
 * Prepares what a story needs before it runs, then serves it to the commands while they play.
 * Initialize takes the commands from the story's asset and loads the backgrounds; when these have
 * ended it registers the stills of a card story and hands the caller's callback to the sound
 * manager. Backgrounds and stills lie in dictionaries under number keys, and a lookup that finds
 * nothing logs a warning and gives null, so callers must be ready for that. The static factories
 * turn a script record into a new command object, and the one for performances falls back to the
 * general one. Release gives the loaded pictures back and belongs at the end of the play.
 */
using BRIO.BG;

namespace BRIO.Menu.Scenario;

/// <summary>Script, places, pictures and log of one play of a story.</summary>
public sealed class ScenarioSceneModel
{
    /// <summary>
    /// The step between two places in the keys of BackgroundList, so variants must stay within 0 to
    /// 99 to keep keys apart.
    /// </summary>
    private const int BackgroundSubCount = 100;

    /// <summary>
    /// Empty until Initialize has run.
    /// </summary>
    public ScenarioParentCommandModel[] CommandModelList { get; private set; } = [];

    /// <summary>The backgrounds, by place and variant.</summary>
    public Dictionary<int, ResourceCommand<Background>> BackgroundList { get; } = [];
    /// <summary>
    /// Keys count from 1 in the order in which the card's stills are listed; other kinds of story
    /// leave this empty.
    /// </summary>
    public Dictionary<int, ResourceCommand<Sprite>> StillResourceCmdList { get; } = [];

    /// <summary>All that was said, in its order.</summary>
    public List<ScenarioLogModel> LogList { get; } = [];

    // Loading

    public void Initialize(ScenarioModel scenarioModel, ScenarioManager manager, Action completedEvent)
    {
        // The asset is read at once, so the story's LoadModel must have called back before this.
        CommandModelList = scenarioModel.ScenarioAsset.MainCommands;
        LoadBackgrounds(scenarioModel.ScenarioAsset.Backgrounds, manager, () =>
        {
            // The key is worked out before the entry is added: an empty dictionary gives the first
            // still 1, the next 2.
            if (scenarioModel.Type == ScenarioType.Card)
                foreach (var still in ScenarioModel.CardStills(scenarioModel.CardMasterId))
                    StillResourceCmdList[StillResourceCmdList.Count + 1] = still;
            // Sound comes last and carries the caller's callback, which therefore waits for the
            // backgrounds as well as for the cue sheets.
            ScenarioSceneSoundManager.Instance.Load(scenarioModel, completedEvent);
        });
    }

    /// <summary>A place that can't be had is told, and the story goes on without it.</summary>
    public void LoadBackgrounds(IEnumerable<ScenarioAsset.Background> places, Component stage, Action completedEvent)
    {
        Run.Log.Info("ScenarioSceneModel::LoadBackground");
        var pending = new Pending(stage);
        foreach (var place in places)
        {
            // Each place gets its own end signal, which has to be given on success and on failure
            // alike, or the wait below would not finish.
            var ended = pending.Add();
            BackgroundManager.Instance.Load(place.id, place.subId, background =>
            {
                // The stage may be destroyed while a place still loads. A background that arrives
                // then is released at once instead of being listed.
                if (stage.Exists())
                    BackgroundList[KeyOf(place.id, place.subId)] = background;
                else
                    background.Release();
                // Also reached when the stage is gone. On an error the popup is given the same
                // signal, so a missing place does not hold up the others.
                ended();
            }, error => PopupManager.Instance.Error(error, ended));
        }
        pending.Then(completedEvent);
    }

    public void Release()
    {
        // The handles are released before the list is cleared, since the list is what leads to
        // them.
        foreach (var still in StillResourceCmdList.Values)
            still.Release();
        foreach (var background in BackgroundList.Values)
            background.ReleasePrefab();
        BackgroundList.Clear();
    }

    // Places and pictures

    public ResourceCommand<Background>? GetBackground(int backgroundId, int subTypeId) =>
        Find(BackgroundList, KeyOf(backgroundId, subTypeId), "存在しない背景オブジェクトです");

    /// <summary>
    /// Stills are numbered from 1, so 0 finds nothing and gives null with a warning.
    /// </summary>
    public ResourceCommand<Sprite>? GetStillResourceCommand(int stillId) => Find(StillResourceCmdList, stillId, "存在しないスチルです");

    /// <summary>Goes to the place that a command names: with its first values, and the fourth for how it is there.</summary>
    public void ChangeBackground(ScenarioCommandModel record, float fadeTime, Action completedEvent)
    {
        // Without the place, the story goes on where it is.
        if (GetBackground(record.Value(0), record.Value(1)) is not { } background)
            completedEvent();
        else
            BackgroundManager.Instance.Change(background, record.Value(3), false, true, fadeTime, completedEvent, _ => completedEvent());
    }

    /// <summary>
    /// Place 12 in variant 3 becomes 1203. A variant of 100 would run into the next place: 1 with
    /// 100 and 2 with 0 both give 200.
    /// </summary>
    private static int KeyOf(int id, int subId) => subId + id * BackgroundSubCount;

    /// <summary>
    /// Gives null instead of throwing, which ChangeBackground relies on to let the story go on.
    /// </summary>
    private static T? Find<T>(Dictionary<int, T> known, int key, string warning) where T : class
    {
        if (known.TryGetValue(key, out var found))
            return found;
        Run.Log.Warning($"[{key}] {warning}");
        return null;
    }

    // The log

    /// <param name="heroineId">0 for somebody who is no heroine, -1 for the player.</param>
    /// <param name="voiceId">The number of the line's voice.</param>
    /// <param name="name">The name of the speaker.</param>
    /// <param name="text">The line.</param>
    /// <param name="cueName">The name of the voice, if it has one.</param>
    public void AddLog(int heroineId, int voiceId, string name, string text, string cueName) =>
        LogList.Add(new ScenarioLogModel(heroineId, voiceId, name, text, cueName));

    /// <summary>
    /// For a line that several heroines share; it takes their numbers and no speaker's name.
    /// </summary>
    public void AddLog(int[] heroineIds, int voiceId, string text, string cueName) =>
        LogList.Add(new ScenarioLogModel(heroineIds, voiceId, text, cueName));

    /// <summary>
    /// Asks the current ScenarioModel, not the one given to Initialize. A null from any case, be it
    /// a missing master entry or a type not listed, ends in the fallback title; the empty title of
    /// a login bonus is not null and stays empty.
    /// </summary>
    public string GetScenarioTitle()
    {
        var (story, master) = (ScenarioModel.Instance, MasterModelManager.Instance);
        return story.Type switch
        {
            ScenarioType.Main => Numbered(master.GetMainStory(story.PartId, story.ChapterId, story.StoryId)?.Title),
            ScenarioType.Card => master.GetCardStory(story.ChapterId, story.StoryId)?.Title,
            ScenarioType.LessonTalk => master.GetLessonStory(story.StoryId)?.Title,
            ScenarioType.LinkSkill => master.GetLinkStory(story.ChapterId, story.StoryId)?.Title,
            ScenarioType.Event => Numbered(master.GetEventStory(story.ChapterId, story.StoryId)?.Title),
            ScenarioType.LoginBonus => "",
            ScenarioType.RealEvent => "イベント",
            _ => null,
        } ?? "タイトル未定";

        // Story 3 with the title "A" gives "第3話 A". Null is passed on, because a number before a
        // missing title would keep the fallback from being used.
        string? Numbered(string? title) => title is null ? null : $"第{story.StoryId}話 {title}";
    }

    // Commands

    /// <summary>None for what the player has no class for.</summary>
    public static ScenarioCommandBase? GetCommand(ScenarioCommandModel record) => record.CommandType switch
    {
        CommandType.Start => new CommandStart(),
        CommandType.End => new CommandEnd(),
        CommandType.HeroineMessage => new CommandCharaMessage(),
        CommandType.ManagerMessage => new CommandManagerMessage(),
        CommandType.MobMessage => new CommandMessage(),
        CommandType.Select => new CommandSelect(),
        CommandType.Wait => new CommandWait(),
        CommandType.ChangeScene => new CommandChangeScene(),
        CommandType.MultiHeroineMessage => new CommandMultiCharaMessage(),
        CommandType.CharaShow => new CommandCharaShow(),
        CommandType.CharaHide => new CommandCharaHide(),
        CommandType.CharaMove => new CommandCharaMove(),
        CommandType.CharaMotion => new CommandCharaMotion(),
        CommandType.CharaAutoEye => new CommandCharaAutoEye(),
        CommandType.CharaEyeControl => new CommandCharaEyeControl(),
        CommandType.CharaEyeClose => new CommandCharaEyeClose(),
        CommandType.CharaHideAll => new CommandCharaHideAll(),
        CommandType.ViewEffect => new CommandViewEffect(),
        CommandType.ViewEffectLoop => new CommandViewEffectLoop(),
        CommandType.SetSe => new CommandPlaySe(),
        CommandType.SetSeLoop => new CommandPlaySeLoop(),
        CommandType.SetBgm => new CommandPlayBgm(),
        CommandType.Still => new CommandStill(),
        CommandType.WindowView => new CommandWindowView(),
        CommandType.Jump => new CommandJump(),
        CommandType.SetVoice => new CommandPlayVoice(),
        CommandType.SetMovie => new CommandMovie(),
        CommandType.SetTelop => new CommandTelop(),
        CommandType.SetOverlay => new CommandOverlayEffect(),
        _ => null,
    };

    /// <summary>The command of a performance for a record.</summary>
    public static ScenarioCommandBase? GetLiveScenarioCommand(ScenarioCommandModel record) => record.CommandType switch
    {
        CommandType.HeroineMessage => new LiveScenarioCommandCharaMessage(),
        CommandType.SetLipSync => new LiveScenarioCommandSetLipSync(),
        CommandType.SetMultiLipSync => new LiveScenarioCommandMultiSetLipSync(),
        CommandType.CharaWaveFace => new LiveScenarioCommandCharaWaveFace(),
        CommandType.SubTitle => new LiveScenarioCommandSubTitle(),
        CommandType.PlayLongVoice => new LiveScenarioCommandPlayVoice(),
        _ => GetCommand(record),
    };
}
