using BRIO.Menu.Lesson;
using BRIO.Menu.Recording;
using Quill.Network;

namespace BRIO.Menu.Event;

// The event's lessons and recordings, and what the player has chosen of them
partial class EventModel
{
    public LessonProductModel? LessonProduct { get; private set; }
    public CampaignModel LessonCampaign { get; private set; } = new();
    public int SelectLessonHeroineId { get; set; }
    public LessonHeroineGroupModel? LessonHeroineGroup => LessonProduct?.LessonHeroineGroupList.FirstOrDefault(group => group.HeroineId == SelectLessonHeroineId);

    /// <summary>First the event's usual recording, then the one that is there for a while.</summary>
    public EventRecordingProductModel[] RecordingProductList { get; private set; } = [];
    public CampaignModel RecordingCampaign { get; private set; } = new();

    /// <summary>Places in the lists of products, chapters and levels; -1 for nothing chosen yet.</summary>
    public (int Product, int Chapter, int Level) Selection { get; private set; } = (-1, -1, -1);

    private (int Product, int Chapter, int Level) savedSelection = (-1, -1, -1);

    public EventRecordingProductModel RecordingProduct => RecordingProductList[Selection.Product];
    public RecordingChapterModel RecordingChapter => RecordingProduct.RecordingChapterList[Selection.Chapter];
    public RecordingStageModel RecordingLevel => RecordingChapter.LevelList[Selection.Level];

    /// <summary>Gets the event's lesson, and the event itself if it is not known yet.</summary>
    public void RequestLessonSelect(Action? onCompleted, ErrorDelegate onError)
    {
        if (EventInfo is null)
        {
            RequestTop(EventId, () => RequestLessonSelect(onCompleted, onError), onError);
            return;
        }
        var command = new EventLessonSelectList(EventId);
        command.Play(() =>
        {
            LessonProduct = LessonModel.Instance.SetLessonResponseData(command.ResponseData, ProductId, TimeManager.GetUnixTimeFromDateTime(EventInfo.EndAt));
            LessonSaveData.Delete(0);
            LessonCampaign = new CampaignModel(command.ResponseData.campaign);
            onCompleted?.Invoke();
        }, onError);
    }

    public void RequestRecordingSelect(Action? onCompleted, ErrorDelegate onError)
    {
        var command = new EventRecordingSelectList(EventId);
        command.Play(() =>
        {
            var data = command.ResponseData;
            RecordingProductList = Array.ConvertAll(data.recording_list, recording => new EventRecordingProductModel(ProductId, recording));
            IsAddRecording = Array.Exists(RecordingProductList, static product => product.EventRecordingType == EventRecordingType.Add);
            RecordingCampaign = new CampaignModel(data.campaign);
            RecordingModel.Instance.SetBoostData(data.boost);
            if (RecordingProductList.Length > 0)
            {
                onCompleted?.Invoke();
                return;
            }
            var error = new NetworkException();
            error.SetMessage("収録が存在しません");
            onError(error);
        }, onError);
    }

    /// <summary>A recording has brought points, and perhaps stories.</summary>
    public void TakeRecording(CommonEvent.PointResultData data)
    {
        IsRequestTop = true;
        TotalPoint = data.total_point;
        SetUnlockStory(data.unlock_story_list);
        if (data.ticket is { type: > 0 } ticket)
            Ticket = UserModelManager.Instance.SetItemData(ticket);
        if (data.scout_coin is { type: > 0 } coin && HasExtraBox)
            ScoutCoin = UserModelManager.Instance.SetItemData(coin);
        if (data.is_add_recording)
            UpdateTempIndex();
        else if (RecordingModel.Instance.SelectProduct?.EventRecordingType == EventRecordingType.Add)
            UpdateSelectIndex();
    }

    // A choice never lies behind what is open. What was chosen stays where it still can.

    public void SetProductIndex(int index)
    {
        Selection = Selection with { Product = Limit(index, RecordingProductList, static product => product.IsUnlock) };
        SetChapterIndex(Selection.Chapter);
    }

    public void SetChapterIndex(int index)
    {
        Selection = Selection with { Chapter = Limit(index, RecordingProduct.RecordingChapterList, static chapter => chapter.IsUnlock) };
        SetLevelIndex(Selection.Level);
    }

    public void SetLevelIndex(int index) => Selection = Selection with { Level = Limit(index, RecordingChapter.LevelList, static level => level.IsUnlock) };

    /// <summary>The last that is open, if the index lies behind it or nothing was chosen. The server opens the first of each.</summary>
    private static int Limit<T>(int index, T[] list, Predicate<T> isOpen) =>
        Math.Max(0, Array.FindLastIndex(list, isOpen)) is var last && index >= 0 && index <= last ? index : last;

    /// <summary>Keeps the choice while the player records something that is there only for a while.</summary>
    public void UpdateTempIndex() => savedSelection = Selection;

    public void UpdateSelectIndex() => Selection = savedSelection;
}

/// <summary>A recording of an event.</summary>
public sealed class EventRecordingProductModel : RecordingProductModel
{
    private readonly long endAt;

    public EventRecordingProductModel(int productId, EventRecordingSelectList.Answer.RecordingData data)
        : base(productId, data.recording_product, RecordingType.Event, (EventRecordingType)data.recording_type) => endAt = data.end_at;

    public TimeSpan RemainTime => TimeSpan.FromSeconds(Math.Max(0, endAt - TimeManager.Instance.GetCurrentTime()));
}
