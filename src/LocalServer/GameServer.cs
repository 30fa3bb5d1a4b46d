/*
 * Runs one Kestrel server on the loopback address and hands each request to the world named first
 * in its path. InWorld finds that world or answers 404; Command then checks the session and
 * signature, lets the world answer, and seals and signs the reply. Refusals and most errors become
 * sealed replies too, so the client can show their message. Worlds come and go through Open and
 * Close while the server runs, and Dispose ends the server before the worlds that are left.
 */
using System.Collections.Concurrent;
using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Microsoft.Extensions.DependencyInjection;

namespace LocalServer;

/// <summary>
/// The web server that all worlds of a process share. It listens on this machine alone, and each world answers below its own
/// name: commands under api/, the built content under res/, pages under web/.
/// </summary>
public sealed class GameServer : IDisposable
{
    /// <summary>
    /// 1,048,576 bytes, the most that a command's body may have.
    /// </summary>
    private const int LargestRequest = 1 << 20;

    /// <summary>
    /// Requests look up worlds on other threads while Open and Close change them.
    /// </summary>
    private readonly ConcurrentDictionary<string, World> worlds = new();
    private readonly WebApplication web;

    /// <param name="port">0 takes any that is free.</param>
    public GameServer(int port = 0)
    {
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.Services.AddRoutingCore();
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.Listen(IPAddress.Loopback, port);
            kestrel.AddServerHeader = false;
            // Sixteen times what Read accepts, so a body somewhat too large still reaches Read and
            // gets a readable refusal instead of an error from Kestrel.
            kestrel.Limits.MaxRequestBodySize = LargestRequest * 16;
        });
        web = builder.Build();
        web.UseRouting();
        web.MapPost("/{world}/api/{**path}", InWorld(Command));
        web.MapGet("/{world}/res/{**path}", InWorld(static (http, world, path) => Content.Send(http, world, path)));
        web.MapGet("/{world}/web/{**path}", InWorld(static (http, world, path) => Content.SendPage(http, world, path)));
        // Beside the caller's frames, which would wait for themselves.
        Task.Run(() => web.StartAsync()).GetAwaiter().GetResult();
        // Has to follow the start: with port 0 the real port is known only once the server
        // listens. There is one address because there is one Listen.
        Address = web.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.Single();
    }

    /// <summary>Without a slash at the end.</summary>
    public string Address { get; }

    public World Open(WorldOptions options)
    {
        var world = new World(options, $"{Address}/{options.Name}/");
        // TryAdd settles who gets the name if two callers open it at once; the loser's world is
        // disposed below.
        if (worlds.TryAdd(options.Name, world))
            return world;
        world.Dispose();
        throw new InvalidOperationException($"There is a world {options.Name} already");
    }

    public void Close(World world)
    {
        // Removes the entry only if it holds this very world, so closing one that never got the
        // name, or lost it, leaves its namesake reachable.
        worlds.TryRemove(KeyValuePair.Create(world.Name, world));
        world.Dispose();
    }

    private RequestDelegate InWorld(Func<HttpContext, World, string, Task> answer) => http =>
    {
        // The path is absent when nothing follows api/, res/ or web/, and becomes empty. A slash
        // at the end makes no difference.
        var path = (http.GetRouteValue("path") as string ?? "").TrimEnd('/');
        if (worlds.TryGetValue((string)http.GetRouteValue("world")!, out var world))
            return answer(http, world, path);
        http.Response.StatusCode = StatusCodes.Status404NotFound;
        return Task.CompletedTask;
    };

    private static async Task Command(HttpContext http, World world, string path)
    {
        var session = http.Request.Headers["sid"].ToString();
        // Null without a valid session. The reply is then sealed with the initial key, which needs
        // a refusal code from 800000 to 899999, as the division at the end shows.
        var key = world.KeyOf(session);
        Reply reply;
        try
        {
            if (key is null)
                throw new Refusal(Refusal.NoSession, "ログインの期限が切れました。\nタイトルから、もう一度はじめてください。");
            var body = await Read(http.Request);
            var request = new SignedRequest(session, http.Request.Headers["hash"].ToString(), key, body);
            // Checked before the world sees the request, so a damaged one changes nothing.
            if (!request.IsGenuine)
                throw new Refusal(Refusal.Damaged, "通信がうまくいきませんでした。\nもう一度お試しください。");
            reply = world.Answer(path, request);
        }
        catch (Refusal refusal)
        {
            reply = Wire.Refuse(world.Time, refusal);
        }
        catch (Exception e) when (e is not (BadHttpRequestException or ConnectionResetException or OperationCanceledException))
        {
            // Broken connections and cancelled requests are not caught here, as nobody is left to
            // read a reply. The details go to the log; the client gets only a general message.
            world.Log($"{path}: {e}");
            reply = Wire.Refuse(world.Time, new Refusal(Refusal.Failed, Database.IsDiskFull(e)
                ? "ゲームを保存できませんでした。\nディスクの空きをふやして、もう一度お試しください。"
                : "サーバーでエラーが起きました。\nもう一度お試しください。"));
        }
        // A client that hears of a broken key has gone back to the initial one.
        await Send(http.Response, reply, reply.Result / 100000 == 8 ? world.InitialKey : key!);
    }

    private static async Task<byte[]> Read(HttpRequest request)
    {
        using var body = new MemoryStream();
        await request.Body.CopyToAsync(body);
        return body.Length <= LargestRequest ? body.ToArray() : throw new Refusal(Refusal.TooLarge, "通信データが大きすぎます");
    }

    private static Task Send(HttpResponse response, Reply reply, string key)
    {
        // The signature covers the sealed bytes, not the JSON, so the order of sealing and signing
        // matters.
        var body = Envelope.Seal(reply.Json, key, isNear: true);
        response.Headers["QUILLF_RESULT"] = reply.Result.ToString();
        response.Headers["QUILLFHASH"] = Envelope.Sign(body, key);
        response.ContentType = "application/octet-stream";
        response.ContentLength = body.Length;
        return response.Body.WriteAsync(body).AsTask();
    }

    public void Dispose()
    {
        // The server stops first, so that no new request reaches a disposed world.
        Task.Run(() => web.DisposeAsync().AsTask()).Wait();
        foreach (var world in worlds.Values)
            world.Dispose();
    }
}
