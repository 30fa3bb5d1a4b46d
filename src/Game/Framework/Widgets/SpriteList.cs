namespace BRIO;

/// <summary>Pictures and colours by number, such as those of ranks, rarities and attributes.</summary>
public sealed class SpriteList : DataAsset
{
    [Authored] private Sprite? defaultSprite;
    [Authored] private Color defaultColor = Color.White;
    [Authored] private Data[] dataList = [];

    public sealed class Data
    {
        public int Id { get; init; }
        public Sprite? Sprite { get; init; }
        public Color Color { get; init; } = Color.White;
    }

    public Sprite? Get(int id) => Find(id) is { } data ? data.Sprite : defaultSprite;
    public Sprite? Get(Enum value) => Get(Convert.ToInt32(value));

    /// <summary>Shows those in a row of images, as far as it goes, and switches off the rest.</summary>
    public void Show(Image[] images, int[] ids)
    {
        for (var i = 0; i < images.Length; i++)
        {
            images[i].Object.Active = i < ids.Length;
            if (i < ids.Length)
                images[i].Sprite = Get(ids[i]);
        }
    }

    public Color GetColor(int id) => Find(id)?.Color ?? defaultColor;
    public Color GetColor(Enum value) => GetColor(Convert.ToInt32(value));

    private Data? Find(int id) => Array.Find(dataList, data => data.Id == id);
}
