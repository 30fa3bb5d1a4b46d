using BRIO.Load;

namespace BRIO;

public enum SequenceExceptionType { LoadSceneFailed, SceneBaseNotFound, InitializeFailed, LoadBackgroundFailed, DownloadCancel, Others }

/// <param name="exception">The error that the player is told; none if they know already, and only the change of screens ends.</param>
public delegate void SequenceErrorDelegate(SequenceException? exception);

/// <summary>Why a screen could not be opened, in words for the player.</summary>
public sealed class SequenceException : Exception
{
    private readonly string errorMessage;

    public SequenceException(SequenceExceptionType type, Exception? exception) : base(null, exception) => (ErrorType, errorMessage) = (type,
        type == SequenceExceptionType.DownloadCancel
            ? "画面表示に必要なリソースのダウンロードを\nキャンセルしました。"
            : exception is LoadException { ErrorType: LoadErrorType.Damaged } ? exception.Message : "シーンの読み込みに失敗しました");

    public SequenceException(Exception exception) : base(null, exception) => (ErrorType, errorMessage) = (SequenceExceptionType.Others, exception.Message);

    /// <summary>The error in words for the player; none for what was given up: that needs no word.</summary>
    public static SequenceException? Of(Exception exception) => exception switch
    {
        SequenceException known => known,
        OperationCanceledException => null,
        _ => new(exception),
    };

    public SequenceExceptionType ErrorType { get; set; }
    public override string Message => errorMessage;
}
