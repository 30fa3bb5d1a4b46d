namespace Quill.Network;

[Wire]
static partial class CommonEvent
{
    /// <summary>An event. Id 0 is none.</summary>
    partial class InfoData
    {
        public int id, type;
        public long end_at; // of playing
        public long close_at; // of exchanging and receiving
        public Common.BannerData banner;
        public ProperData[] proper_list;
        public BroadcastInfoData broadcast_info;

        /// <summary>The bonus for cards of one aptitude. Values in tenths of a percent.</summary>
        partial class ProperData
        {
            public int proper_id, display_type;
            public EffectData[] effect_list;

            partial class EffectData { public int overlimit, point_value, drop_value; }
        }

        partial class BroadcastInfoData { public long start_at, end_at, next_live_start_at; }
    }

    partial class MissionData
    {
        public int clear_count;
        public int mission_count; // 0: the event has none
        public CommonMission.MissionData[] mission_list;
    }

    /// <summary>A box that is drawn from until it is empty.</summary>
    partial class BoxGachaInfoData
    {
        public int step_no;
        public BoxGachaItemData[] box_gacha_item_list;

        partial class BoxGachaItemData
        {
            public Common.ItemData item;
            public bool is_featured;
            public int get_quantity, max_quantity;
        }
    }

    /// <summary>The event points that a recording earned.</summary>
    partial class PointResultData
    {
        public BonusData get_point, result_bonus_point, proper_bonus_point;
        public int total_point, next_reward_point;
        public Common.ItemData next_reward_item;
        public int next_story_point, now_story_count;
        public UnlockStoryData[] unlock_story_list;
        public int max_story_count;
        public Common.ItemData ticket, scout_coin;
        public bool is_add_recording;
        public Common.ItemData[] get_reward_list;

        partial class UnlockStoryData { public int id, story_id; }
    }

    partial class BonusData
    {
        public int before_point, after_point;
        public int rate; // tenths
    }

    partial class EventfesInfoData
    {
        public EventfesRequestData[] eventfes_request_list;
        public EventfesBorderData[] eventfes_border_list;
        public int eventfes_current_border; // 0: all are passed
        public int eventfes_border_score;
    }

    /// <summary>A wish about the deck that brings a bonus if it is met.</summary>
    partial class EventfesRequestData
    {
        public int id, request_type, day_count;
        public string name, description;
        public int effect_type, effect_param1, effect_param2, effect_value, status;
        public Common.ItemData reward;
    }

    partial class EventfesBorderData
    {
        public int id, border_value;
        public Common.ItemData[] reward_list;
    }
}
