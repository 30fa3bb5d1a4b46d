using Quill.Network;

namespace BRIO.Menu.Scenario;

/// <summary>Reports that a story was read, and keeps what it brought.</summary>
partial class ScenarioModel
{
    /// <summary>The server's errors for stories that were read before, which is no error to the reader.</summary>
    private const int MainRead = 302801, CardRead = 302802, LessonRead = 302803, LinkRead = 302804, EventRead = 302805;

    /// <summary>What the last story brought, until somebody has shown it.</summary>
    public ItemModel[]? GetRewardItemList { get; private set; }

    public bool IsRewardItem => GetRewardItemList is { } items && Array.Exists(items, static item => item.Type != ItemType.Costume);
    public ItemModel[] GetRewardItems() => Array.FindAll(GetRewardItemList!, static item => item.Type != ItemType.Costume);
    public ItemModel? GetRewardCostumeItem() => Array.Find(GetRewardItemList!, static item => item.Type == ItemType.Costume);

    public void SetRewardList(Common.ItemData[]? items)
    {
        if (items is { Length: > 0 })
            GetRewardItemList = Array.ConvertAll(items, static item => new ItemModel(item));
    }

    public void ClearRewardList() => GetRewardItemList = null;

    /// <summary>The end of the story was reached. Only stories that bring something are reported.</summary>
    public void RequestResult(Action completed)
    {
        SetAdjustStoryEnd();
        if (!GameModel.IsTutorialEnd || IsDebug)
        {
            completed();
            return;
        }
        KpiModel.KpiLog();
        switch (Type)
        {
            case ScenarioType.Main: RequestMainClear(completed); break;
            case ScenarioType.Card: RequestCardClear(completed); break;
            case ScenarioType.LessonTalk: RequestLessonClear(completed); break;
            case ScenarioType.LinkSkill: RequestLinkClear(completed); break;
            case ScenarioType.Event: RequestEventClearForBroadcast(completed); break;
            default: completed(); break;
        }
    }

    private void RequestMainClear(Action completed)
    {
        var command = new StoryMainClear(PartId, ChapterId, StoryId, KpiModel.SkipParam, KpiModel.VoiceParam, KpiModel.AutoParam, KpiModel.StoryTimeParam, KpiModel.LogParam, KpiModel.HideParam);
        command.Play(() => Take(command.ResponseData.get_reward_list, command.ResponseData.present_count, command.ResponseData.app_notification, completed),
            error => Answer(error, MainRead, completed, () => RequestMainClear(completed)));
    }

    private void RequestCardClear(Action completed)
    {
        var command = new StoryCardClear(ChapterId, StoryId, KpiModel.SkipParam, KpiModel.VoiceParam, KpiModel.AutoParam, KpiModel.StoryTimeParam, KpiModel.LogParam, KpiModel.HideParam);
        command.Play(() => Take(command.ResponseData.get_reward_list, command.ResponseData.present_count, command.ResponseData.app_notification, completed),
            error => Answer(error, CardRead, completed, () => RequestCardClear(completed)));
    }

    private void RequestLessonClear(Action completed)
    {
        var command = new StoryLessonClear(ChapterId, StoryId, KpiModel.SkipParam, KpiModel.VoiceParam, KpiModel.AutoParam, KpiModel.StoryTimeParam, KpiModel.LogParam, KpiModel.HideParam);
        command.Play(() => Take(command.ResponseData.get_reward_list, command.ResponseData.present_count, null, completed),
            error => Answer(error, LessonRead, completed, () => RequestLessonClear(completed)));
    }

    private void RequestLinkClear(Action completed)
    {
        var command = new StoryLinkClear(ChapterId, StoryId, KpiModel.SkipParam, KpiModel.VoiceParam, KpiModel.AutoParam, KpiModel.StoryTimeParam, KpiModel.LogParam, KpiModel.HideParam);
        command.Play(() => Take(command.ResponseData.get_reward_list, command.ResponseData.present_count, null, completed),
            error => Answer(error, LinkRead, completed, () => RequestLinkClear(completed)));
    }

    /// <summary>The same for a story of an event and for a broadcast that was seen again.</summary>
    public void RequestEventClearForBroadcast(Action completed)
    {
        var command = new StoryEventClear(ChapterId, StoryId, KpiModel.SkipParam, KpiModel.VoiceParam, KpiModel.AutoParam, KpiModel.StoryTimeParam, KpiModel.LogParam, KpiModel.HideParam);
        command.Play(() => Take(command.ResponseData.get_reward_list, command.ResponseData.present_count, command.ResponseData.app_notification, completed),
            error => Answer(error, EventRead, completed, () => RequestEventClearForBroadcast(completed)));
    }

    private void Take(Common.ItemData[] rewards, int presentCount, Common.AppNotificationData? notification, Action completed)
    {
        SetRewardList(rewards);
        UserModelManager.Instance.SetPresentCount(presentCount);
        AppNotificationModel.Add(notification);
        completed();
    }

    private static void Answer(NetworkException error, int isRead, Action completed, Action sendAgain)
    {
        if (error.ErrorLevel == ErrorLevel.Warning)
            sendAgain();
        else if (error.ErrorId == isRead)
            completed();
        else
            PopupManager.Instance.ErrorCritical(error);
    }
}
