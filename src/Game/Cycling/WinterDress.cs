namespace BRIO.AprilFool;

/// <summary>Changes its picture or its particles in winter. The mini-game comes twice a year: in April among cherry trees, and in December.</summary>
public sealed class WinterDress : Component
{
    [Authored] private Sprite? picture;
    [Authored] private List<Color> colors = [];

    protected override void Created()
    {
        if (TimeManager.Instance.GetCurrentDateTime().Month is > 2 and < 12)
            return;
        if (Get<Image>() is var image && image.Exists())
            image.Sprite = picture;
        if (Get<Particles>() is var particles && particles.Exists())
            particles.Colors = colors;
    }
}
