/*
 * Turns a character model into a stream of bytes and back. Nothing in the stream names a value, so
 * the order of calls is the format: Read must take each value in the order and width in which
 * Write put it, and a change to one needs the same change in the other. Lists go through Items and
 * Numbers, and each side has its own local functions for shapes and clips. Missing motions and
 * clips are kept as empty names, so that positions in the lists survive the round trip.
 */
using SkiaSharp;

namespace Engine;

/// <summary>A model as one file: written when the content is built, read when a heroine appears.</summary>
internal static class CharacterFile
{
    /// <summary>Another one for every change of what is written here.</summary>
    public const int Version = 4;

    public static void Write(CharacterModel model, Stream stream)
    {
        using var file = new ModelWriter(stream);
        file.Write(Version);
        file.Write(model.Build.Width);
        file.Write(model.Build.Height);
        file.Items(model.Springs, spring =>
        {
            file.Write((byte)spring.Bone);
            file.Numbers([spring.Stiffness, spring.Damping, spring.Reach]);
        });
        file.Items(model.Shapes, Shape);
        file.Items(model.Motions, motion =>
        {
            // An empty name stands for a missing motion and nothing follows it, so a motion that
            // exists needs a name.
            file.Write(motion?.Name ?? "");
            // Always six entries in this order, missing ones included, because Read picks them by
            // index.
            if (motion != null)
                file.Items([motion.Center, motion.CenterLoop, motion.Left, motion.LeftLoop, motion.Right, motion.RightLoop], Clip);
        });
        file.Items(model.Expressions, Clip);
        file.Items(model.Moods, mood =>
        {
            file.Write(mood.Name);
            // Both numbers must lie within 0 to 255 to survive the byte.
            file.Write((byte)mood.Motion);
            file.Write((byte)mood.Expression);
        });

        void Shape(CharacterShape shape)
        {
            file.Write(shape.Name);
            file.Write(shape.Part);
            file.Write(shape.Clip);
            file.Write(shape.Verbs);
            file.Write((byte)shape.Bone);
            file.Write((byte)shape.Layer);
            // Signed, because a negative spring or hand means that the shape has none; the highest
            // number that fits is 127.
            file.Write((sbyte)shape.Spring);
            file.Write((sbyte)shape.Hand);
            // Channel 0 is a valid fade, so -1 stands for none.
            file.Write((sbyte)(shape.Fade is { } fade ? (int)fade : -1));
            file.Paint(shape.Paint);
            // Four numbers a point, laid end to end: two points give eight numbers, which Read
            // cuts into fours again.
            file.Numbers([.. shape.Points.SelectMany(point => (float[])[point.X, point.Y, point.Z, point.Sway])]);
            file.Items(shape.Forms, form =>
            {
                file.Write((byte)form.Channel);
                file.Numbers([.. form.Offsets.SelectMany(offset => (float[])[offset.X, offset.Y])]);
            });
        }
        void Clip(CharacterClip? clip)
        {
            file.Write(clip?.Name ?? "");
            if (clip == null)
                return;
            file.Write(clip.Length);
            file.Write(clip.IsLoop);
            file.Items(clip.Tracks, track =>
            {
                file.Write((byte)track.Parameter);
                file.Numbers(track.Times);
                file.Numbers(track.Values);
            });
        }
    }

    public static CharacterModel Read(Stream stream)
    {
        using var file = new ModelReader(stream);
        // Checked before all else, since bytes in another order would be read as wrong values.
        if (file.ReadInt32() != Version)
            throw new InvalidDataException("not a character of this version");
        var build = new SKSize(file.ReadSingle(), file.ReadSingle());
        var springs = file.Items(() =>
        {
            var bone = (CharacterBone)file.ReadByte();
            return file.Numbers() is [var stiffness, var damping, var reach]
                ? new CharacterSpring(bone, stiffness, damping, reach) : throw new InvalidDataException("a spring needs three numbers");
        });
        var shapes = file.Items(Shape);
        var motions = file.Items(() =>
        {
            var name = file.ReadString();
            if (name == "")
                return null;
            var clips = file.Items(Clip);
            return new CharacterMotion(name, clips[0], clips[1], clips[2], clips[3], clips[4], clips[5]);
        });
        // Missing expressions stay in the list as null, so the numbers in the moods still point at
        // the right ones.
        var expressions = file.Items(Clip);
        var moods = file.Items(() => new CharacterMood(file.ReadString(), file.ReadByte(), file.ReadByte()));
        return new CharacterModel(shapes, springs, build, motions, expressions, moods);

        CharacterShape Shape()
        {
            string name = file.ReadString(), part = file.ReadString(), clip = file.ReadString(), verbs = file.ReadString();
            var (bone, layer) = ((CharacterBone)file.ReadByte(), (CharacterLayer)file.ReadByte());
            int spring = file.ReadSByte(), hand = file.ReadSByte(), fade = file.ReadSByte();
            // Initializers run in the order they are written: Paint, Points and Forms read from
            // the stream here and must stay in this order, after the locals above.
            return new CharacterShape
            {
                Name = name, Part = part, Clip = clip, Verbs = verbs, Bone = bone, Layer = layer, Spring = spring, Hand = hand,
                Fade = fade < 0 ? null : (CharacterChannel)fade,
                Paint = file.Paint(),
                Points = [.. file.Numbers().Chunk(4).Select(point => new CharacterPoint(point[0], point[1], point[2], point[3]))],
                Forms = file.Items(() => new CharacterForm((CharacterChannel)file.ReadByte(),
                    [.. file.Numbers().Chunk(2).Select(offset => new SKPoint(offset[0], offset[1]))])),
            };
        }
        CharacterClip? Clip()
        {
            var name = file.ReadString();
            // Arguments are evaluated from left to right, which matches the order length, loop,
            // tracks in Write. After an empty name nothing more is read.
            return name == "" ? null : new CharacterClip(name, file.ReadSingle(), file.ReadBoolean(),
                file.Items(() => new CharacterTrack((CharacterParameter)file.ReadByte(), file.Numbers(), file.Numbers())));
        }
    }
}
