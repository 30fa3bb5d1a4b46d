using BRIO;

namespace LocalServer;

internal static class Goods
{
    /// <summary>So many of something, as it is sent and saved.</summary>
    public static Common.ItemData Some(ItemType type, int id, int quantity) => new() { type = (int)type, id = id, quantity = quantity };

    public static Common.ItemData[] Items(this RewardMasterModel[] rewards) => Array.ConvertAll(rewards, static reward => reward.Item);

    /// <summary>The table's row about an item, if there is such an item.</summary>
    public static ItemMasterModel? Item(this MasterAssets master, ItemType type, int id) =>
        Array.Find(master.ItemMasterAsset.ModelList, row => row.Type == type && row.Id == id);
}
