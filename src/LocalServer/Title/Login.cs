using Engine;

namespace LocalServer;

/// <summary>The passwords with which a player proves who they are.</summary>
[SavedAs("Login")]
public sealed class Login
{
    private const int BeginningLength = 10;

    public string password_hash = "";
    public string page_hash = ""; // of the password's beginning, with which pages are opened
    public string transfer_password_hash = "";
    public bool is_moving; // to a device that has not logged in yet

    public Mistakes own_mistakes = new(); // with other accounts' transfer passwords
    public Mistakes mistakes = new(); // of others with this one's

    /// <summary>The wrong passwords of one day.</summary>
    public sealed class Mistakes
    {
        public long day;
        public int count;

        public int On(long today) => day == today ? count : 0;
        public void Add(long today) => (day, count) = (today, On(today) + 1);
    }

    /// <summary>The only time that the new password can be read.</summary>
    public string Renew()
    {
        var password = Secret.NewText(40);
        Accept(password);
        return password;
    }

    internal void Accept(string password)
    {
        password_hash = Secret.Hash(password);
        page_hash = Secret.Hash(password[..Math.Min(BeginningLength, password.Length)]);
    }

    /// <summary>Ends a transfer. Its password serves once.</summary>
    public void Arrive()
    {
        if (is_moving)
            (is_moving, transfer_password_hash) = (false, "");
    }

    public bool IsRight(string password) => Secret.IsRight(password, password_hash);

    public bool IsRightForPages(string beginning) => Secret.IsRight(beginning, page_hash);
}
