namespace BRIO.Menu.Recording;

/// <summary>A role of a stage, which one card of the main cast plays.</summary>
public sealed record RecordingCastModel(RecordingCastMasterModel Master)
{
    /// <summary>The character of the anime; none where there is no anime to it.</summary>
    public ShowingCastMasterModel? CastMaster => MasterModelManager.Instance.GetShowingCast(Master.MovieCastId);

    /// <summary>The aptitudes that it asks for.</summary>
    public CardProperMasterModel[] ProperMasterList => [.. Master.ProperIds.Select(MasterModelManager.Instance.GetProper).OfType<CardProperMasterModel>()];

    /// <summary>Whose folder has its pictures. Characters of a work without an anime still have its number before their own.</summary>
    private int Work => CastMaster?.ShowingId is > 0 and var showing ? showing : Master.MovieCastId / 10;

    public ResourceCommand<Sprite> AnimCharaResourceCmd => new(ResourceType.AnimCharaImage, Work, Master.MovieCastId);
    public ResourceCommand<Sprite> AnimCharaIconResourceCmd => new(ResourceType.AnimCharaIcon, Work, Master.MovieCastId);

    public bool HasProper(int properId) => Master.ProperIds.Contains(properId);

    /// <summary>Whether a card has learnt one of the aptitudes.</summary>
    public bool CheckProper(CardModel? card, int properIndex) =>
        card is not null && Array.Exists(card.UnlockedProperList, proper => proper.Id == Master.ProperIds[properIndex]);

    /// <summary>Whether it has learnt any of them.</summary>
    public bool CheckProperAll(CardModel? card) => card is not null && Array.Exists(card.UnlockedProperList, proper => HasProper(proper.Id));
}
