namespace BRIO;

/// <summary>Gives all pictures and texts below it the same opacity, save for those that only block touches.</summary>
public sealed class ColorScaler : Component
{
    public const string BlockName = "BlockImage";

    private List<Image> images = [];
    private List<Label> texts = [];

    [Authored] public float Scale { get; set; } = 1;

    protected override void Created()
    {
        images = Object.GetAllBelow<Image>(inactiveToo: true).FindAll(static image => image.Object.Name != BlockName);
        texts = Object.GetAllBelow<Label>(inactiveToo: true);
    }

    protected override void Started() => this.Watch(() => Scale, alpha =>
    {
        foreach (var graphic in images.Concat<Graphic>(texts))
            if (graphic.Exists())
                graphic.Alpha = alpha;
    });
}
