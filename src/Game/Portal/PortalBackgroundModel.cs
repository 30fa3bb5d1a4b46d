namespace BRIO.Menu.Portal;

/// <summary>A background that the player can choose, once it is unlocked.</summary>
public sealed class PortalBackgroundModel(Api.PortalBackgroundList.Answer.BackgroundData data)
{
    /// <summary>The number by which the background is chosen and unlocked.</summary>
    public int ManagerId => data.manager_id;
    public int BackgroundId => data.background_id;
    public string Name => data.name;
    public bool IsUnlocked => data.is_unlock;
    public bool IsNew => data.is_new;

    /// <summary>The player's own, so that its quantity is up to date.</summary>
    public ItemModel? UnlockItem { get; } = data.unlock_item is { type: > 0 } ? UserModelManager.Instance.SetItemData(data.unlock_item) : null;
    public int UnlockItemCount => data.unlock_item_count;

    public bool IsUnlockItemValid => UnlockItem is not null;
    public bool HasEnoughUnlockItem => UnlockItem is not null && UnlockItem.Quantity >= UnlockItemCount;
}
