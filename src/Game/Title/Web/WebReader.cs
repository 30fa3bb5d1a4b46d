using Quill.AssetBundle;

namespace BRIO;

/// <summary>The facts about the player that web pages get.</summary>
public static class WebReader
{
    private const int HashLength = 10;
    private const string Nobody = "0";
    private const string UserCodeDirective = "##user_code##";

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

    /// <summary>Opens a link that leads out of the game. It may ask for the player's code.</summary>
    public static void Follow(string link) => Run.Platform.Browse(link.Replace(UserCodeDirective, Uri.EscapeDataString(UserModelManager.Instance.UserCode)));

    private static bool IsOwn(string url) =>
        Uri.TryCreate(GameModel.WebviewServerAddress, UriKind.Absolute, out var server)
        && Uri.TryCreate(url, UriKind.Absolute, out var page) && server.IsBaseOf(page);
}
