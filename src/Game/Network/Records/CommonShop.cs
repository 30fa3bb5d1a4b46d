namespace Quill.Network;

[Wire]
static partial class CommonShop
{
    partial class LimitProductData
    {
        public int current_quantity; // left to buy
        public int max_quantity; // 0: no limit
    }

    partial class ShopData
    {
        public int id;
        public string name;
        public Common.BannerData banner;
        public int display_order;
    }

    /// <summary>Costumes that are paid for in the same way.</summary>
    partial class CostumeProductGroupData
    {
        public int id;
        public string name;
        public int owned_costume_quantity, total_costume_quantity;
        public int gem_type; // 0 not for sale, 1 paid gems, 2 any gems, 3 tickets
        public Common.ItemData cost_ticket; // with the number that the player holds
        public Common.ItemData ticket_sell_item; // what a ticket brings when it is sold
        public long end_at;
        public bool is_new;
        public Common.BannerData banner;
        public int live2d_bg_id, spine_bg_id;
        public CostumeProductData[] costume_product_list;
    }

    partial class CostumeProductData
    {
        public int id;
        public string name, description;
        public int display_order;
        public bool is_soldout;
        public int price; // in gems
        public Common.ItemData cost_ticket; // in tickets
        public int heroine_costume_id;
        public Common.BannerData icon_banner;
        public Common.ItemData[] detail_item_list;
        public Common.VoiceData[] voice_list;
    }
}

/// <summary>Carried by no command so far.</summary>
[Wire]
static partial class CommonTrade
{
    partial class TradeTabData
    {
        public Common.ItemData cost_item;
        public TradeData[] trade_list;

        partial class TradeData
        {
            public int id;
            public Common.ItemData[] pay_item_list;
            public Common.ItemData buy_item;
            public int disp_order, limit_count;
            public string description;
            public long start_time, end_time;
        }
    }
}
