namespace Quill.Network;

public delegate void SucceededDelegate();
public delegate void ErrorDelegate(NetworkException exception);
public delegate void CriticalDelegate();
public delegate void ResourceVersionDelegate(NetworkException exception);

/// <summary>
/// A request to the game server and its answer. A command is declared by its wire format alone: its parameters are the
/// fields of the request, the fields of its <c>Answer</c> those of the answer, in this order and under these names.
/// The rest of the class is generated. Once it has succeeded, the answer is its <c>ResponseData</c>.
/// </summary>
[Wire]
public abstract partial class CommandBase(string apiName)
{
    public string ApiName { get; } = apiName;

    public abstract RequestBodyBase Request { get; }

    /// <summary>The whole answer, or null until it has come.</summary>
    public ResponseBodyBase? ResponseBase { get; protected set; }

    public SucceededDelegate? SucceededEvent { get; set; }
    public ErrorDelegate? ErrorEvent { get; set; }

    /// <summary>All waiting commands were given up.</summary>
    public CriticalDelegate? CriticalEvent { get; set; }

    /// <summary>The answer belongs to newer content than this client has loaded.</summary>
    public ResourceVersionDelegate? ResourceVersionEvent { get; set; }

    /// <summary>When it fails on its way, the player can only send it again.</summary>
    public bool IsForceRetry { get; set; }

    public abstract void SetResponseBody(IDecodedData data);

    public abstract class RequestBodyBase
    {
        /// <summary>Fills in what is known only when the request leaves.</summary>
        public abstract void SetRequired(Sender sender);
    }

    public abstract class RequestBodyBase<TApi, TUser> : RequestBodyBase
        where TApi : ApiBase, new()
        where TUser : UserBase, new()
    {
        public TApi api = new();
        public TUser user = new();

        public override void SetRequired(Sender sender)
        {
            api.SetRequired(sender);
            user.SetRequired(sender);
        }
    }

    public class ApiBase
    {
        private const int Android = 2;

        public string atime = "";
        public int platform;
        public string cver = "";

        public virtual void SetRequired(Sender sender)
        {
            atime = new DateTimeOffset(Run.Clock.UtcNow).ToLocalTime().ToString("yyyyMMdd't'HHmmsszzzfff");
            platform = Android; // the server knows no desktop
            cver = sender.ClientVersion;
        }
    }

    public class UserBase
    {
        public virtual void SetRequired(Sender sender) { }
    }

    public abstract partial class ResponseBodyBase
    {
        public long timestamp;
        public string message, res_ver;

        public abstract ResponseDataBase Data { get; }
    }

    public abstract class ResponseBodyBase<TData> : ResponseBodyBase where TData : ResponseDataBase, new()
    {
        public TData data = new();

        public override ResponseDataBase Data => data;
    }

    /// <summary>Fields that any answer may bring along: a change of the session or of the account.</summary>
    public partial class ResponseDataBase
    {
        public string sessionid, shared_key, uid, pwd, url_update;
    }
}

/// <summary>The installation and the account that requests come from.</summary>
public sealed class Sender
{
    public required string ClientVersion { get; init; }
    public required string Uuid { get; init; }
    public required string UserId { get; init; }
    public required string Password { get; init; }
}

/// <summary>An answer that can be read as a record.</summary>
public interface IDecodedData
{
    T Get<T>() where T : new();
}
