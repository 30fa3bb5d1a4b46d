/*
 * Takes command lines from the text field, the completions and the script buttons, and hands them
 * to DebugCommandExecuter. Created connects the input, and Show has to be called to attach the log
 * and load the scripts, which arrive later through SetScriptList. Typed lines and script buttons
 * both end in RunLine, which writes the line and its outcome to the log that Show returns.
 */
using Quill;
using Quill.AssetBundle;

namespace BRIO;

/// <summary>The console: a line to type commands into, which knows what can follow, and a button for each script.</summary>
public sealed class DebugCommandArea : Component
{
    private const string BundleName = "Debug/DebugCommand";
    private const int MostCompletions = 12;

    [Authored] private TextInput line;
    [Authored] private Button runButton;
    [Authored] private Label usage;
    [Authored] private ScrollView completions;
    [Authored] private Button completionButton;
    [Authored] private ScrollView scripts;
    [Authored] private Button titleButton;
    [Authored] private Button commandButton;
    [Authored] private DebugLogList list;

    private readonly QuillDebug log = QuillDebug.GetQuillDebug("DebugLog", true);
    private bool isInitialized;

    protected override void Created()
    {
        line.Changes.Subscribe(Complete).AddTo(this);
        line.Ends.Subscribe(text =>
        {
            // Editing can end without Enter too, and then nothing may run.
            if (Run.Input.WentDown(Key.Enter))
                RunLine(text);
        }).AddTo(this);
        this.OnTap(runButton, () => RunLine(line.Text));
        // Fills the usage and the completions before anything is typed.
        Complete("");
    }

    /// <summary>Answers with the channel that tells what comes of the commands.</summary>
    public QuillDebug Show()
    {
        list.Log = log;
        if (!isInitialized)
            LoadScripts();
        return log;
    }

    /// <summary>Scripts have to be what the catalogue says: anything else is not opened.</summary>
    private void LoadScripts()
    {
        // Set before the request, so that another Show during the load does not start a second
        // one. A failure takes it back, and the next Show tries again.
        isInitialized = true;
        var bundle = new AssetBundleRequestCommand(BundleName, LoadType.Network, found => SetScriptList([.. found.All<DebugCommandData>()]), error =>
        {
            isInitialized = false;
            Run.Log.Exception(error);
        });
        bundle.Request();
        // The bundle is held until this component goes.
        Disposable.Create(() => bundle.Release(true)).AddTo(this);
    }

    public void SetScriptList(DebugCommandData[] dataList)
    {
        DebugCommandExecuter.SetDataList(dataList);
        // Scripts without a button are still known to the executer, which got the whole list
        // above.
        foreach (var group in dataList.Where(static data => data.HasButton).GroupBy(static data => data.Category))
        {
            var title = Add(titleButton, scripts, $" - {group.Key} - ");
            var buttons = group.OrderBy(static data => data.Description, StringComparer.Ordinal).Select(data =>
            {
                var button = Add(commandButton, scripts, data.Description);
                // Each category begins folded, and a tap on its title opens it.
                button.Object.Active = false;
                this.OnTap(button, () => RunLine($"script {data.Name}"));
                return button;
            }).ToArray();
            this.OnTap(title, () =>
            {
                // A group has at least one button and all of them switch together, so the first
                // speaks for the rest.
                var isOpen = buttons[0].Object.Active;
                Array.ForEach(buttons, button => button.Object.Active = !isOpen);
            });
        }
    }

    private async void RunLine(string text)
    {
        log.AddLog($"> {text}");
        // A completion leaves a blank at the end. Untrimmed, "api debug/present " would give an
        // empty third word, which DebugArguments refuses.
        log.AddLog(await DebugCommandExecuter.Execute(text.Trim()) ? "終了" : "中断");
    }

    private void Complete(string text)
    {
        // The buttons belong to the text before this change, so they go before new ones are made.
        foreach (var old in completions.Content.Children)
            old.Destroy();
        usage.Text = DebugCompletion.Usage(text);
        foreach (var whole in DebugCompletion.Complete(text).Take(MostCompletions))
            this.OnTap(Add(completionButton, completions, whole), () =>
            {
                // Replaces the whole line, not just its last word; the blank lets the next word
                // follow at once.
                line.Text = whole + " ";
                line.Focus();
            });
    }

    private static Button Add(Button template, ScrollView list, string text)
    {
        var button = template.Copy(list.Content);
        button.Text = text;
        return button;
    }
}
