using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>An eye on the world: it draws the canvases that it sees, after all cameras of smaller depth.</summary>
public sealed class Camera : Component
{
    private const float Near = 0.01f;

    private RenderTexture? target;

    /// <summary>The layers it sees.</summary>
    [Authored] public LayerMask Sees { get; set; } = LayerMask.All;

    /// <summary>Sees nothing but this object and what lies below it.</summary>
    [Authored] public SceneObject? Only { get; set; }

    /// <summary>Decides the order of the cameras; may be moved while they draw.</summary>
    [Authored] public float Depth { get; set; }

    /// <summary>All that the cameras of smaller depth show rests meanwhile: see <see cref="SceneObject.Rests"/>.</summary>
    public bool KeepsStill { get; set; }

    /// <summary>Half the height of the view in world units; 0 follows the window so that one unit stays one design pixel.</summary>
    [Authored] public float HalfHeight { get; set; }

    /// <summary>Vertical field of view in degrees; 0 looks without perspective. The camera looks towards growing z.</summary>
    [Authored] public float FieldOfView { get; set; }

    /// <summary>Draws into this texture instead of the window.</summary>
    [Authored] public RenderTexture? Target
    {
        get => target;
        set
        {
            if (target == value)
                return;
            target = value;
            if (IsCreated)
                Run.Drawing.Refit();
        }
    }

    public Vector2 TargetSize => Target is { } texture ? new(texture.Width, texture.Height) : new(Run.Screen.Width, Run.Screen.Height);

    public float Aspect => TargetSize.X / TargetSize.Y;

    /// <summary>The size of the view on a plane across it where z is 0, in world units.</summary>
    public Vector2 ViewSize
    {
        get
        {
            var height = FieldOfView > 0 ? Spread * MathF.Max(Near, -Place.WorldPosition.Z)
                : HalfHeight > 0 ? HalfHeight * 2
                : Target is { } texture ? texture.Height
                : MathF.Max(Screen.Design.Y, Screen.Design.X / Aspect);
            return new Vector2(height * Aspect, height);
        }
    }

    /// <summary>The height that a perspective view gains with each unit of distance.</summary>
    private float Spread => 2 * MathF.Tan(FieldOfView * (MathF.PI / 360));

    protected override void Activated() => Run.Drawing.Add(this);
    protected override void Deactivated() => Run.Drawing.Remove(this);

    /// <summary>Draws what it sees into its texture, once and now, also while it is switched off.</summary>
    public void Draw()
    {
        if (Target is null)
            throw new InvalidOperationException($"{Object.Name} has no texture to draw into");
        Run.Drawing.Refit();
        Run.Current.Layout.Settle();
        Target.Draw(this);
    }

    /// <summary>From a plane of the world, in its own units, into the target's pixels with y down; fails behind the camera.</summary>
    internal bool TryLookAt(in Matrix4x4 plane, out SKMatrix view)
    {
        var world = Place.World;
        var right = Vector3.Normalize(new Vector3(world.M11, world.M12, world.M13));
        var up = Vector3.Normalize(new Vector3(world.M21, world.M22, world.M23));
        var ahead = Vector3.Cross(right, up);
        var x = See(new Vector3(plane.M11, plane.M12, plane.M13));
        var y = See(new Vector3(plane.M21, plane.M22, plane.M23));
        var origin = See(plane.Translation - world.Translation);
        var half = TargetSize / 2;
        if (FieldOfView <= 0)
        {
            var scale = TargetSize / ViewSize;
            view = new SKMatrix(
                x.X * scale.X, y.X * scale.X, half.X + origin.X * scale.X,
                -x.Y * scale.Y, -y.Y * scale.Y, half.Y - origin.Y * scale.Y, 0, 0, 1);
            return true;
        }
        var size = TargetSize.Y / Spread;
        var distance = origin.Z;
        view = new SKMatrix(
            (x.X * size + x.Z * half.X) / distance, (y.X * size + y.Z * half.X) / distance, origin.X * size / distance + half.X,
            (x.Z * half.Y - x.Y * size) / distance, (y.Z * half.Y - y.Y * size) / distance, half.Y - origin.Y * size / distance,
            x.Z / distance, y.Z / distance, 1);
        return distance > Near;

        Vector3 See(Vector3 direction) =>
            new(Vector3.Dot(direction, right), Vector3.Dot(direction, up), Vector3.Dot(direction, ahead));
    }

    // Conversions. Pixels count from the target's bottom left; a point that can't be seen becomes zero.

    /// <summary>The point of the world that shows at a pixel, on the plane of this z.</summary>
    public Vector2 ToWorld(Vector2 pixel, float z = 0) => FromPixels(pixel, Matrix4x4.CreateTranslation(0, 0, z)) ?? Vector2.Zero;

    /// <summary>The point of a rectangle's own space that shows at a pixel.</summary>
    public Vector2 ToLocal(Vector2 pixel, Placement place) => FromPixels(pixel, place.World) ?? Vector2.Zero;

    public Vector2 ToPixels(Vector3 world) =>
        TryLookAt(Matrix4x4.CreateTranslation(world), out var view) ? new(view.TransX, TargetSize.Y - view.TransY) : Vector2.Zero;

    public Vector2 ToPixels(Vector2 world) => ToPixels(new Vector3(world, 0));

    /// <summary>Whether a rectangle shows at a pixel.</summary>
    internal bool Hits(Placement place, Vector2 pixel) => FromPixels(pixel, place.World) is { } point && place.Rectangle.Contains(point);

    private Vector2? FromPixels(Vector2 pixel, in Matrix4x4 plane)
    {
        if (!TryLookAt(in plane, out var view) || !view.TryInvert(out var back))
            return null;
        var point = back.MapPoint(pixel.X, TargetSize.Y - pixel.Y);
        return float.IsFinite(point.X) && float.IsFinite(point.Y) ? new Vector2(point.X, point.Y) : null;
    }
}

/// <summary>A set of layers.</summary>
public readonly record struct LayerMask(int Bits)
{
    public static LayerMask All => new(-1);
    public bool Has(int layer) => (Bits & 1 << layer) != 0;
    public static LayerMask Of(params ReadOnlySpan<string> names)
    {
        var bits = 0;
        foreach (var name in names)
            bits |= 1 << Layers.Of(name);
        return new LayerMask(bits);
    }
}
