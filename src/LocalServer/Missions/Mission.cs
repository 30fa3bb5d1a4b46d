/*
 * Answers the mission commands. The list, the rewards and the beginner list come from a Missions
 * object made for the one call, while the history is read straight from the rewards kept in
 * MissionBook.
 */
using BRIO.Menu.Mission;

namespace LocalServer;

internal sealed class Mission() : Handler("mission")
{
    public override Api.Mission.Answer Answer(Call call) => new Missions(call).Index;
}

internal sealed class MissionGetReward() : Handler("mission/get_reward")
{
    public override Api.MissionGetReward.Answer Answer(Call call) => new Missions(call).Receive(call["mission_id"].GetInt32());
}

internal sealed class MissionGetRewardAll() : Handler("mission/get_reward_all")
{
    public override Api.MissionGetRewardAll.Answer Answer(Call call) => new Missions(call).ReceiveAll();
}

internal sealed class MissionHistory() : Handler("mission/history")
{
    public override bool OnlyLooks => true;

    /// <summary>
    /// The book gives only the mission's number and the time; name, item and event come from the
    /// table as it is now. The join drops a reward whose mission has no row there, and the type
    /// asked for narrows the rest.
    /// </summary>
    public override Api.MissionHistory.Answer Answer(Call call) => new()
    {
        history_list =
        [
            .. from reward in call.Account.Get<MissionBook>().rewards
               join row in MissionTable.With(call.World.Master) on reward.mission equals row.Id
               where row.Kind == (MissionType)call["type"].GetInt32()
               select new Api.MissionHistory.Answer.HistoryData { name = row.Name, get_at = reward.at, reward_item = row.Reward, event_id = row.Event },
        ],
    };
}

internal sealed class MissionBeginnerList() : Handler("mission/beginner_list")
{
    public override Api.MissionBeginnerList.Answer Answer(Call call) => new Missions(call).ShowLadder();
}
