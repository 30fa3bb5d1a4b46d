namespace Engine;

/// <summary>A typed record of the game's configuration or tables, written as markup and shared by reference.</summary>
public abstract class DataAsset : Asset
{
    /// <summary>Takes what was packed for it, where its content is too large to be read from markup.</summary>
    protected virtual void Read(byte[] packed) => throw new NotSupportedException($"{GetType().FullName} is written as markup");

    internal static DataAsset Read(string type, byte[] packed)
    {
        var found = TypeNames.Find(type) ?? throw new InvalidDataException($"No data asset class '{type}'");
        var asset = (DataAsset)Activator.CreateInstance(found, nonPublic: true)!;
        asset.Read(packed);
        return asset;
    }
}
