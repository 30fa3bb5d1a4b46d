/*
 * Pairs a fixed item type and id with a quantity that can change.
 */
namespace BRIO;

/// <summary>Some of an item.</summary>
public sealed class ItemModel(ItemType type, int id, int quantity)
{
    public ItemType Type { get; } = type;
    public int Id { get; } = id;
    public int Quantity { get; private set; } = quantity;
    public ItemTypeId TypeId => CreateTypeId(Type, Id);

    public void SetQuantity(int quantity) => Quantity = quantity;

    /// <summary>
    /// The type takes the upper 32 bits, so type 2 with id 5 gives 8589934597; a negative id would
    /// overwrite the type with its sign bits.
    /// </summary>
    public static ItemTypeId CreateTypeId(ItemType type, int id) => (ItemTypeId)((long)type << 32 | (long)id);
}
