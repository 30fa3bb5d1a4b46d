namespace BRIO;

/// <summary>Points to reach in a festival's event, and what they bring.</summary>
public sealed class EventFesBorderModel(Api.CommonEvent.EventfesBorderData data)
{
    public int Id { get; } = data.id;
    public int BorderValue { get; } = data.border_value;
    public ItemModel[] RewardList { get; } = ItemModel.Create(data.reward_list);
    public bool IsCleared { get; private set; }

    public void SetCleared(bool isCleared) => IsCleared = isCleared;
}

/// <summary>The requests and borders of the event that a festival has at present. Without one there are none.</summary>
public sealed class EventFesInfoModel
{
    public const string BorderCompletedString = "COMPLETED!!";

    public EventFesInfoModel(Api.CommonEvent.EventfesInfoData? data)
    {
        if (data is not { eventfes_border_list: { } borders, eventfes_request_list: { } requests })
            return;
        EventFesBorderModelList = Array.ConvertAll(borders, static border => new EventFesBorderModel(border));
        EventFesRequestModelList = Array.ConvertAll(requests, static request => new EventFesRequestModel(request));
        (EventFesBorderBestScore, EventFesCurrentBorderId) = (data.eventfes_border_score, data.eventfes_current_border);
        foreach (var border in EventFesBorderModelList)
            border.SetCleared(IsAllEventFesBorderCleared || border.BorderValue < EventFesCurrentBorder);
    }

    /// <summary>The lowest first.</summary>
    public EventFesBorderModel[] EventFesBorderModelList { get; } = [];
    public EventFesRequestModel[] EventFesRequestModelList { get; } = [];

    /// <summary>The best score, by which the borders are measured.</summary>
    public int EventFesBorderBestScore { get; }

    /// <summary>The next border; 0 after the last.</summary>
    public int EventFesCurrentBorderId { get; }

    public EventFesBorderModel? EventFesCurrentBorderModel => Array.Find(EventFesBorderModelList, border => border.Id == EventFesCurrentBorderId);
    public int EventFesCurrentBorder => EventFesCurrentBorderModel?.BorderValue ?? 0;
    public bool HasEventFesBorderInfo => EventFesBorderModelList.Length > 0;
    public bool IsAllEventFesBorderCleared => EventFesCurrentBorderId == 0;

    /// <summary>The next border, for players to read.</summary>
    /// <param name="unitSize">The text size of the unit after the number.</param>
    public string GetCurrentBorderText(int unitSize) =>
        IsAllEventFesBorderCleared ? BorderCompletedString : $"{EventFesCurrentBorder:#,0}<size={unitSize}>Pt</size>";
}
