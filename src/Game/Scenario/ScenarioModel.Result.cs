using Quill.Network;

namespace BRIO.Menu.Scenario;

/// <summary>Reports that a story was read, and keeps what it brought.</summary>
partial class ScenarioModel
{
    /// <summary>The server's errors for stories that were read before, which is no error to the reader.</summary>
    private const int MainRead = 302801, CardRead = 302802, LessonRead = 302803, LinkRead = 302804, EventRead = 302805;

    /// <summary>The rewards of the last story, until the story menu has shown them.</summary>
    public ItemModel[]? GetRewardItemList { get; private set; }

    public bool IsRewardItem => GetRewardItemList is { } items && Array.Exists(items, static item => item.Type != ItemType.Costume);
    public ItemModel[] GetRewardItems() => Array.FindAll(GetRewardItemList!, static item => item.Type != ItemType.Costume);
    public ItemModel? GetRewardCostumeItem() => Array.Find(GetRewardItemList!, static item => item.Type == ItemType.Costume);

    public void SetRewardList(Common.ItemData[]? items)
    {
        if (items is { Length: > 0 })
            GetRewardItemList = ItemModel.Create(items);
    }

    public void ClearRewardList() => GetRewardItemList = null;

    /// <summary>The end of the story was reached. Only stories that bring something are reported. Without an answer the game starts again.</summary>
    public void RequestResult(Action completed) => ScreenStep.Follow(Report, completed, static error =>
    {
        if (error is not OperationCanceledException)
            PopupManager.Instance.ErrorCritical(error);
    });

    private Task Report()
    {
        SetAdjustStoryEnd();
        if (!GameModel.IsTutorialEnd || IsDebug)
            return Task.CompletedTask;
        KpiModel.KpiLog();
        return Type switch
        {
            ScenarioType.Main => ReportMain(),
            ScenarioType.Card => ReportCard(),
            ScenarioType.LessonTalk => ReportLesson(),
            ScenarioType.LinkSkill => ReportLink(),
            ScenarioType.Event => ReportEvent(),
            _ => Task.CompletedTask,
        };
    }

    private async Task ReportMain()
    {
        var told = await Send(read => new StoryMainClear(PartId, ChapterId, StoryId,
            read.SkipParam, read.VoiceParam, read.AutoParam, read.StoryTimeParam, read.LogParam, read.HideParam), MainRead);
        if (told is { ResponseData: var answer })
            Take(answer.get_reward_list, answer.present_count, answer.app_notification);
    }

    private async Task ReportCard()
    {
        var told = await Send(read => new StoryCardClear(ChapterId, StoryId,
            read.SkipParam, read.VoiceParam, read.AutoParam, read.StoryTimeParam, read.LogParam, read.HideParam), CardRead);
        if (told is { ResponseData: var answer })
            Take(answer.get_reward_list, answer.present_count, answer.app_notification);
    }

    private async Task ReportLesson()
    {
        var told = await Send(read => new StoryLessonClear(ChapterId, StoryId,
            read.SkipParam, read.VoiceParam, read.AutoParam, read.StoryTimeParam, read.LogParam, read.HideParam), LessonRead);
        if (told is { ResponseData: var answer })
            Take(answer.get_reward_list, answer.present_count, null);
    }

    private async Task ReportLink()
    {
        var told = await Send(read => new StoryLinkClear(ChapterId, StoryId,
            read.SkipParam, read.VoiceParam, read.AutoParam, read.StoryTimeParam, read.LogParam, read.HideParam), LinkRead);
        if (told is { ResponseData: var answer })
            Take(answer.get_reward_list, answer.present_count, null);
    }

    /// <summary>Reports a story of an event, or a broadcast that was seen again.</summary>
    public async Task ReportEvent()
    {
        var told = await Send(read => new StoryEventClear(ChapterId, StoryId,
            read.SkipParam, read.VoiceParam, read.AutoParam, read.StoryTimeParam, read.LogParam, read.HideParam), EventRead);
        if (told is { ResponseData: var answer })
            Take(answer.get_reward_list, answer.present_count, answer.app_notification);
    }

    /// <summary>Sends a report until it gets through, each time with how the story was read. Answers nothing if it had been read before.</summary>
    private async Task<T?> Send<T>(Func<ScenarioKpiModel, T> report, int isRead) where T : CommandBase
    {
        while (true)
        {
            var command = report(KpiModel);
            if (await command.PlayAsync() is not { } error)
                return command;
            if (error.ErrorId == isRead)
                return null;
            if (error.ErrorLevel != ErrorLevel.Warning)
                throw error;
        }
    }

    private void Take(Common.ItemData[] rewards, int presentCount, Common.AppNotificationData? notification)
    {
        SetRewardList(rewards);
        UserModelManager.Instance.SetPresentCount(presentCount);
        AppNotificationModel.Add(notification);
    }
}
