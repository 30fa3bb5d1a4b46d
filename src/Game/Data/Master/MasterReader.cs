/*
 * Decodes a byte array from front to back through one shared position, which each read moves past
 * the bytes it took. No types or names are checked, so callers must read values in exactly the
 * order they were packed.
 */
using System.Text;

namespace BRIO;

/// <summary>Takes values out of packed tables: numbers in 7 bits a byte, the lowest first, and texts after their length.</summary>
internal sealed class MasterReader(byte[] packed)
{
    private int at;

    public int Int()
    {
        var value = packed[at++];
        return value < 0x80 ? value : (int)More(value);
    }

    public long Long()
    {
        var value = packed[at++];
        return value < 0x80 ? value : More(value);
    }

    /// <summary>
    /// Drops the continuation bit of the first byte, then adds seven bits a round: 0xAC, 0x02 gives
    /// 44 | 2 &lt;&lt; 7 = 300.
    /// </summary>
    private long More(long value)
    {
        value &= 0x7F;
        for (var shift = 7; ; shift += 7)
        {
            var part = packed[at++];
            value |= (long)(part & 0x7F) << shift;
            if (part < 0x80)
                return value;
        }
    }

    public bool Bool() => packed[at++] != 0;

    public float Float()
    {
        at += sizeof(float);
        return BitConverter.ToSingle(packed, at - sizeof(float));
    }

    public string Text()
    {
        var length = Int();
        at += length;
        return Encoding.UTF8.GetString(packed, at - length, length);
    }

    public T[] List<T>(Func<MasterReader, T> read)
    {
        // The count comes first; the callback must then consume exactly one element a call.
        var list = new T[Int()];
        for (var i = 0; i < list.Length; i++)
            list[i] = read(this);
        return list;
    }
}
