using BRIO.Menu.Recording;

namespace BRIO;

// Proposals for the player, who still has to agree.
partial class RecordingDeckModel
{
    /// <summary>So many cards are considered for each role.</summary>
    public const int RecommendMainPickupCount = 8;

    /// <summary>The cards that are considered for a role.</summary>
    public readonly record struct RecommendCastInfo(int Index, CardModel[] CardList);

    /// <summary>Proposes a deck, or the part of it that is asked for. The deck itself does not change.</summary>
    /// <param name="editType">The part of the deck.</param>
    /// <param name="attrType">The parameter by which cards are ranked, where the stage does not say better.</param>
    /// <param name="linkBonusList">Whose heroines should all play a part, if that can be.</param>
    /// <param name="param">The stage; none if the deck is not for a certain one.</param>
    /// <param name="guest">A guest who plays along.</param>
    public CardModel?[] GetRecommend(RecordingDeckRecommendEditType editType, RecordingDeckRecommendAttrType attrType,
        LinkBonusModel[]? linkBonusList, RecordingParameterModel? param, CardModel? guest)
    {
        if (editType == RecordingDeckRecommendEditType.Invalid)
            return CardList;
        var main = MainDeck.CardList;
        if (editType != RecordingDeckRecommendEditType.Sub)
        {
            int[] heroines = [.. (linkBonusList ?? []).SelectMany(static bonus => bonus.Master.HeroineIds).Distinct()];
            main = param is null
                ? RecommendMain(attrType, heroines)
                : RecommendMain(param, guest, heroines) ?? RecommendMain(param, guest, []) ?? main;
        }
        IEnumerable<CardModel?> sub = editType == RecordingDeckRecommendEditType.Main
            ? SubDeck.CardList.Select(card => main.Contains(card) ? null : card)
            : Rank(UserModelManager.Instance.CardList.Except(main.OfType<CardModel>()), [], card => GetRecordingDeckRecommendAttrTypeParam(card, attrType));
        return [.. main.Concat(sub).Concat(Enumerable.Repeat<CardModel?>(null, CardLimit)).Take(CardLimit)];
    }

    public int GetRecordingDeckRecommendAttrTypeParam(CardModel card, RecordingDeckRecommendAttrType attrType) => attrType switch
    {
        RecordingDeckRecommendAttrType.Invalid => 0,
        RecordingDeckRecommendAttrType.Total => card.Parameter.Total,
        _ => card.Parameter.GetAttributeParam((AttributeType)attrType),
    };

    public static bool IsHeroineComplete(int[] deckIds, int[] linkBonusIds) => Array.TrueForAll(linkBonusIds, deckIds.Contains);

    /// <summary>Without a stage, the best card of each of the best heroines. Places that nobody is left for stay empty.</summary>
    private CardModel?[] RecommendMain(RecordingDeckRecommendAttrType attrType, int[] heroines)
    {
        var cards = OnePerHeroine(Rank(UserModelManager.Instance.CardList, heroines, card => GetRecordingDeckRecommendAttrTypeParam(card, attrType)));
        return [.. cards.Concat(Enumerable.Repeat<CardModel?>(null, MainDeck.CardLimit)).Take(MainDeck.CardLimit)];
    }

    /// <summary>For a stage, the cards that earn the most together; nothing if the heroines can't all play a part.</summary>
    private CardModel?[]? RecommendMain(RecordingParameterModel param, CardModel? guest, int[] heroines)
    {
        var cards = UserModelManager.Instance.CardList;
        var roles = Enumerable.Range(0, MainDeck.CardLimit).Select(role => new RecommendCastInfo(role,
            [.. OnePerHeroine(Rank(cards, heroines, card => param.GetMainCutParameter(card, role).Total)).Take(RecommendMainPickupCount)]));
        CardModel[] pool = [.. roles.SelectMany(static role => role.CardList).Distinct().Where(card => card.HeroineMaster.Id != guest?.HeroineMaster.Id)];
        int[] present = [.. pool.Select(static card => card.HeroineMaster.Id), .. guest is null ? [] : new[] { guest.HeroineMaster.Id }];
        return IsHeroineComplete(present, heroines) ? new RecordingCastSearch(param, pool, MainDeck.CardLimit, guest, heroines).Find() : null;
    }

    private static IEnumerable<CardModel> Rank(IEnumerable<CardModel> cards, int[] heroines, Func<CardModel, int> value) =>
        cards.OrderByDescending(card => heroines.Contains(card.HeroineMaster.Id)).ThenByDescending(value);

    private static IEnumerable<CardModel> OnePerHeroine(IEnumerable<CardModel> cards) => cards.DistinctBy(static card => card.HeroineMaster.Id);
}
