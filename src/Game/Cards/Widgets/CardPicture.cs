namespace BRIO;

/// <summary>A card's picture on an image. It holds one at a time, and none once it is cleared.</summary>
internal sealed class CardPicture(Image image)
{
    private ResourceCommand<Sprite>? held;
    private IDisposable? watch;
    private IDisposable? load;

    /// <summary>Shows it, and the card's other version as soon as the player chooses that.</summary>
    public void Follow(CardModel model, Func<CardModel, ResourceCommand<Sprite>> pictureOf, bool isFadeIn)
    {
        watch?.Dispose();
        watch = image.Watch(() => model.IsChangeImage, _ => Show(pictureOf(model), isFadeIn));
    }

    public void Show(ResourceCommand<Sprite> command, bool isFadeIn)
    {
        if (command.IsEqual(held))
            return;
        Drop();
        held = command;
        image.Enabled = true;
        if (isFadeIn)
        {
            load = LoaderUtility.FadeIn(image, command);
            return;
        }
        (image.Enabled, image.Alpha) = (false, 1);
        load = command.Load(image.Object, sprite => (image.Sprite, image.Enabled) = (sprite, true));
    }

    /// <summary>Shows something else, or nothing.</summary>
    public void Clear(Sprite? instead = null)
    {
        watch?.Dispose();
        Drop();
        if (image.Exists())
            (image.Sprite, image.Enabled, image.Alpha) = (instead, instead is not null, 1);
    }

    private void Drop()
    {
        load?.Dispose();
        held?.Release();
        held = null;
    }
}
