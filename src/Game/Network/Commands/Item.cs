/*
 * Lists the player's items, opens boxes and uses items. Boxes come in two kinds, each with a
 * command that lists the contents and one that opens them. For a choice box the list comes first,
 * as it supplies the item that ItemChoiceBoxSelect has to name. ItemUsing pairs its lists by
 * position: types 3, 3 with ids 10, 12 name two items of type 3.
 */
namespace Quill.Network;

partial class Item() : CommandBase("item")
{
    partial class Answer { public Common.ItemData[] item_list; }
}

partial class ItemBoxList(int item_type, int item_id) : CommandBase("item/box_list")
{
    partial class Answer { public Common.ItemData[] item_list; }
}

partial class ItemBoxUsing(int item_type, int item_id, int item_quantity) : CommandBase("item/box_using")
{
    partial class Answer
    {
        public GetItemData[] get_item_list;
        public Common.ItemGetResultData result;
        public int present_count;
        public Common.AppNotificationData app_notification;

        partial class GetItemData : Common.ItemData { public int anime_id, anime_rank; }
    }
}

partial class ItemChoiceBoxList(int item_id) : CommandBase("item/choice_box_list")
{
    partial class Answer { public Common.ItemData[] item_list; }
}

/// <summary>Takes an item out of boxes that leave the choice to the player.</summary>
partial class ItemChoiceBoxSelect(int box_item_id, int item_type, int item_id, int quantity)
    : CommandBase("item/choice_box_select")
{
    partial class Answer
    {
        /// <summary>
        /// A single item and not a list, since the request names just one item for its quantity.
        /// </summary>
        public Common.ItemData get_item;
        public Common.ItemGetResultData result;
        public int present_count;
        public Common.AppNotificationData app_notification;
    }
}

/// <summary>Uses items. The two lists go together.</summary>
partial class ItemUsing(int[] item_type_list, int[] item_id_list) : CommandBase("item/using")
{
    partial class Answer
    {
        public int currency;
        public Common.ItemData[] item_list;
        public int present_count;
        public Common.AppNotificationData app_notification;
    }
}
