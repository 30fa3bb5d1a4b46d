using Quill.AssetBundle;

namespace BRIO;

/// <summary>Tells the game's web server who opens a page.</summary>
public static class WebReader
{
    private const int HashLength = 10;
    private const string Nobody = "0";

    /// <summary>The address with the player's code and the beginning of the account's password. Other servers' stay as they are.</summary>
    public static string Introduce(string url)
    {
        if (!IsOwn(url))
            return url;
        var (code, password) = (UserModelManager.Instance.UserCode, Api.NetworkManager.SaveData.Password);
        var hash = password.Length == 0 ? Nobody : password[..Math.Min(HashLength, password.Length)];
        url = StringExtensions.AddQueryString(url, "user_code", code.Length == 0 ? Nobody : code);
        return StringExtensions.AddQueryString(url, "hash", Uri.EscapeDataString(hash));
    }

    private static bool IsOwn(string url) =>
        Uri.TryCreate(GameModel.WebviewServerAddress, UriKind.Absolute, out var server)
        && Uri.TryCreate(url, UriKind.Absolute, out var page) && server.IsBaseOf(page);
}
