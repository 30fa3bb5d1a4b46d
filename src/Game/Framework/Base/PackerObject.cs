using MessagePack;
using MessagePack.Resolvers;

/// <summary>A record that can be turned into MessagePack bytes, its public members by name, and take values back out of them.</summary>
public abstract class PackerObject<T> where T : PackerObject<T>, new()
{
    private static readonly MessagePackSerializerOptions Packer = ContractlessStandardResolver.Options;

    [IgnoreMember]
    public byte[] Data
    {
        get => MessagePackSerializer.Serialize((T)this, Packer);
        set => Update(MessagePackSerializer.Deserialize<T>(value, Packer));
    }

    /// <summary>Copies what is wanted of the unpacked record.</summary>
    public virtual void Update(T data) { }
}
