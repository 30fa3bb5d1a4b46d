using BRIO.Menu.Lesson;
using BRIO.Menu.Recording;
using Quill.Network;

namespace BRIO.Menu.Event;

// The event's lessons and recordings, and what the player has chosen of them
partial class EventModel
{
    public LessonProductModel? LessonProduct { get; private set; }
    public CampaignModel LessonCampaign { get; private set; } = new();
    public int SelectLessonHeroineId { get; private set; }
    public LessonHeroineGroupModel? LessonHeroineGroup =>
        LessonProduct?.LessonHeroineGroupList.FirstOrDefault(group => group.HeroineId == SelectLessonHeroineId);

    /// <summary>First the event's usual recording, then the one that is there for a while.</summary>
    public EventRecordingProductModel[] RecordingProductList { get; private set; } = [];
    public CampaignModel RecordingCampaign { get; private set; } = new();

    // Places in the lists of products, chapters and levels; -1 for nothing chosen yet
    public int SelectProductIndex { get; private set; } = -1;
    public int SelectChapterIndex { get; private set; } = -1;
    public int SelectLevelIndex { get; private set; } = -1;

    // The same, while the player records something that is there only for a while
    public int TempProductIndex { get; private set; } = -1;
    public int TempChapterIndex { get; private set; } = -1;
    public int TempLevelIndex { get; private set; } = -1;

    public EventRecordingProductModel NormalProduct => RecordingProductList[0];
    public EventRecordingProductModel RecordingProduct => RecordingProductList[SelectProductIndex];
    public RecordingChapterModel RecordingChapter => RecordingProduct.RecordingChapterList[SelectChapterIndex];
    public RecordingStageModel RecordingLevel => RecordingChapter.LevelList[SelectLevelIndex];

    public int RecordingChapterId => RecordingChapter.Id;
    public LevelType RecordingLevelType => RecordingLevel.Level;

    // The last that is open. The server opens the first of each.
    public int DefaultSelectProductIndex => Math.Max(0, Array.FindLastIndex(RecordingProductList, static product => product.IsUnlock));
    public int DefaultSelectChapterIndex => Math.Max(0, Array.FindLastIndex(RecordingProduct.RecordingChapterList, static chapter => chapter.IsUnlock));
    public int DefaultSelectLevelIndex => Math.Max(0, Array.FindLastIndex(RecordingChapter.LevelList, static level => level.IsUnlock));

    /// <summary>Gets the event's lesson, and the event itself if it is not known yet.</summary>
    public async Task RequestLessonSelect()
    {
        if (EventInfo is null)
            await RequestTop(EventId);
        var data = await new EventLessonSelectList(EventId).Send();
        LessonProduct = LessonModel.Instance.SetLessonResponseData(data, ProductId, TimeManager.GetUnixTimeFromDateTime(EventInfo!.EndAt));
        LessonSaveData.Delete(0);
        LessonCampaign = new CampaignModel(data.campaign);
    }

    public async Task RequestRecordingSelect()
    {
        var data = await new EventRecordingSelectList(EventId).Send();
        RecordingProductList = Array.ConvertAll(data.recording_list, recording => new EventRecordingProductModel(ProductId, recording));
        IsAddRecording = Array.Exists(RecordingProductList, static product => product.EventRecordingType == EventRecordingType.Add);
        RecordingCampaign = new CampaignModel(data.campaign);
        RecordingModel.Instance.SetBoostData(data.boost);
        if (RecordingProductList.Length > 0)
            return;
        var error = new NetworkException();
        error.SetMessage("収録が存在しません");
        throw error;
    }

    /// <summary>A recording has brought points, and perhaps stories.</summary>
    public void TakeRecording(CommonEvent.PointResultData data)
    {
        IsRequestTop = true;
        TotalPoint = data.total_point;
        SetUnlockStory(data.unlock_story_list ?? []);
        if (data.ticket is { type: > 0 } ticket)
            Ticket = UserModelManager.Instance.SetItemData(ticket);
        if (data.scout_coin is { type: > 0 } coin && HasExtraBox)
            ScoutCoin = UserModelManager.Instance.SetItemData(coin);
        if (data.is_add_recording)
            UpdateTempIndex();
        else if (RecordingModel.Instance.SelectProduct?.EventRecordingType == EventRecordingType.Add)
            UpdateSelectIndex();
    }

    public void SetHeroine(int heroineId) => SelectLessonHeroineId = heroineId;

    // A choice never lies behind what is open. What was chosen stays where it still can.

    public void SetProductIndex(int index)
    {
        SelectProductIndex = Limit(index, DefaultSelectProductIndex);
        SetChapterIndex(SelectChapterIndex);
    }

    public void SetChapterIndex(int index)
    {
        SelectChapterIndex = Limit(index, DefaultSelectChapterIndex);
        SetLevelIndex(SelectLevelIndex);
    }

    public void SetLevelIndex(int index) => SelectLevelIndex = Limit(index, DefaultSelectLevelIndex);

    private static int Limit(int index, int last) => index >= 0 && index <= last ? index : last;

    public void ResetSelectIndex() => (SelectProductIndex, SelectChapterIndex, SelectLevelIndex) = (-1, -1, -1);

    /// <summary>Keeps the choice while the player records something that is there only for a while.</summary>
    public void UpdateTempIndex() => (TempProductIndex, TempChapterIndex, TempLevelIndex) = (SelectProductIndex, SelectChapterIndex, SelectLevelIndex);

    public void UpdateSelectIndex() => (SelectProductIndex, SelectChapterIndex, SelectLevelIndex) = (TempProductIndex, TempChapterIndex, TempLevelIndex);
}

/// <summary>A recording of an event.</summary>
public sealed class EventRecordingProductModel : RecordingProductModel
{
    public EventRecordingProductModel(int productId, Api.EventRecordingSelectList.Answer.RecordingData data)
        : base(productId, data.recording_product, RecordingType.Event, (EventRecordingType)data.recording_type) => EndAt = At(data.end_at);

    /// <summary>A recording that is an event of its own.</summary>
    public EventRecordingProductModel(int productId, Api.CommonRecording.ProductData data, long endAt)
        : base(productId, data, RecordingType.Extra, EventRecordingType.Normal) => EndAt = At(endAt);

    /// <summary>Only what is there for a while has an end of its own.</summary>
    public DateTime EndAt { get; }
    public bool IsEnd => TimeManager.Instance.GetCurrentDateTime() >= EndAt;
    public TimeSpan RemainTime => IsEnd ? TimeSpan.Zero : EndAt - TimeManager.Instance.GetCurrentDateTime();

    private static DateTime At(long time) => time == 0 ? default : TimeManager.GetDateTimeFromUnixTime(time);
}
