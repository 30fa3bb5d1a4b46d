/*
 * Walks through a year of news on a local server, checking that event news comes and goes and that
 * each title leads to its web page. Titles and Page ask for the list at the world's current time,
 * so moving TimeOffset changes what both find.
 */
using Xunit;

namespace Game.Tests.Rewards;

/// <summary>What the agency tells its players, and the pages behind it.</summary>
public sealed class NewsServerTests
{
    [Fact]
    public void Events_are_news_while_they_are_on_and_each_notice_has_its_page()
    {
        using var run = new ServerRun(contentFolder: Path.Combine(AppContext.BaseDirectory, "../../../../../build/content"));
        using var http = new HttpClient();
        run.LogIn();
        Assert.Contains("2026年4月1日 ～ 2026年4月14日", Page("「声の文化祭」、はじまりました"));

        // Twelve steps of 30 days.
        for (var month = 0; month < 12; month++, run.World.TimeOffset += 30 * 24 * 3600)
        {
            var titles = Titles();
            Assert.All(titles, title => Assert.Contains($"<title>{title}</title>", Page(title)));
            // The event runs at the start and again 300 days later, in step 10.
            Assert.Equal(month is 0 or 10, titles.Contains("「声の文化祭」、はじまりました"));
        }

        string[] Titles() => Array.ConvertAll(run.Play(new Quill.Network.News()).ResponseData.news_list, static news => news.title);

        string Page(string title)
        {
            // The title must be in the current list, or there is no id to ask with.
            var news = Array.Find(run.Play(new Quill.Network.News()).ResponseData.news_list, news => news.title == title)!;
            var request = new HttpRequestMessage(HttpMethod.Get, $"{run.World.Address}web/news?id={news.id}");
            using var answer = http.Send(request, TestContext.Current.CancellationToken);
            return new StreamReader(answer.Content.ReadAsStream(TestContext.Current.CancellationToken)).ReadToEnd();
        }
    }
}
