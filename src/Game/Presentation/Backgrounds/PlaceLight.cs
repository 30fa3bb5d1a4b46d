namespace BRIO;

/// <summary>Shows a picture in the light of the place that lies behind it.</summary>
[Needs(typeof(Graphic))]
public sealed class PlaceLight : Component
{
    protected override void Created() => this.Watch(static () => BackgroundManager.Instance.CurrentBackgroundName, _ =>
    {
        var background = BackgroundManager.Instance.CurrentBackground;
        Get<Graphic>()!.Material = background.Exists() ? background.GetTempLive2dMaterial() : null;
    });
}
