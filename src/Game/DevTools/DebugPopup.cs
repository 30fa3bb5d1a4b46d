namespace BRIO;

/// <summary>Buttons with which developers change the screen below, with a number where it needs one.</summary>
public sealed class DebugPopup : BasePopup
{
    [Authored] private Label titleText;
    [Authored] private TextInput numberInput;
    [Authored] private SceneObject buttonRoot;
    [Authored] private Button button; // copied for each entry

    /// <param name="Text">The name of the change.</param>
    /// <param name="Do">Gets the number.</param>
    public sealed record Entry(string Text, Func<int, Task> Do)
    {
        public Entry(string text, Action act) : this(text, _ =>
        {
            act();
            return Task.CompletedTask;
        }) { }
    }

    public static void Show(string title, bool hasNumber, params Entry[] entries) => OpenFromAssetBundle<DebugPopup>("Debug/DebugPopup", popup =>
    {
        popup.titleText.Text = title;
        popup.numberInput.Object.Active = hasNumber;
        foreach (var entry in entries)
        {
            var made = popup.button.Copy(popup.buttonRoot);
            (made.Object.Active, made.Text) = (true, entry.Text);
            popup.OnTap(made, () => popup.Do(entry));
        }
    });

    private void Do(Entry entry)
    {
        if (!int.TryParse(numberInput.Text, out var number))
        {
            PopupManager.Instance.Error("数を入力してください。");
            return;
        }
        this.Perform(async () =>
        {
            await entry.Do(number);
            PopupManager.Instance.OpenOKSS($"{entry.Text}：できました。\n画面をひらきなおすと、見えます。", null);
        }, isWithPlayer: true);
    }
}
