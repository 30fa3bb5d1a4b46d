namespace Quill.Network;

// Materials are named one by one: five of a kind are five times its id.

partial class CardChangeImage(long card_id, int is_change_image) : CommandBase("card/change_image");

partial class CardDetail(string user_code, long card_id) : CommandBase("card/detail")
{
    partial class Answer { public Common.CardData card; }
}

/// <summary>The items with which the player can enhance a card.</summary>
partial class CardEnhanceInfo(long card_id) : CommandBase("card/enhance_info")
{
    partial class Answer
    {
        public Common.ItemData[] item_list;
        public StepPanelData[] step_panel_list; // of the card's present step
        public Common.ItemData step_substitute_cost; // pays for the step in place of the panels' own costs
        public Common.CampaignData campaign;

        partial class StepPanelData
        {
            public int panel_id;
            public bool is_unlock;
        }
    }
}

partial class CardInfo(long card_id) : CommandBase("card/info")
{
    partial class Answer
    {
        public Common.ItemData[] item_list;
        public TreePanelData[] tree_panel_list;

        partial class TreePanelData
        {
            public int panel_id;
            public bool is_complete;
        }
    }
}

partial class CardLock(long card_id, int is_lock) : CommandBase("card/lock");

/// <summary>Raises a card's limit, for copies of it or for items.</summary>
partial class CardOverlimit(long card_id, long[] material_card_ids, int[] material_item_ids) : CommandBase("card/overlimit")
{
    partial class Answer
    {
        public Common.CardData card;
        public long[] delete_card_ids;
        public Common.ItemData[] item_list;
        public int currency;
        public Common.AppNotificationData app_notification;
    }
}

partial class CardPanelRelease(long card_id, int step, int[] panel_ids, int[] cost_item_types) : CommandBase("card/panel_release")
{
    partial class Answer
    {
        public Common.CardData card;
        public Common.ItemData[] item_list;
        public int currency;
    }
}

/// <summary>Sells copies that are held inside cards, never a card itself.</summary>
partial class CardSell(long[] card_ids) : CommandBase("card/sell")
{
    partial class Answer
    {
        public Common.ItemData[] item_list;
        public int present_count;
    }
}

/// <summary>Tries to raise the lesson skill (type 1) or the recording skill (type 2) of that number, from 1.</summary>
partial class CardSkill(long card_id, int skill_type, int skill_number, int[] material_item_ids, int is_campaign)
    : CommandBase("card/skill")
{
    partial class Answer
    {
        public bool is_succeeded;
        public int skill_level, currency;
        public Common.ItemData[] item_list;
        public Common.AppNotificationData app_notification;
    }
}

partial class CardStepPanel(long card_id, int step, int[] panel_ids, int is_substitute) : CommandBase("card/step_panel")
{
    partial class Answer
    {
        public Common.CardData card;
        public Common.ItemData[] item_list;
        public int currency;
        public Common.ItemData step_substitute_cost;
        public Common.AppNotificationData app_notification;
    }
}

/// <summary>Spends experience items on a card. The two lists go together.</summary>
partial class CardTraining(long card_id, int[] item_ids, int[] item_quantities, int is_campaign) : CommandBase("card/training")
{
    partial class Answer
    {
        public Common.CardData card;
        public Common.ItemData[] item_list;
        public int currency;
        public Common.ItemData[] gift_item_list;
        public int present_count;
        public Common.AppNotificationData app_notification;
    }
}

partial class CardTreeRelease(long card_id, int step) : CommandBase("card/tree_release")
{
    partial class Answer
    {
        public Common.ItemData[] update_item_list;
        public bool is_change_image;
    }
}
