namespace BRIO.Menu.Recording;

/// <summary>A role of a stage, which one card of the main cast plays.</summary>
public sealed record RecordingCastModel(RecordingCastMasterModel Master)
{
    /// <summary>The character, if the role has one.</summary>
    public ShowingCastMasterModel? CastMaster => MasterModelManager.Instance.GetShowingCast(Master.MovieCastId);

    /// <summary>The aptitudes that it asks for.</summary>
    public CardProperMasterModel[] ProperMasterList => [.. Master.ProperIds.Select(MasterModelManager.Instance.GetProper).OfType<CardProperMasterModel>()];

    /// <summary>Whether the character is seen in an anime. One of a radio play has no pictures.</summary>
    public bool HasAnime => CastMaster is { ShowingId: not 0 };

    public ResourceCommand<Sprite> AnimCharaResourceCmd => new(ResourceType.AnimCharaImage, CastMaster?.ShowingId ?? 0, Master.MovieCastId);
    public ResourceCommand<Sprite> AnimCharaIconResourceCmd => new(ResourceType.AnimCharaIcon, CastMaster?.ShowingId ?? 0, Master.MovieCastId);

    public bool HasProper(int properId) => Master.ProperIds.Contains(properId);

    /// <summary>Whether a card has learnt one of the aptitudes.</summary>
    public bool CheckProper(CardModel? card, int properIndex) =>
        card is not null && Array.Exists(card.UnlockedProperList, proper => proper.Id == Master.ProperIds[properIndex]);

    /// <summary>Whether it has learnt any of them.</summary>
    public bool CheckProperAll(CardModel? card) => card is not null && Array.Exists(card.UnlockedProperList, proper => HasProper(proper.Id));
}
