namespace LocalServer;

/// <summary>The notices of the agency. Their pages lie in the content under the same numbers.</summary>
internal static class News
{
    private const int Event = 1, Info = 7;

    private static readonly Common.NewsData[] All =
    [
        New(2, Event, new DateTime(2026, 4, 3), "春の公開収録、はじまります"),
        New(1, Info, new DateTime(2026, 4, 1), "声優事務所「こだまボイス」を開きました"),
    ];

    public static Common.NewsData[] At(long time) => Array.FindAll(All, news => news.begin_at <= time);

    private static Common.NewsData New(int id, int type, DateTime day, string title) => new()
    {
        id = id, type = type, title = title, ver = 1, display_order = id,
        begin_at = new DateTimeOffset(day, TimeSpan.FromHours(9)).ToUnixTimeSeconds(),
    };
}
