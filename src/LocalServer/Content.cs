using System.Net;
using System.Security.Cryptography;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.StaticFiles;
using Microsoft.Extensions.FileProviders;

namespace LocalServer;

/// <summary>Hands out what the content was built into.</summary>
internal static class Content
{
    private static readonly FileExtensionContentTypeProvider Types = new();

    public static Task Send(HttpContext http, World world, string path) =>
        Find(world, path) is { } file ? Send(http, file) : Missing(http);

    /// <summary>The page of a path, or of one thing on it: news?id=3 is news/3.html.</summary>
    public static async Task SendPage(HttpContext http, World world, string path)
    {
        var name = int.TryParse(http.Request.Query["id"], out var id) ? $"{path}/{id}" : path;
        if (Find(world, $"pages/{name}.html") is { } page)
            await Send(http, page);
        else
            await Missing(http);
    }

    /// <summary>Nothing outside the folder is ever found.</summary>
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
