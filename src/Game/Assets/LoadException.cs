namespace BRIO.Load;

public enum LoadErrorType
{
    None,

    /// <summary>No such file or address.</summary>
    NotFound,

    /// <summary>The load ended well, but with nothing that can be used.</summary>
    Null,

    /// <summary>The load stood still for too long.</summary>
    Timeout,

    /// <summary>No connection, or one that broke.</summary>
    NotConnected,

    Other,

    /// <summary>All of it came, but it was not what the catalogue says.</summary>
    Damaged,
}

/// <summary>Why something could not be loaded, in words for the player.</summary>
/// <param name="name">The address, path or name of what failed.</param>
public sealed class LoadException(LoadErrorType errorType, string name = "") : Exception
{
    public LoadErrorType ErrorType => errorType;

    public override string Message => Quill.QuillDebug.IsActiveLog ? $"{Text}\n{Detail}" : Text;

    public string Detail => errorType switch
    {
        LoadErrorType.NotFound => $"ダウンロードに失敗しました {name}が見つかりませんでした",
        LoadErrorType.Null => $"ダウンロードに失敗しました {name}の情報が空でした",
        _ => name,
    };

    public const string DamagedText = "ゲームのファイルがこわれています。\nゲームを入れなおすと、なおります。\n遊んだデータは、そのまま残ります。";

    private string Text => errorType switch
    {
        LoadErrorType.Timeout => "タイムアウトになりました",
        LoadErrorType.NotConnected => "通信状況が悪いです",
        LoadErrorType.Damaged => DamagedText,
        _ => "エラーが発生しました",
    };
}
