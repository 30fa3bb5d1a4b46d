namespace BRIO.Menu.Recording;

/// <summary>The server's result of a recording, and what that opened. The player's state knows of it at once.</summary>
public sealed class RecordingResultModel
{
    public RecordingResultModel(Api.RecordingStart.Answer data, RecordingModel chosen, RecordingDeckModel deck)
    {
        ActionSceneModel = new RecordingActionSceneModel(data.start, chosen, deck);
        SetShowingUnlock(data.unlock_showing_info);
        if (data.is_unlock_gradefes)
            UserModelManager.Instance.ContentsLock.SetUnlockGradeFes(true);
    }

    /// <summary>The result of an event's recording, which has brought points as well.</summary>
    public RecordingResultModel(Api.EventRecordingStart.Answer data, RecordingModel chosen, RecordingDeckModel deck)
    {
        var added = data.point_result.is_add_recording && data.add_recording_product is { id: not 0 } product
            ? new RecordingProductModel(chosen.SelectProduct!.Id, product, RecordingType.Event, EventRecordingType.Add) : null;
        ActionSceneModel = new RecordingActionSceneModel(data.start, chosen, deck) { EventResult = new RecordingEventResultModel(data.point_result, added) };
        SetShowingUnlock(data.unlock_showing_info);
        Event.EventModel.Instance.TakeRecording(data.point_result);
    }

    /// <summary>The result of a recording that is an event of its own.</summary>
    public RecordingResultModel(Api.EventExtraStart.Answer data, RecordingModel chosen, RecordingDeckModel deck) =>
        ActionSceneModel = new RecordingActionSceneModel(data.start, chosen, deck);

    /// <summary>The result of the festival's recording.</summary>
    public RecordingResultModel(Api.GradefesStart.Answer data, RecordingModel chosen, RecordingDeckModel deck) =>
        ActionSceneModel = new RecordingActionSceneModel(data.start, chosen, deck)
        {
            GradeFesResult = new(data.grade_fes_result), GradeFesEventResult = RecordingGradeFesEventResultModel.Create(data.grade_fes_event_result),
            EventFesBorderResult = RecordingEventFesBorderResultModel.Create(data.grade_fes_event_result),
        };

    /// <summary>The result of the tutorial's recording, which costs and opens nothing.</summary>
    public RecordingResultModel(Api.TutorialRecordingStart.Answer data, RecordingModel chosen, RecordingDeckModel deck)
    {
        var start = new Api.CommonRecording.StartData { turn_list = data.turn_list, result_log = data.result_log, result_info = data.result_info };
        ActionSceneModel = new RecordingActionSceneModel(start, chosen, deck);
    }

    public RecordingActionSceneModel ActionSceneModel { get; }
    public RecordingShowingUnlockModel? ShowingUnlockModel { get; private set; }

    private void SetShowingUnlock(Api.CommonRecording.UnlockShowingInfoData? data)
    {
        if (data is not { unlock_id: not 0 })
            return;
        ShowingUnlockModel = new RecordingShowingUnlockModel(data);
        UserModelManager.Instance.ContentsLock.SetUnlockShowing(true);
    }
}

/// <summary>A chapter that can be seen in the theatre now.</summary>
public sealed class RecordingShowingUnlockModel(Api.CommonRecording.UnlockShowingInfoData data)
{
    /// <summary>The number of the work.</summary>
    public int Id { get; } = data.unlock_id;
    public int ChapterNumber { get; } = data.unlock_chapter_number;

    public ShowingMasterModel? Master { get; } =
        MasterModelManager.Instance.GetShowing(MasterModelManager.Instance.GetProduct(data.unlock_id)?.LocationId ?? 0);

    /// <summary>The chapter was the last one of its anime.</summary>
    public bool IsUnlockAll { get; } = data.is_unlock_all;
}
