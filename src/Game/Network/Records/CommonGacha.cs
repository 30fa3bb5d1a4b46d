namespace Quill.Network;

[Wire]
static partial class CommonGacha
{
    partial class GachaData
    {
        public int id;
        public string name;
        public int type;
        public long end_at;
        public int display_order;
        public PickupData[] pickup_list;
        public PackageData[] package_list;
        public int choice_id; // the ticket that pays for a choice
        public StepupData stepup;
        public StampData stamp;
        public PanelData panel;
        public BonusData bonus;
        public Common.BannerData[] banner_list; // the logo, then the backgrounds
        public ExchangeData exchange;
        public int manual_id;

        partial class PickupData
        {
            public int card_master_id;
            public Common.BannerData banner;
        }

        /// <summary>Packages that follow each other. Type 0 is none.</summary>
        partial class StepupData
        {
            public int type, current_package_id;
            public PackageData[] package_list;
        }

        partial class StampData
        {
            public SheetData[] sheet_list;
            public ProgressData progress;
            public string description;

            partial class SheetData { public Common.ItemData[] stamp_list; }

            partial class ProgressData { public int is_completed, sheet_number, stamp_number; }
        }

        partial class BonusData
        {
            public int package_id;
            public Common.ItemData[] item_list;
        }

        partial class ExchangeData
        {
            public int id;
            public Common.ItemData item;
        }
    }

    /// <summary>A number of cards for a price.</summary>
    partial class PackageData
    {
        public int id;
        public string name, button_name;
        public int get_card_quantity;
        public int cost_type, cost_item_id, cost_item_quantity;
        public int limit_type;
        public int limit_count; // left; below 0: no limit
        public bool is_reloadable; // the cards may be drawn again for a ticket
        public int priority, display_order;
        public string badge_message;
        public int balloon_type, is_sale;
        public long end_at;
    }

    partial class HistoryData
    {
        public int card_master_id;
        public string gacha_name;
        public long get_at;
    }

    partial class ResultData
    {
        public PackageData update_package;
        public GetCardData[] get_card_list;
        public Common.CardData[] add_card_list;
        public Common.ItemData[] bonus_item_list, gift_item_list;
        public int present_count;
        public TwitterData twitter;
        public Common.AppNotificationData app_notification;

        partial class GetCardData
        {
            public int card_master_id;
            public bool is_new;
        }

        /// <summary>The words of a player's post about the draw.</summary>
        partial class TwitterData { public string message, in_image_message; }
    }

    /// <summary>A board whose panels open draw by draw.</summary>
    partial class PanelData
    {
        public PanelRewardData[] panel_reward_list;
        public int selected_card_master_id; // the reward for all panels; 0: not chosen yet
        public int[] card_master_id_list;
        public PanelLotteryData[] panel_lottery_list;

        partial class PanelRewardData
        {
            public int id;
            public Common.ItemData item;
            public bool is_unlocked;
        }

        partial class PanelLotteryData
        {
            public int panel_count;
            public int rate; // tenths of a percent
        }
    }
}
