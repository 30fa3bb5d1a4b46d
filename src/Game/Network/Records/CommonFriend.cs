namespace Quill.Network;

/// <summary>Other players. Their code is what the player sees as the player ID.</summary>
[Wire]
static partial class CommonFriend
{
    /// <summary>A player in a list. The card is the one shown as the player's icon.</summary>
    partial class FriendData
    {
        public string user_code;
        public int card_master_id;
        public bool is_blooming, is_change_image;
        public int rank;
        public string player_name, player_message;
        public Common.DegreeData[] degree_list; // the main title first
        public long last_login_at;
        public bool is_follow; // the player follows this one
        public bool is_follower; // this one follows the player
        public bool is_followable;
    }

    /// <summary>A player in a ranking.</summary>
    partial class RankingData
    {
        public string user_code;
        public int card_master_id;
        public bool is_blooming, is_change_image;
        public int rank;
        public string player_name;
        public Common.DegreeData degree;
    }

    partial class FriendDetailData
    {
        public int gradefes_rank;
        public string player_message;
        public int card_count, card_scenario_count, link_skill_count, recording_count, showing_count, degree_count;
        public Common.CardData[] guest_card_list;
        public Common.DegreeData[] degree_list, possession_degree_list;
        public bool is_follow, is_follower;
        public long last_login_at;
    }
}
