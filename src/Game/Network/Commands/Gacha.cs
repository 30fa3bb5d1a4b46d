/*
 * Lists the gachas, draws from them and tells the history of draws. A draw names a gacha and one
 * of its packages, and its answer joins the cards with a PlayerData of its own, which holds only
 * the means of payment that this kind concerns. A caller should therefore update those balances
 * and leave the others as they were. Draws that can be repeated take two steps:
 * GachaDefaultReloadPlay, as often as allowed, then GachaDefaultReloadComplete, which alone brings
 * the ResultData.
 */
namespace Quill.Network;

partial class Gacha() : CommandBase("gacha")
{
    partial class Answer
    {
        public PlayerData player;
        public CommonGacha.GachaData[] gacha_list;

        partial class PlayerData
        {
            /// <summary>
            /// Paid and free gems are counted apart, so the player's total is the sum: 300 and 50
            /// make 350. Both must be kept, since some goods accept paid gems only.
            /// </summary>
            public int charge_gem, free_gem, friend_point;
            public Common.ItemData[] gacha_ticket_list;
            public Common.ItemData reload_ticket;
        }
    }
}

/// <summary>The cards that a ticket leaves to the player's choice.</summary>
partial class GachaChoiceList(int gacha_id) : CommandBase("gacha/choice_list")
{
    partial class Answer { public int[] choice_card_master_ids; }
}

partial class GachaChoiceSelect(int gacha_id, int select_card_master_id) : CommandBase("gacha/choice_select")
{
    partial class Answer
    {
        /// <summary>
        /// Holds just the ticket that paid for the choice; gems and friend points are not part of
        /// this answer.
        /// </summary>
        public PlayerData player;
        public bool is_new_card;
        public Common.ItemData[] gift_item_list;
        public int present_count;

        partial class PlayerData { public Common.ItemData choice_ticket; }
    }
}

// Each kind of gacha has a command to draw from it, whose answer tells what is left to pay with.

partial class GachaDefaultPlay(int gacha_id, int package_id) : CommandBase("gacha/default_play")
{
    partial class Answer
    {
        public PlayerData player;
        public CommonGacha.ResultData result;

        partial class PlayerData { public int charge_gem, free_gem; }
    }
}

/// <summary>Accepts the cards of the last draw that could be repeated.</summary>
partial class GachaDefaultReloadComplete() : CommandBase("gacha/default_reload_complete")
{
    partial class Answer { public CommonGacha.ResultData result; }
}

/// <summary>Draws cards that are the player's only once they are accepted, and may be drawn again until then.</summary>
partial class GachaDefaultReloadPlay(int gacha_id, int package_id) : CommandBase("gacha/default_reload_play")
{
    partial class Answer
    {
        public PlayerData player;
        /// <summary>
        /// Only a preview: these cards must not be added to the player's collection yet. Another
        /// draw replaces them, and GachaDefaultReloadComplete makes them final.
        /// </summary>
        public GetCardData[] get_card_list;

        partial class PlayerData
        {
            public int charge_gem, free_gem;
            /// <summary>
            /// Comes back with each draw, so that the client can tell from it whether another one
            /// can be paid for.
            /// </summary>
            public Common.ItemData reload_ticket;
        }

        partial class GetCardData
        {
            public int card_master_id;
            public bool is_new;
        }
    }
}

partial class GachaHistory() : CommandBase("gacha/history")
{
    partial class Answer { public CommonGacha.HistoryData[] gacha_history_list; }
}

partial class GachaPanelPlay(int gacha_id, int package_id) : CommandBase("gacha/panel_play")
{
    partial class Answer
    {
        public PlayerData player;
        public CommonGacha.ResultData result;
        /// <summary>
        /// Stands beside result, not in place of it: the drawn cards are there, and what the panels
        /// brought is here.
        /// </summary>
        public PanelResultData panel_result;

        partial class PlayerData { public int charge_gem, free_gem; }

        partial class PanelResultData
        {
            /// <summary>
            /// Names the panels by id, as a list, since one draw can open several.
            /// </summary>
            public int[] unlock_panel_id_list;
            public int card_master_id; // the reward for all panels, if this was the last
            public Common.ItemData gift_item;
        }
    }
}

/// <summary>Chooses the card that all panels together will bring.</summary>
partial class GachaPanelReset(int gacha_id, int select_card_master_id) : CommandBase("gacha/panel_reset")
{
    partial class Answer { public CommonGacha.PanelData panel; }
}

partial class GachaPointPlay(int gacha_id, int package_id) : CommandBase("gacha/point_play")
{
    partial class Answer
    {
        public PlayerData player;
        public CommonGacha.ResultData result;

        partial class PlayerData { public int friend_point; }
    }
}

partial class GachaStampPlay(int gacha_id, int package_id) : CommandBase("gacha/stamp_play")
{
    partial class Answer
    {
        public PlayerData player;
        public CommonGacha.ResultData result;

        partial class PlayerData
        {
            /// <summary>
            /// Gems and the ticket are both reported, so both have to be refreshed after a draw,
            /// whichever was spent.
            /// </summary>
            public int charge_gem, free_gem;
            public Common.ItemData ticket;
        }
    }
}

partial class GachaStepupPlay(int gacha_id, int package_id) : CommandBase("gacha/stepup_play")
{
    partial class Answer
    {
        public PlayerData player;
        public CommonGacha.ResultData result;

        partial class PlayerData { public int charge_gem, free_gem; }
    }
}

partial class GachaTicketPlay(int gacha_id, int package_id) : CommandBase("gacha/ticket_play")
{
    partial class Answer
    {
        /// <summary>
        /// Brings a single ticket, where Gacha has a list of them. A caller that keeps the list
        /// replaces the matching entry and leaves the rest.
        /// </summary>
        public PlayerData player;
        public CommonGacha.ResultData result;

        partial class PlayerData { public Common.ItemData gacha_ticket; }
    }
}
