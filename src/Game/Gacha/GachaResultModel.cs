namespace BRIO.Menu.Gacha;

/// <summary>The result of a draw.</summary>
public sealed class GachaResultModel
{
    public GachaResultModel(GachaDataModel? gacha, GachaPackageModel package, GachaResultCardModel[] getCardList, ItemModel[]? giftItemlist = null) =>
        (Gacha, Package, GetCardList, GiftItemList, IsGetSelectCard) = (gacha, package, getCardList, giftItemlist ?? [], gacha is { IsChoice: true });

    /// <summary>Gives the player the cards of an answer, and updates the offer that they were drawn with.</summary>
    public static GachaResultModel Take(GachaDataModel? gacha, GachaPackageModel package, Api.CommonGacha.ResultData data,
        Api.GachaPanelPlay.Answer.PanelResultData? panel = null)
    {
        package.SetPlayedFreeGacha(package.HasFreeGacha);
        // An answer without the offer leaves it as it was.
        if (data.update_package.id != 0)
            package.SetData(data.update_package);
        UserModelManager.Instance.AddCard(data.add_card_list);
        UserModelManager.Instance.SetPresentCount(data.present_count);
        AppNotificationModel.AddTemprary(data.app_notification);
        var cards = Array.ConvertAll(data.get_card_list, static card => new GachaResultCardModel(card.card_master_id, card.is_new));
        return new(gacha, package, cards, ItemModel.CreateStackedList(data.gift_item_list))
        {
            BonusItemList = ItemModel.Create(data.bonus_item_list),
            TwitterMessage = data.twitter.message, TwitterInImageMessage = data.twitter.in_image_message,
            TwitterEndAt = package.HasEndTime ? package.EndAt : gacha?.EndAt ?? 0,
            Panel = panel is not null && gacha?.Panel is { } board ? new GachaPanelResultModel(board, panel) : null,
        };
    }

    /// <summary>None for a draw of which the player was torn away.</summary>
    public GachaDataModel? Gacha { get; }

    public GachaPackageModel Package { get; }
    public GachaResultCardModel[] GetCardList { get; private set; }

    /// <summary>For cards that are new in the album; they wait in the present box.</summary>
    public ItemModel[] GiftItemList { get; private set; } = [];

    public ItemModel[] BonusItemList { get; private set; } = [];
    public GachaPanelResultModel? Panel { get; private set; }

    /// <summary>The card was chosen, not drawn.</summary>
    public bool IsGetSelectCard { get; private set; }

    /// <summary>The chosen card waits in the present box: for a ticket it always does, below panels if there was no room for it.</summary>
    public bool IsSelectCardPresent => IsGetSelectCard
        && (Gacha is { IsChoice: true } || UserModelManager.Instance.GetCardFromMasterId(GetCardList[0].CardMasterId) is null);

    public long TwitterEndAt { get; private init; }
    public string TwitterMessage { get; private init; } = "";
    public string TwitterInImageMessage { get; private init; } = "";

    /// <summary>The cards are not the player's yet.</summary>
    public bool IsReloadable { get; init; }

    public bool IsGetGift => GiftItemList.Length > 0;
    public bool IsGetBonus => BonusItemList.Length > 0;
    public bool HasNew => NewCount > 0;
    public int NewCount => GetCardList.Count(static card => card.IsNew);

    /// <summary>The player had some of the cards already.</summary>
    public bool IsReserveMessage => NewCount < GetCardList.Length;

    public bool IsTweetable => TwitterMessage.Length > 0;
    public bool IsReloadTimeEnd => Package.IsTimeEnd || Gacha is { IsTimeEnd: true };

    public bool IsRetryEnable => Gacha is { Type: not (GachaType.Stamp or GachaType.Panel) } gacha && gacha.IsExist()
        && !Package.IsLimitEnd && !Package.IsPlayedFreeGacha && GameModel.IsTutorialEnd;

    /// <summary>Turns the last draw from a board into the card that all its panels bring.</summary>
    public void CreatePanelCompleteResult()
    {
        if (Panel is not { Card: { } card } panel)
            return;
        GetCardList = [new GachaResultCardModel(card.CardMasterId, panel.IsNewCard)];
        (GiftItemList, BonusItemList, Panel, IsGetSelectCard) = (panel.Gift is { } gift ? [gift] : [], [], null, true);
    }
}

/// <summary>A card as it was drawn, with the voices that go with it.</summary>
public sealed class GachaResultCardModel : CardModel
{
    private const int VoicedRarity = 4;

    public GachaResultCardModel(int masterId, bool isNew) : base(masterId, 0, isMax: false, isReserve: false)
    {
        IsNew = isNew;
        VoiceCmd = new CueSheetCommand(CueSheetType.GachaVoice, HeroineMaster.Id);
        if (RarityMaster.Id >= VoicedRarity)
            CardVoiceCmd = new CueSheetCommand(CueSheetType.CardGachaVoice, masterId);
    }

    /// <summary>The player had no such card before.</summary>
    public bool IsNew { get; }

    public CueSheetCommand VoiceCmd { get; }

    /// <summary>Her line on this card; only rare ones have it.</summary>
    public CueSheetCommand? CardVoiceCmd { get; }
}
