namespace BRIO.Menu.Home;

/// <summary>A banner that has popped up on the home screen.</summary>
public sealed class AppealBannerInfo
{
    public int id;

    private AppealBannerInfo() { }

    public AppealBannerInfo(int id) => this.id = id;

    public bool IsRead => true;
}
