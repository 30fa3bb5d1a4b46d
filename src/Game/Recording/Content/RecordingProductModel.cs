using static Quill.Network.CommonRecording;

namespace BRIO.Menu.Recording;

public enum RecordingType { Invalid, Normal, Event, GradeFes, Extra }

/// <summary>A work to record, with its chapters.</summary>
public class RecordingProductModel : ProductModel
{
    public RecordingProductModel(ProductData data, RecordingType recordingType)
        : this(GetProductIdFromRecordingId(data.id), data, recordingType, EventRecordingType.Invalid) { }

    public RecordingProductModel(int productId, ProductData data, RecordingType recordingType, EventRecordingType eventRecordingType) : base(productId, 0)
    {
        (RecordingId, RecordingType, EventRecordingType) = (data.id, recordingType, eventRecordingType);
        RecordingChapterList = Array.ConvertAll(data.chapter_list, chapter => new RecordingChapterModel(this, chapter));
    }

    /// <summary>The work of a season of the festival, which has no chapters.</summary>
    public RecordingProductModel(int productId) : base(productId, 0) => (RecordingType, RecordingChapterList) = (RecordingType.GradeFes, []);

    /// <summary>The recording's; for events and extra recordings the event's.</summary>
    public int RecordingId { get; }
    public RecordingType RecordingType { get; }
    public EventRecordingType EventRecordingType { get; }
    public RecordingChapterModel[] RecordingChapterList { get; }

    public bool IsUnlock => !HasChapter || Array.Exists(RecordingChapterList, static chapter => chapter.IsUnlock);
    public bool IsCompleted => Array.TrueForAll(RecordingChapterList, static chapter => chapter.IsClear);

    /// <summary>An event's further recording, which is open only for a while.</summary>
    public bool IsAddRecording => EventRecordingType == EventRecordingType.Add;
    public bool HasChapter => RecordingType != RecordingType.GradeFes;

    public RecordingChapterModel DefaultChapter => RecordingChapterList[0];

    /// <summary>0 for a recording that the tables do not know.</summary>
    public static int GetProductIdFromRecordingId(int recordingId) => MasterModelManager.Instance.GetRecording(recordingId)?.ProductId ?? 0;

    /// <summary>The last that is open, else the first.</summary>
    public RecordingChapterModel GetUnlockLastRecordingChapter() =>
        Array.FindLast(RecordingChapterList, static chapter => chapter.IsUnlock) ?? DefaultChapter;

    /// <summary>The chapter of that number, or else the last one that is open.</summary>
    public RecordingChapterModel GetChapter(int chapterId) =>
        Array.Find(RecordingChapterList, chapter => chapter.Id == chapterId) ?? GetUnlockLastRecordingChapter();
}

public sealed class RecordingChapterModel(RecordingProductModel product, ProductData.ChapterData data)
{
    public int Id { get; } = data.id;
    public bool IsClear { get; } = data.is_clear;
    public RecordingStageModel[] LevelList { get; } = Array.ConvertAll(data.level_list, level => new RecordingStageModel(product, data.id, level));

    public bool IsUnlock => Array.Exists(LevelList, static level => level.IsUnlock);

    /// <summary>Something in it was never recorded.</summary>
    public bool HasBadge => Array.Exists(LevelList, static level => level.HasBadge);

    public RecordingStageModel DefaultLevel => LevelList[0];

    /// <summary>The last that is open, else the first.</summary>
    public RecordingStageModel GetUnLockMaxLevel() => Array.FindLast(LevelList, static level => level.IsUnlock) ?? DefaultLevel;

    /// <summary>That level, or else the last one that is open.</summary>
    public RecordingStageModel GetLevel(LevelType level) => Array.Find(LevelList, stage => stage.Level == level) ?? GetUnLockMaxLevel();
}
