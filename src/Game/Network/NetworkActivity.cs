namespace Quill.Network;

/// <summary>The session with the server. Requests and answers are enciphered and signed with its key.</summary>
public sealed class NetworkActivity(string sharedKey)
{
    public string SharedKey { get; private set; } = sharedKey;

    /// <summary>Empty until an answer has given one.</summary>
    public string SessionId { get; private set; } = "";

    /// <summary>The server's time at its last answer.</summary>
    public long TimeStamp { get; private set; }

    public void Initialize(string sharedKey) => (SharedKey, SessionId, TimeStamp) = (sharedKey, "", 0);

    /// <summary>Takes what an answer brings; empty texts change nothing.</summary>
    public void Update(string sharedKey, string sessionId, long timeStamp)
    {
        TimeStamp = timeStamp;
        if (sharedKey.Length > 0)
            SharedKey = sharedKey;
        if (sessionId.Length > 0)
            SessionId = sessionId;
    }
}
