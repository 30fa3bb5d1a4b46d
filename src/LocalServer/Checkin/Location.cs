/*
 * Lets the player meet somebody at a real place on certain days and receive rewards for it.
 * Outing.Coming joins the master rows with their days in the calendar; Location lists the result,
 * and LocationGet checks time, earlier meetings and distance before it gives anything. They share
 * EventBook.met, which holds the start times of outings already met rather than their ids, so an
 * event can be met again when it returns with a new start.
 */
using System.Globalization;
using BRIO;

namespace LocalServer;

/// <summary>Something to go out for, this year's time. In Unix seconds.</summary>
internal sealed record Outing(CheckinMasterModel Row, long StartAt, long EndAt)
{
    /// <summary>All that are not over, the next to begin first.</summary>
    public static IEnumerable<Outing> Coming(World world) =>
        from row in world.Master.CheckinMasterAsset.ModelList
        from days in Calendar.Days(world, row.Month, row.Day, row.Days)
        where world.Time < days.EndAt
        orderby days.StartAt
        select new Outing(row, days.StartAt, days.EndAt);

    public Common.BannerData Banner(World world) => Pictures.Banner(world, $"checkin_{Row.Id}");
}

/// <summary>Tells who waits now, and who will next.</summary>
internal sealed class Location() : Handler("location")
{
    private const int CanReceive = 1, IsReceived = 2;

    public override bool OnlyLooks => true;

    public override Api.Location.Answer Answer(Call call)
    {
        var (world, met) = (call.World, call.Account.Get<EventBook>().met);
        // Coming is sorted by start, so those that have begun stand first and the Take below adds
        // just the next one: with 2 of 5 begun it shows 3, with none begun only the first.
        var coming = Outing.Coming(world).ToArray();
        return new()
        {
            location_event_list =
            [
                .. from outing in coming.Take(1 + coming.Count(outing => outing.StartAt <= world.Time))
                   select new Api.Location.Answer.LocationEventData
                   {
                       // An outing that is yet to begin has the status CanReceive too; LocationGet
                       // refuses it until its start.
                       id = outing.Row.Id, banner = outing.Banner(world), name = outing.Row.Name, description = outing.Row.Description,
                       status = met.Contains(outing.StartAt) ? IsReceived : CanReceive,
                       display_start_at = outing.StartAt, display_end_at = outing.EndAt, location_start_at = outing.StartAt, location_end_at = outing.EndAt,
                   },
            ],
        };
    }
}

internal sealed class LocationGet() : Handler<Api.LocationGet.RequestBody>("location/get")
{
    private const double Degrees = 100_000, Reach = 200; // of which 200 are about as many metres
    /// <summary>
    /// 300 days in seconds. It must stay longer than an outing lasts, or a start could be forgotten
    /// while the outing is still open.
    /// </summary>
    private const long MostOfYear = 300L * 24 * 3600;

    protected override Api.LocationGet.Answer Answer(Call call, Api.LocationGet.RequestBody asked)
    {
        var (world, met) = (call.World, call.Account.Get<EventBook>().met);
        // Outings that are over are missing from Coming already, so only the start needs a check
        // here.
        var outing = Outing.Coming(world).FirstOrDefault(outing => outing.Row.Id == asked.event_id && outing.StartAt <= world.Time)
            ?? throw new Refusal(NetworkResultCode.LocationNotOpen, "いまは、だれも待っていません。");
        if (met.Contains(outing.StartAt))
            throw new Refusal(NetworkResultCode.LocationRewardReceived, "もう、会っています。");
        var place = world.Master.CheckinPlaceMasterAsset.ModelList.Get(place => place.Id == outing.Row.PlaceId);
        if (!IsNear(asked.latitude, place.Latitude) || !IsNear(asked.longitude, place.Longitude))
            throw new Refusal(NetworkResultCode.LocationOutSideRange, "ここには、いないみたいです。\n町を、もうすこし歩いてみましょう。");
        // Only those of this year are remembered.
        met.RemoveAll(start => start < world.Time - MostOfYear);
        met.Add(outing.StartAt);
        foreach (var reward in outing.Row.Rewards)
            call.Give(reward.Item, $"「{outing.Row.Name}」で会えました");
        return new() { message = outing.Row.Message, banner = outing.Banner(world), get_item_list = outing.Row.Rewards.Items() };

        // Master coordinates are whole hundred-thousandths of a degree. "35.6812" becomes
        // 3,568,120, which is near 3,568,000 as 120 is within 200. Latitude and longitude are
        // checked apart, so the area is a box and not a circle. The invariant culture makes the
        // point the decimal mark on any machine, and text that is no number counts as not near.
        static bool IsNear(string told, int at) =>
            double.TryParse(told, NumberStyles.Float, CultureInfo.InvariantCulture, out var degrees) && Math.Abs(degrees * Degrees - at) <= Reach;
    }
}

/// <summary>
/// Forgets all meetings, so the rewards of outings that are still open can be received again.
/// </summary>
internal sealed class DebugLocationReset() : Handler("debug/location_reset")
{
    public override CommandBase.ResponseDataBase? Answer(Call call)
    {
        call.Account.Get<EventBook>().met.Clear();
        return null;
    }
}
