using BRIO.Sound;

namespace BRIO.Menu.Scenario;

/// <summary>
/// The stage of a story, and the loop that goes through its script: one command after another, each with those that accompany it.
/// What still accompanies a command when that has ended, is brought to its end at once. A popup can hold the story: then the present
/// command may come to its end, and the next one begins when the popup closes.
/// </summary>
public class ScenarioManager : SingletonComponent<ScenarioManager>, IScenarioStage
{
    private const float UncoverTime = 0.3f;
    private const float BgmFadeTime = 0.25f;

    [Authored] private ScenarioUI ui;
    [Authored] private ScenarioHeroine heroine;
    [Authored] private ScenarioEffect effect;
    [Authored] private ScenarioMovie movie;
    [Authored] private ScenarioConfigAssets configAssets;

    /// <summary>Hides the stage until the first place stands.</summary>
    [Authored] private Image curtain;

    private readonly ScenarioSceneModel model = new();
    private readonly List<ScenarioCommandBase> subCommandList = [];
    private Action? endEvent;

    /// <summary>The place of the present command in the script.</summary>
    private int currentIndex;
    private ScenarioCommandBase? currentCommand;

    /// <summary>The number of popups that hold the story.</summary>
    private int holds;

    /// <summary>The next command waits for a popup to close.</summary>
    private IDisposable? heldStep;

    public ScenarioUI UI => ui;
    public ScenarioHeroine Heroine => heroine;
    public ScenarioEffect Effect => effect;
    public ScenarioMovie Movie => movie;
    public ScenarioSceneModel Model => model;
    public ScenarioSceneSoundManager Sound => ScenarioSceneSoundManager.Instance;
    public Component Owner => this;
    public float VoiceLevel => CriSoundManager.Instance.GetRms<ScenarioSceneSoundManager>();

    /// <summary>The record of the present command.</summary>
    public ScenarioParentCommandModel? CurrentCommandModel => (uint)currentIndex < (uint)Script.Length ? Script[currentIndex] : null;

    private ScenarioParentCommandModel[] Script => model.CommandModelList;

    /// <param name="endEvent">Called once, when the story has ended.</param>
    public void Initialize(Action endEvent)
    {
        (this.endEvent, currentIndex) = (endEvent, 0);
        var story = ScenarioModel.Instance;
        CriSoundManager.Instance.CreateSceneSoundManager<ScenarioSceneSoundManager>(this);
        story.KpiModel.Init();
        heroine.Initialize(model, story.HeroineModel!, configAssets);
        this.Watch(() => IsHeld, movie.Pause);
        model.Initialize(story, this, () => SetChangeSceneCommandIndex(story.SavePointId, ExecCommand));
    }

    /// <summary>The player can read, and use the menu.</summary>
    public void StartScenario() => ui.Initialize(model, OnEndCommand);

    /// <summary>Shows the stage, whoever has covered it.</summary>
    public void RaiseCurtain(Action completedEvent)
    {
        TransitionManager.Instance.FadeOut(BRIO.TransitionType.Normal, UncoverTime);
        curtain.FadeTo(0, UncoverTime).InRealTime().Then(() =>
        {
            curtain.Object.Active = false;
            completedEvent();
        });
    }

    public void ShowSubTitle(HeroineMasterModel? speaker, string name, string message) => ui.ShowSubTitle(speaker, name, message);
    public void HideSubTitle() => ui.HideSubTitle();

    // Held by a popup

    public bool IsHeld => holds > 0;

    /// <summary>The story stands still until this popup begins to close.</summary>
    public void HoldBehind(BasePopup popup)
    {
        holds++;
        popup.AddCloseEvent(_ => holds--);
    }

    /// <summary>Calls the action after some seconds in which nothing held the story.</summary>
    public IDisposable Rest(float seconds, Action action)
    {
        var passed = 0f;
        return this.Once(() => !IsHeld && (passed += Run.Clock.Delta) >= seconds, action);
    }

    // The loop

    protected virtual ScenarioCommandBase? GetCommand(ScenarioCommandModel record) => ScenarioSceneModel.GetCommand(record);

    /// <summary>Begins the present command. One that the player has no class for is passed over.</summary>
    public void ExecCommand()
    {
        if (CurrentCommandModel is not { } record)
        {
            NextCommand();
            return;
        }
        var command = currentCommand = GetCommand(record);
        if (command is null)
        {
            NextCommand();
            return;
        }
        command.SetModel(record, model, this);
        if (!record.IsSubCommandManual)
            ExecSubCommand();
        command.Exec(() =>
        {
            // A command that was skipped may still wait for something, and call back late.
            if (currentCommand == command && this.Exists())
                NextCommand();
        });
    }

    /// <summary>Begins what accompanies the present command.</summary>
    public void ExecSubCommand()
    {
        foreach (var record in Script[currentIndex].SubCommands)
        {
            if (GetCommand(record) is not { } command)
                continue;
            command.SetModel(record, model, this);
            subCommandList.Add(command);
            command.Exec(() => subCommandList.Remove(command));
        }
    }

    public void NextCommand()
    {
        currentCommand = null;
        ScenarioCommandBase[] late = [.. subCommandList];
        subCommandList.Clear();
        foreach (var command in late)
            command.Skip();
        heldStep?.Dispose();
        if (IsHeld)
            heldStep = this.Once(() => !IsHeld, GoOn);
        else
            GoOn();
    }

    private void GoOn()
    {
        // A jump stands before its target: where an end stands there, it ends the story.
        if ((uint)(currentIndex + 1) < (uint)Script.Length && CurrentCommandModel is not { CommandType: CommandType.End })
        {
            currentIndex++;
            ExecCommand();
            return;
        }
        var ended = endEvent;
        endEvent = null;
        ended?.Invoke();
    }

    /// <summary>The command of this number comes next. Without one, the story ends.</summary>
    public void GoToIndexCommand(int index) => GoBefore(Array.FindIndex(Script, record => record.Index == index));

    /// <summary>Ends the story: no command comes next.</summary>
    public void SetLastCommandIndex() => currentIndex = Script.Length;

    private void GoBefore(int place)
    {
        if (place >= 0)
            currentIndex = place - 1;
        else
            SetLastCommandIndex();
    }

    /// <summary>The player skips the rest. In the tutorial, only up to the next place from which that goes on.</summary>
    public void OnEndCommand()
    {
        if (currentCommand is CommandEnd)
            return;
        ScenarioModel.Instance.KpiModel.SkipParam = 1;
        currentCommand?.Skip();
        if (!GameModel.IsTutorialEnd && Array.FindLastIndex(Script, static record => record.SavePoint != 0) > currentIndex)
            SetLastCommandIndex();
        else
            GoBefore(Array.FindIndex(Script, static record => record.CommandType == CommandType.End));
        NextCommand();
    }

    /// <summary>Goes on behind a save point, in the place and with the music that it names.</summary>
    public void SetChangeSceneCommandIndex(int savePointId, Action completedEvent)
    {
        var place = savePointId == 0 ? -1 : Array.FindIndex(Script, record => record.SavePoint == savePointId);
        if (place < 0)
        {
            completedEvent();
            return;
        }
        currentIndex = place + 1;
        var point = Script[place];
        model.ChangeBackground(point, UncoverTime, () => RaiseCurtain(() =>
        {
            ScenarioSceneSoundManager.Instance.BgmPlay(point.Value(2), BgmFadeTime);
            StartScenario();
            completedEvent();
        }));
    }

    protected override void Destroyed()
    {
        base.Destroyed();
        if (GameManager.IsValid)
            GameManager.Instance.SaveData.Save(0);
        model.Release();
        Run.Screen.KeepAwake = false;
    }
}
