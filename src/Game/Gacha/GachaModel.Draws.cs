using Quill.Network;

namespace BRIO.Menu.Gacha;

/// <summary>
/// How cards are drawn. The server pays and gives; what it answers becomes the player's state and the result. An answer that got
/// lost is asked for again with the same request, which counts once: otherwise the next try would be paid for once more.
/// </summary>
partial class GachaModel
{
    /// <summary>Draws once. What the draw brings is the result then.</summary>
    public async Task RequestPlay(GachaDataModel gacha, GachaPackageModel package)
    {
        if (!GameModel.IsTutorialEnd)
            Result = await PlayTutorial(gacha, package);
        else if (gacha.Type == GachaType.Default && package.IsReloadable && gacha.HasReloadTicket)
            Result = await PlayReloadable(gacha, package);
        else if (gacha.Type == GachaType.Panel)
        {
            var data = await new GachaPanelPlay(gacha.Id, package.Id).Send(isForceRetry: true);
            UserModelManager.Instance.SetTotalGem(data.player.charge_gem, data.player.free_gem);
            Result = GachaResultModel.Take(gacha, package, data.result, data.panel_result);
        }
        else
            Result = GachaResultModel.Take(gacha, package, await Play(gacha.Type, gacha.Id, package.Id));
    }

    /// <summary>Each kind has a command of its own, whose answer tells what is left of what paid for it.</summary>
    private static async Task<CommonGacha.ResultData> Play(GachaType type, int gacha, int package)
    {
        var user = UserModelManager.Instance;
        switch (type)
        {
            case GachaType.Default:
                var usual = await new GachaDefaultPlay(gacha, package).Send(isForceRetry: true);
                user.SetTotalGem(usual.player.charge_gem, usual.player.free_gem);
                return usual.result;
            case GachaType.Normal:
                var byPoints = await new GachaPointPlay(gacha, package).Send(isForceRetry: true);
                user.SetItemQuantity(ItemTypeId.CurrencyFriend, byPoints.player.friend_point);
                return byPoints.result;
            case GachaType.Ticket:
                var byTicket = await new GachaTicketPlay(gacha, package).Send(isForceRetry: true);
                user.SetItemData(byTicket.player.gacha_ticket);
                return byTicket.result;
            case GachaType.Stepup:
                var step = await new GachaStepupPlay(gacha, package).Send(isForceRetry: true);
                user.SetTotalGem(step.player.charge_gem, step.player.free_gem);
                return step.result;
            case GachaType.Stamp:
                var stamp = await new GachaStampPlay(gacha, package).Send(isForceRetry: true);
                user.SetTotalGem(stamp.player.charge_gem, stamp.player.free_gem);
                user.SetItemData(stamp.player.ticket);
                return stamp.result;
            default:
                var error = new NetworkException();
                error.SetMessage("このスカウトは、まだできません。");
                throw error;
        }
    }

    private static async Task<GachaResultModel> PlayTutorial(GachaDataModel gacha, GachaPackageModel package)
    {
        var answer = await TutorialModel.Instance.RequestGachaPlay();
        return new(gacha, package, Array.ConvertAll(answer.get_card_list, static card => new GachaResultCardModel(card.card_master_id, card.is_new)));
    }

    /// <summary>Cards that the player may draw again; without a ticket left for that, they are theirs at once.</summary>
    private static async Task<GachaResultModel> PlayReloadable(GachaDataModel gacha, GachaPackageModel package)
    {
        var data = await new GachaDefaultReloadPlay(gacha.Id, package.Id).Send(isForceRetry: true);
        UserModelManager.Instance.SetTotalGem(data.player.charge_gem, data.player.free_gem);
        UserModelManager.Instance.SetItemData(data.player.reload_ticket);
        var cards = Array.ConvertAll(data.get_card_list, static card => new GachaResultCardModel(card.card_master_id, card.is_new));
        var open = new GachaResultModel(gacha, package, cards) { IsReloadable = true };
        return gacha.HasReloadTicket ? open : await RequestDefaultReloadComplete(open);
    }

    /// <summary>Makes cards the player's that could have been drawn again: of this result, or of a draw of which they were torn away.</summary>
    public static async Task<GachaResultModel> RequestDefaultReloadComplete(GachaResultModel? open = null)
    {
        var data = (await new GachaDefaultReloadComplete().Send(isForceRetry: true)).result;
        return GachaResultModel.Take(open?.Gacha, open?.Package ?? new GachaPackageModel(data.update_package), data);
    }

    /// <summary>The card below the panels has its own moment.</summary>
    public void CreatePanelCompleteResult(GachaResultModel model) => (Result = model).CreatePanelCompleteResult();

    /// <summary>The cards among which a ticket lets the player choose.</summary>
    public static async Task<CardModel[]> RequestChoiceList(GachaDataModel gacha) => Array.ConvertAll(
        (await new GachaChoiceList(gacha.Id).Send()).choice_card_master_ids, static id => new CardModel(id, 0, isMax: true, isReserve: false));

    public async Task RequestChoiceSelect(GachaDataModel gacha, int selectCardMasterId)
    {
        var data = await new GachaChoiceSelect(gacha.Id, selectCardMasterId).Send(isForceRetry: true);
        UserModelManager.Instance.SetItemData(data.player.choice_ticket);
        UserModelManager.Instance.SetPresentCount(data.present_count);
        Result = new(gacha, gacha.PackageList[0], [new GachaResultCardModel(selectCardMasterId, data.is_new_card)], ItemModel.Create(data.gift_item_list));
    }
}
