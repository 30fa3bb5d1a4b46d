namespace BRIO.Menu.Item;

/// <summary>The pages of the inventory, in their order.</summary>
public enum ItemTabType { Consumable, Usable, Material, Other }

/// <summary>What the inventory lists, and what the player can do with it. The items are the player's own, so their numbers are always true.</summary>
public sealed class ItemSceneModel
{
    private readonly Dictionary<ItemTypeId, ItemModel>[] tabs = [.. Enum.GetValues<ItemTabType>().Select(static _ => new Dictionary<ItemTypeId, ItemModel>())];
    private ItemModel[] itemList = [];

    /// <summary>Rises when something may have to be listed that was not.</summary>
    public int ItemListVersion { get; private set; } = 1;

    /// <summary>What the choice box that was last asked about can be exchanged for.</summary>
    public ItemModel[] SelectableItemModels { get; private set; } = [];
    public ItemModel[] ItemChoiceGetItems { get; private set; } = [];

    /// <summary>What is in the box that was last asked about.</summary>
    public ItemModel[] ItemModels { get; private set; } = [];

    public ItemModel[] CoinGetItemList => Array.FindAll(itemList, static item => item.Type == ItemType.CoinGet);
    public bool HasCoinGetItem => Array.Exists(CoinGetItemList, static item => !item.IsEmpty);

    public void RequestIndex(Action onCompleted, Api.ErrorDelegate onError)
    {
        var command = new Api.Item();
        command.Play(() =>
        {
            itemList = [.. UserModelManager.Instance.SetItemData(command.ResponseData.item_list).OfType<ItemModel>()];
            AddItems(itemList);
            onCompleted();
        }, onError);
    }

    private void AddItems(ItemModel[] items)
    {
        ItemListVersion++;
        Array.ForEach(items, AddItem);
    }

    /// <summary>Lists an item, unless it is of a kind that the inventory does not show.</summary>
    public void AddItem(ItemModel model)
    {
        if (TabOf(model.Type) is { } tab)
            tabs[(int)tab][model.TypeId] = model;
    }

    public List<ItemModel> GetItemList(ItemTabType type) => [.. tabs[(int)type].Values.OrderBy(static item => item.Master?.DisplayOrder ?? 0)];

    private static ItemTabType? TabOf(ItemType type) => type switch
    {
        ItemType.Currency or ItemType.Gem or ItemType.ActPiece or ItemType.GradeFesPoint => ItemTabType.Consumable,
        ItemType.StaminaRecovery or ItemType.CoinGet or ItemType.FixedItemBox or ItemType.RandomItemBox or ItemType.ItemChoice => ItemTabType.Usable,
        ItemType.CardExp or ItemType.Stepup or ItemType.Overlimit or ItemType.Skill or ItemType.StepupSubsusitute => ItemTabType.Material,
        ItemType.MemoryNote or ItemType.Scenario or ItemType.Usable or ItemType.GachaTicket or ItemType.PortalGift or ItemType.ShowingTicket
            or ItemType.GachaChoice or ItemType.CostumeTicket or ItemType.UnlockBackground or ItemType.GachaReloadTicket => ItemTabType.Other,
        _ => null,
    };

    // Using

    /// <summary>Turns all that the player has of each item into coins.</summary>
    public static void RequestUse(ItemModel[] modelList, Action? onComplete)
    {
        var command = new Api.ItemUsing(Array.ConvertAll(modelList, static item => (int)item.Type), Array.ConvertAll(modelList, static item => item.Id));
        command.Play(() =>
        {
            var (user, data) = (UserModelManager.Instance, command.ResponseData);
            user.SetItemQuantity(ItemTypeId.CurrencyCoin, data.currency);
            user.SetItemData(data.item_list);
            user.SetPresentCount(data.present_count);
            if (Array.TrueForAll(user.GetItemList(ItemType.CoinGet), static item => item.IsEmpty))
                NoticeModel.Instance.Remove(NoticeId.CoinGet);
            AppNotificationModel.Add(data.app_notification);
            onComplete?.Invoke();
        }, ShowError, isForceRetry: true);
    }

    // Boxes

    /// <summary>Opens boxes. Tells what each draw brought, the same as one list, and what the player has been given.</summary>
    public void RequestItemBoxUse(ItemModel model, int quantity, Action<ItemBoxAnimeModel[], ItemModel[], ItemGetResultModel> onComplete)
    {
        var command = new Api.ItemBoxUsing((int)model.Type, model.Id, quantity);
        command.Play(() =>
        {
            var data = command.ResponseData;
            var result = new ItemGetResultModel(data.result);
            var draws = Array.ConvertAll(data.get_item_list, static draw => new ItemBoxAnimeModel(draw));
            var items = ItemModel.CreateStackedList(data.get_item_list);
            foreach (var item in items)
                item.SetEffectId(Array.Find(draws, draw => draw.TypeId == item.TypeId)!.AnimeRank);
            AddItems(result.UpdateItemList);
            UserModelManager.Instance.SetPresentCount(data.present_count);
            AppNotificationModel.AddTemprary(data.app_notification);
            onComplete(draws, items, result);
        }, ShowError, isForceRetry: true);
    }

    public void RequestBoxList(int boxItemType, int boxItemId, Action onCompleted, Api.ErrorDelegate onError)
    {
        var command = new Api.ItemBoxList(boxItemType, boxItemId);
        command.Play(() =>
        {
            ItemModels = ItemModel.Create(command.ResponseData.item_list);
            onCompleted();
        }, onError);
    }

    public void RequestChoiceBoxList(int boxItemId, Action onCompleted, Api.ErrorDelegate onError)
    {
        var command = new Api.ItemChoiceBoxList(boxItemId);
        command.Play(() =>
        {
            SelectableItemModels = ItemModel.Create(command.ResponseData.item_list);
            onCompleted();
        }, onError);
    }

    /// <summary>Exchanges so many boxes for as many times the item.</summary>
    public void RequestChoiceBoxSelect(int boxItemId, ItemModel getItem, int quantity, Action onCompleted, Api.ErrorDelegate onError)
    {
        var command = new Api.ItemChoiceBoxSelect(boxItemId, (int)getItem.Type, getItem.Id, quantity);
        command.Play(() =>
        {
            var data = command.ResponseData;
            AddItems(new ItemGetResultModel(data.result).UpdateItemList);
            ItemChoiceGetItems = [new ItemModel(data.get_item)];
            AppNotificationModel.Add(data.app_notification);
            onCompleted();
        }, onError);
    }

    private static void ShowError(Api.NetworkException error) => PopupManager.Instance.Error(error);
}
