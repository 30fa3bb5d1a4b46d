/*
 * Changes the state of an account at the server directly, so that a tester need not play for it.
 * Each command stands alone, except that the copy_id for DebugCopyUser is found with
 * DebugCopyUserList. Commands that add event coins, points, tickets or exchange items declare an
 * answer with the item or total concerned. Commands without an Answer bring only the common
 * fields, so what they changed has to be read through the ordinary commands of the feature.
 */
namespace Quill.Network;

// Sent by debug builds only. Flags are numbers here.

partial class DebugBondsPoint(int heroine_id, int add_point) : CommandBase("debug/bonds_point");

partial class DebugCardIntimacy(long[] card_id_list, int intimacy) : CommandBase("debug/card_intimacy");

partial class DebugCardMax(long[] card_id_list, int is_training, int is_overlimit, int is_step, int is_skill)
    : CommandBase("debug/card_max")
{
    partial class Answer { public Common.CardData card; }
}

/// <summary>Fills this account with the data of a prepared player.</summary>
partial class DebugCopyUser(int copy_id) : CommandBase("debug/copy_user");

partial class DebugCopyUserList() : CommandBase("debug/copy_user_list")
{
    partial class Answer
    {
        /// <summary>
        /// Each entry pairs a name to show with the number to send; DebugCopyUser takes the number
        /// alone.
        /// </summary>
        public UserData[] user_list;
        /// <summary>
        /// Lies inside the data and is separate from the timestamp of ResponseBodyBase, which
        /// belongs to the whole answer. Code that reads one does not get the other, though name and
        /// type are the same.
        /// </summary>
        public long timestamp;

        partial class UserData
        {
            /// <summary>
            /// Goes unchanged into DebugCopyUser. It is a number of this list, not the user code by
            /// which the friend commands name a player.
            /// </summary>
            public int copy_id;
            public string name;
        }
    }
}

partial class DebugEventBroadcastTimeReset() : CommandBase("debug/event_broadcast_time_reset");

partial class DebugEventCoin(int event_id, int add_coin) : CommandBase("debug/event_coin")
{
    partial class Answer { public Common.ItemData scout_coin; }
}

partial class DebugEventExchange(int event_id, int add_exchange) : CommandBase("debug/event_exchange")
{
    partial class Answer { public Common.ItemData exchange; }
}

partial class DebugEventLessonOpen(int event_id) : CommandBase("debug/event_lesson_open");

partial class DebugEventPoint(int event_id, int add_point) : CommandBase("debug/event_point")
{
    partial class Answer { public int total_point; }
}

partial class DebugEventRecordingOpen(int event_id) : CommandBase("debug/event_recording_open");

partial class DebugEventTicket(int event_id, int add_ticket) : CommandBase("debug/event_ticket")
{
    partial class Answer { public Common.ItemData ticket; }
}

partial class DebugEventfesBorderReset(int event_id) : CommandBase("debug/eventfes_border_reset");

/// <summary>For all free requests: 1 gets them, 2 removes them, 3 makes them unmet again.</summary>
partial class DebugEventfesRequestEdit(int event_id, int process_type) : CommandBase("debug/eventfes_request_edit");

partial class DebugGetItemAll() : CommandBase("debug/get_item_all");

partial class DebugLinkBonus(int link_bonus_id, int add_level, int add_exp) : CommandBase("debug/link_bonus")
{
    partial class Answer { public string fuga; }
}

partial class DebugLinkSkill(int link_skill_id, int add_level, int add_exp) : CommandBase("debug/link_skill");

partial class DebugLocationReset() : CommandBase("debug/location_reset");

partial class DebugLoginDays(int login_days) : CommandBase("debug/login_days");

partial class DebugMissionClear(int[] mission_id_list) : CommandBase("debug/mission_clear");

partial class DebugPresent(int item_type, int item_id, int quantity) : CommandBase("debug/present");

partial class DebugProductFullopen() : CommandBase("debug/product_fullopen");

partial class DebugProductOpen(int[] lesson_product_id_list, int[] recording_product_id_list, int[] showing_product_id_list)
    : CommandBase("debug/product_open");

partial class DebugStoryFullopen(int is_read) : CommandBase("debug/story_fullopen");

partial class DebugTimeOffset(int offset_days, int offset_time, int offset_minutes) : CommandBase("debug/time_offset");
