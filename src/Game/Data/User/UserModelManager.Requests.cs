namespace BRIO;

// Requests that the player's state sends itself. Nothing changes before the answer.
partial class UserModelManager
{
    /// <summary>Asks for everything about the player.</summary>
    public async Task RequestPlayer() => SetPlayerData(await new Api.Player().Send());

    /// <summary>Tells that a guide is over. If the server does not hear of it, the player is told so, and the guide comes again next time.</summary>
    public async Task RequestNavigationCompleted(NavigationId id)
    {
        try
        {
            await new Api.PlayerNavigationCompleted((int)id).Send();
        }
        catch (Api.NetworkException error)
        {
            PopupManager.Instance.Error(error);
            return;
        }
        if (NavigationList.Find(navigation => navigation.Id == id) is { } done)
            NavigationList.Remove(done);
    }

    /// <summary>Asks how stamina can be paid for. Gems come last.</summary>
    public async Task<StaminaRecoveryItemModel[]> RequestRecoveryItemList(StaminaType type)
    {
        var items = (await new Api.PlayerRecoveryItemList((int)type).Send()).recovery_item_list;
        return [.. items.Select(static data => new StaminaRecoveryItemModel(data)), new StaminaRecoveryItemModel(type)];
    }

    public async Task RequestStaminaRecovery(StaminaModel stamina, StaminaRecoveryCostType costType, ItemModel item, int recoveryCount)
    {
        var (itemId, itemType) = costType == StaminaRecoveryCostType.Item ? (item.Id, (int)item.Type) : (0, 0);
        var data = await new Api.PlayerStaminaRecovery((int)stamina.Type, (int)costType, itemId, itemType, recoveryCount).Send();
        UpdateStamina(data.stamina);
        if (data.update_item.id != 0)
            SetItemData(data.update_item);
        SetTotalGem(data.charge_gem, data.free_gem);
    }

    private async Task RequestPresentCount()
    {
        // Two badges can be in sight, and one question is enough.
        presentsToldAt = TimeManager.Instance.ServerTime;
        SetPresentCount((await new Api.Present(1, 0, 0, []).Send()).present_count);
    }

    /// <summary>Sells so many copies of a card, or all with -1. Answers with what that brought.</summary>
    public async Task<CardSellResultItemModel[]> RequestCardSell(CardModel model, int count)
    {
        var (results, presents) = await Sell([model], model.GetReserveCardIdList(count));
        SetPresentCount(presents);
        return results;
    }

    /// <summary>Sells all copies of these kinds of cards.</summary>
    public async Task<CardSellResultItemModel[]> RequestCardSell(int[] cardMasterIdList)
    {
        var cards = Array.FindAll(CardList, card => cardMasterIdList.Contains(card.CardMasterId));
        return (await Sell(cards, [.. cards.SelectMany(static card => card.GetReserveCardIdList(-1))])).Results;
    }

    private async Task<(CardSellResultItemModel[] Results, int Presents)> Sell(CardModel[] cards, long[] ids)
    {
        var data = await new Api.CardSell(ids).Send();
        var sales = cards.Select(static card => card.SellMaster).OfType<CardSellMasterModel>();
        var items = sales.Where(static sale => sale.HasItem).Select(static sale => sale.ItemTypeId);
        CardSellResultItemModel[] results =
            [.. items.Distinct().Order().Prepend(ItemTypeId.CurrencyCoin).Select(typeId => new CardSellResultItemModel(data.item_list, typeId))];
        foreach (var card in cards)
            card.RemoveReserveCardList(ids);
        SetItemData(data.item_list);
        return (results, data.present_count);
    }
}
