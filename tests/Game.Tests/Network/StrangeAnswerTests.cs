/*
 * Puts a bare TCP listener in the place of the game server and checks that the client ends in
 * exactly one error dialog, whatever bytes come back. Answer serves the callers in the background
 * and counts them, while the test drives the frames. At the end the real address is restored and a
 * normal command has to succeed, so a strange answer leaves nothing broken behind.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Quill.Network;
using Xunit;

namespace Game.Tests.Network;

/// <summary>Somebody else listens where the game server should be, says one thing and hangs up.</summary>
public sealed class StrangeAnswerTests : IDisposable
{
    /// <summary>
    /// One retry makes two attempts for answers that break off (error 3); a complete but useless
    /// answer (error 9) is not asked for again.
    /// </summary>
    private readonly ServerRun server = new(retryCount: 1);
    /// <summary>
    /// Port 0 lets the system pick a free one, read later from LocalEndpoint.
    /// </summary>
    private readonly TcpListener stranger = new(IPAddress.Loopback, 0);
    private int calls;

    public void Dispose()
    {
        stranger.Dispose();
        server.Dispose();
    }

    [Theory]
    [InlineData("", 3, 2)]
    [InlineData("Who is there?\r\n\r\n", 3, 2)]
    [InlineData("HTTP/1.1 200 OK\r\nQUILLF_RES", 3, 2)]
    [InlineData("HTTP/1.1 200 OK\r\nQUILLF_RESULT: 0\r\nContent-Length: 100\r\n\r\nthe rest is missing", 3, 2)]
    [InlineData("HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\nffffffff\r\nand so on", 3, 2)]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Type: text/html\r\n\r\n<p>Please log in to this network</p>", 9, 1)]
    [InlineData("HTTP/1.1 500 Internal Server Error\r\nQUILLF_RESULT: 0\r\nContent-Length: 0\r\n\r\n", 9, 1)]
    [InlineData("HTTP/1.1 502 Bad Gateway\r\nContent-Length: 0\r\n\r\n", 9, 1)]
    public void Whatever_comes_back_ends_in_a_dialog(string answer, int error, int attempts)
    {
        stranger.Start();
        _ = Task.Run(() => Answer(Encoding.ASCII.GetBytes(answer)), TestContext.Current.CancellationToken);
        var home = NetworkManager.BaseApiUrl;
        NetworkManager.BaseApiUrl = $"http://{stranger.LocalEndpoint}/";
        new GateOpen().Play(() => Assert.Fail("That was no gate"), static _ => { });
        server.Run.Frames(10);
        Assert.StartsWith($"[{error}]\n通信エラー", Assert.Single(server.Dialogs).Text);
        Assert.Equal(attempts, calls);

        server.Dialogs[0].Press();
        if (error == 9)
            NetworkManager.Instance.LogOut();
        NetworkManager.BaseApiUrl = home;
        server.Play(new GateOpen());
    }

    /// <summary>
    /// Has no exit of its own: it ends when Dispose closes the listener and the pending accept
    /// throws.
    /// </summary>
    private async Task Answer(byte[] answer)
    {
        while (true)
        {
            using var caller = await stranger.AcceptTcpClientAsync();
            calls++;
            var stream = caller.GetStream();
            await stream.ReadAtLeastAsync(new byte[4096], 300, throwOnEndOfStream: false);
            await stream.WriteAsync(answer);
            // Tells the client that nothing more comes, then reads until it hangs up too. Closing
            // with unread input could reset the connection and lose the answer.
            caller.Client.Shutdown(SocketShutdown.Send);
            await stream.CopyToAsync(Stream.Null);
        }
    }
}
