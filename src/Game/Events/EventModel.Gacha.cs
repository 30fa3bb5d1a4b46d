/*
 * Keeps the state of an event's prize boxes and talks to the server about them. RequestGacha loads
 * the boxes, the current box number and the price; it has to run first, since CurrentGachaInfo is
 * looked up in that list. RequestGachaPlay draws and spreads the result over this model and the
 * user's data, and RequestGachaReset moves to the box the server names. Each box works out what is
 * left from the counts of its items.
 */
using Quill.Network;

namespace BRIO.Menu.Event;

// The event's boxes
partial class EventModel
{
    public static readonly int[] EventGachaCountArray = [10, 50, 100];

    public EventGachaInfoModel[] GachaList { get; private set; } = [];
    public int CurrentBoxId { get; private set; }
    /// <summary>
    /// Looked up anew at each call, so it follows CurrentBoxId at once. It is null while no loaded
    /// box has that number.
    /// </summary>
    public EventGachaInfoModel? CurrentGachaInfo => Array.Find(GachaList, box => box.BoxId == CurrentBoxId);

    /// <summary>Coins for a draw.</summary>
    public int GachaConsumeQuantity { get; private set; }
    public ResourceCommand<Sprite>? GachaBgResourceCmd { get; private set; }

    /// <summary>The prizes of the last draws, one by one and item by item.</summary>
    public EventGachaItemModel[] GetGachaItemList { get; private set; } = [];
    public ItemModel[] StackedGetGachaItemList { get; private set; } = [];

    /// <summary>The index of the chosen number of draws.</summary>
    public int SelectedEventGachaCountIndex { get; private set; }
    public int SelectedEventGachaMaxCount => EventGachaCountArray[SelectedEventGachaCountIndex];

    /// <summary>
    /// Before RequestGacha the price is 0, so this is true even without coins; MaxEventGachaCount
    /// gives 0 in that case.
    /// </summary>
    public bool HasEnoughGachaCoin => Coins >= GachaConsumeQuantity;
    /// <summary>
    /// A missing ScoutCoin counts as none. MaxEventGachaCount divides this by the price and rounds
    /// down: 245 coins at 10 each pay for 24 draws, and with 30 prizes left and 50 chosen the
    /// result is 24. It tests the price first, so it never divides by zero.
    /// </summary>
    private int Coins => ScoutCoin?.Quantity ?? 0;

    /// <summary>As many as were chosen, as far as the box and the coins go.</summary>
    public int MaxEventGachaCount => GachaConsumeQuantity < 1 ? 0
        : Math.Clamp(Math.Min(CurrentGachaInfo?.CurrentTotalItemQuantity ?? 0, Coins / GachaConsumeQuantity), 0, SelectedEventGachaMaxCount);

    /// <summary>
    /// The index has to fit EventGachaCountArray, 0 to 2, as SelectedEventGachaMaxCount uses it
    /// unchecked.
    /// </summary>
    public void SetSelectedEventGachaCountIndex(int index) => SelectedEventGachaCountIndex = index;
    public void ResetSelectedEventGachaCountIndex() => SelectedEventGachaCountIndex = 0;

    public async Task RequestGacha()
    {
        var data = await new Api.EventGacha(EventId).Send();
        (CurrentBoxId, GachaConsumeQuantity) = (data.current_box_step_no, data.item_consume);
        // Replaces the box objects, so one taken from the earlier list gets no further updates.
        GachaList = Array.ConvertAll(data.box_gacha_info_list, static box => new EventGachaInfoModel(box));
        GachaBgResourceCmd = new(ResourceType.EventGachaBg, EventId);
    }

    public async Task RequestGachaPlay(int count)
    {
        var (data, user) = (await new EventGachaPlay(EventId, count).Send(), UserModelManager.Instance);
        GetGachaItemList = Array.ConvertAll(data.item_list, static item => new EventGachaItemModel(item));
        StackedGetGachaItemList = ItemModel.CreateStackedList(Array.ConvertAll(data.item_list, static item => item.item));
        user.SetItemData(data.update_item_list);
        user.AddCard(data.card_list);
        // Newest compares the separate gem total with entries of that gem in the item list: 300
        // here and 320 there gives 320. Without such an entry the appended total is the only
        // value, so Max never meets an empty sequence.
        user.SetTotalGem(Newest(ItemTypeId.GemCharge, data.update_charge_gem), Newest(ItemTypeId.GemFree, data.update_free_gem));
        // Has to come before CurrentBoxId changes. The box is found by that number, and the data
        // would otherwise overwrite the next box instead of the one drawn from.
        CurrentGachaInfo?.SetData(data.box_gacha_info);
        CurrentBoxId = data.current_box_step_no;
        // Coins reads this, so the possible number of draws is up to date after each play.
        ScoutCoin = user.SetItemData(data.scout_coin);
        user.SetPresentCount(data.present_count);
        AppNotificationModel.AddTemprary(data.app_notification);

        // Gems may also be among the items; the larger number is the newer one.
        int Newest(ItemTypeId gem, int quantity) =>
            data.update_item_list.Where(item => ItemModel.CreateTypeId(item) == gem).Select(static item => item.quantity).Append(quantity).Max();
    }

    public async Task RequestGachaReset()
    {
        var data = await new EventGachaReset(EventId).Send();
        // Here the number changes first, unlike in RequestGachaPlay, so the box that is cleared
        // below is the one just moved to. If it is not in the list, nothing is cleared.
        CurrentBoxId = data.current_box_step_no;
        CurrentGachaInfo?.ResetGachaItem();
        AppNotificationModel.Add(data.app_notification);
    }
}

/// <summary>A box whose contents are known.</summary>
public sealed class EventGachaInfoModel
{
    public EventGachaInfoModel(CommonEvent.BoxGachaInfoData data) => SetData(data);

    /// <summary>The box's number, from 1.</summary>
    public int BoxId { get; private set; }
    public EventGachaItemModel[] GachaItemList { get; private set; } = [];

    public int CurrentTotalItemQuantity => TotalMaxItemQuantity - TotalGetItemQuantity;
    public int TotalGetItemQuantity => GachaItemList.Sum(static item => item.GetQuantity);
    public int TotalMaxItemQuantity => GachaItemList.Sum(static item => item.MaxQuantity);
    /// <summary>
    /// IsReset falls back on this only for a box without featured items. With its one featured
    /// prize drawn and 40 others left, a box has IsReset true and this false.
    /// </summary>
    public bool IsBoxItemCompleted => CurrentTotalItemQuantity <= 0;

    /// <summary>The player may go on to the next box: all that is featured has been drawn, or simply all.</summary>
    public bool IsReset => Array.Exists(GachaItemList, static item => item.IsFeatured)
        ? !Array.Exists(GachaItemList, static item => item is { IsFeatured: true, CurrentMaxQuantity: > 0 }) : IsBoxItemCompleted;

    /// <summary>
    /// Only the first item with the same type and id decides; an item that is not in the box is not
    /// featured.
    /// </summary>
    public bool CheckFeatured(ItemModel item) => Array.Find(GachaItemList, other => other.Item.TypeId == item.TypeId) is { IsFeatured: true };

    /// <summary>
    /// Updates the box in place, number included, so GachaList keeps the same object after a draw.
    /// </summary>
    public void SetData(CommonEvent.BoxGachaInfoData data) =>
        (BoxId, GachaItemList) = (data.step_no, Array.ConvertAll(data.box_gacha_item_list, static item => new EventGachaItemModel(item)));

    /// <summary>
    /// Only the drawn counts go back to 0; the maximums stay, so the whole box counts as left
    /// again.
    /// </summary>
    public void ResetGachaItem()
    {
        foreach (var item in GachaItemList)
            item.ResetGachaItem();
    }
}

/// <summary>An item of a box, or one that was drawn.</summary>
public sealed class EventGachaItemModel(Common.ItemData item, bool isFeatured, int drawn, int all)
{
    public EventGachaItemModel(CommonEvent.BoxGachaInfoData.BoxGachaItemData data) : this(data.item, data.is_featured, data.get_quantity, data.max_quantity) { }
    /// <summary>
    /// A drawn prize has no box counts, so its remaining number is 0. How many were won is in Item.
    /// </summary>
    public EventGachaItemModel(EventGachaPlay.Answer.ItemData data) : this(data.item, data.is_featured, 0, 0) { }

    public ItemModel Item { get; } = new(item);
    public bool IsFeatured => isFeatured;
    public int GetQuantity { get; private set; } = drawn;
    public int MaxQuantity => all;

    /// <summary>The number of prizes that are left.</summary>
    public int CurrentMaxQuantity => MaxQuantity - GetQuantity;

    public void ResetGachaItem() => GetQuantity = 0;
}
