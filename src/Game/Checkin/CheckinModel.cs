namespace BRIO.Menu.Checkin;

/// <summary>What there is to go out for. The server alone knows where.</summary>
public sealed class CheckinModel
{
    public CheckinEventModel[] CheckinEventModels { get; private set; } = [];

    public async Task RequestIndex() => CheckinEventModels = Array.ConvertAll((await new Api.Location().Send()).location_event_list, static data => new CheckinEventModel(data));

    /// <summary>What the player gets for being there. It lies in the present box.</summary>
    public static async Task<CheckinResult> RequestGet(int eventId, LocationManager.BrioLocationInfo here)
    {
        var got = await new Api.LocationGet(eventId, here.LatitudeString, here.LongitudeString).Send();
        var user = UserModelManager.Instance;
        user.SetPresentCount(user.PresentCount + got.get_item_list.Length);
        return new CheckinResult(new BannerModel(got.banner), got.message, ItemModel.Create(got.get_item_list));
    }
}

public sealed record CheckinResult(BannerModel Banner, string ReceivedMessage, ItemModel[] RewardItems);

public sealed class CheckinEventModel(Api.Location.Answer.LocationEventData data)
{
    public enum RewardStatus { CanReceive = 1, IsAlreadyReceived }

    public int EventId => data.id;
    public BannerModel Banner { get; } = new(data.banner);
    public string Name => data.name;
    public string Description => data.description;
    public RewardStatus Status { get; private set; } = (RewardStatus)data.status;

    // When the player can be there
    public DateTime LocationStartDate => TimeManager.GetDateTimeFromUnixTime(data.location_start_at);
    public DateTime LocationEndDate => TimeManager.GetDateTimeFromUnixTime(data.location_end_at);
    public bool IsReceivable => Status == RewardStatus.CanReceive && TimeManager.Instance.GetCurrentTime() is var now && now >= data.location_start_at && now <= data.location_end_at;
    public bool IsReceivableTimeOver => TimeManager.Instance.GetCurrentTime() >= data.location_end_at;

    public void SetReceived() => Status = RewardStatus.IsAlreadyReceived;
}
