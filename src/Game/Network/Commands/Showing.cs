namespace Quill.Network;

/// <summary>The theatre: each showing with its chapters and who may speak which character.</summary>
partial class Showing() : CommandBase("showing")
{
    partial class Answer
    {
        public Common.ItemData ticket;
        public ShowingData[] showing_list;

        partial class ShowingData
        {
            public int id;
            public bool is_unlock, is_complete;
            public bool is_play_all; // can be played in one go
            public Common.ItemData product_ticket;
            public ChapterData[] chapter_list;
            public bool is_change_cast;
            public CharacterData[] character_list;

            partial class ChapterData
            {
                public int id;
                public bool is_unlock, is_badge;
            }

            partial class CharacterData
            {
                public int id, heroine_id;
                public HeroineData[] heroine_list;

                partial class HeroineData
                {
                    public int id;
                    public bool is_unlock;
                }
            }
        }
    }
}

/// <summary>Tells that the player has seen what is new about a showing.</summary>
partial class ShowingBadge(int id) : CommandBase("showing/badge");

partial class ShowingHeroineUnlock(int character_id, int heroine_id, int item_type, int item_id)
    : CommandBase("showing/heroine_unlock")
{
    partial class Answer
    {
        public Common.ItemData ticket;
        public Common.ItemData[] gift_item_list;
        public int present_count;
        public Common.AppNotificationData app_notification;
    }
}

/// <summary>Plays a chapter, or all of them with 0. The heroines are in the order of the characters.</summary>
partial class ShowingStart(int product_id, int play_number, int[] heroine_ids) : CommandBase("showing/start")
{
    partial class Answer
    {
        public Common.ItemData get_reward;
        public int present_count;
        public Common.AppNotificationData app_notification;
    }
}
