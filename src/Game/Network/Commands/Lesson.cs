namespace Quill.Network;

/// <summary>The lessons of a type, and the state that the next one begins in.</summary>
partial class Lesson(int lesson_type) : CommandBase("lesson")
{
    partial class Answer
    {
        public int lesson_mode, mode_type, tension;
        public CommonLesson.TrainingModeData training_mode;
        public CommonLesson.InfoData[] lesson_list;
        public Common.CampaignData campaign;
        public int drop_content_type; // which lessons drop event items: 0 none, 1 all, 2 normal, 3 week, 4 the following
        public int[] drop_content_param_list;
        public int lesson_turn_second;
        public CommonLesson.HeroineBondsData[] heroine_bonds_list;
        public CommonEvent.EventfesRequestData[] request_list, training_request_list, extra_request_list;
    }
}

/// <summary>Reports the lessons that went on while the player was away, summed up.</summary>
partial class LessonAutoResult(
    int lesson_id, int character_id, int chapter_no, int[] drop_pieces,
    string[] drop_item_list, string[] event_drop_item_list, string[] drop_request_list, int tension,
    string[] card_result_list, string[] link_bonus_result_list, int lesson_mode, int mode_type,
    LessonAutoResult.RequestBody.TrainingModeData training_mode, int training_mode_count,
    LessonAutoResult.RequestBody.FeverModeData fever_mode, int fever_mode_count)
    : CommandBase("lesson/auto_result")
{
    partial class RequestBody
    {
        partial class TrainingModeData { public int fever_point, turn_count; }

        partial class FeverModeData { public int type, turn_count; }
    }

    partial class Answer
    {
        public int rank, exp, next_exp;
        public Common.StaminaData lp, rp;
        public int follow_max;
        public Common.CardData[] card_list;
        public Common.ItemData[] piece_list;
        public int before_progress, progress;
        public UnlockMainStoryData[] unlock_main_story_list;
        public UnlockStoryScenarioData[] unlock_story_scenario_list;
        public int unlock_story_lesson_id;
        public UnlockStoryLinkSkillData[] unlock_story_link_skill_list;
        public MissionData[] mission_list;
        public Common.ItemData stage_reward;
        public Common.ItemData[] drop_item_list, update_item_list, rank_up_reward_list;
        public Common.StaminaCampaignData stamina_campaign;
        public Common.CampaignData campaign;
        public Common.LinkBonusData[] link_bonus_list;
        public int unlock_lesson_chapter_number, unlock_recording_id, present_count;
        public Common.AppNotificationData app_notification;
        public DropRequestData[] drop_request_list;

        partial class UnlockMainStoryData : CommonLesson.ResultData.UnlockMainStoryData;

        partial class UnlockStoryScenarioData : CommonLesson.ResultData.UnlockStoryScenarioData;

        partial class UnlockStoryLinkSkillData : CommonLesson.ResultData.UnlockStoryLinkSkillData;

        partial class MissionData : CommonLesson.ResultData.MissionData;

        partial class DropRequestData : Common.ItemData { public int drop_rank; }
    }
}

/// <summary>The lessons that went on while the player was away, so that the client can compute them again.</summary>
partial class LessonAutoResume() : CommandBase("lesson/auto_resume")
{
    partial class Answer
    {
        public int lesson_stage_type, lesson_id, character_id, chapter_no;
        public long deck_id;
        public int result_count; // finished lessons
        public AutoResultData[] auto_result_list;
        public NowLessonDataData now_lesson_data;
        public int now_lesson_turn;

        partial class NowLessonDataData : CommonLesson.ParameterData
        {
            public HeroineBondsData[] heroine_bonds_list;

            partial class HeroineBondsData { public int chara_id, level; }
        }

        /// <summary>Lessons, from the one number to the other, that were computed from the same.</summary>
        partial class AutoResultData : NowLessonDataData { public int start_lesson_count, end_lesson_count; }
    }
}

/// <summary>Lets lessons go on while the player is away; a dry run only tells until when and for how much.</summary>
partial class LessonAutoStart(
    int lesson_stage_type, int lesson_id, int character_id, int chapter_no, long deck_id,
    int now_turn, int random_seed, int is_clear_stop, int dry_run)
    : CommandBase("lesson/auto_start")
{
    partial class Answer
    {
        public long end_at;
        public int use_lp;
    }
}

/// <summary>The drops of a stage in the normal, the training and the fever mode.</summary>
partial class LessonDropList(int lesson_stage_type, int lesson_id, int character_id, int chapter_no)
    : CommandBase("lesson/drop_list")
{
    partial class Answer
    {
        public DropData[] drop_list;
        public TrainingDropData[] training_drop_list;
        public ExtraDropData[] extra_drop_list;

        partial class DropData : Common.ItemData { public int is_add_drop; }

        partial class TrainingDropData : DropData;

        partial class ExtraDropData : DropData;
    }
}

/// <summary>
/// Reports a lesson. The lists of texts hold numbers with commas between them: reward and quantity; request and event;
/// card, experience, intimacy and skills used; link bonus, experience and times used.
/// </summary>
partial class LessonResult(
    int lesson_id, int character_id, int chapter_no, int[] drop_pieces,
    string[] drop_item_list, string[] event_drop_item_list, string[] drop_request_list, int tension,
    string[] card_result_list, string[] link_bonus_result_list, int lesson_mode, int mode_type,
    LessonResult.RequestBody.TrainingModeData training_mode, int training_mode_count,
    LessonResult.RequestBody.FeverModeData fever_mode, int fever_mode_count,
    int[] campaign_event_id_list, long lesson_start_at)
    : CommandBase("lesson/result")
{
    partial class RequestBody
    {
        partial class TrainingModeData { public int fever_point, turn_count; }

        partial class FeverModeData { public int type, turn_count; }
    }

    partial class Answer { public CommonLesson.ResultData result; }
}

/// <summary>Goes on with a lesson that repeats, or ends it; then all the rest is 0.</summary>
partial class LessonRetry(int is_retry, int lesson_id, int character_id, int chapter_no, long deck_id)
    : CommandBase("lesson/retry")
{
    partial class Answer { public CommonLesson.RetryData retry; }
}

partial class LessonStart(int lesson_id, int character_id, int chapter_no, long deck_id) : CommandBase("lesson/start")
{
    partial class Answer { public CommonLesson.StartData start; }
}
