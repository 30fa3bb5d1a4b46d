/*
 * Shows the size of what is missing and turns the closing of the dialog into a single answer. Init
 * sets the answer to cancel; the ok button changes it to download before it closes, the cancel
 * buttons only close, and the close event delivers the answer that stands. In debug mode the
 * dialog also edits the number of side-by-side downloads that LoadManager holds.
 */
using BRIO.Load;
using Quill;

namespace BRIO;

/// <summary>Asks before much is downloaded, and says how much it is.</summary>
public sealed class DownloadConfirmPopup : BasePopup
{
    private const float ClickInterval = 0.5f;

    /// <summary>Lets developers choose how many downloads run side by side.</summary>
    public sealed class DownloadProcessOption
    {
        public SceneObject Content = null!;
        public Label ProcessCountText = null!;
        public Button IncreaseButton = null!;
        public Button DecreaseButton = null!;
    }

    [Authored] private Label sizeText;
    [Authored] private Button okButton;
    [Authored] private Button[] cancelButtonList = [];
    [Authored] private DownloadProcessOption option = new();

    private int processCount;

    public void Init(DownloadModel asset, Action? downloadEvent, Action? cancelEvent)
    {
        sizeText.Text = DownloadManager.Instance.GetRestDownloadSizeText(asset);
        // A player who goes back, in whatever way, has declined.
        var answer = cancelEvent;
        // Reads the answer when the popup closes, not now, so the ok button can still change it.
        CloseEvent += () => answer?.Invoke();
        okButton.OnClickAsObservableWithTime(ClickInterval).Subscribe(_ =>
        {
            // Has to come before Close, whose event would otherwise deliver the cancel answer.
            answer = downloadEvent;
            Close();
        }).AddTo(this);
        foreach (var button in cancelButtonList)
            button.OnClickAsObservableWithTime(ClickInterval).Subscribe(_ => Close()).AddTo(this);
        option.Content.Active = BasicConfig.Instance.IsDebugMode;
        if (!BasicConfig.Instance.IsDebugMode)
            return;
        SetProcessCount(LoadManager.Instance.DownloadOnlyProcessCount);
        option.IncreaseButton.Clicks.Subscribe(_ => SetProcessCount(processCount + 1)).AddTo(this);
        option.DecreaseButton.Clicks.Subscribe(_ => SetProcessCount(Math.Max(1, processCount - 1))).AddTo(this);
    }

    private void SetProcessCount(int count)
    {
        processCount = count;
        option.ProcessCountText.Text = $"Process Count [{count}]";
        // On opening, the count comes from the manager itself, so only the label is written.
        if (count != LoadManager.Instance.DownloadOnlyProcessCount)
            LoadManager.Instance.UpdateDownloadOnlyProcess(count);
    }
}
