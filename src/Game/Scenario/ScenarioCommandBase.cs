namespace BRIO.Menu.Scenario;

/// <summary>Carries out one command of a story, once.</summary>
public abstract class ScenarioCommandBase
{
    public ScenarioCommandModel CommandModel { get; private set; } = null!;
    public ScenarioSceneModel SceneModel { get; private set; } = null!;
    public ScenarioManager Manager { get; private set; } = null!;

    public void SetModel(ScenarioCommandModel commandModel, ScenarioSceneModel sceneModel, ScenarioManager manager) =>
        (CommandModel, SceneModel, Manager) = (commandModel, sceneModel, manager);

    /// <summary>Calls back exactly once, when it has done what it does, unless it is skipped.</summary>
    public virtual void Exec(Action? completedEvent) => completedEvent?.Invoke();

    /// <summary>Leaves everything as the command would have left it, at once and without calling back.</summary>
    public virtual void Skip() { }
}
