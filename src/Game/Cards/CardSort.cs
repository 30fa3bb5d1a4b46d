using BRIO.Menu.Recording;

namespace BRIO;

/// <summary>Filters and sorts cards as the player wants a list. What they ask of a card may be noted on it for the list's icons.</summary>
public static class CardSort
{
    /// <summary>Each heroine's bit in the filter.</summary>
    public static readonly int[] HeroineIdList = [.. Enumerable.Range(1, 16)];

    public static CardModel[] Do(CardModel[] cardList, CardListSortData data)
    {
        MakeFilterData(data);
        return Sort(Array.FindAll(cardList, card => Filter(card, data)), data);
    }

    /// <summary>Also by what the cards would earn in a recording.</summary>
    /// <param name="cardList">The cards.</param>
    /// <param name="data">The order and the filters that the player wants.</param>
    /// <param name="recordingParam">The stage, if there is one.</param>
    /// <param name="recordingCastIndex">The role that is to be filled, if any.</param>
    /// <param name="isMain">Whether it is for the main cast.</param>
    public static CardModel[] DoRecording(CardModel[] cardList, CardListSortData data,
        RecordingParameterModel? recordingParam, int recordingCastIndex, bool isMain)
    {
        if (recordingParam is not null && data.GetSortTypeIndex(SortType.RecordingTotal) >= 0)
            foreach (var card in cardList)
            {
                card.RecordingCutParam = isMain ? recordingParam.GetMainCutParameter(card, recordingCastIndex) : recordingParam.GetSubParameter(card);
                if (!isMain)
                    card.RecordingProperMatchCount = 0;
            }
        if (recordingParam?.CastList.ElementAtOrDefault(recordingCastIndex) is { } cast && data.FilterList[(int)FilterType.Proper] != -1)
            foreach (var card in cardList)
                card.RecordingProperMatchCount = card.ProperList.Count(proper => cast.HasProper(proper.Id));
        return Do(cardList, data);
    }

    /// <summary>Marks those of the player's cards that an event rewards for an aptitude.</summary>
    public static void MakeFilterData(CardListSortData data)
    {
        if (!MasterModelManager.Instance.HasEventInfo)
            return;
        var propers = MasterModelManager.Instance.EventInfoList.Where(static info => info.IsEventHeld)
            .SelectMany(static info => info.RecordingProperList).Select(static proper => proper.Id).ToHashSet();
        foreach (var card in UserModelManager.Instance.CardList)
            card.HasEventBonus = Array.Exists(card.ProperList, proper => proper.IsUnlock && propers.Contains(proper.Id));
    }

    public static bool Filter(CardModel model, CardListSortData data)
    {
        return Passes(FilterType.Event, model.HasEventBonus ? 0 : 1)
            && Passes(FilterType.Rarity, model.CardMaster.Rarity - 1)
            && Passes(FilterType.Level, model.IsLevelMax ? 0 : 1)
            && Passes(FilterType.TreeStep, model.IsStepMax ? 0 : 1)
            && Passes(FilterType.Overlimit, model.Overlimit)
            && Passes(FilterType.Intimacy, model.IsIntimacyMax ? 0 : 1)
            && Passes(FilterType.Attribute, (int)model.CardMaster.Attribute - 1)
            && Passes(FilterType.Heroine, GetHeroineIndex(model.CardMaster.HeroineId))
            && Passes(FilterType.Follow, model.IsFollow ? 0 : 1)
            && Passes(FilterType.Proper, model.RecordingProperMatchCount);

        bool Passes(FilterType type, int bit) => (data.FilterList[(int)type] & 1 << bit) != 0;
    }

    /// <summary>The filter bit of a heroine. Without one of her own she shares the first.</summary>
    public static int GetHeroineIndex(int heroineId) => Math.Max(0, Array.IndexOf(HeroineIdList, heroineId));

    /// <summary>Among equal cards the one that the player has had longer comes first.</summary>
    public static CardModel[] Sort(CardModel[] cardList, CardListSortData data)
    {
        var (main, sub) = (data.SortDataList[0], data.SortDataList[1]);
        var sorted = cardList.OrderBy(card => GetSortParam(card, main.SortType, main.SortOrder))
            .ThenBy(card => GetSortParam(card, sub.SortType, sub.SortOrder)).ThenBy(static card => card.GetAt);
        return [.. data.IsReverse ? sorted.Reverse() : sorted];
    }

    /// <summary>The smaller, the earlier in the list.</summary>
    public static long GetSortParam(CardModel model, SortType type, SortOrder order) => (order == SortOrder.Ascending ? 1 : -1) * type switch
    {
        SortType.CardId => model.CardMasterId,
        SortType.Rarity => model.CardMaster.Rarity,
        SortType.Level => model.Level,
        SortType.TreeStep => model.Step,
        SortType.Overlimit => model.Overlimit,
        SortType.Intimacy => (long)(model.IntimacyRate * 10000),
        SortType.Date => model.GetAt,
        SortType.Voice => model.Parameter.Voice,
        SortType.Technic => model.Parameter.Technic,
        SortType.Mental => model.Parameter.Mental,
        SortType.Charisma => model.Parameter.Charisma,
        SortType.RecordingTotal => model.RecordingCutParam?.Total ?? 0,
        SortType.ReserveCount => model.ReserveCount,
        _ => 0L,
    };
}
