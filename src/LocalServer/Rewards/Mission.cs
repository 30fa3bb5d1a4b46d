/*
 * Answers the mission requests of the client. Most handlers make a new Missions for the call and
 * return what it gives, so the rules for progress and rewards are not kept here. Only the history
 * reads the player's MissionBook itself.
 */
using BRIO.Menu.Mission;

namespace LocalServer;

internal sealed class Mission() : Handler("mission")
{
    public override Api.Mission.Answer Answer(Call call) => new Missions(call).Index;
}

internal sealed class MissionGetReward() : Handler<Api.MissionGetReward.RequestBody>("mission/get_reward")
{
    protected override Api.MissionGetReward.Answer Answer(Call call, Api.MissionGetReward.RequestBody asked) => new Missions(call).Receive(asked.mission_id);
}

internal sealed class MissionGetRewardAll() : Handler("mission/get_reward_all")
{
    public override Api.MissionGetRewardAll.Answer Answer(Call call) => new Missions(call).ReceiveAll();
}

internal sealed class MissionHistory() : Handler<Api.MissionHistory.RequestBody>("mission/history")
{
    public override bool OnlyLooks => true;

    /// <summary>
    /// The join keeps the order in which rewards stand in the book, and leaves out one whose
    /// mission has no row in the master data any more. Names and items come from today's rows,
    /// since the book holds just number and time.
    /// </summary>
    protected override Api.MissionHistory.Answer Answer(Call call, Api.MissionHistory.RequestBody asked) => new()
    {
        history_list =
        [
            .. from reward in call.Account.Get<MissionBook>().rewards
               join row in call.World.Master.Missions() on reward.mission equals row.Id
               where row.Kind == (MissionType)asked.type
               select new Api.MissionHistory.Answer.HistoryData { name = row.Name, get_at = reward.at, reward_item = row.Reward.Item, event_id = row.EventId },
        ],
    };
}

internal sealed class MissionBeginnerList() : Handler("mission/beginner_list")
{
    public override Api.MissionBeginnerList.Answer Answer(Call call) => new Missions(call).ShowLadder();
}
