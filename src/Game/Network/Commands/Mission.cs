/*
 * Lists missions, collects their rewards and shows those received earlier. Mission groups the
 * missions by type, MissionBeginnerList by difficulty. A reward is collected singly by mission id,
 * or all are collected at once; both replies bring only missions that are new or changed, which
 * the caller merges into the groups it holds.
 */
namespace Quill.Network;

partial class Mission() : CommandBase("mission")
{
    partial class Answer
    {
        public MissionGroupData[] mission_group_list;

        partial class MissionGroupData
        {
            public int type;
            public CommonMission.MissionData[] mission_list;
        }
    }
}

partial class MissionBeginnerList() : CommandBase("mission/beginner_list")
{
    partial class Answer
    {
        /// <summary>
        /// This MissionGroupData is not the one of Mission: it adds a reward for the whole group,
        /// and its missions carry is_get_reward.
        /// </summary>
        public MissionGroupData[] mission_group_list;
        public int present_count;
        public Common.AppNotificationData app_notification;

        partial class MissionGroupData
        {
            public int difficulty; // from 1
            public MissionData[] mission_list;
            public Common.ItemData complete_reward;

            partial class MissionData : CommonMission.MissionData { public bool is_get_reward; }
        }
    }
}

partial class MissionGetReward(int mission_id) : CommandBase("mission/get_reward")
{
    partial class Answer
    {
        /// <summary>
        /// Test this before showing any gain, because a reply can come back without a reward.
        /// </summary>
        public int get_mission_id; // 0: there was none to be had
        public Common.ItemData[] get_item_list;
        public CommonMission.MissionData[] mission_list; // of the same group, new or changed
        public Common.ItemGetResultData item_get_result;
        public int present_count;
        public Common.AppNotificationData app_notification;
    }
}

partial class MissionGetRewardAll() : CommandBase("mission/get_reward_all")
{
    partial class Answer
    {
        public MissionGroupData[] mission_group_list;
        public Common.ItemData[] get_item_list;
        public Common.ItemGetResultData item_get_result;
        public int present_count;
        public Common.AppNotificationData app_notification;

        partial class MissionGroupData
        {
            public int type;
            /// <summary>
            /// The ids are split by group, but get_item_list holds the gains of all groups
            /// together, so an item can't be traced to its mission.
            /// </summary>
            public int[] get_mission_id_list;
            public CommonMission.MissionData[] mission_list; // new or changed
        }
    }
}

partial class MissionHistory(int type) : CommandBase("mission/history")
{
    partial class Answer
    {
        public HistoryData[] history_list;

        partial class HistoryData
        {
            public string name;
            public long get_at;
            public Common.ItemData reward_item;
            public int event_id;
        }
    }
}
