namespace Quill.Network;

/// <summary>
/// Lessons are computed by the client, from a seed and chances that the server sets. Names that begin with "extra" are
/// about the fever mode; a drop rank counts from 1.
/// </summary>
[Wire]
static partial class CommonLesson
{
    partial class MissionData
    {
        public int id, progress;
        public bool is_completed;
        public Common.ItemData reward_item;
    }

    partial class TrainingModeData
    {
        public int fever_point;
        public int turn_count; // left
    }

    /// <summary>A lesson with its chapters for each heroine.</summary>
    partial class InfoData
    {
        public int id, display_order;
        public int[] start_day_of_week; // empty: open every day
        public bool is_new, is_unlock;
        public LessonStageData[] lesson_stage_list;

        partial class LessonStageData
        {
            public int id, heroine_id, chapter_no, state_type, stamina;
            public int clear_progress; // turns that clear the chapter
            public int step_progress; // turns of the stage
            public int progress; // turns played
            public int attribute_group_id, unlock_link_bonus_id;
            public bool is_new;
            public MissionData[] mission_list;

            partial class MissionData
            {
                public int id;
                public string name;
                public int reward_item_type, reward_item_id, reward_item_quantity;
                public string description;
                public int clear_progress, progress;
            }
        }
    }

    /// <summary>The values from which the lesson engine computes a lesson. Rates are chances in thousandths.</summary>
    partial class ParameterData
    {
        public int great_card_exp_rate, great_intimacy_rate, great_piece_rate;
        public int min_piece_quantity, max_piece_quantity;
        public int card_exp, favor;
        public int reward_rate, training_reward_rate, extra_reward_rate;
        public int event_reward_rate, event_training_reward_rate, event_extra_reward_rate;
        public int request_rate, training_request_rate, extra_request_rate;
        public int reward_lottery_count;
        public DropRewardData[] drop_reward_list, training_drop_reward_list, extra_drop_reward_list;
        public DropRewardData[] event_drop_reward_list, event_training_drop_reward_list, event_extra_drop_reward_list;
        public DropRequestData[] drop_request_list, training_drop_request_list, extra_drop_request_list;
        public int random_seed;
    }

    partial class StartData : ParameterData
    {
        public Common.StaminaData lp;
        public int[] campaign_event_id_list; // goes back with the result, as does the time
        public long lesson_start_at;
        public Common.AppNotificationData app_notification;
    }

    /// <summary>The next round of a lesson that repeats, and the state in which it begins.</summary>
    partial class RetryData
    {
        public StartData start;
        public FeverModeData fever_mode;
        public int lesson_mode, mode_type, tension;
        public TrainingModeData training_mode;

        partial class FeverModeData
        {
            public int type;
            public int turn_count; // left
        }
    }

    partial class ResultData
    {
        public int rank, exp, next_exp;
        public Common.StaminaData lp, rp;
        public int follow_max;
        public Common.CardData[] card_list;
        public Common.ItemData[] before_piece_list, piece_list;
        public UnlockMainStoryData[] unlock_main_story_list;
        public UnlockStoryScenarioData[] unlock_story_scenario_list;
        public int unlock_story_lesson_id;
        public UnlockStoryLinkSkillData[] unlock_story_link_skill_list;
        public MissionData[] mission_list;
        public Common.ItemData stage_reward;
        public DropItemData[] drop_item_list;
        public DropRequestData[] drop_request_list;
        public Common.ItemData[] update_item_list;
        public DropCardData[] drop_card_list;
        public Common.ItemData[] gift_item_list, rank_up_reward_list;
        public Common.StaminaCampaignData stamina_campaign;
        public Common.CampaignData campaign;
        public Common.LinkBonusData[] link_bonus_list;
        public bool is_retry; // may be repeated once more
        public int unlock_lesson_chapter_number, unlock_recording_id, present_count;
        public Common.AppNotificationData app_notification;

        partial class UnlockMainStoryData { public int story_id, chapter_no, story_no; }

        partial class UnlockStoryScenarioData { public int character_id, scenario_no; }

        partial class UnlockStoryLinkSkillData { public int link_skill_id, scenario_no; }

        partial class MissionData : CommonLesson.MissionData { public bool just_complete; }

        partial class DropItemData : Common.ItemData { public int drop_rank; }

        partial class DropRequestData : Common.ItemData { public int drop_rank; }

        partial class DropCardData : Common.CardData { public int drop_rank; }
    }

    partial class DropRewardData
    {
        public int id;
        public int weight; // against the others of its list
        public int drop_rank;
    }

    partial class HeroineBondsData { public int chara_id, level; }

    partial class DropRequestData
    {
        public int id, event_id, weight, drop_rank;
        public int is_get; // 1: the player has it, so it doesn't drop again
    }
}
