/*
 * Keeps the living particles in a packed array and draws them with a single atlas call. In each
 * step Move, in the other half of the class, runs Age first to drop the dead, then Throw for each
 * birth that fell due, so a newborn, which comes with its own age, isn't aged twice. Start and
 * velocity stay as they were at birth; At works out the position from them and the age whenever
 * Draw asks. Draw fills three parallel arrays, sized by MakeRoom, that share one index with the
 * living.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>The particles in the air, and how they are drawn.</summary>
public sealed partial class Particles
{
    private const int Step = 16;

    private static readonly SKImage Dot = MakeDot();

    /// <summary>
    /// Only the first count entries are alive; what lies beyond is left over and gets overwritten.
    /// </summary>
    private Particle[] living = new Particle[Step];
    private int count;
    /// <summary>
    /// Where the emitter stood in the world at its last move. Begin clears it, and Move sets it
    /// before Throw reads it.
    /// </summary>
    private Vector2? before;

    private SKRect[] sources = [];
    private SKRotationScaleMatrix[] places = [];
    private SKColor[] tints = [];

    /// <summary>
    /// Start and Velocity are in world units if InWorld was set at birth, else in the object's own.
    /// Phase, from 0 to 1, shifts both the sway and the first picture.
    /// </summary>
    private struct Particle
    {
        public Vector2 Start;
        public Vector2 Velocity;
        public float Age;
        public float Life;
        public float Diameter;
        public float Tilt;
        public float Spin;
        public float Tumble;
        public float Phase;
        public Color Color;
    }

    /// <summary>
    /// Moves survivors down over the dead in one pass, which keeps their order and so who covers
    /// whom.
    /// </summary>
    private void Age(float seconds)
    {
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            ref var particle = ref living[i];
            particle.Age += seconds;
            if (particle.Age < particle.Life)
                living[kept++] = particle;
        }
        count = kept;
    }

    /// <param name="age">Seconds since it was due.</param>
    /// <param name="of">Seconds since the emitter's last move.</param>
    private void Throw(float age, float of)
    {
        var area = Place.Rectangle;
        var radius = area.Size / 2;
        // A burst goes evenly to all sides.
        var around = (born < Burst ? (born + random.Value()) / Burst : random.Value()) * MathF.Tau;
        // The root spreads particles evenly over the area: a draw of 0.25 gives half the radius,
        // within which a quarter of the disc lies.
        var reach = Shape == EmitterShape.Ring ? 1 : MathF.Sqrt(random.Value());
        var fromCenter = Shape == EmitterShape.Box
            ? new Vector2(random.Range(-radius.X, radius.X), random.Range(-radius.Y, radius.Y))
            : new Vector2(MathF.Cos(around), MathF.Sin(around)) * radius * reach;
        // A particle born exactly in the middle has no outward direction, so it takes the angle
        // drawn above; thus a burst from a point still spreads all round.
        var aim = !Outwards ? Aim * (MathF.PI / 180) : fromCenter == Vector2.Zero ? around : MathF.Atan2(fromCenter.Y, fromCenter.X);
        aim += random.Range(-0.5f, 0.5f) * Spread * (MathF.PI / 180);
        var particle = new Particle
        {
            Start = area.Center + fromCenter,
            Velocity = new Vector2(MathF.Cos(aim), MathF.Sin(aim)) * Speed.Draw(random),
            Age = age,
            Life = Lifetime.Draw(random),
            Diameter = Diameter.Draw(random),
            Tilt = Tilt.Draw(random),
            Spin = Spin.Draw(random),
            Tumble = Tumble.Draw(random),
            Phase = random.Value(),
            Color = Colors.Count > 0 ? Colors[random.Range(0, Colors.Count)] : Color.White,
        };
        if (InWorld)
        {
            var start = Place.ToWorld(particle.Start);
            // The difference of two converted points keeps turn and scale but drops the emitter's
            // position.
            particle.Velocity = Place.ToWorld(particle.Start + particle.Velocity) - start;
            // On its way since the last frame, the emitter has left a line and not a heap.
            particle.Start = start + (before!.Value - Place.ToWorld(Vector2.Zero)) * (of > 0 ? MathF.Min(1, age / of) : 0);
            particle.Diameter *= Place.WorldScale.Y;
        }
        // After a long frame a particle may be over before it is ever seen.
        if (particle.Age >= particle.Life)
            return;
        if (count == living.Length)
            Array.Resize(ref living, count * 2);
        living[count++] = particle;
    }

    private Vector2 At(in Particle particle)
    {
        var age = particle.Age;
        var (flown, fallen) = (age, age * age / 2);
        if (Drag > 0)
        {
            // Speed decays exponentially, and these are its integrals. With Drag 1 and age 1,
            // flown is 0.63 instead of 1 and fallen 0.37 instead of 0.5. Without drag they would
            // divide by zero.
            flown = (1 - MathF.Exp(-Drag * age)) / Drag;
            fallen = (age - flown) / Drag;
        }
        var at = particle.Start + particle.Velocity * flown + Gravity * fallen;
        // Taking off the sine at birth lets the swing begin at the starting point.
        if (Sway.X != 0)
            at.X += Sway.X * (MathF.Sin(MathF.Tau * (particle.Phase + age / Sway.Y)) - MathF.Sin(MathF.Tau * particle.Phase));
        return at;
    }

    internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        var image = Sprite is null ? Dot : Sprite.Texture.Image;
        if (count == 0 || image is null)
            return;
        var source = Sprite?.Source ?? new SKRect(0, 0, Dot.Width, Dot.Height);
        var width = source.Width / Pictures;
        var longer = MathF.Max(width, source.Height);
        var area = Place.Rectangle;
        var world = Place.World;
        var (turned, scaled) = InWorld ? (MathF.Atan2(world.M12, world.M11), Place.WorldScale.Y) : (0, 1);
        MakeRoom();
        for (var i = 0; i < count; i++)
        {
            ref readonly var particle = ref living[i];
            var share = particle.Age / particle.Life;
            var color = LastColor is { } last ? Color.Lerp(particle.Color, last, share) : particle.Color;
            tints[i] = new Color(color.R * Color.R, color.G * Color.G, color.B * Color.B, color.A * Color.A * alpha * Fade.At(share)).ToSkia();

            // With 4 pictures, phase 0.5, tumble 1 and age 0.75, 1.25 rounds make 5, which wraps
            // to picture 1.
            var picture = (int)((particle.Phase + particle.Tumble * particle.Age) * Pictures) % Pictures;
            sources[i] = SKRect.Create(source.Left + picture * width, source.Top, width, source.Height);

            var at = InWorld ? Place.FromWorld(At(particle)) : At(particle);
            // Angles count against the clock with y upwards, but the canvas has y downwards, hence
            // the minus. World particles also have the object's own turn undone.
            var angle = turned - (particle.Tilt + particle.Spin * particle.Age) * (MathF.PI / 180);
            places[i] = SKRotationScaleMatrix.Create(
                particle.Diameter * (Grow?.At(share) ?? 1) / longer / scaled, angle, at.X - area.X, area.Top - at.Y, width / 2, source.Height / 2);
        }
        using var paint = new SKPaint { BlendMode = Glows ? SKBlendMode.Plus : SKBlendMode.SrcOver };
        canvas.DrawAtlas(image, sources, places, tints, SKBlendMode.Modulate, new SKSamplingOptions(SKFilterMode.Linear), paint);
    }

    /// <summary>The drawing library wants arrays that are full: those over are squeezed to nothing.</summary>
    private void MakeRoom()
    {
        // Rounds up to whole steps, 17 to 32, so the arrays are made anew only when the count
        // crosses a step.
        var room = (count + Step - 1) / Step * Step;
        if (places.Length != room)
            (sources, places, tints) = (new SKRect[room], new SKRotationScaleMatrix[room], new SKColor[room]);
        Array.Clear(places, count, room - count);
    }

    private static SKImage MakeDot()
    {
        const int size = 64;
        using var surface = SKSurface.Create(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var paint = new SKPaint();
        SKColor[] glow = [SKColors.White, SKColors.White.WithAlpha(150), SKColors.White.WithAlpha(40), SKColors.White.WithAlpha(0)];
        paint.Shader = SKShader.CreateRadialGradient(new SKPoint(size / 2, size / 2), size / 2, glow, [0, 0.35f, 0.7f, 1], SKShaderTileMode.Clamp);
        surface.Canvas.Clear();
        surface.Canvas.DrawPaint(paint);
        return surface.Snapshot();
    }
}
