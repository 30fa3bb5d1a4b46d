/*
 * Holds the fixed list of news and serves it both to the home answer and to the "news" request,
 * which share News.At. The list is built once, with plain picture names; At picks what has begun
 * and makes new entries with full banners for the given world.
 */
namespace LocalServer;

/// <summary>The notices of the agency. Their pages lie in the content under the same numbers.</summary>
internal static class News
{
    private const int Event = 1, Bug = 4, Update = 6, Info = 7;

    /// <summary>
    /// Written newest first, and At keeps this order. The id also becomes display_order, so a new
    /// entry needs the next higher number.
    /// </summary>
    private static readonly Common.NewsData[] All =
    [
        New(5, Update, new DateTime(2026, 12, 1), "ホームに、4人まで来てもらえるようになりました"),
        New(4, Bug, new DateTime(2026, 11, 20), "窓ぎわのサボテンが、ときどき二つに見える"),
        New(3, Event, new DateTime(2026, 11, 1), "「声の文化祭」を、ひらきます", "event_1"),
        New(2, Event, new DateTime(2026, 4, 3), "春の公開収録、はじまります"),
        New(1, Info, new DateTime(2026, 4, 1), "声優事務所「こだまボイス」を開きました"),
    ];

    /// <summary>
    /// An entry appears from the very second of its begin_at. Its image_id is only a name until
    /// Pictures.Banner adds the hash; an empty name gives an empty banner.
    /// </summary>
    public static Common.NewsData[] At(World world) =>
        [.. All.Where(news => news.begin_at <= world.Time).Select(news => new Common.NewsData
        {
            id = news.id, type = news.type, title = news.title, ver = news.ver, display_order = news.display_order, begin_at = news.begin_at,
            banner = news.banner.image_id is { Length: > 0 } picture ? Pictures.Banner(world, picture) : new(),
        })];

    /// <summary>
    /// The day begins at midnight in UTC+9, whatever the zone of the machine, which is 15:00 UTC on
    /// the day before. The date must have no kind of its own, since DateTimeOffset throws if a UTC
    /// date comes with another offset.
    /// </summary>
    private static Common.NewsData New(int id, int type, DateTime day, string title, string picture = "") => new()
    {
        id = id, type = type, title = title, ver = 1, display_order = id, banner = new() { image_id = picture },
        begin_at = new DateTimeOffset(day, TimeSpan.FromHours(9)).ToUnixTimeSeconds(),
    };
}

internal sealed class NewsIndex() : Handler("news")
{
    /// <summary>
    /// Answer reads the list and the world's time and changes nothing in the account.
    /// </summary>
    public override bool OnlyLooks => true;

    public override Api.News.Answer Answer(Call call) => new() { news_list = News.At(call.World) };
}
