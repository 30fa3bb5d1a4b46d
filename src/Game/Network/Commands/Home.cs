/*
 * Fetches the state of the home screen in one request without parameters, and lets the player
 * change its background with a second. The reply of HomeBackgroundUpdate has the same type as
 * background_detail in Home, so the caller can replace just that part and needn't load the screen
 * again. The Answer of Home mixes what stays on the screen, such as player, decks and banners,
 * with what is told on arrival, such as login bonuses and friend results. A part can be marked as
 * empty by a 0 inside it, so look at such a field before the others.
 */
namespace Quill.Network;

/// <summary>All that the home screen shows, and what it has to say on arrival.</summary>
partial class Home() : CommandBase("home")
{
    partial class Answer
    {
        public PlayerData player;
        public Common.HomeDeckData home_deck;
        public Common.HomeHeroineDeckData[] home_heroine_deck_list;
        /// <summary>
        /// Ids of heroines, not of costumes: they tell who has something new. To find which costume
        /// it is, ask PortalCostumeList, where is_new marks it.
        /// </summary>
        public int[] new_costume_heroine_id_list;
        public CommonPortal.BackgroundDetailData background_detail;
        public bool has_new_background;
        public int present_count;
        public BeginnerMissionData beginner_mission;
        public Common.CampaignData campaign;
        public Common.BannerData[] banner_list;
        /// <summary>
        /// AppealBannerData adds an id to the common banner, by which those already shown can be
        /// told from the others.
        /// </summary>
        public AppealBannerData[] appeal_banner_list; // pop up on arrival, once each
        public Common.NewsData[] news_list;
        public TransmissionData transmission;
        public CutinData[] cutin_list;
        public LoginBonusData[] login_bonus_list;
        public SurpriseData[] surprise_list;
        public ContentsUnlockData contents_unlock;
        public int[] notice_id_list;
        public FriendResultData friend_result;
        public CommonEvent.InfoData[] event_info_list;
        public int lesson_drop_mode; // 0 none, 1 normal, 2 event items
        public bool is_get_gradefes_event_reward, is_gacha_reload;
        public Common.AppNotificationData app_notification;

        partial class PlayerData
        {
            public Common.StaminaData[] stamina_list;
            public int charge_gem, free_gem, rank, exp, next_exp, currency;
            public Common.ItemData[] memory_note_list;
        }

        /// <summary>The first steps. There are none if <c>part</c> is 0.</summary>
        partial class BeginnerMissionData
        {
            public int part;
            public Common.ItemData complete_reward;
            /// <summary>
            /// Progress within the part: with 3 cleared of 5, two are left before complete_reward
            /// is due.
            /// </summary>
            public int clear_count, mission_count;
            public bool is_reward;
        }

        partial class AppealBannerData : Common.BannerData { public int id; }

        partial class TransmissionData
        {
            public int id;
            public bool is_read;
            public long start_at, end_at;
            public string twitter_message;
        }

        partial class CutinData
        {
            public int id, type;
            public string[] movie_path_list;
            public Common.BannerData background_banner, logo_banner;
        }

        partial class LoginBonusData
        {
            public string name;
            public int id, type, event_id;
            public Common.ItemData[] bonus_list;
            public long start_at, end_at;
            public CommonHome.GetInfoData get_info;
            public Common.BannerData banner;
            public int total_login_days, layout_id;
        }

        /// <summary>A greeting for the season.</summary>
        partial class SurpriseData
        {
            public int type;
            public string title, message;
            public Common.ItemData[] item_list;
            public int heroine_id, costume_id;
            /// <summary>
            /// A line is named by its cue sheet and the cue in it, so both names are needed to find
            /// it.
            /// </summary>
            public VoiceData voice;
            public MotionData motion;
            public int background_id;
            public Common.BannerData banner;

            partial class VoiceData { public string cue_sheet_name, cue_name; }

            partial class MotionData { public int id, face_id, face_angle; }
        }

        partial class ContentsUnlockData
        {
            /// <summary>
            /// Player.Answer declares the same four flags in a type of its own. The two types are
            /// unrelated: a value of one can't be assigned to the other, and a new flag has to be
            /// added to both.
            /// </summary>
            public bool is_unlock_recording, is_unlock_showing, is_unlock_credit, is_unlock_gradefes;
        }

        /// <summary>The friend points that the player earned as a guest of others.</summary>
        partial class FriendResultData { public int request_count, get_friend_point; }
    }
}

partial class HomeBackgroundUpdate(int manager_id) : CommandBase("home/background_update")
{
    partial class Answer { public CommonPortal.BackgroundDetailData background_detail; }
}
