/*
 * Feeds the ranking popup of the event's first screen: the base class asks, and the event id given
 * here picks the event.
 */
namespace BRIO.Menu.Event;

/// <summary>The ranking of an event, by points.</summary>
public sealed class EventRankingModel(int eventId, ResourceCommand<Sprite> logoCmd) : RankingModel(logoCmd)
{
    public override RankingType Type => RankingType.Event;

    protected override async Task<Api.Common.RankingData> OnRequestRanking(RankingRequestType type) =>
        (await new Api.EventRanking(eventId, (int)type).Send()).ranking;
}
