namespace Quill.Network;

/// <summary>
/// Records of many answers. A key that ends in <c>_at</c> is a Unix time in seconds, 0 for none. What the player owns is
/// told as it stands after the command, not as a change.
/// </summary>
[Wire]
static partial class Common
{
    // Cards and decks

    partial class CardData
    {
        public long id;
        public long[] reserve_card_ids; // the copies held inside this card
        public int master_id, level, overlimit, exp;
        public ParametersData parameters;
        public LessonActorSkillData lesson_actor_skill;
        public ActorSkillData[] actor_skill_list; // in the order of the card's master row
        public bool is_lock;
        public int intimacy;
        public bool[] proper_unlock_list; // in the order of the card's master row
        public bool is_change_image, is_blooming;
        public int tree_step; // the steps done, plus one
        public long get_at;

        partial class LessonActorSkillData { public int level, limit; }

        partial class ActorSkillData { public int level, limit_level; }
    }

    /// <summary>Voice, technic, mental and charisma.</summary>
    partial class ParametersData { public int vital, unique, mental, talent; }

    partial class HeroineData { public int id, level, exp; }

    partial class HomeDeckData
    {
        public long[] card_ids;
        public HeroineData[] heroine_list;

        partial class HeroineData
        {
            public int id;
            public VoiceData[] voice_list;
        }
    }

    partial class HomeHeroineDeckData
    {
        public long id;
        public int distance; // HomeHeroineDistance
        public bool is_main;
        public HeroineData[] heroine_list;

        partial class HeroineData
        {
            public int id, costume_id;
            public VoiceData[] voice_list;
        }
    }

    partial class LessonDeckData
    {
        public long id;
        public long[] card_ids; // 0 in an empty slot
        public string deck_name;
        public bool is_main;
    }

    partial class RecordingDeckData
    {
        public int id; // 1 to 4: the deck of that attribute
        public long[] main_card_ids, sub_card_ids;
        public string deck_name;
        public bool is_main;
    }

    partial class GradeFesDeckData : RecordingDeckData;

    partial class LinkBonusData { public int id, level, exp; }

    // Items and stamina

    /// <summary>A number of one item. Type 0 is none.</summary>
    partial class ItemData { public int id, type, quantity; }

    partial class StaminaData
    {
        public int type, current, max;
        public long recovery_at; // full again
        public int recovery_count; // bought so far: sets the price of the next
        public long recovery_reset_at; // from then on that count is 0
    }

    partial class ItemGetResultData
    {
        public ItemData[] gift_item_list;
        public PlayerData player;

        partial class PlayerData
        {
            public int charge_gem, free_gem;
            public CardData[] add_card_list;
            public int friend_point, currency;
            public StaminaData[] stamina_list;
            public ItemData[] item_list;
        }
    }

    /// <summary>Rewards for spending stamina.</summary>
    partial class StaminaCampaignData
    {
        public int stamina_campaign_total_point;
        public ItemData[] stamina_campaign_item_list; // reached just now
        public NextStaminaCampaignData next_stamina_campaign;

        partial class NextStaminaCampaignData
        {
            public int stamina_campaign_point;
            public ItemData stamina_campaign_item;
        }
    }

    /// <summary>A pass that can be used some times a day while it runs.</summary>
    partial class PassInfoData
    {
        public int id;
        public string name;
        public int rest_date, rest_count, period, max_count;
    }

    // Banners, news, manuals, titles and voices

    /// <summary>A picture that leads somewhere; absent without its id or hash.</summary>
    partial class BannerData
    {
        public string image_id, image_hash;
        public int link_type;
        public string link_location;
    }

    partial class NewsData
    {
        public int id;
        public string title;
        public int type;
        public BannerData banner;
        public long begin_at;
        public int ver, display_order;
    }

    partial class ManualData
    {
        public int id;
        public bool is_reading; // has been read
        public ImageData[] image_list;

        partial class ImageData { public string image_id, image_hash; }
    }

    /// <summary>A title of the player. Id 0 is none.</summary>
    partial class DegreeData { public int id, level; }

    partial class VoiceData { public int id, situation_type, situation_id; }

    // Values that the server sets in place of master tables; rates in thousandths

    partial class MasterData
    {
        public StaminaData[] stamina_list;
        public RecordingSubCardLimitData[] recording_sub_card_limit_list;
        public RecordingProperEffectData[] recording_proper_effect_list;
        public int recording_link_bonus_rate, card_max, card_max_cost, portal_over_exp_change_rate, training_coefficient;

        partial class StaminaData
        {
            public int type, recovery_seconds, recovery_limit;
            public RecoveryProgressiveData[] recovery_progressive_list;

            /// <summary>The stamina and the price of a recovery for gems, up to the given one of the day.</summary>
            partial class RecoveryProgressiveData { public int recovery_count, recovery_value, recovery_cost; }
        }

        partial class RecordingSubCardLimitData { public int user_rank, support_card_limit; }

        partial class RecordingProperEffectData { public int match_count, effect_value; }
    }

    // Campaigns; rates in thousandths unless said otherwise

    partial class CampaignData
    {
        public DropCampaignData[] drop_campaign_list;
        public StaminaReduceCampaignData[] stamina_reduce_campaign_list;
        public WeekLessonOpenCampaignData[] week_lesson_open_campaign_list;
        public ExpCampaignData[] exp_campaign_list;
        public TrainingCampaignData training_campaign;
        public SkillCampaignData skill_campaign;
        public bool has_campaign_mission;
    }

    partial class DropCampaignData
    {
        public long end_at;
        public EffectData[] effect_list;

        partial class EffectData
        {
            public int event_id;
            public string name, description;
            public int contents_type, target_type, target_param, value;
        }
    }

    partial class StaminaReduceCampaignData
    {
        public int event_id;
        public string name, description;
        public int type, contents_id, stamina_rate;
        public long end_at;
    }

    partial class WeekLessonOpenCampaignData
    {
        public int event_id;
        public string name, description;
        public int type, contents_id;
        public long end_at;
    }

    partial class ExpCampaignData
    {
        public int event_id;
        public string name, description;
        public int type, contents_id, player_level;
        public int exp_rate; // tenths
        public long end_at;
    }

    /// <summary>Runs only if it has a name.</summary>
    partial class TrainingCampaignData
    {
        public string name, description;
        public int exp_rate;
        public long end_at;
    }

    /// <summary>Runs only if it has a name.</summary>
    partial class SkillCampaignData
    {
        public string name, description;
        public int exp_rate;
        public long end_at;
    }

    // Rankings and notifications

    partial class RankingData
    {
        public RankingUserData[] user_list;
        public RankingUserData player; // ranking 0: not ranked
    }

    partial class RankingUserData : CommonFriend.RankingData { public int ranking, point; }

    partial class AppNotificationData
    {
        public NotificationData[] notification_list;

        partial class NotificationData
        {
            public int type;
            public string message;
        }
    }
}
