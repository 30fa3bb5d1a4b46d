using BRIO;

namespace LocalServer;

internal static class Goods
{
    /// <summary>So many of something, as it is sent and saved.</summary>
    public static Common.ItemData Some(ItemType type, int id, int quantity) => new() { type = (int)type, id = id, quantity = quantity };
}
