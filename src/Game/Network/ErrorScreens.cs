namespace Quill.Network;

/// <summary>
/// The screens to which errors of the server lead. The framework puts its dialogs, the maintenance screen and the restart
/// in; without them errors are logged and answered after a moment.
/// </summary>
public sealed class ErrorScreens : SingletonClass<ErrorScreens>
{
    /// <summary>Shows a text with one button.</summary>
    public Action<string, Action> Error { get; set; } = static (text, pressed) =>
    {
        Run.Log.Error(text);
        NetworkManager.Instance.AfterReal(1, pressed);
    };

    public Action Restart { get; set; } = static () => NetworkManager.Instance.LogOut();

    public Action AppUpdate { get; set; } = static () => Run.Log.Error("This version of the game is too old for the server");

    /// <summary>Gets whether the maintenance prepares a release, and the server's message.</summary>
    public Action<bool, string> Maintenance { get; set; } = static (_, message) => Run.Log.Error(message);

    /// <summary>Deletes the lesson and the broadcast that could still be resumed.</summary>
    public Action ForgetInterrupted { get; set; } = static () => { };
}
