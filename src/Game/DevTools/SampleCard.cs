/*
 * Puts a title, a picture and, where the card has a label for it, a line of words on a gallery
 * card.
 */
namespace BRIO;

/// <summary>A picture with words, in the gallery's lists.</summary>
public sealed class SampleCard : Component
{
    [Authored] private Image picture = null!;
    [Authored] private Label title = null!;
    [Authored] private Label? line;
    [Authored] private SpriteList? faces;

    public void Show(int heroineId, string name, string words)
    {
        title.Text = name;
        if (line.Exists())
            line.Text = words;
        // Without a SpriteList the id has no use, and the picture stays as it was.
        if (faces.Exists())
            picture.Sprite = faces.Get(heroineId);
    }

    public void Show(ResourceCommand<Sprite> sprite, string name, string words = "")
    {
        title.Text = name;
        if (line.Exists())
            line.Text = words;
        picture.Show(sprite);
    }
}
