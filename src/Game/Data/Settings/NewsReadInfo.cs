namespace BRIO.Menu.News;

/// <summary>The last version of a piece of news that the player has read.</summary>
public sealed class NewsReadInfo
{
    public int id, version;

    private NewsReadInfo() { }

    public NewsReadInfo(Api.Common.NewsData model) => (id, version) = (model.id, model.ver);

    public void Read(int version) => this.version = version;
    public bool IsReadVersion(int version) => this.version >= version;
}
