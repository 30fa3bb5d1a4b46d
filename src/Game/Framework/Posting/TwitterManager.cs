namespace BRIO;

/// <summary>
/// Lets the player post a picture on a microblog. Every post ends with one of its two callbacks, and touches come back with
/// either.
/// </summary>
public sealed class TwitterManager : SingletonComponent<TwitterManager>
{
    private const string AuthPopup = "Framework/Posting/TwitterAuthPopup";
    private const string PostPopup = "Framework/Posting/TwitterPostPopup";
    private const string NameKey = "PlayerPrefsTwitterNameKey";

    /// <summary>Made when it is first asked for.</summary>
    public static new TwitterManager Instance
    {
        get
        {
            CreateInstance();
            return SingletonComponent<TwitterManager>.Instance;
        }
    }

    /// <summary>The player's account there; empty until they have signed in.</summary>
    public string ScreenName => Run.Preferences.Get(NameKey);

    public bool IsLogined => ScreenName.Length > 0;

    /// <summary>Asks the player to sign in, if they have not, and then for the text.</summary>
    public void TweetWithPostPopup(string message, Texture texture, Action? onTweeted, Action<string>? onError, bool isPortrait = false)
    {
        if (IsLogined)
            ShowTweetPopup(message, texture, onTweeted, onError, isPortrait);
        else
            LoginWithAuthPopup(() => ShowTweetPopup(message, texture, onTweeted, onError, isPortrait), isPortrait);
    }

    public void LoginWithAuthPopup(Action? onAccessTokenFinished, bool isPortrait = false) =>
        Open<TwitterAuthPopup>(AuthPopup, isPortrait).Init(Run.Platform.Posting.SignInPage, pin =>
        {
            if (GenerateAccessToken(pin))
                onAccessTokenFinished?.Invoke();
            else
                PopupManager.Instance.Error("認証に失敗しました");
        });

    /// <summary>Answers whether the service knows the PIN.</summary>
    public bool GenerateAccessToken(string pin)
    {
        if (Run.Platform.Posting.SignIn(pin) is not { } name)
            return false;
        Run.Preferences.Set(NameKey, name);
        return true;
    }

    public void ShowTweetPopup(string message, Texture texture, Action? onTweeted, Action<string>? onError, bool isPortrait = false)
    {
        var popup = Open<TwitterPostPopup>(PostPopup, isPortrait);
        popup.Init(ScreenName, message, texture, text =>
        {
            var posting = UIManager.Instance.Block(this);
            TweetWithImage(text, texture, () =>
            {
                posting.Dispose();
                popup.Close();
                onTweeted?.Invoke();
            }, error =>
            {
                posting.Dispose();
                onError?.Invoke(error);
            });
        });
    }

    public void TweetWithImage(string message, Texture texture, Action? onTweeted, Action<string>? onTweetError) =>
        Post(message, texture.ToPng(), onTweeted, onTweetError);

    public void Tweet(string message, Action? onTweeted, Action<string>? onTweetError) => Post(message, null, onTweeted, onTweetError);

    public void Logout() => Run.Preferences.Delete(NameKey);

    private void Post(string message, byte[]? png, Action? onTweeted, Action<string>? onTweetError) =>
        Run.Platform.Posting.Post(ScreenName, message, png, () => onTweeted?.Invoke(), code => onTweetError?.Invoke(TwitterError.GetErrorMessageByCode(code)));

    /// <summary>On a screen that is held upright, the popup is turned with it.</summary>
    private static T Open<T>(string path, bool isPortrait) where T : BasePopup
    {
        var popup = PopupManager.Instance.OpenPopupFromResources<T>(path);
        if (isPortrait)
            popup.Rotate(90);
        return popup;
    }
}
