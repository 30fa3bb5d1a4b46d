/*
 * Wraps the server's notices for display and keeps in the save data which of them were read.
 * RequestIndex leaves them in the server's order; NewsPopup sorts them.
 */
namespace BRIO.Menu.News;

public enum NewsType { Event = 1, Gacha, Important, Bug, Campaign, Update, Info }

/// <summary>A notice of the agency's operators. A new version of it counts as unread.</summary>
public sealed class NewsModel(Api.Common.NewsData data)
{
    public int Id => data.id;
    public string Title => data.title;
    public NewsType Type => (NewsType)data.type;
    /// <summary>
    /// Null without an image id, so callers needn't try to load a picture.
    /// </summary>
    public BannerModel? Banner { get; } = data.banner is { image_id.Length: > 0 } ? new BannerModel(data.banner) : null;
    public long BeginAt => data.begin_at;
    public int Ver => data.ver;
    public string URL => $"{GameModel.WebviewServerAddress}news?id={Id}";

    /// <summary>Larger numbers come first.</summary>
    public int DisplayOrder => data.display_order;

    public static async Task<NewsModel[]> RequestIndex() => Array.ConvertAll((await new Api.News().Send()).news_list, static news => new NewsModel(news));

    /// <summary>
    /// Without a valid GameManager a notice counts as unread.
    /// </summary>
    public bool IsRead => GameManager.IsValid && GameManager.Instance.SaveData.IsReadNews(data);
    public void Read() => GameManager.Instance.SaveData.UpdateNews(data);
}
