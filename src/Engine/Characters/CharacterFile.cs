using SkiaSharp;

namespace Engine;

/// <summary>A model as one file: written when the content is built, read when a heroine appears.</summary>
internal static class CharacterFile
{
    /// <summary>Another one for every change of what is written here.</summary>
    public const int Version = 3;

    public static void Write(CharacterModel model, Stream stream)
    {
        using var file = new BinaryWriter(stream);
        file.Write(Version);
        file.Write(model.Build.Width);
        file.Write(model.Build.Height);
        Write(model.Springs, spring =>
        {
            file.Write((byte)spring.Bone);
            Numbers([spring.Stiffness, spring.Damping, spring.Reach]);
        });
        Write(model.Shapes, Shape);
        Write(model.Motions, motion =>
        {
            file.Write(motion?.Name ?? "");
            if (motion != null)
                Write([motion.Center, motion.CenterLoop, motion.Left, motion.LeftLoop, motion.Right, motion.RightLoop], Clip);
        });
        Write(model.Expressions, Clip);
        Write(model.Moods, mood =>
        {
            file.Write(mood.Name);
            file.Write((byte)mood.Motion);
            file.Write((byte)mood.Expression);
        });

        void Write<T>(IReadOnlyList<T> items, Action<T> write)
        {
            file.Write(items.Count);
            foreach (var item in items)
                write(item);
        }
        void Numbers(ReadOnlySpan<float> numbers)
        {
            file.Write((ushort)numbers.Length);
            foreach (var number in numbers)
                file.Write((Half)number);
        }
        void Shape(CharacterShape shape)
        {
            file.Write(shape.Name);
            file.Write(shape.Part);
            file.Write(shape.Clip);
            file.Write(shape.Verbs);
            file.Write((byte)shape.Bone);
            file.Write((byte)shape.Layer);
            file.Write((sbyte)shape.Spring);
            file.Write((sbyte)shape.Hand);
            file.Write((sbyte)(shape.Fade is { } fade ? (int)fade : -1));
            var (colors, from, to, radial, stroke) = shape.Paint;
            Write(colors, file.Write);
            Numbers([from.X, from.Y, to.X, to.Y, radial ? 1 : 0, stroke]);
            Numbers([.. shape.Points.SelectMany(point => (float[])[point.X, point.Y, point.Z, point.Sway])]);
            Write(shape.Forms, form =>
            {
                file.Write((byte)form.Channel);
                Numbers([.. form.Offsets.SelectMany(offset => (float[])[offset.X, offset.Y])]);
            });
        }
        void Clip(CharacterClip? clip)
        {
            file.Write(clip?.Name ?? "");
            if (clip == null)
                return;
            file.Write(clip.Length);
            file.Write(clip.IsLoop);
            Write(clip.Tracks, track =>
            {
                file.Write((byte)track.Parameter);
                Numbers(track.Times);
                Numbers(track.Values);
            });
        }
    }

    public static CharacterModel Read(Stream stream)
    {
        using var file = new BinaryReader(stream);
        if (file.ReadInt32() != Version)
            throw new InvalidDataException("not a character of this version");
        var build = new SKSize(file.ReadSingle(), file.ReadSingle());
        var springs = Items(() =>
        {
            var bone = (CharacterBone)file.ReadByte();
            return Numbers() is [var stiffness, var damping, var reach]
                ? new CharacterSpring(bone, stiffness, damping, reach) : throw new InvalidDataException("a spring needs three numbers");
        });
        var shapes = Items(Shape);
        var motions = Items(() =>
        {
            var name = file.ReadString();
            if (name == "")
                return null;
            var clips = Items(Clip);
            return new CharacterMotion(name, clips[0], clips[1], clips[2], clips[3], clips[4], clips[5]);
        });
        return new CharacterModel(shapes, springs, build, motions, Items(Clip), Items(() => new CharacterMood(file.ReadString(), file.ReadByte(), file.ReadByte())));

        T[] Items<T>(Func<T> read)
        {
            var items = new T[file.ReadInt32()];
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
        CharacterShape Shape()
        {
            string name = file.ReadString(), part = file.ReadString(), clip = file.ReadString(), verbs = file.ReadString();
            var (bone, layer) = ((CharacterBone)file.ReadByte(), (CharacterLayer)file.ReadByte());
            int spring = file.ReadSByte(), hand = file.ReadSByte(), fade = file.ReadSByte();
            var colors = Items(file.ReadUInt32);
            var paint = Numbers();
            return new CharacterShape
            {
                Name = name, Part = part, Clip = clip, Verbs = verbs, Bone = bone, Layer = layer, Spring = spring, Hand = hand,
                Fade = fade < 0 ? null : (CharacterChannel)fade,
                Paint = new CharacterPaint(colors, new SKPoint(paint[0], paint[1]), new SKPoint(paint[2], paint[3]), paint[4] > 0, paint[5]),
                Points = [.. Numbers().Chunk(4).Select(point => new CharacterPoint(point[0], point[1], point[2], point[3]))],
                Forms = Items(() => new CharacterForm((CharacterChannel)file.ReadByte(),
                    [.. Numbers().Chunk(2).Select(offset => new SKPoint(offset[0], offset[1]))])),
            };
        }
        CharacterClip? Clip()
        {
            var name = file.ReadString();
            return name == "" ? null : new CharacterClip(name, file.ReadSingle(), file.ReadBoolean(),
                Items(() => new CharacterTrack((CharacterParameter)file.ReadByte(), Numbers(), Numbers())));
        }
    }
}
