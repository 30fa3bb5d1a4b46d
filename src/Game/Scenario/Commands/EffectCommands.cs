namespace BRIO.Menu.Scenario;

public sealed class CommandViewEffect : ScenarioCommandBase;
public sealed class CommandViewEffectLoop : ScenarioCommandBase;
public sealed class CommandStill : ScenarioCommandBase;
public sealed class CommandOverlayEffect : ScenarioCommandBase;
