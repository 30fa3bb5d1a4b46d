using Quill.Network;

namespace BRIO.Menu.Event;

partial class EventModel
{
    /// <summary>Gets a part of the event's ranking, and with it the player's place.</summary>
    public void RequestRanking(RankingRequestType type, Action<RankingModel> onCompleted, ErrorDelegate onError)
    {
        var command = new EventRanking(EventId, (int)type);
        command.Play(() =>
        {
            var ranking = new RankingModel(command.ResponseData.ranking);
            if (ranking.PlayerRanking is { } own)
                Rank = own.Ranking;
            onCompleted(ranking);
        }, onError);
    }
}
