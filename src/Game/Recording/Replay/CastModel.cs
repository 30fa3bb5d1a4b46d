namespace BRIO.Menu.Recording;

public enum CastType { Main, Sub, Guest, Extra }

/// <summary>A heroine in a recording.</summary>
/// <param name="Type">Her part in the recording.</param>
/// <param name="Index">Her place among her kind, from 1.</param>
/// <param name="CardModel">Her card.</param>
/// <param name="Role">The role that she plays; only the main cast has any.</param>
public sealed record CastModel(CastType Type, int Index, CardModel CardModel, RecordingCastModel? Role)
{
    /// <summary>None for a card that only the server knows to have taken part: nothing of it can be shown.</summary>
    public static CastModel? Find(CastModel[] casts, long cardId)
    {
        var found = Array.Find(casts, cast => cast.CardModel.Id == cardId);
        if (found is null)
            Run.Log.Error($"Card {cardId} is not in the cast");
        return found;
    }

    /// <summary>Her name in the log.</summary>
    public string CodeName => $"{Type}{Index}";

    /// <summary>The character's, or her own where there is no anime to it.</summary>
    public string CastName => Role?.CastMaster is { ShowingId: not 0 } character ? character.CastShortName : CardModel.HeroineMaster.FullName;

    /// <summary>The line of her character in a turn; none where there is no anime to it.</summary>
    public RecordingVoiceMasterModel? GetVoiceMaster(int turn) =>
        Role?.CastMaster is { ShowingId: not 0 } character ? MasterModelManager.Instance.GetRecordingVoice(character.Id, turn) : null;
}
