namespace BRIO.Menu;

/// <summary>Shows messages in turn; the animation that blinks the label asks for the next one. A single message just stays.</summary>
public sealed class BlinkMessageSwitcher : Component
{
    [Authored] private Label message = null!;
    private IReadOnlyList<string> messageList = [];
    private int messageIndex;

    public void SetData(IReadOnlyList<string> list)
    {
        messageList = list;
        Show();
        if (Get<Animator>() is var blink && blink.Exists())
            (blink.Enabled, Get<Group>()!.Alpha) = (list.Count > 1, 1);
    }

    public void OnNextMessage()
    {
        messageIndex++;
        Show();
    }

    private void Show()
    {
        messageIndex = messageList.Count == 0 ? 0 : messageIndex % messageList.Count;
        message.Text = messageList.Count == 0 ? "" : messageList[messageIndex];
    }
}
