/*
 * Writes a skeleton to a stream and reads it back. Nothing in the data names its fields, so Read
 * must take each value in the order and width in which Write put it, view by view, bones before
 * slots. A change to one side needs the same change to the other and a new Version, which Read
 * checks before all else.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A skeleton as one file: written when the content is built, read when a figure appears.</summary>
internal static class SkeletonFile
{
    /// <summary>Another one for every change of what is written here.</summary>
    public const int Version = 2;

    public static void Write(Skeleton skeleton, Stream stream)
    {
        using var file = new ModelWriter(stream);
        file.Write(Version);
        file.Items(skeleton.Views, view =>
        {
            file.Write(view.Name);
            file.Items(view.Bones, bone =>
            {
                file.Write(bone.Name);
                // One signed byte: a parent index may be 127 at most, and a negative one marks a
                // root.
                file.Write((sbyte)bone.Parent);
                // The count tells whether there is a spring: two numbers without, five with.
                file.Numbers(bone.Spring is { } spring ? [bone.At.X, bone.At.Y, spring.Stiffness, spring.Damping, spring.Reach] : [bone.At.X, bone.At.Y]);
            });
            file.Items(view.Slots, slot =>
            {
                file.Write(slot.Name);
                // One byte, so a slot can hang only on bones 0 to 255.
                file.Write((byte)slot.Bone);
                file.Items(slot.Drawings, drawing =>
                {
                    file.Write(drawing.Name);
                    file.Items(drawing.Shapes, Shape);
                });
            });
        });

        void Shape(SkeletonShape shape)
        {
            file.Write(shape.Verbs);
            file.Numbers([.. shape.Points.SelectMany(static point => (float[])[point.X, point.Y])]);
            file.Write((short)shape.Clip);
            // A paint without colours stands for none, and Read turns it back into null.
            file.Paint(shape.Paint ?? new CharacterPaint([], default, default));
        }
    }

    public static Skeleton Read(Stream stream)
    {
        using var file = new ModelReader(stream);
        if (file.ReadInt32() != Version)
            throw new InvalidDataException("not a skeleton of this version");
        // Arguments are evaluated from left to right, which keeps the reads in the order of the
        // file.
        return new Skeleton(file.Items(() => new SkeletonView(file.ReadString(), file.Items(Bone), file.Items(() =>
            new SkeletonSlot(file.ReadString(), file.ReadByte(), file.Items(() => new SkeletonDrawing(file.ReadString(), file.Items(Shape))))))));

        SkeletonBone Bone()
        {
            var (name, parent, numbers) = (file.ReadString(), file.ReadSByte(), file.Numbers());
            return new SkeletonBone(name, parent, new Vector2(numbers[0], numbers[1]),
                numbers.Length > 2 ? new SkeletonSpring(numbers[2], numbers[3], numbers[4]) : null);
        }
        SkeletonShape Shape()
        {
            var (verbs, numbers, clip, paint) = (file.ReadString(), file.Numbers(), file.ReadInt16(), file.Paint());
            // The numbers lie as x, y, x, y: four of them make two points.
            var points = numbers.Chunk(2).Select(static point => new SKPoint(point[0], point[1]));
            return new SkeletonShape(verbs, [.. points], paint.Colors.Length == 0 ? null : paint, clip);
        }
    }
}
