using System.Net;
using Engine;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.StaticFiles;
using Microsoft.Extensions.FileProviders;

namespace LocalServer;

/// <summary>Hands out what the content was built into.</summary>
internal static class Content
{
    private const string OddsMark = "{odds}";

    private static readonly FileExtensionContentTypeProvider Types = new();

    public static Task Send(HttpContext http, World world, string path) =>
        Find(world, WithoutVersion(path)) is { } file ? Send(http, file) : Missing(http);

    /// <summary>Clients ask for the version and the platform that they know; there is one content for all.</summary>
    private static string WithoutVersion(string path) => path.Split('/') switch
    {
        ["bundles", _, _, .. var rest] => string.Join('/', rest),
        ["sound" or "movie", _, .. var rest] when rest.Length > 0 => $"{path[..path.IndexOf('/')]}/{string.Join('/', rest)}",
        ["image", "banner", var name] when name.Contains('_') => $"image/banner/{name[..name.LastIndexOf('_')]}.png",
        _ => path,
    };

    /// <summary>Another one for each build of a file. Clients keep it under this.</summary>
    public static string VersionOf(World world, string path) =>
        Find(world, path) is { } file ? File.GetLastWriteTimeUtc(file).Ticks.ToString("x") : world.ResourceVersion;

    /// <summary>
    /// The page of a path, or of one thing on it: news?id=3 is news/3.html. Where it says {player} and {code}, it names the
    /// player who opened it; where it says {odds}, what the gacha draws by. News of events share a page.
    /// </summary>
    public static async Task SendPage(HttpContext http, World world, string path)
    {
        // Pictures of a page lie beside it.
        if (Path.HasExtension(path))
        {
            await Send(http, world, $"pages/{path}");
            return;
        }
        var query = http.Request.Query;
        var fill = int.TryParse(query["id"], out var id) && path == "news" ? News.PageOf(world, id) : null;
        var name = id == 0 ? path : $"{path}/{(fill is null ? id : News.EventPage)}";
        if (Find(world, $"pages/{name}.html") is not { } file)
        {
            await Missing(http);
            return;
        }
        var (code, player) = world.Reader(query["user_code"].ToString(), query["hash"].ToString());
        var page = await File.ReadAllTextAsync(file);
        if (page.Contains(OddsMark))
            page = page.Replace(OddsMark, Odds.Page(id, world.Master));
        page = fill?.Invoke(page) ?? page;
        http.Response.ContentType = "text/html; charset=utf-8";
        await http.Response.WriteAsync(page.Replace("{player}", WebUtility.HtmlEncode(player)).Replace("{code}", code));
    }

    /// <summary>Whether clients can load this asset; a world without content takes everything for there.</summary>
    public static bool Has(World world, string asset) =>
        world.ContentFolder is null || Find(world, asset.ToLowerInvariant() + BundleShelf.Extension) is not null;

    /// <summary>Finds a file. Nothing outside the folder is ever found.</summary>
    private static string? Find(World world, string path)
    {
        if (world.ContentFolder is null)
            return null;
        using var files = new PhysicalFileProvider(Path.GetFullPath(world.ContentFolder));
        return files.GetFileInfo(path) is { Exists: true, PhysicalPath: { } file } ? file : null;
    }

    private static Task Send(HttpContext http, string file) =>
        TypedResults.PhysicalFile(file, Types.TryGetContentType(file, out var type) ? type : null, enableRangeProcessing: true).ExecuteAsync(http);

    private static Task Missing(HttpContext http)
    {
        http.Response.StatusCode = StatusCodes.Status404NotFound;
        return Task.CompletedTask;
    }
}
