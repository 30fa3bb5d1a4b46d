using System.Numerics;

public static class GraphicFilterExtension
{
    private const string FilterName = "Filter";

    /// <summary>Darkens a button that can't be used now. The filter is made when it is first needed and keeps its strength.</summary>
    public static void SetFilter(this Button button, bool isFilter, float alpha)
    {
        var filter = button.Object.GetAllBelow<Image>(inactiveToo: true).Find(static image => image.Object.Name == FilterName);
        var own = button.Get<Image>();
        if (filter.Exists())
            filter.Object.Active = isFilter;
        else if (isFilter && own.Exists())
            Cover(button.Object, own.Sprite, alpha);
    }

    private static void Cover(SceneObject button, Sprite? sprite, float alpha)
    {
        var filter = new SceneObject(FilterName) { Parent = button };
        filter.Place.AnchorMin = Vector2.Zero;
        filter.Place.AnchorMax = Vector2.One;
        filter.Place.SizeDelta = Vector2.Zero;
        var image = filter.Add<Image>();
        image.Sprite = sprite;
        image.Touchable = false;
        image.Color = Color.Black.WithAlpha(alpha);
    }
}
