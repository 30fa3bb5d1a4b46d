using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// One living copy of a character: parameters go in, outlines come out. Evaluate it once a frame, then draw it as often
/// as needed; outlines that nobody looks at are not worked out.
/// </summary>
public sealed class CharacterFigure : IDisposable
{
    /// <summary>Half of what an elbow's corner lacks to a straight line, in radians: however far the arm bends, it is no thorn.</summary>
    private const float SharpestElbow = 0.82f;

    /// <summary>How much of that corner is rounded off, in radians.</summary>
    private const float Tip = 0.22f;

    /// <summary>How much of its way a lock beside the face does not go when it would swing inwards.</summary>
    private const float HeldByCheek = 0.85f;

    private readonly CharacterModel model;
    private readonly float[] parameters = new float[Enum.GetValues<CharacterParameter>().Length];
    private readonly float[] channels = new float[(int)CharacterChannel.Count];
    private readonly CharacterRig rig;
    private readonly CharacterSwing[] swings;
    private readonly SKPath?[] paths;
    private readonly SKPaint[] paints;
    private readonly float[] alphas;
    private readonly int[] clips;
    private readonly HashSet<string> hidden = [];
    private readonly SKPathBuilder builder = new();
    private readonly SKPoint[] points;
    private readonly SKPoint[][] outlines;
    private float clock;
    private bool isOutlined;

    public CharacterFigure(CharacterModel model)
    {
        this.model = model;
        rig = new CharacterRig(model, parameters);
        var shapes = model.Shapes;
        swings = new CharacterSwing[model.Springs.Length];
        paths = new SKPath?[shapes.Length];
        paints = Array.ConvertAll(shapes, shape => shape.Paint.Create());
        alphas = Array.ConvertAll(paints, paint => paint.Color.Alpha / 255f);
        clips = Array.ConvertAll(shapes, shape => shape.Clip == "" ? -1 : Array.FindIndex(shapes, other => other.Name == shape.Clip));
        outlines = Array.ConvertAll(shapes, static shape => new SKPoint[shape.Points.Length]);
        points = new SKPoint[shapes.Max(shape => shape.Points.Length)];
        this[CharacterParameter.EyeOpenLeft] = this[CharacterParameter.EyeOpenRight] = 1;
        foreach (var length in (ReadOnlySpan<CharacterParameter>)[
            CharacterParameter.LeftUpperLength, CharacterParameter.LeftForeLength,
            CharacterParameter.RightUpperLength, CharacterParameter.RightForeLength])
            this[length] = 1;
    }

    public float this[CharacterParameter parameter]
    {
        get => parameters[(int)parameter];
        set => parameters[(int)parameter] = value;
    }

    /// <summary>All parameters, in the order of <see cref="CharacterParameter"/>.</summary>
    public Span<float> Parameters => parameters;

    /// <summary>Stands as the parameters say; a time of 0 lets hair hang still.</summary>
    public void Evaluate(float time)
    {
        clock += time;
        SetChannels();
        rig.Update();
        Swing(time);
        isOutlined = false;
    }

    private void Outline()
    {
        if (isOutlined)
            return;
        isOutlined = true;
        for (var i = 0; i < paths.Length; i++)
        {
            var shape = model.Shapes[i];
            var isShown = IsShown(shape);
            if (isShown)
                Deform(shape, points);
            // Most outlines stand still within their bones, and whoever draws them knows them again.
            if (isShown == paths[i] is not null && (!isShown || points.AsSpan(0, outlines[i].Length).SequenceEqual(outlines[i])))
                continue;
            paths[i]?.Dispose();
            paths[i] = isShown ? Outline(shape, outlines[i]) : null;
        }
    }

    /// <summary>How a shape was last evaluated, in the space of its bone; nothing while it is not shown.</summary>
    internal SKPoint[]? OutlineOf(int shape)
    {
        Outline();
        return paths[shape] is null ? null : outlines[shape];
    }

    /// <summary>Where an iris lies on the head, as last evaluated: the viewer's left one with -1, the right one with 1.</summary>
    internal Vector2 Eye(int side) => rig.Eye(side);

    /// <summary>Shows or hides a part by name: a garment, the hair, an accessory.</summary>
    public void Show(string part, bool isShown)
    {
        if (isShown)
            hidden.Remove(part);
        else
            hidden.Add(part);
    }

    /// <summary>
    /// Draws the figure in design pixels. The origin lies at her thighs: 480 pixels below the eyes of a heroine of middle
    /// height, and equally high above the ground for all of them.
    /// </summary>
    internal void Draw(SKCanvas canvas)
    {
        Outline();
        canvas.Save();
        canvas.Scale(CharacterModel.Scale);
        canvas.Translate(0, CharacterModel.Thighs - CharacterModel.Ground * model.Build.Height);
        Draw(canvas, CharacterLayer.Behind);
        DrawArms(canvas, -10, -0.5f);
        Draw(canvas, CharacterLayer.Body);
        // Of an arm before everything, only what is below the shoulder lies on hair and ribbons.
        DrawArms(canvas, -0.5f, 10);
        Draw(canvas, CharacterLayer.Head);
        DrawArms(canvas, 0.5f, 10, isShoulderBehind: true);
        Draw(canvas, CharacterLayer.Over);
        canvas.Restore();
    }

    public void Dispose()
    {
        foreach (var path in paths)
            path?.Dispose();
        foreach (var paint in paints)
            paint.Dispose();
        builder.Dispose();
    }

    private void DrawArms(SKCanvas canvas, float from, float to, bool isShoulderBehind = false)
    {
        float left = this[CharacterParameter.LeftDepth], right = this[CharacterParameter.RightDepth];
        var leftLast = left > right;
        for (var turn = 0; turn < 2; turn++)
        {
            var isLeft = turn == 1 == leftLast;
            var depth = isLeft ? left : right;
            if (depth >= from && depth < to)
                Draw(canvas, isLeft ? CharacterLayer.LeftArm : CharacterLayer.RightArm, isShoulderBehind);
        }
    }

    private void Draw(SKCanvas canvas, CharacterLayer layer, bool isShoulderBehind = false)
    {
        var ground = canvas.TotalMatrix;
        canvas.Save();
        // Shapes inside the same outline follow each other: cutting once serves them all.
        var clip = -1;
        for (var i = 0; i < paths.Length; i++)
        {
            var shape = model.Shapes[i];
            if (shape.Layer != layer || paths[i] is not { } path || clips[i] >= 0 && paths[clips[i]] is null)
                continue;
            if (clips[i] != clip)
            {
                canvas.Restore();
                canvas.Save();
                clip = clips[i];
                if (clip >= 0)
                {
                    canvas.Concat(ToSkia(rig[model.Shapes[clip].Bone]));
                    canvas.ClipPath(paths[clip], SKClipOperation.Intersect, true);
                }
            }
            var paint = paints[i];
            if (shape.Fade is { } fade)
                paint.Color = paint.Color.WithAlpha((byte)(255 * alphas[i] * Math.Clamp(channels[(int)fade], 0, 1)));
            canvas.SetMatrix(ground);
            canvas.Concat(ToSkia(rig[shape.Bone]));
            if (isShoulderBehind && shape.Bone is CharacterBone.LeftUpper or CharacterBone.RightUpper)
            {
                canvas.Save();
                canvas.ClipRect(new SKRect(-400, CharacterModel.UpperArm * 0.86f, 400, 900));
                canvas.DrawPath(path, paint);
                canvas.Restore();
                continue;
            }
            canvas.DrawPath(path, paint);
        }
        canvas.Restore();
    }

    private bool IsShown(CharacterShape shape)
    {
        if (shape.Fade is { } fade && channels[(int)fade] < 0.01f || hidden.Contains(shape.Part))
            return false;
        if (shape.Hand < 0)
            return true;
        var hand = shape.Layer == CharacterLayer.LeftArm ? CharacterParameter.LeftHand : CharacterParameter.RightHand;
        return (int)MathF.Round(this[hand]) == shape.Hand;
    }

    private SKPath Outline(CharacterShape shape, SKPoint[] outline)
    {
        Array.Copy(points, outline, outline.Length);
        var next = 0;
        foreach (var verb in shape.Verbs)
        {
            switch (verb)
            {
                case 'M': builder.MoveTo(points[next++]); break;
                case 'L': builder.LineTo(points[next++]); break;
                case 'C': builder.CubicTo(points[next], points[next + 1], points[next + 2]); next += 3; break;
                default: builder.Close(); break;
            }
        }
        return builder.Detach();
    }

    private void Deform(CharacterShape shape, SKPoint[] points)
    {
        var rest = shape.Points;
        for (var i = 0; i < rest.Length; i++)
            points[i] = new SKPoint(rest[i].X, rest[i].Y);
        foreach (var form in shape.Forms)
        {
            var weight = channels[(int)form.Channel];
            if (weight == 0)
                continue;
            for (var i = 0; i < rest.Length; i++)
                points[i] += new SKPoint(form.Offsets[i].X * weight, form.Offsets[i].Y * weight);
        }
        if (shape.Bone is CharacterBone.LeftFore or CharacterBone.RightFore)
            Hang(shape, points);
        else if (shape.Bone is CharacterBone.LeftUpper or CharacterBone.RightUpper && rest[0].Z > 0)
            Bend(shape, points);
        else if (shape.Bone is CharacterBone.Root or CharacterBone.Chest)
            for (var i = 0; i < rest.Length; i++)
                points[i] = rig.Stand(shape.Bone, points[i], shape.Side);
        var (yaw, pitch) = rig.Facing(shape.Bone);
        if (shape.Spring < 0 && yaw == 0 && pitch == 0)
            return;
        var swing = shape.Spring < 0 ? 0 : swings[shape.Spring].Offset;
        float cosYaw = MathF.Cos(yaw), sinYaw = MathF.Sin(yaw), cosPitch = MathF.Cos(pitch), sinPitch = MathF.Sin(pitch);
        var hang = shape.Spring < 0 || shape.Bone != CharacterBone.Head ? 0 : rig.Hang;
        // The cheek holds a lock that would fall over the mouth. Below the chin it hangs free.
        var held = shape.IsBesideFace && hang * shape.Side < 0 ? HeldByCheek : 0;
        if (shape.IsBesideFace && swing * shape.Side < 0)
            swing *= 1 - HeldByCheek;
        for (var i = 0; i < rest.Length; i++)
        {
            float x = points[i].X, y = points[i].Y, z = rest[i].Z, sway = rest[i].Sway * swing;
            x += hang * (MathF.Max(0, y - rest[0].Y) - held * MathF.Max(0, MathF.Min(y, CharacterModel.Chin) - rest[0].Y));
            var depth = z * cosYaw - x * sinYaw;
            points[i] = new SKPoint(x * cosYaw + z * sinYaw + sway, y * cosPitch + depth * sinPitch - MathF.Abs(sway) * 0.12f);
        }
    }

    /// <summary>
    /// Arms do not turn aside, so depth says something else about them. On a forearm it is how far a point hangs down, wherever
    /// that points.
    /// </summary>
    private void Hang(CharacterShape shape, SKPoint[] points)
    {
        var down = rig.Down(shape.Bone);
        // A long sleeve lies beside an arm that stands upright, on its inner side; if the arm hangs, the sleeve shows its breadth there.
        var upright = MathF.Max(0, 1 - MathF.Abs(down.X) / 0.45f);
        var (breadth, drop) = down.Y > 0 ? (0.8f, 1 - 0.72f * upright) : (0.45f, 1);
        var side = shape.Bone == CharacterBone.LeftFore ? 1 : -1;
        // As a raised arm leans in, it changes to the other side at once: half-way one would see nothing but its edge.
        var turned = down.Y > 0 ? 1 : Math.Clamp((down.X * side + 0.1f) / 0.04f, -1, 1);
        var aside = breadth * upright * side * turned;
        for (var i = 0; i < shape.Points.Length; i++)
            points[i] += new SKPoint((down.X + aside) * shape.Points[i].Z, down.Y * drop * shape.Points[i].Z);
    }

    /// <summary>On an upper arm depth marks the circle around the elbow: it is drawn out to the corner between both outer sides.</summary>
    private void Bend(CharacterShape shape, SKPoint[] points)
    {
        var (turn, length) = rig.Elbow(shape.Bone);
        var half = MathF.Abs(turn) / 2;
        var edge = MathF.Min(half, SharpestElbow);
        var corner = turn > 0 ? half : MathF.PI - half;
        for (var i = 0; i < shape.Points.Length; i++)
        {
            var (x, y) = (points[i].X, points[i].Y - CharacterModel.UpperArm);
            var aside = MathF.Abs(MathF.IEEERemainder(MathF.Atan2(y, x) - corner, MathF.Tau));
            var reach = 1 / MathF.Cos(MathF.Max(0, edge - MathF.Sqrt(aside * aside + Tip * Tip)));
            points[i] = new SKPoint(x * reach, CharacterModel.UpperArm + y * reach / length);
        }
    }

    private void SetChannels()
    {
        float happy = this[CharacterParameter.EyeSmile], open = this[CharacterParameter.MouthOpen];
        Eye(this[CharacterParameter.EyeOpenLeft], CharacterChannel.LeftEyeClosed);
        Eye(this[CharacterParameter.EyeOpenRight], CharacterChannel.RightEyeClosed);
        Set(CharacterChannel.LeftEyeWide, this[CharacterParameter.EyeOpenLeft] - 1);
        Set(CharacterChannel.RightEyeWide, this[CharacterParameter.EyeOpenRight] - 1);
        Set(CharacterChannel.PupilsSmall, -this[CharacterParameter.Pupils]);
        Set(CharacterChannel.PupilsLarge, this[CharacterParameter.Pupils]);
        Set(CharacterChannel.BrowUp, this[CharacterParameter.BrowHeight]);
        Set(CharacterChannel.BrowDown, -this[CharacterParameter.BrowHeight]);
        Set(CharacterChannel.BrowAngry, this[CharacterParameter.BrowAnger]);
        Set(CharacterChannel.BrowSad, -this[CharacterParameter.BrowAnger]);
        Set(CharacterChannel.MouthOpen, open);
        Set(CharacterChannel.MouthSmile, this[CharacterParameter.MouthSmile]);
        Set(CharacterChannel.MouthFrown, -this[CharacterParameter.MouthSmile]);
        Set(CharacterChannel.MouthWide, this[CharacterParameter.MouthWidth]);
        Set(CharacterChannel.MouthNarrow, -this[CharacterParameter.MouthWidth]);
        Set(CharacterChannel.MouthGrin, this[CharacterParameter.MouthSmile] * open);
        Set(CharacterChannel.Blush, this[CharacterParameter.Blush]);
        Set(CharacterChannel.Sweat, this[CharacterParameter.Sweat]);
        Set(CharacterChannel.Tears, this[CharacterParameter.Tears]);
        Set(CharacterChannel.Gloom, this[CharacterParameter.Gloom]);
        Set(CharacterChannel.Doze, this[CharacterParameter.Doze]);
        Set(CharacterChannel.Vein, this[CharacterParameter.Vein]);

        void Eye(float opening, CharacterChannel closed)
        {
            var shut = 1 - Math.Clamp(opening, 0, 1);
            Set(closed, shut * (1 - happy));
            Set(closed + 1, shut * happy);
        }
        void Set(CharacterChannel channel, float value) => channels[(int)channel] = MathF.Max(value, 0);
    }

    private void Swing(float time)
    {
        var head = Vector2.Transform(new Vector2(0, -60), rig[CharacterBone.Head]);
        var chest = Vector2.Transform(new Vector2(0, 100), rig[CharacterBone.Chest]);
        for (var i = 0; i < swings.Length; i++)
        {
            ref readonly var spring = ref model.Springs[i];
            var onHead = spring.Bone == CharacterBone.Head;
            var turn = this[onHead ? CharacterParameter.HeadYaw : CharacterParameter.BodyYaw];
            var tilt = onHead ? rig.Tilt : 0;
            var breeze = MathF.Sin(clock * 1.3f + i * 1.7f) * 3;
            swings[i].Step(spring, (onHead ? head.X : chest.X) + turn * 40, tilt * 0.8f + breeze, time);
        }
    }

    private static SKMatrix ToSkia(Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
}
