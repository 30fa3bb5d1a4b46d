namespace Quill.Network;

/// <summary>An event with a broadcast a day, in which the player sends likes to the heroines.</summary>
partial class Broadcast(int event_id) : CommandBase("broadcast")
{
    partial class Answer
    {
        public CommonEvent.InfoData event_info;
        public TopHeroineData[] top_heroine_list;
        public int[] heroine_id_list;
        public int total_point;
        public Common.ItemData good_item;
        public Common.ItemData[] good_item_list;
        public Common.ItemData broadcast_ticket_item;
        public AchieveRewardData[] achieve_reward_list;
        public AchieveLoopRewardData achieve_loop_reward;
        public Common.ManualData manual;
        public TacticsManualData[] tactics_manual_list;
        public Common.ItemData good_item_present, ticket_present; // for the first visit
        public CommonBroadcast.BroadcastData[] broadcast_list;
        public int now_day_count, exchange_id;
        public int combo_define_count; // likes that make a combo
        public int combo_continue_threshold; // milliseconds between them
        public int success_point_rate;
        public int small_reaction, medium_reaction, large_reaction; // points that make a heroine react
        public bool is_new;
        public int present_count;

        partial class TopHeroineData { public int heroine_id, total_point; }

        partial class AchieveRewardData
        {
            public int achieve_point;
            public bool is_completed;
            public Common.ItemData item;
        }

        /// <summary>Repeats after the last of the others.</summary>
        partial class AchieveLoopRewardData
        {
            public int loop_achieve_point, to_next_point;
            public Common.ItemData item;
        }

        partial class TacticsManualData : Common.ManualData
        {
            public int manual_status; // 1 locked, 2 unread, 3 read
            public int heroine_count; // for broadcasts with so many heroines
        }
    }
}

partial class BroadcastManualCompleted(int event_id, int[] manual_ids) : CommandBase("broadcast/manual_completed");

/// <summary>The ranking of a day or of a heroine, given by the last parameter.</summary>
partial class BroadcastRanking(int event_id, int rank_type, int display_type, int sub_parameter)
    : CommandBase("broadcast/ranking")
{
    partial class Answer { public Common.RankingData ranking; }
}

/// <summary>
/// Reports the likes sent. The lists of texts hold numbers with commas between them: type and id of a stamp, likes and
/// combos; heroine and points.
/// </summary>
partial class BroadcastResult(int event_id, int day_count, string[] used_item_list, string[] point_list, int point)
    : CommandBase("broadcast/result")
{
    partial class Answer
    {
        public Common.ItemData[] get_item_list;
        public Common.ItemData broadcast_ticket_item;
        public Common.ManualData manual;
        public int present_count;
        public Common.AppNotificationData app_notification;
    }
}

partial class BroadcastSelectList(int event_id) : CommandBase("broadcast/select_list")
{
    partial class Answer { public CommonBroadcast.BroadcastData[] broadcast_list; }
}

partial class BroadcastStart(int event_id, int day_count, int use_ticket) : CommandBase("broadcast/start")
{
    partial class Answer
    {
        public int part_count;
        public int[] heroine_id_list;
        public ItemData[] item_list;
        public OthersPointData[] others_point_list;
        public Common.AppNotificationData app_notification;

        /// <summary>A stamp to send likes with. Heroine 0: it suits them all.</summary>
        partial class ItemData : Common.ItemData
        {
            public int heroine_id, point;
            public int success_point; // for the like that completes a combo
        }

        partial class OthersPointData
        {
            public int user_code;
            public string player_name;
            public int point;
        }
    }
}
