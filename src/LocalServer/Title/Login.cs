namespace LocalServer;

/// <summary>How a player proves who they are.</summary>
public sealed class Login
{
    private const int PageHashLength = 10;

    public string password_hash = "";
    public string page_hash_hash = ""; // pages are opened with the beginning of the password
    public string transfer_password_hash = "";

    // Guesses at other accounts' transfer passwords, on one day
    public int transfer_tries;
    public long transfer_tries_day;

    /// <summary>The only time that the new password can be read.</summary>
    public string Renew()
    {
        var password = Secret.NewText(40);
        password_hash = Secret.Hash(password);
        page_hash_hash = Secret.Hash(password[..PageHashLength]);
        return password;
    }

    public bool IsRight(string password) => Secret.IsRight(password, password_hash);
}
