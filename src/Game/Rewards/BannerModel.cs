namespace BRIO;

/// <summary>A picture from the resource server, and where a tap on it leads. Whoever shows it releases it.</summary>
public class BannerModel(string? imageId, string? imageHash, LinkModel? link)
{
    private Sprite? sprite;
    private Texture? texture;

    public BannerModel(Api.Common.BannerData data) : this(data.image_id, data.image_hash, new LinkModel(data.link_type, data.link_location)) { }
    public BannerModel(Api.Common.ManualData.ImageData data) : this(data.image_id, data.image_hash, null) { }
    public BannerModel(string imageId, string imageHash) : this(imageId, imageHash, new LinkModel(LinkType.Story, "")) { }

    public string? ImageId => imageId;
    public string? ImageHash => imageHash;
    public LinkModel? Link => link;

    public static bool HasData(Api.Common.BannerData? data) => data is { image_id.Length: > 0, image_hash.Length: > 0 };

    /// <summary>Calls back once, with nothing if there is no such picture; not any more when what it answers is disposed.</summary>
    public IDisposable LoadBanner(Action<Sprite?>? onCompleted) => Load(sprite, "バナー画像の読み込みエラー : ", loaded => sprite = new Sprite(loaded), onCompleted);

    /// <inheritdoc cref="LoadBanner"/>
    public void LoadBannerTexture(Action<Texture?>? onCompleted) => Load(texture, "バナーTextureの読み込みエラー : ", loaded => texture = loaded, onCompleted);

    private IDisposable Load<T>(T? kept, string complaint, Func<Texture, T> keep, Action<T?>? onCompleted) where T : Asset
    {
        if (kept.Exists() || string.IsNullOrEmpty(imageId) || string.IsNullOrEmpty(imageHash))
        {
            onCompleted?.Invoke(kept);
            return Disposable.Empty;
        }
        // A new version of the picture is a new file.
        var file = $"{imageId}_{imageHash}.png";
        var address = $"{GameModel.ResourceServerAddress}image/banner/{file}";
        var command = new TextureRequestCommand(address, file, loaded => onCompleted?.Invoke(keep(loaded)), error =>
        {
            Run.Log.Warning(complaint + error.Message);
            onCompleted?.Invoke(null);
        });
        command.Request();
        return Disposable.Create(() => command.Release(false));
    }

    public void Release() => (sprite, texture) = (null, null);
}
