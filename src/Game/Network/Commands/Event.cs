/*
 * Serves the events of the game: their list, their top pages, and the lessons, recordings, boxes
 * and rankings within them. The client usually starts from the list, opens the top page that fits
 * the kind of event, and passes its event_id on with each further request, since nothing is
 * remembered between commands. A lesson goes from the select list through start to result, or
 * through retry when it repeats; a recording goes from its select list through detail and guest
 * list to start, whose answer already holds the outcome data. Shared shapes come from the Common
 * classes, and nested ones belong to a single command.
 */
namespace Quill.Network;

/// <summary>A campaign that rewards spending stamina.</summary>
partial class EventCampaignTop(int event_id) : CommandBase("event/campaign_top")
{
    partial class Answer
    {
        public Common.BannerData banner;
        /// <summary>
        /// The total is the value to hold against each entry's point in reward_list, because the
        /// entries carry no flag of their own for having been reached.
        /// </summary>
        public int stamina_type, total_point;
        public RewardData[] reward_list;
        public long end_at;

        partial class RewardData
        {
            public int point;
            public Common.ItemData reward;
        }
    }
}

partial class EventEventList() : CommandBase("event/event_list")
{
    partial class Answer
    {
        /// <summary>
        /// EventData inherits the fields of InfoData, so an entry can be used wherever the plain
        /// event info is expected, for instance in code shared with the top pages.
        /// </summary>
        public EventData[] event_list;

        partial class EventData : CommonEvent.InfoData
        {
            public bool is_new;
            /// <summary>
            /// Holds three states under a name that reads like a flag, hence a number. The test for
            /// a story still to be shown is equality with 0; testing for 1 alone would take an
            /// event without a story (2) for an unread one.
            /// </summary>
            public int is_scenario_read; // the opening story: 0 unread, 1 read, 2 there is none
        }
    }
}

/// <summary>Records a stage of an event that consists of extra recordings.</summary>
partial class EventExtraStart(int event_id, int level, long deck_id, string guest_user_code, long guest_card_id, int boost_id)
    : CommandBase("event/extra_start")
{
    partial class Answer { public CommonRecording.StartData start; }
}

partial class EventExtraTop(int event_id) : CommandBase("event/extra_top")
{
    partial class Answer
    {
        public CommonEvent.InfoData event_info;
        public CommonRecording.ProductData recording_product;
        public int product_id;
        public Common.ManualData manual;
        public Common.CampaignData campaign;
        public CommonEvent.MissionData mission;
        /// <summary>
        /// Belongs with the choice that EventExtraStart sends as boost_id.
        /// </summary>
        public CommonRecording.BoostData boost;
    }
}

/// <summary>The boxes of an event, and what a draw costs.</summary>
partial class EventGacha(int event_id) : CommandBase("event/gacha")
{
    partial class Answer
    {
        /// <summary>
        /// The second number tells which step the player has reached; the list below holds the
        /// boxes. EventGachaPlay and EventGachaReset send the number anew, so a stored copy must
        /// follow their answers.
        /// </summary>
        public int item_consume, current_box_step_no;
        public CommonEvent.BoxGachaInfoData[] box_gacha_info_list;
    }
}

partial class EventGachaPlay(int event_id, int gacha_count) : CommandBase("event/gacha_play")
{
    partial class Answer
    {
        /// <summary>
        /// ItemData means the class nested below, which wraps an item with its featured mark. The
        /// next list holds plain Common.ItemData, so the two cannot be exchanged for each other.
        /// </summary>
        public ItemData[] item_list;
        public Common.ItemData[] update_item_list;
        public int update_free_gem, update_charge_gem;
        public Common.CardData[] card_list;
        public int current_box_step_no;
        /// <summary>
        /// Only one box comes back after a draw, not the list that EventGacha gives. Whoever keeps
        /// that list has to replace the box's entry, or it goes on showing the contents from before
        /// the draw.
        /// </summary>
        public CommonEvent.BoxGachaInfoData box_gacha_info;
        public Common.ItemData scout_coin;
        public int present_count;
        public Common.AppNotificationData app_notification;

        partial class ItemData
        {
            public Common.ItemData item;
            public bool is_featured;
        }
    }
}

/// <summary>Goes on to a fresh box.</summary>
partial class EventGachaReset(int event_id) : CommandBase("event/gacha_reset")
{
    partial class Answer
    {
        /// <summary>
        /// The answer has the number but no contents of the box; those come with EventGacha.
        /// </summary>
        public int current_box_step_no;
        public Common.AppNotificationData app_notification;
    }
}

partial class EventGradefesTop(int event_id) : CommandBase("event/gradefes_top")
{
    partial class Answer
    {
        public CommonEvent.InfoData event_info;
        public int exchange_id;
        public Common.ItemData exchange_item;
        public Common.ManualData manual;
        public Common.CampaignData campaign;
        public CommonEvent.MissionData mission;
        public ProgressData progress;
        public RewardData[] reward_list;
        /// <summary>
        /// Counts cleared missions and is compared with need_clear_count: at 5, an entry that needs
        /// 3 is met and one that needs 10 is not.
        /// </summary>
        public int mission_clear_count;
        public MissionClearRewardData[] mission_clear_reward_list;
        /// <summary>
        /// Asking for the page can itself hand out rewards, so this request is more than a read. A
        /// caller that ignores the list leaves the player untold of what has just been received.
        /// </summary>
        public Common.ItemData[] get_mission_clear_reward_list; // given just now
        public CommonEvent.EventfesInfoData eventfes_info;

        partial class ProgressData { public int level, point, border; }

        partial class RewardData
        {
            /// <summary>
            /// Goes with the level in progress, not with its point or border.
            /// </summary>
            public int level;
            public Common.ItemData reward;
        }

        partial class MissionClearRewardData
        {
            public int need_clear_count;
            public Common.ItemData reward;
        }
    }
}

partial class EventLessonResult(
    int event_id, int character_id, int chapter_no, int[] drop_pieces,
    string[] drop_item_list, string[] drop_request_list, int tension,
    string[] card_result_list, string[] link_bonus_result_list, int lesson_mode, int mode_type,
    EventLessonResult.RequestBody.TrainingModeData training_mode, int training_mode_count,
    EventLessonResult.RequestBody.FeverModeData fever_mode, int fever_mode_count)
    : CommandBase("event/lesson_result")
{
    partial class RequestBody
    {
        partial class TrainingModeData { public int fever_point, turn_count; }

        partial class FeverModeData { public int type, turn_count; }
    }

    partial class Answer { public CommonLesson.ResultData result; }
}

/// <summary>Goes on with a lesson that repeats, or ends it; then all the rest is 0.</summary>
partial class EventLessonRetry(int is_retry, int event_id, int character_id, int chapter_no, long deck_id)
    : CommandBase("event/lesson_retry")
{
    partial class Answer { public CommonLesson.RetryData retry; }
}

partial class EventLessonSelectList(int event_id) : CommandBase("event/lesson_select_list")
{
    partial class Answer
    {
        /// <summary>
        /// EventLessonResult has request fields of the same three names, so the state of the lesson
        /// travels in both directions and the names must be kept in step.
        /// </summary>
        public int lesson_mode, mode_type, tension;
        /// <summary>
        /// A different class from the TrainingModeData in the request of EventLessonResult, which
        /// has just fever_point and turn_count. One cannot be assigned to the other; the fields
        /// have to be carried over.
        /// </summary>
        public CommonLesson.TrainingModeData training_mode;
        public CommonLesson.InfoData lesson_info;
        public Common.CampaignData campaign;
        public CommonLesson.HeroineBondsData[] heroine_bonds_list;
        /// <summary>
        /// Three lists of one type, told apart only by the field they arrive in. Code that merges
        /// them loses which kind a request was.
        /// </summary>
        public CommonEvent.EventfesRequestData[] request_list, training_request_list, extra_request_list;
    }
}

partial class EventLessonStart(int event_id, int character_id, int chapter_no, long deck_id) : CommandBase("event/lesson_start")
{
    partial class Answer { public CommonLesson.StartData start; }
}

partial class EventRanking(int event_id, int rank_type) : CommandBase("event/ranking")
{
    partial class Answer { public Common.RankingData ranking; }
}

partial class EventRecordingDetail(int event_id, int chapter_id, int level, int recording_type)
    : CommandBase("event/recording_detail")
{
    partial class Answer
    {
        /// <summary>
        /// Holds for the one stage named by chapter, level and recording_type, so it must be asked
        /// for again when the player picks another level.
        /// </summary>
        public int cost; // stamina
        public int ticket_consume;
    }
}

partial class EventRecordingGuestList(int event_id, int chapter_id, int level, int recording_type)
    : CommandBase("event/recording_guest_list")
{
    partial class Answer { public CommonRecording.GuestData[] guest_list; }
}

partial class EventRecordingSelectList(int event_id) : CommandBase("event/recording_select_list")
{
    partial class Answer
    {
        public RecordingData[] recording_list;
        public Common.CampaignData campaign;
        public CommonRecording.BoostData boost;

        partial class RecordingData
        {
            public CommonRecording.ProductData recording_product;
            /// <summary>
            /// Must be kept with the entry: the detail, guest list, success list and start commands
            /// all take it beside chapter_id and level to name the stage.
            /// </summary>
            public int recording_type;
            /// <summary>
            /// Each recording has an end of its own, so one may close while others in the list
            /// remain.
            /// </summary>
            public long end_at;
        }
    }
}

partial class EventRecordingStart(
    int event_id, int chapter_id, int level, int recording_type,
    long deck_id, string guest_user_code, long guest_card_id, int boost_id)
    : CommandBase("event/recording_start")
{
    partial class Answer
    {
        /// <summary>
        /// Has the same type as the answer of EventExtraStart, so both can be shown by the same
        /// code. The fields after it are what this command reports in addition.
        /// </summary>
        public CommonRecording.StartData start;
        public CommonRecording.UnlockShowingInfoData unlock_showing_info;
        public CommonEvent.PointResultData point_result;
        public CommonRecording.ProductData add_recording_product;
        public Common.AppNotificationData app_notification;
    }
}

partial class EventRecordingSuccessList(int event_id, int chapter_id, int level, int recording_type)
    : CommandBase("event/recording_success_list")
{
    partial class Answer { public CommonRecording.SuccessInfoData[] success_list; }
}

partial class EventTop(int event_id) : CommandBase("event/top")
{
    partial class Answer
    {
        public CommonEvent.InfoData event_info;
        /// <summary>
        /// total_point goes with the achieve_point values below, and rank with the bands of
        /// rank_reward_list.
        /// </summary>
        public int product_id, total_point, rank;
        /// <summary>
        /// All three are items, exchange too; exchange_id further down is a plain number and no
        /// part of it.
        /// </summary>
        public Common.ItemData ticket, scout_coin, exchange;
        public AchieveRewardData[] achieve_reward_list;
        public RankRewardData[] rank_reward_list;
        public StoryInfoData[] story_info_list;
        public Common.ManualData manual;
        public Common.BannerData scout_banner;
        public bool is_unlock_recording, is_add_recording;
        public int exchange_id;
        public Common.CampaignData campaign;
        public CommonEvent.MissionData mission;

        partial class AchieveRewardData
        {
            public int achieve_point;
            /// <summary>
            /// Comes ready from the server, so the client need not work it out from total_point.
            /// </summary>
            public bool is_completed;
            public Common.ItemData item;
        }

        partial class RankRewardData
        {
            /// <summary>
            /// One entry covers a band of ranks that share its rewards: rank 250 lies in the band
            /// from 101 to 300. To find a player's rewards, look for the band around the rank, not
            /// for an equal number.
            /// </summary>
            public int start_rank, end_rank, border_point;
            public Common.ItemData[] reward_list;
        }

        partial class StoryInfoData
        {
            /// <summary>
            /// Unlike AchieveRewardData, this class declares no completed flag beside its
            /// achieve_point.
            /// </summary>
            public int achieve_point, story_id;
            public CommonStory.StoryData story;
        }
    }
}
