namespace Quill.Network;

/// <summary>How grave an error is, and with that what happens next.</summary>
public enum ErrorLevel
{
    None, Warning, Critical,
    Others, // left to the screen that sent the command
    ClientUpdate, Maintenance, Ban, Inquiry, BreakSharedKey, AccountNotFound,
}

/// <summary>The kinds of errors on this side, or on the way.</summary>
public enum ClientErrorType
{
    None = 0, Timeout = 1, NotFound = 2, WWW = 3,
    FailedEncrypt = 4, FailedCompress = 5, CreateHash = 6,
    InvalidResultCode = 7, InvalidStatusCode = 8, InvalidResponseHash = 9, FailedDecompress = 10, FailedDecrypt = 11, FailedParse = 12,
    DisagreementResourceVersion = 21, GCPError = 22, MemcachedError = 23,
    Unknown = 99,
}

/// <summary>Why a command failed.</summary>
public sealed class NetworkException : Exception
{
    private const int IdsPerLevel = 100000;

    private string message = "";

    /// <summary>For errors that a screen makes up itself.</summary>
    public NetworkException() => (ClientErrorType, ErrorId) = (ClientErrorType.Unknown, -1);

    public NetworkException(ClientErrorType errorType)
    {
        (ClientErrorType, ErrorId) = (errorType, (int)errorType);
        (ErrorLevel, message) = errorType switch
        {
            ClientErrorType.Timeout => (ErrorLevel.Warning, "通信中にタイムアウトしました"),
            ClientErrorType.WWW or ClientErrorType.GCPError or ClientErrorType.MemcachedError => (ErrorLevel.Warning, "通信エラーが発生しました"),
            ClientErrorType.DisagreementResourceVersion => (ErrorLevel.Critical, "データの更新がありました\nタイトルに戻ります"),
            _ => (ErrorLevel.Critical, "通信エラーが発生しました\nタイトルに戻ります"),
        };
        NetworkLog.Error(errorType);
    }

    /// <summary>An error of the server, whose id begins with its level. Its message comes with the answer.</summary>
    public NetworkException(int serverErrorId)
    {
        ErrorId = serverErrorId;
        ErrorLevel = (ErrorLevel)(serverErrorId / IdsPerLevel);
        if (ErrorLevel == ErrorLevel.None)
            (ErrorLevel, ClientErrorType) = (ErrorLevel.Critical, ClientErrorType.Unknown);
    }

    public ErrorLevel ErrorLevel { get; }
    public ClientErrorType ClientErrorType { get; }

    /// <summary>The server's, or the number of the client's error type.</summary>
    public int ErrorId { get; }

    /// <summary>Why the server has refused a command, if that is the error: all its codes are of the level that screens answer themselves.</summary>
    public NetworkResultCode ResultCode => (NetworkResultCode)ErrorId;

    /// <summary>The message for the player.</summary>
    public override string Message => message;

    public void SetMessage(string text) => message = text;
}
