/*
 * Loads the player's whole state in one request, and has smaller commands that change pieces of
 * it. The replies of PlayerCardMax and PlayerStaminaRecovery carry just the new values, to be
 * written over those from Player. The two commands for completed manuals and navigations send an
 * id and declare no Answer of their own. To restore stamina with an item, ask
 * PlayerRecoveryItemList first, since the recovery needs the item's id and type.
 */
namespace Quill.Network;

/// <summary>Everything that the server knows about the player.</summary>
partial class Player() : CommandBase("player")
{
    partial class Answer
    {
        public PlayerData player;
        public Common.CardData[] card_list;
        public HeroineData[] heroine_list;
        public Common.HomeDeckData home_deck;
        public Common.HomeHeroineDeckData[] home_heroine_deck_list;
        public Common.LessonDeckData[] lesson_deck_list;
        public Common.RecordingDeckData[] recording_deck_list;
        /// <summary>
        /// Unlike the other decks, this one comes as bare card ids and not as a deck object.
        /// </summary>
        public long[] guest_deck_card_ids;
        public Common.GradeFesDeckData[] grade_fes_deck_list;
        public Common.LinkBonusData[] link_bonus_list;
        /// <summary>
        /// Pairs of slot and song, the same that HousingMusicUpdate sends to change a slot.
        /// </summary>
        public MusicData[] music_list;
        public Common.MasterData master;
        public CompleteTimeInfoData complete_time_info;
        public Common.ManualData[] manual_list;
        public int[] navigation_id_list;
        public bool is_present_time_limit;
        public int present_count;
        public Common.NewsData[] news_list;
        public ContentsUnlockData contents_unlock;
        public int[] notice_id_list;
        public Common.AppNotificationData app_notification;
        public Common.CampaignData campaign;

        partial class PlayerData
        {
            public Common.StaminaData[] stamina_list;
            /// <summary>
            /// Gems are kept as two counts: 30 and 120 make 150 in hand. PlayerCardMax raises
            /// card_limit, and its reply calls the value card_max.
            /// </summary>
            public int charge_gem, free_gem, rank, exp, next_exp, currency, card_limit, follow_count, follow_max;
        }

        partial class HeroineData
        {
            public int id, bonds_level, bonds_exp;
            public BondsSkillData[] bonds_skill_list;

            partial class BondsSkillData { public int id, level; }
        }

        partial class MusicData { public int slot_id, music_id; }

        partial class CompleteTimeInfoData
        {
            /// <summary>
            /// Lets timers run without a request for the building. The housing commands call this
            /// time production_complete_at, so after a collection the entry with the same id is out
            /// of date.
            /// </summary>
            public HousingEquipmentData[] housing_equipment_list;
            public long daily_mission_complete_at;

            partial class HousingEquipmentData
            {
                public int id;
                public long complete_at;
            }
        }

        partial class ContentsUnlockData
        {
            public bool is_unlock_recording, is_unlock_showing, is_unlock_credit, is_unlock_gradefes;
        }
    }
}

/// <summary>Buys room for more cards.</summary>
partial class PlayerCardMax(int add_count) : CommandBase("player/card_max")
{
    partial class Answer { public int card_max, charge_gem, free_gem; }
}

partial class PlayerManualCompleted(int manual_id) : CommandBase("player/manual_completed");

partial class PlayerNavigationCompleted(int navigation_id) : CommandBase("player/navigation_completed");

/// <summary>The items that can restore a kind of stamina.</summary>
partial class PlayerRecoveryItemList(int list_type) : CommandBase("player/recovery_item_list")
{
    partial class Answer
    {
        /// <summary>
        /// The entries wrap the item in a type of their own, so it has to be read from their item
        /// field.
        /// </summary>
        public RecoveryItemData[] recovery_item_list;

        partial class RecoveryItemData { public Common.ItemData item; }
    }
}

/// <summary>Restores stamina for gems, or for an item.</summary>
partial class PlayerStaminaRecovery(int recovery_type, int consume_type, int item_id, int item_type, int recovery_count)
    : CommandBase("player/stamina_recovery")
{
    partial class Answer
    {
        public Common.StaminaData stamina;
        /// <summary>
        /// One reply serves both ways to pay: consume_type in the request decides whether the gems
        /// or update_item are of interest.
        /// </summary>
        public int charge_gem, free_gem;
        public Common.ItemData update_item;
    }
}
