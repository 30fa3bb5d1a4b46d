namespace BRIO;

/// <summary>Leads from one developers' scene to another.</summary>
public sealed class DemoSceneButton : Component
{
    [Authored] private string scene = "";

    protected override void Started() => this.OnTap(Get<Button>()!, () => DemoScene.Open(scene));
}
