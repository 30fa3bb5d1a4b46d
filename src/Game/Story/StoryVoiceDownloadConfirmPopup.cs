namespace BRIO.Menu.Story;

/// <summary>Asks whether a story shall be told with voices that are not on this device yet. It fetches nothing itself.</summary>
public sealed class StoryVoiceDownloadConfirmPopup : BasePopup
{
    [Authored] private Label downloadSizeText;
    [Authored] private Button voiceYesButton;
    [Authored] private Button voiceNoButton;

    public static void Show(DownloadModel model, Action<bool> onCompletedEvent) =>
        OpenFromAssetBundle<StoryVoiceDownloadConfirmPopup>("Story/StoryVoiceDownloadConfirmPopup", popup => popup.Init(model, onCompletedEvent));

    public void Init(DownloadModel model, Action<bool> onCompletedEvent)
    {
        downloadSizeText.SetTextFormat(DownloadManager.Instance.GetRestDownloadSizeText(model));
        this.OnTap(voiceYesButton, () => Close(_ => onCompletedEvent(true)));
        this.OnTap(voiceNoButton, () => Close(_ => onCompletedEvent(false)));
    }
}
