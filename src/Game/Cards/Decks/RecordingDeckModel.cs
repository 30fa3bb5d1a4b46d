using BRIO.Menu.Recording;

namespace BRIO;

public enum RecordingDeckRecommendEditType { Invalid, Main, Sub, All }

/// <summary>The parameters by which cards are ranked.</summary>
public enum RecordingDeckRecommendAttrType { Invalid, Voice, Technic, Mental, Charisma, Total }

/// <summary>The cards of a recording: a main cast with one for each role, and a sub cast that supports it.</summary>
public partial class RecordingDeckModel : DeckModelBase
{
    /// <summary>So many link bonuses count at most.</summary>
    public const int MaxLinkBonus = 999;

    public RecordingDeckModel(DeckType type, int id) : base(type, id) =>
        (MainDeck, SubDeck) = (new RecordingMainDeckModel(id), new RecordingSubDeckModel(id));

    public RecordingDeckModel(Api.Common.RecordingDeckData data) : this(DeckType.Recording, data.id)
    {
        (AttrType, IsMain) = (AttributeOf(data.id), data.is_main);
        SetData(data);
    }

    /// <summary>Whether recordings begin with this one. There may be none such.</summary>
    public bool IsMain { get; set; }

    public RecordingMainDeckModel MainDeck { get; }
    public RecordingSubDeckModel SubDeck { get; }

    /// <summary>The attribute that the deck is meant for.</summary>
    public AttributeType AttrType { get; protected init; }

    public override int CardLimit => MainDeck.CardLimit + SubDeck.CardLimit;
    public override bool IsSameHeroineLimit => true;
    public override bool IsPossible => MainDeck.IsPossible && SubDeck.IsPossible;

    public ParameterModel Parameter => MainDeck.Parameter + SubDeck.Parameter;

    protected static AttributeType AttributeOf(int id) => id is >= 1 and <= 4 ? (AttributeType)id : AttributeType.Unknown;

    public void SetData(Api.Common.RecordingDeckData data)
    {
        SetName(data.deck_name);
        SetCasts(data.main_card_ids, data.sub_card_ids);
    }

    protected void SetCasts(long[] mainIds, long[] subIds)
    {
        MainDeck.SetCardList(mainIds);
        SubDeck.SetCardList(subIds);
        SetCardList([.. MainDeck.CardList, .. SubDeck.CardList]);
    }

    /// <summary>Makes it the main deck, or takes that from it.</summary>
    public virtual async Task RequestMain()
    {
        var data = await new Api.DeckRecordingMain(Id, IsMain ? 0 : 1).Send();
        MarkMain(UserModelManager.Instance.RecordingDeckList, data.main_deck_id);
    }

    protected static void MarkMain(RecordingDeckModel[] decks, int id)
    {
        foreach (var deck in decks)
            deck.IsMain = deck.Id == id;
    }

    protected override async Task Update(CardModel?[] cardList)
    {
        var (mainIds, subIds) = Split(cardList);
        if (!GameModel.IsTutorialEnd)
        {
            // The tutorial's server keeps no decks.
            SetCasts(mainIds, subIds);
            RecordingModel.Instance.SetGuest(TutorialModel.Instance.GuestList.FirstOrDefault());
            return;
        }
        var data = await new Api.DeckRecordingUpdate(Id, mainIds, subIds).Send();
        SetData(data.recording_deck);
        AppNotificationModel.Add(data.app_notification);
    }

    protected (long[] Main, long[] Sub) Split(CardModel?[] cardList)
    {
        var (ids, main) = (IdsOf(cardList), MainDeck.CardLimit);
        return ([.. ids.Take(main)], [.. ids.Skip(main).Take(RecordingSubDeckModel.CardMax)]);
    }

    public override async Task RequestRename(string name) => SetName((await new Api.DeckRecordingRename(Id, name).Send()).deck_name);

    /// <summary>Only the main cast may not repeat a heroine.</summary>
    public override bool CheckIsSameHeroineLimit(CardModel target, CardModel? before) =>
        !MainDeck.IsBelong(target) && before?.HeroineMaster.Id != target.HeroineMaster.Id
        && MainDeck.GetHeroineIdList(0).Contains(target.HeroineMaster.Id);

    /// <summary>The main cast first, then the sub cast, then the others.</summary>
    public override CardModel[] GetAfterSortCardList(CardModel[] list) =>
        [.. list.OrderBy(card => MainDeck.IsBelong(card) ? 0 : SubDeck.IsBelong(card) ? 1 : 2)];

    /// <summary>The link bonuses that the main cast and the guest complete, the strongest first.</summary>
    public LinkBonusModel[] GetActiveLinkBonusList(CardModel? guest, AttributeType attr) =>
        GetActiveLinkBonusList(MainDeck.GetHeroineIdList(guest?.HeroineMaster.Id ?? 0), attr);

    public static LinkBonusModel[] GetActiveLinkBonusList(int[] heroineIdList, AttributeType attr) =>
        [.. UserModelManager.Instance.LinkBonusList.Where(bonus => IsLinkBonusActive(bonus, heroineIdList))
            .OrderByDescending(bonus => bonus.GetEffectRate(attr)).ThenBy(static bonus => bonus.Id)];

    public static bool IsLinkBonusActive(LinkBonusModel bonus, int[] heroineIds) => bonus.IsUnlock && bonus.IsHeroineComplete(heroineIds);

    /// <summary>The factor by which link bonuses raise all values.</summary>
    public float GetLinkBonusRate(CardModel? guest, AttributeType attr)
    {
        var factor = 1f;
        foreach (var bonus in GetActiveLinkBonusList(guest, attr).Take(MaxLinkBonus))
            factor += bonus.GetEffectRate(attr) / 100;
        return factor;
    }
}
