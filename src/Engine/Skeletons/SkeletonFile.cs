using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A skeleton as one file: written when the content is built, read when a figure appears.</summary>
internal static class SkeletonFile
{
    /// <summary>Another one for every change of what is written here.</summary>
    public const int Version = 1;

    public static void Write(Skeleton skeleton, Stream stream)
    {
        using var file = new BinaryWriter(stream);
        file.Write(Version);
        Write(skeleton.Views, view =>
        {
            file.Write(view.Name);
            Write(view.Bones, bone =>
            {
                file.Write(bone.Name);
                file.Write((sbyte)bone.Parent);
                Numbers(bone.Spring is { } spring ? [bone.At.X, bone.At.Y, spring.Stiffness, spring.Damping, spring.Reach] : [bone.At.X, bone.At.Y]);
            });
            Write(view.Slots, slot =>
            {
                file.Write(slot.Name);
                file.Write((byte)slot.Bone);
                Write(slot.Drawings, drawing =>
                {
                    file.Write(drawing.Name);
                    Write(drawing.Shapes, Shape);
                });
            });
        });

        void Write<T>(IReadOnlyList<T> items, Action<T> write)
        {
            file.Write((ushort)items.Count);
            foreach (var item in items)
                write(item);
        }
        void Numbers(ReadOnlySpan<float> numbers)
        {
            file.Write((ushort)numbers.Length);
            foreach (var number in numbers)
                file.Write((Half)number);
        }
        void Shape(SkeletonShape shape)
        {
            file.Write(shape.Verbs);
            Numbers([.. shape.Points.SelectMany(static point => (float[])[point.X, point.Y])]);
            file.Write((short)shape.Clip);
            var (colors, from, to, radial, stroke) = shape.Paint ?? new CharacterPaint([], default, default);
            Write(colors, file.Write);
            Numbers([from.X, from.Y, to.X, to.Y, radial ? 1 : 0, stroke]);
        }
    }

    public static Skeleton Read(Stream stream)
    {
        using var file = new BinaryReader(stream);
        if (file.ReadInt32() != Version)
            throw new InvalidDataException("not a skeleton of this version");
        return new Skeleton(Items(() => new SkeletonView(file.ReadString(), Items(Bone), Items(() =>
            new SkeletonSlot(file.ReadString(), file.ReadByte(), Items(() => new SkeletonDrawing(file.ReadString(), Items(Shape))))))));

        T[] Items<T>(Func<T> read)
        {
            var items = new T[file.ReadUInt16()];
            for (var i = 0; i < items.Length; i++)
                items[i] = read();
            return items;
        }
        float[] Numbers()
        {
            var numbers = new float[file.ReadUInt16()];
            for (var i = 0; i < numbers.Length; i++)
                numbers[i] = (float)file.ReadHalf();
            return numbers;
        }
        SkeletonBone Bone()
        {
            var (name, parent, numbers) = (file.ReadString(), file.ReadSByte(), Numbers());
            return new SkeletonBone(name, parent, new Vector2(numbers[0], numbers[1]),
                numbers.Length > 2 ? new SkeletonSpring(numbers[2], numbers[3], numbers[4]) : null);
        }
        SkeletonShape Shape()
        {
            var verbs = file.ReadString();
            var points = new SKPoint[file.ReadUInt16() / 2];
            for (var i = 0; i < points.Length; i++)
                points[i] = new SKPoint((float)file.ReadHalf(), (float)file.ReadHalf());
            var clip = file.ReadInt16();
            var colors = Items(file.ReadUInt32);
            var paint = Numbers();
            return new SkeletonShape(verbs, points, colors.Length == 0 ? null
                : new CharacterPaint(colors, new SKPoint(paint[0], paint[1]), new SKPoint(paint[2], paint[3]), paint[4] > 0, paint[5]), clip);
        }
    }
}
