/*
 * Shows web pages from the content folder in the game's page scene. Open loads the scene, sets its
 * title and points its web view at a server that Serve starts on this machine, which turns each
 * address into a file below the pages folder.
 */
using System.Net;
using Engine;

namespace Looks;

/// <summary>The agency's web pages, handed out by a server of this program's own.</summary>
public static class Pages
{
    [Look("Page")] public static void Terms(Run run) => Open(run, "利用規約", "policy/user");
    [Look("Pages/Help")] public static void Help(Run run) => Open(run, "お問い合わせの前に", "support/menu");
    [Look("Pages/News")] public static void News(Run run) => Open(run, "声優事務所「こだまボイス」を開きました", "news?id=1");

    private static void Open(Run run, string title, string address)
    {
        // The scene has to be open before its title and web view can be found.
        Look.OpenScene(run, "Page");
        Run.Scenes.FindObject("title")!.Get<Label>()!.Text = title;
        var page = Run.Scenes.Active.Roots[0].GetBelow<WebPage>()!;
        page.Load(Serve(run) + address);
        run.Frames(10);
    }

    /// <summary>Answers the address below which they are.</summary>
    internal static string Serve(Run run)
    {
        var folder = Path.Combine(run.Options.ContentFolder!, "pages");
        // The server already listens when this returns, so a request that comes before the task's
        // first turn waits for it.
        var server = Listen();
        _ = Task.Run(async () =>
        {
            while (true)
            {
                var call = await server.GetContextAsync();
                // An id becomes the last part of the path: "news?id=1" gives "news/1", and so the
                // file pages/news/1.html. A path with an extension is taken as it is.
                var path = call.Request.Url!.AbsolutePath.Trim('/') + (call.Request.QueryString["id"] is { } id ? $"/{id}" : "");
                var file = Path.Combine(folder, Path.HasExtension(path) ? path : path + ".html");
                // A missing file is answered with 404 and an empty body.
                call.Response.StatusCode = File.Exists(file) ? 200 : 404;
                call.Response.Close(File.Exists(file) ? File.ReadAllBytes(file) : [], willBlock: false);
            }
        });
        // The prefix ends with a slash, so addresses are appended without one.
        return server.Prefixes.Single();
    }

    /// <summary>A server on this machine, at whatever port nobody else has.</summary>
    public static HttpListener Listen()
    {
        while (true)
            try
            {
                // Each try takes a new listener and a random port from 20000 to 59999, until one
                // can be started.
                var server = new HttpListener();
                server.Prefixes.Add($"http://127.0.0.1:{Random.Shared.Next(20_000, 60_000)}/");
                server.Start();
                return server;
            }
            catch (HttpListenerException)
            {
                // That port was taken.
            }
    }
}
