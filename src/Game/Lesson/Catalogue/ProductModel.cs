namespace BRIO.Menu;

/// <summary>A work, with the pictures that stand for it.</summary>
public class ProductModel(int id, long eventEndAt)
{
    public int Id { get; } = id;
    public ResourceCommand<Sprite> PosterResourceCmd { get; } = new(ResourceType.ProductPoster, id);
    public ResourceCommand<Sprite> LogoResourceCmd { get; } = new(ResourceType.ProductLogo, id);
    public ProductMasterModel? Master { get; } = MasterModelManager.Instance.GetProduct(id);

    /// <summary>When the event around it ends, in Unix seconds; 0 without an event.</summary>
    public long EventEndAt { get; } = eventEndAt;

    public bool IsContents => Master is { Type: not ProductType.NoContents };
}
