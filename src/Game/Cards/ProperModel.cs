namespace BRIO;

/// <summary>An aptitude of a card, perhaps still to be learnt.</summary>
public sealed class ProperModel(int id, bool isUnlock)
{
    public int Id { get; } = id;
    public bool IsUnlock { get; } = isUnlock;
    public CardProperMasterModel? Master { get; } = MasterModelManager.Instance.GetProper(id);
}
