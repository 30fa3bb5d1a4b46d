/*
 * Shows what can be bought for special items and in the two side shops, and carries out an
 * exchange. Exchange brings everything at once, ExchangeItemList reads the goods of a single
 * exchange, and ExchangeGet trades. Exchanges, goods and special products each have a field called
 * id, so a caller must keep track of which kind it holds.
 */
namespace Quill.Network;

/// <summary>The goods for special items, and two shops that stand beside it.</summary>
partial class Exchange() : CommandBase("exchange")
{
    partial class Answer
    {
        public ExchangeData[] exchange_list;
        public SpecialShopData special_shop;
        public CostumeShopData costume_shop;

        partial class ExchangeData
        {
            public int id;
            public string name;
            public Common.BannerData banner;
            public long end_at;
            public int reset_type;
            public long reset_at; // when the goods change
            public bool is_event, is_new;
            public int display_order;
            public Common.ItemData main_item; // what one pays with
            /// <summary>
            /// These entries are a different type from the GoodsData of ExchangeItemList, though
            /// the fields agree. Code that handles both needs a change in both places when a field
            /// is added.
            /// </summary>
            public GoodsData[] goods_list;

            partial class GoodsData
            {
                public int id;
                public Common.ItemData cost_item, get_item;
                public int display_order;
                /// <summary>
                /// Test for a negative value before comparing it with a wanted count. With -1 and a
                /// count of 1, the check "count &gt; limit_count" would refuse goods that have no
                /// limit, while 0 does mean that none are left.
                /// </summary>
                public int limit_count; // left; below 0: no limit
                public long start_at, end_at;
            }
        }

        partial class SpecialShopData : CommonShop.ShopData
        {
            public SpecialProductData[] special_product_list;

            partial class SpecialProductData
            {
                public int id;
                public string name, description;
                public int display_type; // 2: twice as large
                public Common.BannerData icon_banner;
                public int gem_type; // 1: paid gems only
                public int price;
                public CommonShop.LimitProductData limit_product;
                public long end_at;
                public bool is_new;
                public int reset_type;
                public long reset_at;
                public Common.ItemData[] detail_item_list;
            }
        }

        partial class CostumeShopData : CommonShop.ShopData
        {
            public CommonShop.CostumeProductGroupData[] costume_product_group_list;
        }
    }
}

partial class ExchangeGet(int id, int count) : CommandBase("exchange/get")
{
    partial class Answer
    {
        public Common.ItemData get_item, update_item;
        public Common.ItemGetResultData item_get_result;
        public int present_count;
        public Common.AppNotificationData app_notification;
    }
}

partial class ExchangeItemList(int id) : CommandBase("exchange/item_list")
{
    partial class Answer
    {
        public Common.ItemData main_item;
        public GoodsData[] goods_list;

        partial class GoodsData
        {
            public int id;
            public Common.ItemData cost_item, get_item;
            public int display_order, limit_count;
            public long start_at, end_at;
        }
    }
}
