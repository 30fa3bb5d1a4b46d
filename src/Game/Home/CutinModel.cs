/*
 * Wraps one announcement from the server's answer, choosing its template by type and making banner
 * models only where there is data.
 */
namespace BRIO.Menu.Cutin;

public enum CutinType { None, Normal, Gacha }

/// <summary>An announcement that the player sees before the home screen: movies first, then two pictures.</summary>
public sealed class CutinModel(Api.Home.Answer.CutinData data)
{
    public int Id => data.id;
    public CutinType Type => (CutinType)data.type;
    public string[] MoviePathList => data.movie_path_list;
    /// <summary>
    /// Null without data, which tells CutinAnime to hide the image.
    /// </summary>
    public BannerModel? BackgroundBanner { get; } = BannerModel.HasData(data.background_banner) ? new BannerModel(data.background_banner) : null;
    public BannerModel? LogoBanner { get; } = BannerModel.HasData(data.logo_banner) ? new BannerModel(data.logo_banner) : null;
    /// <summary>
    /// Only Gacha has its own template; any other type uses CutinNormal.
    /// </summary>
    public PrefabRequestCommand<CutinAnime> PrefabResourceCommand { get; } =
        new((CutinType)data.type == CutinType.Gacha ? "Cutin/CutinGacha" : "Cutin/CutinNormal");
}
