using System.Text;

namespace Engine;

/// <summary>
/// A microblog that never leaves this machine: it lets everybody in who types some digits, and keeps the posts in the data
/// folder.
/// </summary>
public sealed class Posting
{
    private const int Duplicate = 187;

    private string last = "";

    /// <summary>The page that tells the player a PIN; whoever serves one says where.</summary>
    public string SignInPage { get; set; } = "";

    /// <summary>Answers the name of the account, or nothing if the PIN is wrong.</summary>
    public string? SignIn(string pin) => pin.Length >= 4 && pin.All(char.IsAsciiDigit) ? $"player{pin}" : null;

    /// <param name="account">As it was given when signing in.</param>
    /// <param name="text">The words of the post; not the same twice in a row.</param>
    /// <param name="png">A picture to go with it.</param>
    /// <param name="done">Called when the post is there.</param>
    /// <param name="failed">Gets the service's error code.</param>
    public void Post(string account, string text, byte[]? png, Action done, Action<int> failed)
    {
        var posts = Run.Files.Data;
        var name = $"posts/{Run.Clock.UtcNow:yyyyMMdd-HHmmss}-{Run.Clock.Frame}";
        var isNew = text != last;
        last = text;
        Run.Errands.Send($"post as {account}", () =>
        {
            if (!isNew)
                return Duplicate;
            posts.Write(name + ".txt", Encoding.UTF8.GetBytes($"{account}\n{text}\n"));
            if (png is not null)
                posts.Write(name + ".png", png);
            return 0;
        }, code =>
        {
            if (code == 0)
                done();
            else
                failed(code);
        }, _ => failed(0));
    }
}
