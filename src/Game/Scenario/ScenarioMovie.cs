namespace BRIO.Menu.Scenario;

/// <summary>Plays movies in the midst of a story.</summary>
public sealed class ScenarioMovie : Component
{
    public void Pause(bool pause) { }
}

public sealed class CommandMovie : ScenarioCommandBase;
