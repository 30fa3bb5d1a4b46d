using BRIO.Sound;

namespace BRIO.Menu;

/// <summary>Fetches all voices of the stories at once, for players who will be without a connection.</summary>
public sealed class VoiceDownloadPopup : BasePopup
{
    /// <summary>The kind of event story that is told with voices.</summary>
    private const int VoicedEvent = 1;

    [Authored] private Label downloadSizeText;
    [Authored] private Button okButton;

    /// <summary>The voices of all stories that have some.</summary>
    private static DownloadModel Batch =>
        new(cueSheetNameList: GetCueSheetNameList().Where(static name => CriSoundManager.Instance.Manifest.Find(name) is not null), displayImage: true);

    public static string[] GetCueSheetNameList()
    {
        var master = MasterModelManager.Instance;
        return
        [
            .. master.StoryMainMasterList.Select(static story => Name(CueSheetType.ScenarioMain, story.Id, story.ChapterId, story.ScenarioId)),
            .. master.StoryCardMasterList.Where(static story => story.IsVoice)
                .Select(static story => Name(CueSheetType.ScenarioCard, story.Id, story.CardMasterId, story.Friendship)),
            // The number holds the lesson in its ten thousands and the chapter in its hundreds.
            .. master.StoryLessonMasterList.Where(static story => story.IsVoice)
                .Select(static story => Name(CueSheetType.ScenarioLesson, story.Id / 10000, story.Id % 10000 / 100, story.Id)),
            .. master.StoryLinkMasterList.Select(static story => Name(CueSheetType.ScenarioLink, story.LinkBonusId)),
            .. master.StoryEventMasterList.Where(static story => (int)story.Type == VoicedEvent && story.IsVoice)
                .Select(static story => Name(CueSheetType.ScenarioEvent, story.Id, story.ScenarioId)),
            .. master.BroadcastScheduleMasterList.Select(static story => Name(CueSheetType.BroadCast, story.Id, story.StoryId)),
        ];

        static string Name(CueSheetType type, params int[] args) => new CueSheetCommand(type, args).CueSheetName;
    }

    /// <summary>The size of the voices that are still missing on this device, in bytes.</summary>
    public static long GetDownloadSize() => DownloadManager.Instance.GetRestDownloadSize(Batch);

    public void Init()
    {
        var batch = Batch;
        var hasMore = DownloadManager.Instance.GetRestDownloadSize(batch) > 0;
        downloadSizeText.Text = hasMore ? DownloadManager.Instance.GetRestDownloadSizeText(batch) : "--";
        okButton.Interactable = hasMore;
        this.OnTap(okButton, () => DownloadManager.Instance.Download(batch, completedEvent: () => Close()));
    }
}
