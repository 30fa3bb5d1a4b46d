using Quill.Network;

namespace BRIO.Menu.Gacha;

/// <summary>
/// How cards are drawn. The server pays and gives; what it answers becomes the player's state and the result. An answer that got
/// lost is asked for again with the same request, which counts once: otherwise the next try would be paid for once more.
/// </summary>
partial class GachaModel
{
    /// <summary>One draw. Of the callbacks exactly one comes.</summary>
    public void RequestPlay(GachaDataModel gacha, GachaPackageModel package, Action onCompleted, ErrorDelegate onError)
    {
        switch (gacha.Type)
        {
            case GachaType.Default or GachaType.Tutorial: RequestDefaultPlay(gacha, package, onCompleted, onError); break;
            case GachaType.Normal: RequestNormalPlay(gacha, package, onCompleted, onError); break;
            case GachaType.Ticket: RequestTicketPlay(gacha, package, onCompleted, onError); break;
            case GachaType.Stepup: RequestStepupPlay(gacha, package, onCompleted, onError); break;
            case GachaType.Stamp: RequestStampPlay(gacha, package, onCompleted, onError); break;
            case GachaType.Panel: RequestPanelPlay(gacha, package, onCompleted, onError); break;
            default:
                var error = new NetworkException();
                error.SetMessage("このスカウトは、まだできません。");
                onError(error);
                break;
        }
    }

    public void RequestDefaultPlay(GachaDataModel gacha, GachaPackageModel package, Action onCompleted, ErrorDelegate onError)
    {
        if (!GameModel.IsTutorialEnd)
        {
            ScreenStep.Follow(async () =>
            {
                var answer = await TutorialModel.Instance.RequestGachaPlay();
                Finish(new GachaResultModel(gacha, package, Array.ConvertAll(answer.get_card_list, static card => new GachaResultCardModel(card.card_master_id, card.is_new)), []), onCompleted);
            }, static () => { }, static _ => { });
            return;
        }
        if (package.IsReloadable && gacha.HasReloadTicket)
        {
            RequestReloadPlay(gacha, package, onCompleted, onError);
            return;
        }
        var command = new GachaDefaultPlay(gacha.Id, package.Id);
        command.Play(() =>
        {
            var (player, result) = (command.ResponseData.player, command.ResponseData.result);
            UserModelManager.Instance.SetTotalGem(player.charge_gem, player.free_gem);
            Finish(new GachaResultModel(gacha, package, result), onCompleted);
        }, onError, isForceRetry: true);
    }

    /// <summary>Cards that the player may draw again; without a ticket left for that, they are theirs at once.</summary>
    private void RequestReloadPlay(GachaDataModel gacha, GachaPackageModel package, Action onCompleted, ErrorDelegate onError)
    {
        var command = new GachaDefaultReloadPlay(gacha.Id, package.Id);
        command.Play(() =>
        {
            var player = command.ResponseData.player;
            UserModelManager.Instance.SetTotalGem(player.charge_gem, player.free_gem);
            UserModelManager.Instance.SetItemData(player.reload_ticket);
            Result = new GachaResultModel(gacha, package, command.ResponseData);
            if (gacha.HasReloadTicket)
                onCompleted();
            else
                RequestDefaultReloadComplete(Result, result => Finish(result, onCompleted), onError);
        }, onError, isForceRetry: true);
    }

    public void RequestNormalPlay(GachaDataModel gacha, GachaPackageModel package, Action onCompleted, ErrorDelegate onError)
    {
        var command = new GachaPointPlay(gacha.Id, package.Id);
        command.Play(() =>
        {
            UserModelManager.Instance.SetItemQuantity(ItemTypeId.CurrencyFriend, command.ResponseData.player.friend_point);
            Finish(new GachaResultModel(gacha, package, command.ResponseData.result), onCompleted);
        }, onError, isForceRetry: true);
    }

    public void RequestTicketPlay(GachaDataModel gacha, GachaPackageModel package, Action onCompleted, ErrorDelegate onError)
    {
        var command = new GachaTicketPlay(gacha.Id, package.Id);
        command.Play(() =>
        {
            UserModelManager.Instance.SetItemData(command.ResponseData.player.gacha_ticket);
            Finish(new GachaResultModel(gacha, package, command.ResponseData.result), onCompleted);
        }, onError, isForceRetry: true);
    }

    public void RequestStepupPlay(GachaDataModel gacha, GachaPackageModel package, Action onCompleted, ErrorDelegate onError)
    {
        var command = new GachaStepupPlay(gacha.Id, package.Id);
        command.Play(() =>
        {
            UserModelManager.Instance.SetTotalGem(command.ResponseData.player.charge_gem, command.ResponseData.player.free_gem);
            Finish(new GachaResultModel(gacha, package, command.ResponseData.result), onCompleted);
        }, onError, isForceRetry: true);
    }

    public void RequestStampPlay(GachaDataModel gacha, GachaPackageModel package, Action onCompleted, ErrorDelegate onError)
    {
        var command = new GachaStampPlay(gacha.Id, package.Id);
        command.Play(() =>
        {
            UserModelManager.Instance.SetTotalGem(command.ResponseData.player.charge_gem, command.ResponseData.player.free_gem);
            UserModelManager.Instance.SetItemData(command.ResponseData.player.ticket);
            Finish(new GachaResultModel(gacha, package, command.ResponseData.result), onCompleted);
        }, onError, isForceRetry: true);
    }

    public void RequestPanelPlay(GachaDataModel gacha, GachaPackageModel package, Action onCompleted, ErrorDelegate onError)
    {
        var command = new GachaPanelPlay(gacha.Id, package.Id);
        command.Play(() =>
        {
            UserModelManager.Instance.SetTotalGem(command.ResponseData.player.charge_gem, command.ResponseData.player.free_gem);
            Finish(new GachaResultModel(gacha, package, command.ResponseData), onCompleted);
        }, onError, isForceRetry: true);
    }

    private void Finish(GachaResultModel result, Action onCompleted)
    {
        Result = result;
        onCompleted();
    }

    /// <summary>Makes cards the player's that could have been drawn again.</summary>
    public static void RequestDefaultReloadComplete(GachaResultModel result, Action<GachaResultModel> onCompleted, ErrorDelegate onError) =>
        Complete(data => new GachaResultModel(result.Gacha, result.Package, data), onCompleted, onError);

    /// <summary>The same for a draw of which the player was torn away.</summary>
    public static void RequestDefaultReloadComplete(Action<GachaResultModel> onCompleted, ErrorDelegate onError) =>
        Complete(static data => new GachaResultModel(null, new GachaPackageModel(data.update_package), data), onCompleted, onError);

    private static void Complete(Func<CommonGacha.ResultData, GachaResultModel> create, Action<GachaResultModel> onCompleted, ErrorDelegate onError)
    {
        var command = new GachaDefaultReloadComplete();
        command.Play(() => onCompleted(create(command.ResponseData.result)), onError, isForceRetry: true);
    }

    /// <summary>The card below the panels has its own moment.</summary>
    public void CreatePanelCompleteResult(GachaResultModel model) => (Result = model).CreatePanelCompleteResult();

    public void RequestChoiceList(GachaDataModel gacha, Action<GachaChoiceModel> onCompleted, ErrorDelegate onError)
    {
        var command = new GachaChoiceList(gacha.Id);
        command.Play(() => onCompleted(new GachaChoiceModel(gacha, gacha.PackageList[0], command.ResponseData.choice_card_master_ids)), onError);
    }

    public void RequestChoiceSelect(GachaDataModel gacha, GachaPackageModel package, int selectCardMasterId, Action onCompleted, ErrorDelegate onError)
    {
        var command = new GachaChoiceSelect(gacha.Id, selectCardMasterId);
        command.Play(() =>
        {
            var data = command.ResponseData;
            UserModelManager.Instance.SetItemData(data.player.choice_ticket);
            UserModelManager.Instance.SetPresentCount(data.present_count);
            Finish(new GachaResultModel(gacha, package, [new GachaResultCardModel(selectCardMasterId, data.is_new_card)], ItemModel.Create(data.gift_item_list)), onCompleted);
        }, onError, isForceRetry: true);
    }
}
