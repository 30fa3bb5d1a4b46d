namespace BRIO.Menu.Gacha;

/// <summary>What a draw has brought.</summary>
public sealed class GachaResultModel
{
    public GachaResultModel(GachaDataModel? gacha, GachaPackageModel package, Api.CommonGacha.ResultData data)
    {
        (Gacha, Package) = (gacha, package);
        if (data.twitter.message.Length > 0)
        {
            (TwitterMessage, TwitterInImageMessage) = (data.twitter.message, data.twitter.in_image_message);
            TwitterEndAt = package.HasEndTime ? package.EndAt : gacha?.EndAt ?? 0;
        }
        package.SetPlayedFreeGacha(package.HasFreeGacha);
        // An answer without the offer leaves it as it was.
        if (data.update_package.id != 0)
            package.SetData(data.update_package);
        UserModelManager.Instance.AddCard(data.add_card_list);
        GetCardList = Array.ConvertAll(data.get_card_list, static card => new GachaResultCardModel(card.card_master_id, card.is_new));
        GiftItemList = ItemModel.CreateStackedList(data.gift_item_list);
        BonusItemList = ItemModel.Create(data.bonus_item_list);
        IsGetSelectCard = gacha is { IsChoice: true };
        UserModelManager.Instance.SetPresentCount(data.present_count);
        AppNotificationModel.AddTemprary(data.app_notification);
    }

    /// <summary>Cards that the player may still draw again.</summary>
    public GachaResultModel(GachaDataModel? gacha, GachaPackageModel package, Api.GachaDefaultReloadPlay.Answer data)
    {
        (Gacha, Package, IsReloadable) = (gacha, package, true);
        GetCardList = Array.ConvertAll(data.get_card_list, static card => new GachaResultCardModel(card.card_master_id, card.is_new));
    }

    public GachaResultModel(GachaDataModel? gacha, GachaPackageModel package, GachaResultCardModel[] getCardList, ItemModel[] giftItemlist) =>
        (Gacha, Package, GetCardList, GiftItemList, IsGetSelectCard) = (gacha, package, getCardList, giftItemlist, gacha is { IsChoice: true });

    public GachaResultModel(GachaDataModel gacha, GachaPackageModel package, Api.GachaPanelPlay.Answer data) : this(gacha, package, data.result) =>
        Panel = gacha.Panel is { } panel ? new GachaPanelResultModel(panel, data.panel_result) : null;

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

    public long TwitterEndAt { get; }
    public string TwitterMessage { get; } = "";
    public string TwitterInImageMessage { get; } = "";

    /// <summary>The cards are not the player's yet.</summary>
    public bool IsReloadable { get; }

    public bool IsGetGift => GiftItemList.Length > 0;
    public bool IsGetBonus => BonusItemList.Length > 0;
    public bool HasNew => NewCount > 0;
    public int NewCount => GetCardList.Count(static card => card.IsNew);

    /// <summary>Some card was the player's already.</summary>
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

    /// <summary>What she says on this card; only rare ones have it.</summary>
    public CueSheetCommand? CardVoiceCmd { get; }
}
