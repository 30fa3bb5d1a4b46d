namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>A heroine's picture. Until it is there, and if it can't be had, the cut-in plays without it.</summary>
[Needs(typeof(Image))]
public sealed class LessonActionCutinHeroine : Component
{
    private ResourceCommand<Sprite>? picture;

    public void Show(int heroineId)
    {
        var image = Get<Image>()!;
        image.Enabled = false;
        picture = new ResourceCommand<Sprite>(ResourceType.UpperBody, heroineId);
        picture.Load(Object, sprite => (image.Sprite, image.Enabled) = (sprite, true));
    }

    protected override void Destroyed() => picture?.Release();
}
