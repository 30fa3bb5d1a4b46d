namespace BRIO.Menu.Scenario;

/// <summary>A line that is heard, written below the stage.</summary>
public sealed class LiveScenarioSubTitle : Component
{
    public void Show(HeroineMasterModel? master, string name, string message) { }
    public void Hide() { }
}
