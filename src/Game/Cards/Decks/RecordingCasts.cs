namespace BRIO;

/// <summary>The main cast of a recording, a place for each role.</summary>
public sealed class RecordingMainDeckModel(long id) : DeckModelBase(DeckType.Recording, id)
{
    public override int CardLimit => CardList.Length;
    public override bool IsSameHeroineLimit => true;
    public override bool IsPossible => !CardList.Contains(null);

    public ParameterModel Parameter => GetParameter(CardList);

    public ParameterModel GetParameter(CardModel?[] cardList) =>
        cardList.OfType<CardModel>().Aggregate(new ParameterModel(), static (sum, card) => sum + card.Parameter);
}

/// <summary>The sub cast of a recording. The player's rank opens its places.</summary>
public sealed class RecordingSubDeckModel(long id) : DeckModelBase(DeckType.Recording, id)
{
    /// <summary>The places that the highest ranks have.</summary>
    public const int CardMax = 9;

    /// <summary>So many it takes, and so many places everybody has.</summary>
    public const int NeedCardCount = 3;

    private static RecordingSubCardLimitMasterModel[] Limits => MasterModelManager.Instance.RecordingSubCardLimitMasterList;

    public override int CardLimit => GetSubCardLimit();
    public override bool IsPossible => CurrentCardLength >= NeedCardCount;

    public int CurrentCardLength => CardList.Count(static card => card is not null);
    public ParameterModel Parameter => GetParameter(CardList);

    public ParameterModel GetParameter(CardModel?[] cardList) =>
        cardList.OfType<CardModel>().Aggregate(new ParameterModel(), static (sum, card) => sum + card.Parameter)
        / MasterModelManager.SubDeckParamDivision;

    public int GetSubCardLimit() => GetSubCardLimit(UserModelManager.Instance.Rank);
    public static int GetSubCardLimit(int userRank) => Limits.LastOrDefault(row => row.UserRank <= userRank)?.Limit ?? NeedCardCount;

    /// <summary>The player rank that opens a place, counted from 0.</summary>
    public int GetSlotNeedRank(int index) => Limits.FirstOrDefault(row => index < row.Limit)?.UserRank ?? 0;
}
