/*
 * Turns a command into a sealed, signed HTTP post, all of it in the constructor. A failure is not
 * thrown but kept in Exception, which the manager reads before it connects. A retry posts the same
 * object again, with the key and session id of its construction.
 */
namespace Quill.Network;

/// <summary>A command's request as it is posted: the same bytes however often it is sent.</summary>
public sealed class NetworkRequest
{
    public NetworkRequest(CommandBase command, Sender sender, NetworkActivity activity)
    {
        // Lower case covers the whole address, base and path as well as ApiName.
        Url = $"{NetworkManager.BaseApiUrl}{command.ApiName}/".ToLowerInvariant();
        try
        {
            // The sender goes in before the JSON is written; set later, it would be missing from
            // the body.
            command.Request.SetRequired(sender);
            var json = Json.WriteBytes(command.Request);
            try
            {
                Body = Envelope.Seal(json, activity.SharedKey);
                Headers["Content-Type"] = "application/json";
                Headers["Accept-Encoding"] = "gzip";
                // Signs the sealed bytes, not the JSON, so Body has to be set first.
                Headers["hash"] = Envelope.Sign(Body, activity.SharedKey);
            }
            catch (Exception e)
            {
                QuillDebug.LogError(e.Message);
                Exception = new NetworkException(ClientErrorType.CreateHash);
                return;
            }
            if (activity.SessionId.Length > 0)
                Headers["sid"] = activity.SessionId;
            Show(command);
        }
        catch (Exception e)
        {
            QuillDebug.LogError(e.Message);
            Exception = new NetworkException(ClientErrorType.Unknown);
        }
    }

    public string Url { get; }
    public byte[] Body { get; } = [];
    public Dictionary<string, string> Headers { get; } = [];

    /// <summary>Why there is nothing to send.</summary>
    public NetworkException? Exception { get; }

    private void Show(CommandBase command)
    {
        if (!QuillDebug.IsActiveLog)
            return;
        NetworkLog.Add($"Request: {command.RequestJson}");
        NetworkLog.AddLine();
        NetworkLog.Add("Request");
        NetworkLog.AddLine();
        NetworkLog.Add($"URL: {Url}");
        // The session id is logged by its name only.
        foreach (var (name, value) in Headers)
            NetworkLog.Add(name == "sid" ? name : $"{name}: {value}");
        NetworkLog.AddLine();
    }
}
