namespace BRIO.Menu.Scenario;

/// <summary>Where commands are carried out: the stage of a story, or that of a broadcast.</summary>
public interface IScenarioStage
{
    ScenarioHeroine Heroine { get; }
    ScenarioEffect Effect { get; }
    ScenarioSceneSoundManager Sound { get; }

    /// <summary>The waits of commands end with this component.</summary>
    Component Owner { get; }

    /// <summary>How loud the present voice is, for the mouths that follow it.</summary>
    float VoiceLevel { get; }

    void ShowSubTitle(HeroineMasterModel? speaker, string name, string message);
    void HideSubTitle();

    /// <summary>A new place is there: what accompanies the change begins.</summary>
    void ExecSubCommand();

    /// <summary>Ends the story: no command comes next.</summary>
    void SetLastCommandIndex();
}

/// <summary>Carries out one command of a script, once.</summary>
public abstract class ScenarioCommandBase
{
    public ScenarioCommandModel CommandModel { get; private set; } = null!;
    public ScenarioSceneModel SceneModel { get; private set; } = null!;
    public IScenarioStage Stage { get; private set; } = null!;

    /// <summary>The stage of a story, for what the player reads and answers there.</summary>
    protected ScenarioManager Manager => (ScenarioManager)Stage;

    protected Component Owner { get; private set; } = null!;

    public void SetModel(ScenarioCommandModel commandModel, ScenarioSceneModel sceneModel, IScenarioStage stage) =>
        (CommandModel, SceneModel, Stage, Owner) = (commandModel, sceneModel, stage, stage.Owner);

    /// <summary>Calls back exactly once, when it has done what it does, unless it is skipped.</summary>
    public virtual void Exec(Action? completedEvent) => completedEvent?.Invoke();

    /// <summary>Leaves everything as the command would have left it, at once and without calling back.</summary>
    public virtual void Skip() { }
}
