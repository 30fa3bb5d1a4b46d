/*
 * Serves the heroines' pages. Portal gives the overview with marks for what is new, and
 * PortalHeroineInfo one heroine's page; costumes, gifts, skills, voices, rankings and rewards have
 * commands that take her heroine_id. Backgrounds are listed by type and can be unlocked without
 * naming a heroine, and only PortalBackgroundUpdate ties one to her. Gifts raise her experience
 * and bonds points. The updates of costumes and voices declare no Answer of their own, so the
 * caller keeps its copy up to date from what it sent.
 */
namespace Quill.Network;

/// <summary>The pages of all heroines, and which gifts they like.</summary>
partial class Portal() : CommandBase("portal")
{
    partial class Answer
    {
        public HeroineData[] heroine_list;
        public bool has_new_background;
        public Common.ItemData skill_reset_item;
        public Common.ItemData[] gift_item_list;
        /// <summary>
        /// Rows of item, heroine and kind of liking. One gift can stand in several rows, so search
        /// by item_id and heroine_id together.
        /// </summary>
        public FavoriteMasterData[] favorite_master_list;

        partial class HeroineData
        {
            public int heroine_id;
            public bool has_new_costume, has_new_voice;
        }

        partial class FavoriteMasterData { public int item_id, favorite_type, heroine_id; }
    }
}

/// <summary>Backgrounds for the home screen (type 1) or for the heroines' pages (type 2).</summary>
partial class PortalBackgroundList(int background_type) : CommandBase("portal/background_list")
{
    partial class Answer
    {
        public BackgroundData[] background_list;

        partial class BackgroundData
        {
            /// <summary>
            /// The commands that unlock or set a background take manager_id. Both numbers are int,
            /// so the compiler won't notice if background_id is sent instead.
            /// </summary>
            public int manager_id, background_id;
            public string name;
            public bool is_unlock, is_new;
            public Common.ItemData unlock_item; // with the number that the player holds
            /// <summary>
            /// The number needed, to be compared with the number in unlock_item: holding 3 with 5
            /// needed leaves the player two short.
            /// </summary>
            public int unlock_item_count;
        }
    }
}

partial class PortalBackgroundUnlock(int manager_id) : CommandBase("portal/background_unlock")
{
    partial class Answer { public Common.ItemData unlock_item; }
}

partial class PortalBackgroundUpdate(int heroine_id, int manager_id) : CommandBase("portal/background_update")
{
    partial class Answer { public CommonPortal.BackgroundDetailData background_detail; }
}

partial class PortalCostumeList(int heroine_id) : CommandBase("portal/costume_list")
{
    partial class Answer
    {
        public CostumeData[] costume_list;

        partial class CostumeData
        {
            public int id; // among all costumes
            /// <summary>
            /// PortalCostumeUpdate takes this number with the heroine_id, not the id above. Alone
            /// it isn't unique: costume 2 of one heroine is another costume than 2 of the next.
            /// </summary>
            public int costume_id; // among the heroine's
            public bool is_new;
        }
    }
}

partial class PortalCostumeUpdate(int heroine_id, int costume_id) : CommandBase("portal/costume_update");

partial class PortalGift(int heroine_id, int item_id, int item_quantity) : CommandBase("portal/gift")
{
    partial class Answer
    {
        /// <summary>
        /// Gains stand beside new totals: get_exp 50 with total_exp 450 means 400 before the gift.
        /// Take over the total; adding the gain to it would count it twice.
        /// </summary>
        public int level, get_exp, total_exp, get_bonds_point, total_bonds_point, get_skill_point, skill_point;
        public Common.ItemData[] gift_item_list, bonds_reward_list;
        public Common.ItemData get_item;
        /// <summary>
        /// Items and words are separate: a voice_id of 0 says nothing about item_list.
        /// </summary>
        public ReturnGiftData return_gift;
        public int present_count;
        public Common.AppNotificationData app_notification;

        /// <summary>The heroine's gift in return, and her words to it. Voice 0: none.</summary>
        partial class ReturnGiftData
        {
            public Common.ItemData[] item_list;
            public int voice_id;
        }
    }
}

partial class PortalHeroineInfo(int heroine_id) : CommandBase("portal/heroine_info")
{
    partial class Answer
    {
        public BondsData bonds;
        public CommonPortal.BackgroundDetailData background_detail;
        public HistoryData history;
        public int costume_id;
        public GiftData gift;

        partial class BondsData
        {
            public int level, total_exp, total_bonds_point, skill_point;
            public CommonPortal.BondsRewardData[] bonds_reward_list;
            /// <summary>
            /// Year times 100 plus month. The numbers keep their order but don't run on: 202612 is
            /// followed by 202701, which is 89 more, so a loop over months must turn the year
            /// itself. PortalRanking takes its ranking_at in the same form.
            /// </summary>
            public int ranking_begin_at, ranking_end_at; // months, as 202604
        }

        partial class HistoryData
        {
            public int lesson_count, recording_count;
            public int browsing_episode_count, browsing_episode_max, registered_books_count, registered_books_max;
            public CardData[] card_list;

            partial class CardData
            {
                public int card_master_id;
                public bool is_acquisition, is_blooming;
            }
        }

        partial class GiftData
        {
            /// <summary>
            /// 1500 stands for 1.5. Multiply before dividing by 1000, since the integer division
            /// 1500 / 1000 gives 1 and loses the half.
            /// </summary>
            public int favorite_point_rate; // thousandths
        }
    }
}

/// <summary>The ranking of a month, as 202604, or of all time with 0.</summary>
partial class PortalRanking(int heroine_id, int ranking_at) : CommandBase("portal/ranking")
{
    partial class Answer { public Common.RankingData ranking; }
}

partial class PortalRewardGet(int heroine_id, int[] reward_ids) : CommandBase("portal/reward_get")
{
    partial class Answer { public Common.ItemData[] get_item_list; }
}

partial class PortalSkillReset(int heroine_id) : CommandBase("portal/skill_reset")
{
    partial class Answer
    {
        /// <summary>
        /// The item that pays for the reset, which Portal announces as skill_reset_item.
        /// </summary>
        public Common.ItemData update_item;
        public int skill_point;
        public Common.AppNotificationData app_notification;
    }
}

/// <summary>Raises skills by as many levels as the second list says.</summary>
partial class PortalSkillUpdate(int heroine_id, int[] skill_ids, int[] skill_level_list) : CommandBase("portal/skill_update")
{
    partial class Answer
    {
        public int bonds_point;
        /// <summary>
        /// The request names raises, not target levels: skill_ids 4, 7 with skill_level_list 1, 2
        /// lift skill 4 by one level and skill 7 by two. The lists pair by position, so they need
        /// the same length.
        /// </summary>
        public UpdateSkillData[] update_skill_list;
        public Common.AppNotificationData app_notification;

        partial class UpdateSkillData { public int id, level; }
    }
}

/// <summary>Switches one of a heroine's lines on (2) or off (3).</summary>
partial class PortalVoiceChange(int heroine_id, int voice_id, int setting_type) : CommandBase("portal/voice_change");

partial class PortalVoiceList(int heroine_id) : CommandBase("portal/voice_list")
{
    partial class Answer
    {
        public VoiceData[] voice_list;

        partial class VoiceData : Common.VoiceData
        {
            public string name;
            public bool is_unlocked;
            /// <summary>
            /// Uses the numbers of PortalVoiceChange and is no flag: a test for not 0 would take 3,
            /// which is off, for on.
            /// </summary>
            public int setting_type;
            public string unlock_condition;
            public bool is_new;
        }
    }
}
