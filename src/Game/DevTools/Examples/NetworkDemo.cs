/*
 * Lists the known API commands as buttons and plays the chosen one with a request that can be
 * edited first. Choosing creates a command and puts its JSON in the text field; playing writes the
 * edited text back, logs in and sends it. The traffic list reads from the network log's channel.
 */
using BRIO;

namespace Quill.Network.Example;

/// <summary>Plays any command with its request as it is written here, and shows the traffic with the server.</summary>
public sealed class Demo : Component
{
    [Authored] private ScrollView commands;
    [Authored] private Button commandButton; // copied for each command
    [Authored] private TextInput requestJson;
    [Authored] private Button playButton;
    [Authored] private Button logOutButton;
    [Authored] private DebugLogList traffic;

    private CommandBase? currentCommand;

    protected override void Started()
    {
        traffic.Log = NetworkLog.Channel;
        foreach (var api in DebugApi.All.OrderBy(static api => api.ClassName, StringComparer.Ordinal))
        {
            var button = commandButton.Copy(commands.Content);
            button.Text = api.ClassName;
            this.OnTap(button, () => Choose(api.Create()));
        }
        playButton.Interactable = false;
        this.OnTap(playButton, () => this.Perform(Play, isWithPlayer: true));
        this.OnTap(logOutButton, () =>
        {
            NetworkLog.Clear();
            traffic.RefreshLogTexts();
            LoginManager.Instance.Logout();
        });
    }

    /// <summary>
    /// The play button is enabled only here, which is why Play can rely on currentCommand being
    /// set.
    /// </summary>
    private void Choose(CommandBase command)
    {
        currentCommand = command;
        requestJson.Text = command.RequestJson;
        playButton.Interactable = true;
    }

    private async Task Play()
    {
        // Held locally, so choosing another command during the awaits doesn't change which one is
        // sent or named in the log.
        var command = currentCommand!;
        command.RequestJson = requestJson.Text;
        if (!await DebugCommandExecuter.LogIn())
            return;
        if (await command.PlayAsync() is { } error)
            Run.Log.Error($"{command.ApiName}: {error.Message}");
        else
            Run.Log.Info("Succeeded");
    }
}
