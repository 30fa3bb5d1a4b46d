namespace BRIO.BG;

/// <summary>The recording booth, whose screen can be switched on.</summary>
public sealed class Background001_1 : Background
{
    [Authored] private SceneObject display;

    public override void SetActionId(int actionId) => display.Active = actionId switch { 1 => true, 0 => false, _ => display.Active };
}
