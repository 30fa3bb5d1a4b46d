using Headers = System.Collections.Generic.IEnumerable<System.Collections.Generic.KeyValuePair<string, string>>;

namespace Engine;

/// <summary>
/// Requests to servers. Time-outs belong to whoever asks. In a stepped run an answer arrives in the frame after the
/// asking, unless a test gives it some <see cref="Trouble"/>.
/// </summary>
public sealed class Web
{
    /// <summary>In a stepped run, what happens to the request for an address.</summary>
    public Func<string, WebTrouble?> Trouble { get; set; } = static _ => null;

    /// <param name="most">Bytes that the answer may have; a longer one is none.</param>
    public WebRequest Get(string address, Action<WebRequest>? done = null, long most = long.MaxValue) =>
        Send("GET", address, new WebTransfer(() => new HttpRequestMessage(HttpMethod.Get, address), most: most), done);

    /// <inheritdoc cref="Get"/>
    public WebRequest Post(string address, byte[] body, Headers headers, Action<WebRequest>? done = null, long most = long.MaxValue) =>
        Send("POST", address, new WebTransfer(() => WithBody(address, body, headers), most: most), done);

    /// <summary>Fetches into a file, which gets its name only when all of it is there.</summary>
    /// <param name="content">What the file must hold, if that is known.</param>
    /// <param name="turns">Shared by those of whom only some may go at the same time.</param>
    public WebRequest Download(
        string address, Folder folder, string name, Action<WebRequest>? done = null, BundleHash content = default, WebTurns? turns = null) =>
        Send("GET", address, new WebTransfer(() => new HttpRequestMessage(HttpMethod.Get, address), () => folder.Create(name, content), turns: turns), done);

    private static HttpRequestMessage WithBody(string address, byte[] body, Headers headers)
    {
        var content = new ByteArrayContent(body);
        var message = new HttpRequestMessage(HttpMethod.Post, address) { Content = content };
        foreach (var (name, value) in headers)
            if (!message.Headers.TryAddWithoutValidation(name, value))
                content.Headers.TryAddWithoutValidation(name, value);
        return message;
    }

    private WebRequest Send(string method, string address, WebTransfer transfer, Action<WebRequest>? done)
    {
        // The query of an address may tell who asks, and names go to the log.
        var name = $"{method} {address.Split('?')[0]}";
        var trouble = Run.Current.Options.Stepped ? Trouble(address) ?? new WebTrouble { Frames = Run.Errands.Frames(name) } : null;
        var request = new WebRequest(address, trouble?.Progress(Run.Clock.Frame) ?? (() => transfer.Progress), () => trouble is null && transfer.IsWaiting);
        request.Start(Run.Errands.Send(name, Work, Answered, Failed, trouble?.Due));
        return request;

        Task<WebAnswer> Work(CancellationToken token) =>
            trouble is null ? transfer.Run(token) : trouble.Meet(() => transfer.Run(token));

        void Answered(WebAnswer answer)
        {
            using (answer)
            {
                try
                {
                    answer.File?.Name();
                    request.Finish(answer);
                }
                catch (Exception e) when (e is IOException or UnauthorizedAccessException)
                {
                    request.Fail(e);
                }
            }
            done?.Invoke(request);
        }

        void Failed(Exception reason)
        {
            request.Fail(reason);
            done?.Invoke(request);
        }
    }
}
