namespace Engine;

/// <summary>Trouble that a test lets happen to a request on its way.</summary>
public sealed record WebTrouble
{
    /// <summary>How many frames the answer takes. <see cref="Errands.Silent"/>: the request never leaves.</summary>
    public int Frames { get; init; } = 1;

    /// <summary>A status in place of the server, which never hears of the request; 0 refuses the connection.</summary>
    public int? Status { get; init; }

    /// <summary>The server does its work, but the answer breaks off.</summary>
    public bool Cut { get; init; }

    /// <summary>The server does its work, but the answer stands still at this share, for good.</summary>
    public float? StallsAt { get; init; }

    internal int Due => StallsAt is null ? Frames : Errands.Silent - 1;

    internal Func<float> Progress(long start) => () =>
        Frames == Errands.Silent ? 0 : MathF.Min(StallsAt ?? 1, (Run.Clock.Frame - start) / (float)Frames);

    internal async Task<WebAnswer> Meet(Func<Task<WebAnswer>> exchange)
    {
        switch (Status)
        {
            case 0:
                throw new HttpRequestException("Connection refused");
            case { } status:
                return new WebAnswer(status, new Dictionary<string, string> { ["STATUS"] = $"HTTP/1.1 {status} " }, []);
        }
        var answer = await exchange();
        if (!Cut)
            return answer;
        answer.Dispose();
        throw new HttpIOException(HttpRequestError.ResponseEnded, "The answer ended early");
    }
}
