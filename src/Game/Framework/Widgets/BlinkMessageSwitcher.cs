namespace BRIO.Menu;

/// <summary>Shows messages in turn; the animation that blinks the label asks for the next one.</summary>
public sealed class BlinkMessageSwitcher : Component
{
    [Authored] private Label message = null!;
    private IReadOnlyList<string> messageList = [];
    private int messageIndex;

    public void SetData(IReadOnlyList<string> list)
    {
        messageList = list;
        Show();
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
