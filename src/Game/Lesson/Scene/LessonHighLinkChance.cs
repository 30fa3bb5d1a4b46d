namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>A banner of moving pictures that move no faster when the lesson does.</summary>
public sealed class LessonHighLinkChance : Component
{
    private const string TimeScale = "_TimeScale";

    [Authored] private Image[] images = [];

    protected override void Created() => this.Watch(static () => Run.Clock.Scale, scale =>
    {
        // While time stands still, so does the banner.
        if (scale > 0)
            Array.ForEach(images, image => image.OwnMaterial?.Set(TimeScale, 1 / scale));
    });
}
