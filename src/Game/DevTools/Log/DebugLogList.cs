using System.Text.RegularExpressions;
using Quill;

namespace BRIO;

/// <summary>A channel of the debug log as it grows: its values, and below them its last lines, the newest first.</summary>
public sealed partial class DebugLogList : Component
{
    private const int MaxLineCount = 100;

    // The parts above the lines
    private const int FixedChildCount = 2;

    [Authored] private Label keyLogText;
    [Authored] private DebugLogLine logText;
    [Authored] private SceneObject logTextTarget;

    private readonly List<DebugLogLine> createdLogTexts = [];
    private QuillDebug? log;
    private string word = "";
    private int latestLogIndex = -1;

    /// <summary>The channel that is read. Choosing one shows it from scratch.</summary>
    public QuillDebug? Log
    {
        get => log;
        set
        {
            log = value;
            RefreshLogTexts();
        }
    }

    /// <summary>Only lines that hold this are shown, in capitals or not.</summary>
    public string Word
    {
        get => word;
        set
        {
            word = value.Trim();
            RefreshLogTexts();
        }
    }

    /// <summary>All that is shown, as plain text with the oldest line first.</summary>
    public string Text => Tags().Replace(string.Join('\n', createdLogTexts.Select(static line => line.Text).Prepend(keyLogText.Text)), "");

    public void RefreshLogTexts()
    {
        foreach (var line in createdLogTexts)
            line.Object.Destroy();
        createdLogTexts.Clear();
        latestLogIndex = -1;
        Follow();
    }

    protected override void Updated() => Follow();

    private void Follow()
    {
        keyLogText.Text = log?.KeyLogs ?? "";
        if (log is null || log.Logs.Count == latestLogIndex + 1)
            return;
        var fresh = new List<string>();
        for (var i = log.Logs.Count - 1; i > latestLogIndex && fresh.Count < MaxLineCount; i--)
            if (log.Logs[i].Contains(word, StringComparison.OrdinalIgnoreCase))
                fresh.Add(log.Logs[i]);
        latestLogIndex = log.Logs.Count - 1;
        for (var i = fresh.Count - 1; i >= 0; i--)
            Add(fresh[i]);
        while (createdLogTexts.Count > MaxLineCount)
        {
            createdLogTexts[0].Object.Destroy();
            createdLogTexts.RemoveAt(0);
        }
    }

    private void Add(string text)
    {
        var line = logText.Copy(logTextTarget);
        line.Init(text);
        line.Object.SiblingIndex = FixedChildCount;
        createdLogTexts.Add(line);
    }

    [GeneratedRegex("</?(color|size|weight)[^>]*>")]
    private static partial Regex Tags();
}

/// <summary>A line of the log. Where it has several rows, only the first one shows until it is tapped.</summary>
public sealed class DebugLogLine : Component
{
    [Authored] private Label body;
    [Authored] private Button button;

    private bool isOpen;

    public string Text { get; private set; } = "";

    public void Init(string text)
    {
        Text = text;
        button.Interactable = text.Contains('\n');
        Show();
        this.OnTap(button, () =>
        {
            isOpen = !isOpen;
            Show();
        });
    }

    private void Show() => body.Text = !button.Interactable ? Text : isOpen ? $"▲ {Text}" : $"▼ {Text[..Text.IndexOf('\n')]} ▼";
}
