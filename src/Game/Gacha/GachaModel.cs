namespace BRIO.Menu.Gacha;

/// <summary>The gachas that are open at the moment, and the result of the last draw.</summary>
public sealed partial class GachaModel : SingletonClass<GachaModel>
{
    /// <summary>The pages, in their order.</summary>
    public GachaDataModel[] GachaList { get; private set; } = [];

    /// <summary>The last draw, until its screen takes it over.</summary>
    public GachaResultModel? Result { get; private set; }

    /// <summary>The page that the screen opens on.</summary>
    public GachaDataModel? PreSelectGacha { get; private set; }

    /// <summary>For developers: the card that is shown in the place of a result; 0 for none.</summary>
    public int DebugGachaAnimeCardMasterId { get; private set; }

    /// <summary>Asks what there is to draw from, and finds the page that the player wants to see.</summary>
    public async Task RequestIndex(Gacha.To to)
    {
        if (GameModel.IsTutorialEnd)
            SetData(await new Api.Gacha().Send(), to);
        else
            await RequestTutorial();
    }

    /// <summary>The tutorial has one gacha. Who was torn away from its cards gets them again.</summary>
    private async Task RequestTutorial()
    {
        if (TutorialModel.Instance.NextProgress == TutorialProgress.Gacha)
        {
            SetData((await TutorialModel.Instance.RequestGacha()).gacha);
            return;
        }
        var answer = await TutorialModel.Instance.RequestGachaResult();
        SetData(answer.gacha);
        var cards = Array.ConvertAll(answer.get_card_list, static card => new GachaResultCardModel(card.card_master_id, card.is_new));
        Result = new GachaResultModel(PreSelectGacha, PreSelectGacha!.PackageList[0], cards);
    }

    private void SetData(Api.CommonGacha.GachaData onlyOne)
    {
        UserModelManager.Instance.SetTotalGem(0, 0);
        GachaList = [PreSelectGacha = new GachaDataModel(onlyOne)];
    }

    private void SetData(Api.Gacha.Answer data, Gacha.To to)
    {
        var (user, player) = (UserModelManager.Instance, data.player);
        user.SetTotalGem(player.charge_gem, player.free_gem);
        user.SetItemQuantity(ItemTypeId.CurrencyFriend, player.friend_point);
        user.SetItemData(player.gacha_ticket_list);
        user.SetItemData(player.reload_ticket);

        var all = Array.ConvertAll(data.gacha_list, static gacha => new GachaDataModel(gacha));
        var tickets = Array.FindAll(all, static gacha => gacha.IsTicket);
        GachaList = tickets.Length == 0 ? all : [.. all.Where(static gacha => !gacha.IsTicket), new GachaDataModel(tickets)];
        PreSelectGacha = FindPreSelected(to) ?? GachaList.FirstOrDefault();
        if (!Array.Exists(GachaList, static gacha => gacha.HasFreeGacha))
            NoticeModel.Instance.Remove(NoticeId.HasFreeGacha);
        if (!Array.Exists(GachaList, static gacha => gacha.HasPlayableTicketGacha()))
            NoticeModel.Instance.Remove(NoticeId.HasGachaTicket);
    }

    private GachaDataModel? FindPreSelected(Gacha.To to)
    {
        if (Result?.Gacha is { } drawn && (drawn.IsExist() || drawn.IsTicket))
            return Array.Find(GachaList, gacha => gacha.IsMatchGacha(drawn));
        if (to.GachaId != 0)
            return Array.Find(GachaList, gacha => gacha.Id == to.GachaId || Array.Exists(gacha.GachaDataList ?? [], member => member.Id == to.GachaId));
        switch (to.Notice)
        {
            case NoticeId.NewGacha:
                NoticeModel.Instance.Remove(NoticeId.NewGacha);
                return null;
            case NoticeId.HasFreeGacha:
                return Array.Find(GachaList, static gacha => gacha.HasFreeGacha);
            case NoticeId.HasGachaTicket:
                return Array.Find(GachaList, static gacha => gacha.HasPlayableTicketGacha());
            default:
                return null;
        }
    }

    public int GetGachaIndex(GachaDataModel model) => Array.FindIndex(GachaList, gacha => gacha.Id == model.Id);

    public void ClearResult() => Result = null;

    // For developers

    public void DebugGachaAnime(int cardMasterId)
    {
        DebugGachaAnimeCardMasterId = cardMasterId;
        if (PopupManager.Instance.IsOpenPopup)
            PopupManager.Instance.CloseAll(GachaPresenter.GoToAnime);
        else
            GachaPresenter.GoToAnime();
    }

    public void ClearDebugData() => DebugGachaAnimeCardMasterId = 0;
}
