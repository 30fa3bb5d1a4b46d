using System.Net;
using BRIO;

namespace LocalServer;

/// <summary>
/// The notices of the agency. Their pages lie in the content under the same numbers; events share one, and are news as long
/// as they can be played.
/// </summary>
internal static class News
{
    /// <summary>The page that events share. Their own numbers follow it.</summary>
    public const int EventPage = 100_000;

    private const int Event = 1, Bug = 4, Update = 6, Info = 7;

    private static readonly Common.NewsData[] Lasting =
    [
        New(5, Update, On(2026, 12, 1), "ホームに、4人まで来てもらえるようになりました"),
        New(4, Bug, On(2026, 11, 20), "窓ぎわのサボテンが、ときどき二つに見える"),
        New(1, Info, On(2026, 4, 1), "声優事務所「こだまボイス」を開きました"),
    ];

    public static Common.NewsData[] At(World world) =>
    [
        .. Lasting.Where(news => news.begin_at <= world.Time),
        .. from round in EventsAt(world)
           select New(EventPage + round.Id, Event, round.StartAt, $"「{round.Row.Name}」、はじまりました", Pictures.Banner(world, $"event_{round.Id}")),
    ];

    /// <summary>The words on the page of an event's notice; none for other notices.</summary>
    public static Func<string, string>? PageOf(World world, int id)
    {
        if (Array.Find(EventsAt(world), round => EventPage + round.Id == id) is not { } round)
            return null;
        var (name, about) = (WebUtility.HtmlEncode(round.Row.Name), WebUtility.HtmlEncode(round.Row.Description));
        var days = $"{Date(round.StartAt)} ～ {Date(round.EndAt - 1)}";
        return page => page.Replace("{event}", name).Replace("{about}", about).Replace("{days}", days);

        static string Date(long time) => $"{DateTimeOffset.FromUnixTimeSeconds(time).ToOffset(TimeManager.UTCJapan):yyyy年M月d日}";
    }

    private static Round[] EventsAt(World world) => Array.FindAll(world.Events, round => round.IsListed && round.IsHeld(world));

    private static long On(int year, int month, int day) => new DateTimeOffset(year, month, day, 0, 0, 0, TimeManager.UTCJapan).ToUnixTimeSeconds();

    private static Common.NewsData New(int id, int type, long time, string title, Common.BannerData? banner = null)
    {
        var day = (int)(time / Round.SecondsOfDay);
        // The latest stands first, and an event that comes again is new again.
        return new() { id = id, type = type, title = title, ver = type == Event ? day : 1, display_order = day, banner = banner ?? new(), begin_at = time };
    }
}

internal sealed class NewsIndex() : Handler("news")
{
    public override bool OnlyLooks => true;

    public override Api.News.Answer Answer(Call call) => new() { news_list = News.At(call.World) };
}
