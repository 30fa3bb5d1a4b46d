namespace BRIO.Menu.Portal;

/// <summary>A costume that the player owns for a heroine.</summary>
public sealed class PortalCostumeModel(Api.PortalCostumeList.Answer.CostumeData data)
{
    public int Id => data.id;

    /// <summary>The costume's number among hers.</summary>
    public int CostumeId => data.costume_id;
    public bool IsNew => data.is_new;
    public string Name => MasterModelManager.Instance.GetHeroineCostume(Id)?.Name ?? "";
    public ItemModel Item { get; } = new(ItemModel.CreateTypeId(ItemType.Costume, data.id), 0);
}
