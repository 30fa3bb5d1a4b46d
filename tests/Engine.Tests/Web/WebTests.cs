/*
 * Checks web requests against a small server on this machine that sends exactly the bytes a test
 * wants, broken answers included. A request made through `Run.Web` reaches `Serve`, which accepts
 * the connection and leaves it to `Answer`; that reads the request, notes it in `Requests` and
 * writes what the delegate returns for the path. The server works on pool threads, while results
 * reach a test when it steps `run.Frames`. So a test starts its requests, steps frames and then
 * looks at status, headers, body and error.
 */
using System.IO.Compression;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Xunit;

namespace Engine.Tests.Web;

/// <summary>A server that answers each request with the raw bytes that the test writes for its path.</summary>
internal sealed class RawServer : IDisposable
{
    /// <summary>
    /// Port 0 lets the system choose a free port, so several servers can run at once. `Address` can
    /// give the real port after `Start`.
    /// </summary>
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    /// <summary>
    /// Takes the path and the whole text of the request, and returns the full answer with status
    /// line and headers.
    /// </summary>
    private readonly Func<string, string, byte[]> answer;

    public RawServer(Func<string, string, byte[]> answer)
    {
        this.answer = answer;
        listener.Start();
        _ = Task.Run(Serve);
    }

    public string Address => $"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}";
    public List<string> Requests { get; } = [];

    private async Task Serve()
    {
        while (true)
        {
            TcpClient client;
            try
            {
                // Stopping the listener makes the waiting accept throw, and that is how the
                // endless loop ends.
                client = await listener.AcceptTcpClientAsync();
            }
            catch (Exception e) when (e is SocketException or ObjectDisposedException)
            {
                return;
            }
            // Each connection is answered by a task of its own, so one that is slow to send does
            // not hold up the next.
            _ = Task.Run(() => Answer(client));
        }
    }

    private async Task Answer(TcpClient client)
    {
        using (client)
        {
            var stream = client.GetStream();
            var text = "";
            var buffer = new byte[65536];
            // A request can arrive in several pieces, so reading goes on until it is complete or
            // the client closes, which reads as 0. Latin-1 turns each byte into one character, so
            // lengths in `text` are lengths in bytes.
            while (!IsComplete(text) && await stream.ReadAsync(buffer) is > 0 and var count)
                text += Encoding.Latin1.GetString(buffer, 0, count);
            // Several connections can be answered at the same time, and a list does not stand
            // being added to by two threads at once.
            lock (Requests)
                Requests.Add(text);
            // The second word of the request line is the path. After the write the client is
            // disposed, which closes the connection, so an answer shorter than announced ends
            // there.
            await stream.WriteAsync(answer(text.Split(' ')[1], text));
        }
    }

    /// <summary>
    /// A request is complete when the empty line after the headers has come and then as many bytes
    /// as `Content-Length` says. Without that header the body counts as 0 long. For the body `AB`
    /// the text must reach 4 + 2 characters beyond the start of the empty line.
    /// </summary>
    private static bool IsComplete(string text)
    {
        var end = text.IndexOf("\r\n\r\n", StringComparison.Ordinal);
        if (end < 0)
            return false;
        var length = text.Split("Content-Length: ") is [_, var rest] ? int.Parse(rest.Split('\r')[0]) : 0;
        return text.Length >= end + 4 + length;
    }

    public void Dispose() => listener.Stop();
}

public sealed class WebTests : IDisposable
{
    private static readonly byte[] Packed = Pack("こんにちは");

    private readonly Run run = new();
    /// <summary>
    /// `/short` announces 100 bytes, but the last 50 of the finished answer are taken off, so the
    /// connection ends in the middle of the body. `/silentreason` has no words after its number.
    /// Other paths get themselves back as the body, so a test can tell the answers apart.
    /// </summary>
    private readonly RawServer server = new(static (path, _) => path switch
    {
        "/packed" => Http("200 OK", Packed, "Content-Encoding: gzip", "QuillfHash: abc", "X-Two: a", "X-Two: b"),
        "/silentreason" => Http("500 ", [1, 2]),
        "/short" => Http("200 OK", new byte[100])[..^50],
        "/moved" => Http("404 Not Found", Encoding.UTF8.GetBytes("<html>")),
        _ => Http("200 OK", Encoding.UTF8.GetBytes(path)),
    });

    public void Dispose()
    {
        run.Dispose();
        server.Dispose();
    }

    private static byte[] Http(string status, byte[] body, params string[] headers)
    {
        // The two empty strings at the end become, once joined, the line end of the last header
        // and the empty line that closes the headers.
        string[] head = [$"HTTP/1.1 {status}", "Connection: close", $"Content-Length: {body.Length}", .. headers, "", ""];
        return [.. Encoding.ASCII.GetBytes(string.Join("\r\n", head)), .. body];
    }

    private static byte[] Pack(string text)
    {
        using var packed = new MemoryStream();
        // The inner `using` closes the gzip stream before the bytes are taken, since its last
        // block and checksum are written on closing.
        using (var stream = new GZipStream(packed, CompressionLevel.Optimal))
            stream.Write(Encoding.UTF8.GetBytes(text));
        return packed.ToArray();
    }

    [Fact]
    public void A_post_brings_its_headers_and_gets_the_answer_untouched_in_the_next_frame()
    {
        var headers = new Dictionary<string, string> { ["Content-Type"] = "application/x-test", ["QuillF-Session"] = "s1" };
        WebRequest? answered = null;
        var request = Run.Web.Post(server.Address + "/packed", [65, 66], headers, done => answered = done);
        // Even if the server has already answered, the request is not done before a frame has run.
        Assert.False(request.IsDone);
        run.Frames(1);
        Assert.Same(request, answered);
        Assert.Equal((true, 1f, 200, ""), (request.IsDone, request.Progress, request.Status, request.Error));
        // The body is still packed although the header names gzip: nothing unpacks it on the way.
        Assert.Equal(Packed, request.Body);
        // Header names are found in any case, two headers of one name are joined with a comma, and
        // the status line is stored under `STATUS`.
        Assert.Equal(("HTTP/1.1 200 OK", "abc", "a, b", "gzip"),
            (request.Headers!["STATUS"], request.Headers["QUILLFHASH"], request.Headers["X-TWO"], request.Headers["CONTENT-ENCODING"]));
        Assert.StartsWith("POST /packed HTTP/1.1", server.Requests[0]);
        Assert.EndsWith("\r\n\r\nAB", server.Requests[0]);
        Assert.Contains("Content-Type: application/x-test", server.Requests[0]);
        Assert.Contains("QuillF-Session: s1", server.Requests[0]);
    }

    [Fact]
    public void A_status_is_an_answer_and_a_broken_connection_is_none()
    {
        var failed = Run.Web.Get(server.Address + "/silentreason");
        var cut = Run.Web.Get(server.Address + "/short");
        var refused = Run.Web.Get("http://127.0.0.1:1/");
        var nonsense = Run.Web.Get("no address");
        // `most` limits the size of the body. The header and trailer of gzip alone take 18 bytes,
        // so this answer exceeds 10.
        var endless = Run.Web.Get(server.Address + "/packed", most: 10);
        var chatty = Run.Web.Post(server.Address + "/packed", [], [], most: 10);
        run.Frames(1);
        Assert.Equal((500, "HTTP/1.1 500 ", 2), (failed.Status, failed.Headers!["STATUS"], failed.Body.Length));
        Assert.NotEmpty(failed.Error);
        // Without a full answer the status is 0 and there are no headers, whereas the 500 above
        // keeps its status, headers and body beside its error.
        foreach (var request in new[] { cut, refused, nonsense, endless, chatty })
        {
            Assert.Equal((true, 0), (request.IsDone, request.Status));
            Assert.Null(request.Headers);
            Assert.NotEmpty(request.Error);
        }
    }

    [Fact]
    public void A_download_gets_its_name_only_when_all_of_it_is_there()
    {
        var folder = Run.Files.Cache;
        string[] paths = ["/a", "/b", "/c", "/short", "/moved"];
        var requests = paths.Select(path => Run.Web.Download(server.Address + path, folder, "got" + path)).ToList();
        // The name leads out of the folder. The request is still sent, and it ends with an error.
        var outside = Run.Web.Download(server.Address + "/a", folder, "../a");
        var aborted = Run.Web.Download(server.Address + "/a", folder, "aborted");
        // Five paths, `outside` and `aborted` make seven requests. Once all have arrived, the
        // folder must still look empty, as no frame has run.
        while (server.Requests.Count < 7)
            Thread.Sleep(1);
        Assert.Empty(folder.List());
        aborted.Dispose();
        run.Frames(2);
        Assert.Equal(["a", "b", "c"], folder.List("got"));
        Assert.Equal("/b", Encoding.UTF8.GetString(folder.Read("got/b")!));
        Assert.Equal([200, 200, 200, 0, 404], requests.Select(request => request.Status));
        Assert.NotEmpty(outside.Error);
        Assert.False(aborted.IsDone);
        // Drafts are kept in `.unfinished` and may be deleted a little after the frames, so the
        // check waits up to five seconds.
        Assert.True(SpinWait.SpinUntil(() => !Directory.EnumerateFiles(Path.Combine(folder.Path, ".unfinished")).Any(), 5000), "a draft stayed");
    }

    [Fact]
    public void Tests_script_what_happens_on_the_way_in_frames()
    {
        // The function is asked with the address of a request and returns what should go wrong
        // with it; null lets it run as usual.
        Run.Web.Trouble = address => address[server.Address.Length..] switch
        {
            "/slow" => new() { Frames = 10 },
            "/stall" => new() { Frames = 10, StallsAt = 0.5f },
            "/busy" => new() { Status = 503 },
            "/refused" => new() { Status = 0 },
            "/cut" => new() { Cut = true },
            "/silent" => new() { Frames = Errands.Silent },
            _ => null,
        };
        var (slow, stall, busy) = (Get("/slow"), Get("/stall"), Get("/busy"));
        var (refused, cut, silent) = (Get("/refused"), Get("/cut"), Get("/silent"));
        run.Frames(1);
        Assert.Equal((503, "HTTP/1.1 503 "), (busy.Status, busy.Headers!["STATUS"]));
        Assert.Equal((true, true, 0, 0), (refused.IsDone, cut.IsDone, refused.Status, cut.Status));
        run.Frames(7);
        // After 1 + 7 = 8 of 10 frames the slow one is at 0.8. The other stopped at 0.5, which it
        // reached in frame 5, and `Stalled` has grown since.
        Assert.Equal((0.8f, 0.5f, 0f), (slow.Progress, stall.Progress, slow.Stalled));
        Assert.Equal(0.1f, stall.Stalled, 0.001f);
        run.Frames(2);
        Assert.Equal((true, 200), (slow.IsDone, slow.Status));
        // Neither of them ends by itself, even after many more frames.
        run.Frames(300);
        Assert.Equal((false, false), (stall.IsDone, silent.IsDone));
        // `/busy`, `/refused` and `/silent` are played without asking the server. The paths are
        // sorted because connections arrive in no fixed order.
        Assert.Equal(["/cut", "/slow", "/stall"], server.Requests.Select(text => text.Split(' ')[1]).Order());

        WebRequest Get(string path) => Run.Web.Get(server.Address + path);
    }
}
