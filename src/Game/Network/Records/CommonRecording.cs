namespace Quill.Network;

/// <summary>Recordings are computed by the server; the client plays them back.</summary>
[Wire]
static partial class CommonRecording
{
    partial class ProductData
    {
        public int id;
        public ChapterData[] chapter_list;

        partial class ChapterData
        {
            public int id;
            public bool is_clear;
            public LevelData[] level_list;

            partial class LevelData
            {
                public int level, clear_rank;
                public bool is_unlock;
                public Common.ItemData[] reward_list;
                public Common.ItemData srank_reward;
                public OrderData[] order_list;
                public int min_currency, max_currency;
                public bool is_campaign;
                public int cost;
            }
        }
    }

    /// <summary>A mission of a stage.</summary>
    partial class OrderData
    {
        public int id;
        public bool is_clear;
        public int progress, progress_max;
    }

    /// <summary>Another player who lends a card.</summary>
    partial class GuestData
    {
        public CommonFriend.FriendData guest_info;
        public Common.CardData guest_card;
        public int total_point, friend_point;
    }

    partial class TurnData
    {
        public CastInfoData[] main_cast_list, sub_cast_list, add_sub_cast_list, reserve_sub_cast_list;
    }

    partial class ResultLogData
    {
        public int total_point, clear_rank;
        public Common.LinkBonusData[] link_bonus_list;
        public MainDeckData[] main_deck_list;
        public LogCardData[] sub_deck_list;
        public int guest_card_point, sub_card_point;

        partial class MainDeckData : LogCardData { public int[] turn_points; }
    }

    partial class ResultInfoData
    {
        public Common.ItemData[] reward_list;
        public Common.ItemData srank_reward;
        public OrderData[] order_list;
        public Common.StaminaCampaignData stamina_campaign;
    }

    partial class LogCardData
    {
        public int card_master_id, level;
        public bool is_change_image, is_blooming;
    }

    /// <summary>The part of a member of the cast in a turn.</summary>
    partial class CastInfoData
    {
        public long card_id;
        public int cut_point, total_point;
        public SkillData[] skill_list, turn_skill_list;
    }

    partial class StartData
    {
        public Common.StaminaData stamina;
        public TurnData[] turn_list;
        public ResultLogData result_log;
        public ResultInfoData result_info;
        public int present_count;
        public Common.AppNotificationData app_notification;
    }

    partial class UnlockShowingInfoData
    {
        public int unlock_id, unlock_chapter_number;
        public bool is_unlock_all;
    }

    /// <summary>How another player mastered the stage.</summary>
    partial class SuccessInfoData
    {
        public string user_code, deck_name;
        public ResultLogData result_log;
    }

    partial class SkillData
    {
        public int id, level;
        public EffectData[] effect_list; // in the order of the skill's master row

        partial class EffectData
        {
            public int effect_rate, point_attribute;
            public CardData[] card_list; // whom it reached

            partial class CardData
            {
                public long id;
                public int add_point, turn_point;
            }
        }
    }

    /// <summary>Pay several times the stamina for several times the rewards.</summary>
    partial class BoostData
    {
        public int prev_boost_id;
        public SettingData[] setting_list;

        partial class SettingData { public int boost_id, rate; }
    }

    partial class DeckSkillInfoData
    {
        public int card_id; // of the master row, not of the player's card
        public RecordingSkillData[] recording_skill_list;

        partial class RecordingSkillData
        {
            public int skill_id;
            public string error_message; // why it won't work here; empty if it will
        }
    }
}
