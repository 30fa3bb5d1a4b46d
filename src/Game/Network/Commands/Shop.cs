/*
 * Declares the shop commands: marking a shop as seen, trading costumes and costume tickets,
 * listing and buying special products, and reading the gem history. Each command passes its path
 * to CommandBase, and a nested Answer gives the shape of its reply where there is one to read.
 * Buying a special product takes a product id and a count, while a costume is bought by its id
 * alone.
 */
namespace Quill.Network;

/// <summary>Tells that the player has seen what is new in a shop.</summary>
partial class ShopClearNew(int shop_id) : CommandBase("shop/clear_new");

partial class ShopCostumeBuy(int product_id) : CommandBase("shop/costume_buy")
{
    partial class Answer
    {
        public Common.ItemData[] get_item_list;
        public Common.ItemGetResultData result;
        public int present_count;
        public Common.AppNotificationData app_notification;
    }
}

partial class ShopCostumeTicketSell(int group_id, int quantity) : CommandBase("shop/costume_ticket_sell")
{
    partial class Answer
    {
        public Common.ItemData[] get_item_list;
        public Common.ItemGetResultData result;
        public int present_count;
    }
}

/// <summary>The costumes that a ticket can buy.</summary>
partial class ShopCostumeTicketView(int item_id) : CommandBase("shop/costume_ticket_view")
{
    partial class Answer { public CommonShop.CostumeProductData[] costume_product_list; }
}

partial class ShopGemHistory() : CommandBase("shop/gem_history")
{
    partial class Answer
    {
        /// <summary>
        /// Gains and spendings come apart, with differently named times, so one joint history has
        /// to be merged by get_at and cost_at.
        /// </summary>
        public AcquisitionData[] acquisition_list;
        public ExpenditureData[] expenditure_list;

        partial class AcquisitionData
        {
            public long get_at;
            public int type; // 1: for free
            public int price; // in yen
            public int quantity;
        }

        partial class ExpenditureData
        {
            public long cost_at;
            public string use_type; // in words
            public int quantity;
        }
    }
}

partial class ShopSpecialBuy(int product_id, int buy_count) : CommandBase("shop/special_buy")
{
    partial class Answer
    {
        /// <summary>
        /// Has the same type as limit_product in the entries of ShopSpecialProductList, so the
        /// limits shown for a product can be renewed from this answer.
        /// </summary>
        public CommonShop.LimitProductData limit_product;
        /// <summary>
        /// Paid and free gems are counted apart; a total is the sum of both.
        /// </summary>
        public int charge_gem, free_gem, present_count;
        public Common.AppNotificationData app_notification;
    }
}

partial class ShopSpecialProductList() : CommandBase("shop/special_product_list")
{
    partial class Answer
    {
        public ProductData[] product_list;

        partial class ProductData
        {
            public int id;
            public string name, description;
            public int image_id;
            public Common.BannerData icon_banner;
            public int gem_type, price;
            public CommonShop.LimitProductData limit_product;
            public long end_at;
            public Common.ItemData[] detail_item_list;
        }
    }
}
