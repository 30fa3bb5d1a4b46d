using SkiaSharp;

namespace Engine;

/// <summary>Writes what the files of characters and of skeletons have in common.</summary>
internal sealed class ModelWriter(Stream stream) : BinaryWriter(stream)
{
    public void Items<T>(IReadOnlyList<T> items, Action<T> write)
    {
        Write(items.Count);
        foreach (var item in items)
            write(item);
    }

    public void Numbers(ReadOnlySpan<float> numbers)
    {
        Write((ushort)numbers.Length);
        foreach (var number in numbers)
            Write((Half)number);
    }

    public void Paint(CharacterPaint paint)
    {
        var (colors, from, to, radial, stroke) = paint;
        Items(colors, Write);
        Numbers([from.X, from.Y, to.X, to.Y, radial ? 1 : 0, stroke]);
    }
}

/// <summary>Reads it again. A count is never believed beyond what is left of the file.</summary>
internal sealed class ModelReader(Stream stream) : BinaryReader(stream)
{
    public T[] Items<T>(Func<T> read)
    {
        var items = new T[Fitting(ReadInt32(), least: 1)];
        for (var i = 0; i < items.Length; i++)
            items[i] = read();
        return items;
    }

    public float[] Numbers()
    {
        var numbers = new float[Fitting(ReadUInt16(), least: 2)];
        for (var i = 0; i < numbers.Length; i++)
            numbers[i] = (float)ReadHalf();
        return numbers;
    }

    public CharacterPaint Paint()
    {
        var colors = Items(ReadUInt32);
        if (Numbers() is not [var fromX, var fromY, var toX, var toY, var radial, var stroke])
            throw new InvalidDataException("a paint needs six numbers");
        return new CharacterPaint(colors, new SKPoint(fromX, fromY), new SKPoint(toX, toY), radial > 0, stroke);
    }

    /// <param name="count">The count that the file tells.</param>
    /// <param name="least">The least bytes of one element.</param>
    private int Fitting(int count, int least)
    {
        if (count < 0 || count > (BaseStream.Length - BaseStream.Position) / least)
            throw new InvalidDataException($"{count} things are said to follow, which is more than is left");
        return count;
    }
}
