using System.Buffers;

namespace Engine;

/// <summary>An answer as it came over the wire, and the file that waits for its name.</summary>
internal sealed record WebAnswer(int Status, IReadOnlyDictionary<string, string> Headers, byte[] Body, NewFile? File = null) : IDisposable
{
    public void Dispose() => File?.Dispose();
}

/// <summary>Lets so many transfers go at the same time; the others wait for their turn, and the first who came is the next.</summary>
public sealed class WebTurns(int count)
{
    internal SemaphoreSlim Free { get; } = new(count);
}

/// <summary>The worker's side of a request: sends it and takes the answer in.</summary>
/// <param name="makeFile">For an answer that goes into a file.</param>
internal sealed class WebTransfer(Func<HttpRequestMessage> make, Func<NewFile>? makeFile = null, long most = long.MaxValue, WebTurns? turns = null)
{
    // The caller has given up long before; this only keeps forgotten requests from piling up.
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(5);

    private static readonly HttpClient Client = new(new SocketsHttpHandler
    {
        AutomaticDecompression = System.Net.DecompressionMethods.None,
        UseProxy = false,
        UseCookies = false,
        PooledConnectionLifetime = TimeSpan.FromMinutes(10),
    })
    {
        Timeout = Timeout.InfiniteTimeSpan,
    };

    private long received;
    private long expected;

    /// <summary>Readable from any thread.</summary>
    public float Progress => Volatile.Read(ref expected) is > 0 and var all ? Math.Min(1, Volatile.Read(ref received) / (float)all) : 0;

    /// <summary>The request waits for its turn.</summary>
    public bool IsWaiting { get; private set; } = turns is not null;

    public async Task<WebAnswer> Run(CancellationToken token)
    {
        if (turns is null)
            return await Exchange(token);
        await turns.Free.WaitAsync(token);
        try
        {
            IsWaiting = false;
            return await Exchange(token);
        }
        finally
        {
            turns.Free.Release();
        }
    }

    private async Task<WebAnswer> Exchange(CancellationToken token)
    {
        using var message = make();
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(token);
        patience.CancelAfter(Patience);
        using var answer = await Client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, patience.Token);
        var length = answer.Content.Headers.ContentLength ?? 0;
        Volatile.Write(ref expected, length);
        var headers = Headers(answer);
        var file = answer.IsSuccessStatusCode ? makeFile?.Invoke() : null;
        using var body = new MemoryStream(file is null ? (int)Math.Min(length, 1 << 20) : 0);
        try
        {
            await Take(answer, file is null ? body.Write : file.Write, patience);
            file?.Close();
        }
        catch
        {
            file?.Dispose();
            throw;
        }
        return new WebAnswer((int)answer.StatusCode, headers, body.ToArray(), file);
    }

    private delegate void Target(ReadOnlySpan<byte> bytes);

    private async Task Take(HttpResponseMessage answer, Target target, CancellationTokenSource patience)
    {
        using var source = await answer.Content.ReadAsStreamAsync(patience.Token);
        using var rented = MemoryPool<byte>.Shared.Rent((int)Math.Clamp(Volatile.Read(ref expected), 4096, 1 << 20));
        var buffer = rented.Memory;
        while (await source.ReadAsync(buffer, patience.Token) is > 0 and var count)
        {
            if (Interlocked.Add(ref received, count) > most)
                throw new IOException($"The answer is longer than {most:#,0} bytes");
            target(buffer.Span[..count]);
            patience.CancelAfter(Patience);
        }
    }

    private static Dictionary<string, string> Headers(HttpResponseMessage answer)
    {
        var headers = new Dictionary<string, string>
        {
            ["STATUS"] = $"HTTP/{answer.Version.Major}.{answer.Version.Minor} {(int)answer.StatusCode} {answer.ReasonPhrase}",
        };
        foreach (var (name, values) in answer.Headers.NonValidated.Concat(answer.Content.Headers.NonValidated))
            headers[name.ToUpperInvariant()] = values.ToString();
        return headers;
    }
}
