namespace BRIO;

/// <summary>The messages for players when the microblog refuses a post.</summary>
public static class TwitterError
{
    public static string GetErrorMessageByCode(int code) => code switch
    {
        185 => "ツイート数の上限を超えました",
        186 => "文字数が長すぎます",
        187 => "重複するツイートです",
        _ => "ツイートに失敗しました",
    };
}
