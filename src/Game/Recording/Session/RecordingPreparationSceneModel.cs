/*
 * Holds the stage to be recorded and works out its price, its deck and clashes with the guest. The
 * constructor copies work, chapter, stage and boost from the RecordingModel, so later choices
 * there don't reach it; the guest alone is read live from RecordingModel.Instance.
 * CurrentDeckIndex decides which deck the link bonuses and heroine checks look at.
 */
using BRIO.Menu.Event;

namespace BRIO.Menu.Recording;

/// <summary>The stage that was chosen, and the deck that is to record it.</summary>
public sealed class RecordingPreparationSceneModel
{
    private readonly int cost;

    public RecordingPreparationSceneModel(RecordingModel chosen, int cost, StaminaReduceCampaignModel? campaign)
    {
        (Product, Chapter, Stage, Boost) = (chosen.SelectProduct!, chosen.SelectChapter, chosen.SelectStage!, chosen.SelectBoost);
        (this.cost, StaminaReduceCampaignModel) = (cost, campaign);
        Parameter = new RecordingParameterModel(Stage.Master, Stage.CastList);
        // Decks depends on Product, which has to be set by now. The main deck wins, then the first
        // deck of the stage's attribute. If neither exists, FindIndex gives -1 and Math.Max makes
        // it 0.
        var main = Array.FindIndex(Decks, static deck => deck.IsMain);
        CurrentDeckIndex = Math.Max(0, main >= 0 ? main : Array.FindIndex(Decks, deck => deck.AttrType == Stage.Master.AttributeType));
    }

    /// <summary>The bonus of an event for the recording.</summary>
    public RecordingEventModel? EventModel { get; init; }
    public RecordingProductModel Product { get; }

    /// <summary>None at the festival.</summary>
    public RecordingChapterModel? Chapter { get; }
    public RecordingStageModel Stage { get; }
    public RecordingBoostModel? Boost { get; private set; }
    public RecordingParameterModel Parameter { get; }
    public StaminaReduceCampaignModel? StaminaReduceCampaignModel { get; }
    public int CurrentDeckIndex { get; private set; }

    /// <summary>The festival has its own, without a guest.</summary>
    public bool IsFestival => Product.RecordingType == RecordingType.GradeFes;
    public RecordingDeckModel[] Decks => IsFestival ? UserModelManager.Instance.GradeFesDeckList : UserModelManager.Instance.RecordingDeckList;

    public RecordingDeckModel CurrentDeckModel => Decks[CurrentDeckIndex];
    public CardModel? GuestCardModel => RecordingModel.Instance.SelectGuest?.GuestCard;
    public LinkBonusModel[] LinkBonusList => CurrentDeckModel.GetActiveLinkBonusList(GuestCardModel, AttributeType.Unknown);
    public bool HasSameHeroineAsGuestInMain => GuestCardModel is { } guest && HasSameHeroineInCurrentMainDeck(guest.HeroineMaster.Id);
    public int StaminaBoostRate => Boost?.Rate ?? 1;

    public RecordingDeckModel GetDeckModel(int index) => Decks[index];
    /// <summary>
    /// An empty place in the deck is null, and its missing id equals no heroineId.
    /// </summary>
    public bool HasSameHeroineInCurrentMainDeck(int heroineId) => Array.Exists(CurrentDeckModel.MainDeck.CardList, card => card?.HeroineMaster.Id == heroineId);

    /// <summary>
    /// Without an event, or with either ticket missing, nothing is short. At a cost of 2 and a rate
    /// of 3, 5 tickets are too few and 6 are enough.
    /// </summary>
    public bool IsShortEventTicket() => EventModel is { Ticket: { } ticket, CostTicket: { } cost } && ticket.Quantity < cost.Quantity * StaminaBoostRate;
    /// <summary>
    /// The campaign lowers the price of one recording before the boost multiplies it: 20 lowered to
    /// 10 costs 30 at a rate of 3.
    /// </summary>
    public int GetCost() => StaminaBoostRate * (StaminaReduceCampaignModel?.GetStamina(cost) ?? cost);
    public void SetBoost(RecordingBoostModel? boost) => Boost = boost;
    public void SetCurrentDeckIndex(int index) => CurrentDeckIndex = index;
}
