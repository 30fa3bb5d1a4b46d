namespace Quill.Network;

partial class Recording() : CommandBase("recording")
{
    partial class Answer
    {
        public CommonRecording.ProductData[] product_list;
        public Common.CampaignData campaign;
        public CommonRecording.BoostData boost;
    }
}

partial class RecordingDetail(int recording_id, int chapter_id, int level) : CommandBase("recording/detail")
{
    partial class Answer { public int cost; }
}

partial class RecordingGuestList(int recording_id, int chapter_id, int level) : CommandBase("recording/guest_list")
{
    partial class Answer { public CommonRecording.GuestData[] guest_list; }
}

/// <summary>Which skills of the deck will not work in a recording. What its type has no use for stays 0 or empty.</summary>
partial class RecordingSkillInfo(
    int recording_type, int recording_id, int event_id, int season_id, int chapter_id, int level,
    long deck_id, string guest_user_code, long guest_card_id)
    : CommandBase("recording/skill_info")
{
    partial class Answer { public CommonRecording.DeckSkillInfoData[] main_heroine_list, sub_heroine_list; }
}

/// <summary>Records a stage, with a guest and a boost if there are any.</summary>
partial class RecordingStart(
    int recording_id, int chapter_id, int level, long deck_id, string guest_user_code, long guest_card_id, int boost_id)
    : CommandBase("recording/start")
{
    partial class Answer
    {
        public CommonRecording.StartData start;
        public CommonRecording.UnlockShowingInfoData unlock_showing_info;
        public bool is_unlock_gradefes;
    }
}

partial class RecordingSuccessList(int recording_id, int chapter_id, int level) : CommandBase("recording/success_list")
{
    partial class Answer { public CommonRecording.SuccessInfoData[] success_list; }
}
