namespace BRIO;

public enum LessonDeckRecommendType { Invalid, ALL, Unit, LinkBonus }

/// <summary>The cards that go to a lesson together.</summary>
public sealed class LessonDeckModel : DeckModelBase
{
    public LessonDeckModel(Api.Common.LessonDeckData data) : base(DeckType.Lesson, data.id) => SetData(data);

    /// <summary>Whether lessons begin with this one.</summary>
    public bool IsMain { get; set; }

    public override bool IsSameHeroineLimit => true;
    public override bool IsPossible => !CardList.Contains(null);

    public void SetData(Api.Common.LessonDeckData data)
    {
        SetName(data.deck_name);
        SetCardList(data.card_ids);
        IsMain = data.is_main;
    }

    public async Task RequestMain()
    {
        if (IsMain)
            return;
        await new Api.DeckLessonMain(Id).Send();
        foreach (var deck in UserModelManager.Instance.LessonDeckList)
            deck.IsMain = deck == this;
    }

    protected override async Task Update(CardModel?[] cardList)
    {
        var data = await new Api.DeckLessonUpdate(Id, IdsOf(cardList)).Send();
        SetData(data.lesson_deck);
        AppNotificationModel.Add(data.app_notification);
    }

    public override async Task RequestRename(string name) => SetName((await new Api.DeckLessonRename(Id, name).Send()).deck_name);

    public bool IsLinkBonusActive(LinkBonusModel linkBonus) => linkBonus.IsHeroineComplete(GetHeroineIdList(0));

    /// <summary>In how many places a heroine of the bonus stands.</summary>
    public int GetLinkBonusMatchCount(LinkBonusModel linkBonus) => GetHeroineIdList(0).Count(linkBonus.Master.HeroineIds.Contains);

    /// <summary>How many bonuses would gain experience with this deck.</summary>
    public int GetUnlockedLinkBonusCount() =>
        UserModelManager.Instance.LinkBonusList.Count(bonus => bonus.IsUnlock && !bonus.IsLevelMax && IsLinkBonusActive(bonus));

    /// <summary>
    /// Cards that gain the most from lessons, one for each heroine and ordered by her: those whose intimacy can still grow
    /// before the others, and the wanted heroines before the rest.
    /// </summary>
    /// <param name="type">Who is wanted: anybody, a unit, or the heroines of link bonuses.</param>
    /// <param name="unitId">The unit; with link bonuses it comes second, and 0 is none.</param>
    /// <param name="linkBonusList">The link bonuses.</param>
    public CardModel?[] GetRecommend(LessonDeckRecommendType type, int unitId, LinkBonusModel[] linkBonusList)
    {
        var heroines = linkBonusList.SelectMany(static bonus => bonus.Master.HeroineIds).ToHashSet();
        Func<CardModel, int>? rank = type switch
        {
            LessonDeckRecommendType.ALL => static _ => 0,
            LessonDeckRecommendType.Unit => card => IsOf(card, unitId) ? 0 : 1,
            LessonDeckRecommendType.LinkBonus => card => heroines.Contains(card.HeroineMaster.Id) ? 0 : unitId == 0 || IsOf(card, unitId) ? 1 : 2,
            _ => null,
        };
        if (rank is null)
            return CardList;

        var chosen = new SortedDictionary<int, CardModel>();
        foreach (var group in UserModelManager.Instance.CardList.GroupBy(rank).OrderBy(static group => group.Key))
            foreach (var card in Sort(Growing(group)).Concat(Sort(group)))
                if (chosen.Count < CardLimit)
                    chosen.TryAdd(card.HeroineMaster.Id, card);
        return [.. chosen.Values];
    }

    private static bool IsOf(CardModel card, int unitId) => card.HeroineMaster.UnitId == unitId;

    /// <summary>Of each kind of card the most intimate one, and none of a kind whose intimacy is complete.</summary>
    private static IEnumerable<CardModel> Growing(IEnumerable<CardModel> cards) =>
        from card in cards
        group card by card.CardMasterId into kind
        where !kind.Any(static card => card.IsIntimacyMax)
        select kind.MaxBy(static card => card.Intimacy);

    private static IEnumerable<CardModel> Sort(IEnumerable<CardModel> cards) =>
        cards.OrderByDescending(static card => card.RarityMaster.Id).ThenByDescending(static card => card.Intimacy);
}
