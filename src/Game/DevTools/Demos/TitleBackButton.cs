namespace BRIO;

/// <summary>Leads from a developers' scene back to the title.</summary>
public sealed class TitleBackButton : Component
{
    protected override void Started() => this.OnTap(Get<Button>()!, static () => SequenceManager.Instance.ReturnTitle());
}
