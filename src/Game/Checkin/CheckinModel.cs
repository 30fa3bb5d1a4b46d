/*
 * Fetches the location events from the server and claims the reward for one of them. RequestIndex
 * builds a CheckinEventModel from each entry; its texts and times are read straight from the
 * answer, while the reward status is held apart so that it can change. RequestGet sends the
 * player's position and returns what to show, but leaves the event's status alone: only
 * SetReceived changes that.
 */
namespace BRIO.Menu.Checkin;

/// <summary>The heroines to go out for. The server alone knows where they are.</summary>
public sealed class CheckinModel
{
    public CheckinEventModel[] CheckinEventModels { get; private set; } = [];

    public async Task RequestIndex()
    {
        // The list is replaced only once the answer is there, so a failed request leaves the
        // former one in place.
        var data = await new Api.Location().Send();
        CheckinEventModels = Array.ConvertAll(data.location_event_list, static outing => new CheckinEventModel(outing));
    }

    /// <summary>For developers: the player has met nobody yet.</summary>
    public static Task RequestDebugLocationReset() => new Api.DebugLocationReset().Send();

    /// <summary>Asks for the reward for being there. It lies in the present box.</summary>
    public static async Task<CheckinResult> RequestGet(int eventId, LocationManager.BrioLocationInfo here)
    {
        var got = await new Api.LocationGet(eventId, here.LatitudeString, here.LongitudeString).Send();
        // Counts the entries of the list, not the quantity in each: three entries add three.
        UserModelManager.Instance.AddPresents(got.get_item_list.Length);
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
    /// <summary>
    /// 1 becomes CanReceive and 2 IsAlreadyReceived. Any other number passes the cast without a
    /// name, and IsReceivable is then false.
    /// </summary>
    public RewardStatus Status { get; private set; } = (RewardStatus)data.status;

    // In Unix seconds: when players hear of it, and when they can be there
    public long DisplayStartAt => data.display_start_at;
    public long DisplayEndAt => data.display_end_at;
    public long LocationStartAt => data.location_start_at;
    public long LocationEndAt => data.location_end_at;

    public DateTime DisplayStartDate => TimeManager.GetDateTimeFromUnixTime(DisplayStartAt);
    public DateTime DisplayEndDate => TimeManager.GetDateTimeFromUnixTime(DisplayEndAt);
    public DateTime LocationStartDate => TimeManager.GetDateTimeFromUnixTime(LocationStartAt);
    public DateTime LocationEndDate => TimeManager.GetDateTimeFromUnixTime(LocationEndAt);

    /// <summary>
    /// The clock is read once for both comparisons, and both limits count as inside.
    /// </summary>
    public bool IsWithInReceivableTime => TimeManager.Instance.GetCurrentTime() is var now && now >= LocationStartAt && now <= LocationEndAt;
    public bool IsReceivable => Status == RewardStatus.CanReceive && IsWithInReceivableTime;
    public bool IsReceivableTimeOver => TimeManager.Instance.GetCurrentTime() >= LocationEndAt;

    public void SetReceived() => Status = RewardStatus.IsAlreadyReceived;
}
