namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>A heroine's picture. Until it is there, and if it can't be had, the cut-in plays without it.</summary>
[Needs(typeof(Image))]
public sealed class LessonActionCutinHeroine : Component
{
    public void Show(int heroineId)
    {
        var image = Get<Image>()!;
        image.Clear();
        image.Show(new(ResourceType.UpperBody, heroineId), isFadeIn: false);
    }
}
