namespace Engine;

public enum PermissionAnswer { Granted, Denied, DeniedForGood }

/// <summary>
/// Services that the game asks of the system around it. A window puts the system's own services in; a run without one logs what
/// would happen.
/// </summary>
public sealed class Platform
{
    internal Platform() { }

    public Device Device { get; } = new();
    public Notifications Notifications { get; } = new();
    public Location Location { get; } = new();
    public Posting Posting { get; } = new();
    public Statistics Statistics { get; } = new();
    public Push Push { get; } = new();

    /// <summary>Opens an address that has been checked.</summary>
    public Action<string> Opener { get; set; } = static address => Run.Log.Info($"Open {address}");

    /// <summary>Opens a page in the browser. Anything but an absolute http or https address is refused.</summary>
    public bool Browse(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || (page.Scheme != Uri.UriSchemeHttp && page.Scheme != Uri.UriSchemeHttps))
        {
            Run.Log.Warning($"Not a page for the browser: {address.Split('?')[0]}");
            return false;
        }
        Opener(page.AbsoluteUri);
        return true;
    }

    /// <summary>Opens a new mail in the player's mail program.</summary>
    public void Mail(string to, string subject, string text) =>
        Opener($"mailto:{Uri.EscapeDataString(to).Replace("%40", "@")}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(text)}");

    /// <summary>Saves a PNG where the player looks for pictures. Answers with its path once the file is there.</summary>
    public void SavePicture(string name, byte[] png, Action<string> done, Action<Exception> failed)
    {
        var pictures = Run.Files.Pictures;
        Run.Errands.Send($"save {name}", () =>
        {
            pictures.Write(name, png);
            return pictures.PathOf(name);
        }, done, failed);
    }

    /// <summary>The player's answer to a question for a permission; a desktop never asks.</summary>
    public Func<string, PermissionAnswer> Permission { get; set; } = static _ => PermissionAnswer.Granted;

    public bool IsPermitted(string permission) => Permission(permission) == PermissionAnswer.Granted;
}
