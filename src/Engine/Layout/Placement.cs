using System.Numerics;

namespace Engine;

/// <summary>An object in a scene, or any of its components: both can be asked for their place.</summary>
public interface IPlaced
{
    Placement Place { get; }
}

/// <summary>
/// Where an object stands: a rectangle held by anchors in its parent's rectangle, then turned and scaled about its pivot.
/// One unit is one design pixel and y grows upwards. A smaller z lies in front.
/// </summary>
public sealed class Placement
{
    private readonly SceneObject owner;
    private Vector2 anchorMin = new(0.5f);
    private Vector2 anchorMax = new(0.5f);
    private Vector2 pivot = new(0.5f);
    private Vector2 offset;
    private Vector2 sizeDelta;
    private float z;
    private Vector3 rotation;
    private Vector3 scale = Vector3.One;
    private float squeeze = 1;

    private bool stale = true;
    private Vector2 size;
    private Matrix4x4 local;
    private Matrix4x4 world;

    internal Placement(SceneObject owner) => this.owner = owner;

    internal SceneObject Owner => owner;

    public Placement? Parent => owner.Parent?.Place;

    /// <summary>The anchors' lower left corner, as a share of the parent's size.</summary>
    public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value); }
    public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value); }

    /// <summary>The point, as a share of the own size, that is placed, turned and scaled.</summary>
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    /// <summary>From the anchors to the pivot.</summary>
    public Vector2 Offset { get => offset; set => Move(ref offset, value); }
    public float OffsetX { get => offset.X; set => Offset = offset with { X = value }; }
    public float OffsetY { get => offset.Y; set => Offset = offset with { Y = value }; }

    /// <summary>The difference between the own size and the anchors' rectangle.</summary>
    public Vector2 SizeDelta { get => sizeDelta; set => Set(ref sizeDelta, value); }

    /// <summary>The size as it is now; setting it keeps the anchors.</summary>
    public Vector2 Size
    {
        get
        {
            Refresh();
            return size;
        }
        set => SizeDelta = value - ParentSize * (anchorMax - anchorMin);
    }

    public float Width { get => Size.X; set => Size = Size with { X = value }; }
    public float Height { get => Size.Y; set => Size = Size with { Y = value }; }

    /// <summary>The rectangle in the object's own space, whose origin is the pivot.</summary>
    public Rectangle Rectangle => Rectangle.FromSize(Size, pivot);

    /// <summary>Three angles in degrees; the one about the view axis is z.</summary>
    public Vector3 Rotation { get => rotation; set => Move(ref rotation, value); }
    public float Angle { get => rotation.Z; set => Rotation = rotation with { Z = value }; }

    public Vector3 Scale { get => scale; set => Move(ref scale, value); }

    /// <summary>One scale for both axes.</summary>
    public float Zoom { get => scale.X; set => Scale = new Vector3(value, value, scale.Z); }

    public float Z { get => z; set => Move(ref z, value); }

    /// <summary>A scale that only shows, as that of a pressed button: layout does not see it, copies do not take it over.</summary>
    internal float Squeeze { get => squeeze; set => Move(ref squeeze, value); }

    /// <summary>Told when the place or size may have changed, once until somebody has read it again.</summary>
    internal Action? Stirred { get; set; }

    /// <summary>The pivot, seen from the parent's pivot.</summary>
    public Vector3 Position
    {
        get => new(AnchorPoint + offset, z);
        set
        {
            Z = value.Z;
            Offset = new Vector2(value.X, value.Y) - AnchorPoint;
        }
    }

    public Vector3 WorldPosition
    {
        get => World.Translation;
        set => Position = Parent is { } above && Matrix4x4.Invert(above.World, out var back) ? Vector3.Transform(value, back) : value;
    }

    /// <summary>The scale with all parents'.</summary>
    public Vector2 WorldScale => new(
        new Vector3(World.M11, World.M12, World.M13).Length(),
        new Vector3(World.M21, World.M22, World.M23).Length());

    public Matrix4x4 World
    {
        get
        {
            Refresh();
            return world;
        }
        set
        {
            var matrix = Parent is { } above && Matrix4x4.Invert(above.World, out var back) ? value * back : value;
            if (!Matrix4x4.Decompose(matrix, out var newScale, out var turn, out var position))
                return;
            Scale = newScale / squeeze;
            Rotation = Degrees(turn);
            Position = position;
        }
    }

    /// <summary>Into the parent's space.</summary>
    internal Matrix4x4 Local
    {
        get
        {
            Refresh();
            return local;
        }
    }

    private Vector2 ParentSize => Parent?.Size ?? Vector2.Zero;

    private Vector2 AnchorPoint
    {
        get
        {
            if (Parent is not { } above)
                return Vector2.Zero;
            var frame = above.Size;
            return frame * (anchorMin + (anchorMax - anchorMin) * pivot - above.pivot);
        }
    }

    /// <summary>Holds the object to all four sides of its parent.</summary>
    public void Fill()
    {
        (AnchorMin, AnchorMax) = (Vector2.Zero, Vector2.One);
        (Offset, SizeDelta) = (Vector2.Zero, Vector2.Zero);
    }

    public void CopyFrom(Placement other)
    {
        (anchorMin, anchorMax, pivot, offset, sizeDelta) = (other.anchorMin, other.anchorMax, other.pivot, other.offset, other.sizeDelta);
        (z, rotation, scale) = (other.z, other.rotation, other.scale);
        Change();
        owner.Touch();
        LayoutQueue.Resized(owner);
    }

    /// <summary>A point of the own space in the world.</summary>
    public Vector2 ToWorld(Vector2 point)
    {
        var at = Vector3.Transform(new Vector3(point, 0), World);
        return new Vector2(at.X, at.Y);
    }

    /// <summary>A point of the world in the own space; zero where the object is squeezed to nothing.</summary>
    public Vector2 FromWorld(Vector2 point) => TryFromWorld(point, out var own) ? own : Vector2.Zero;

    /// <summary>Whether the rectangle lies over a point of the world.</summary>
    internal bool Covers(Vector2 point) => TryFromWorld(point, out var own) && Rectangle.Contains(own);

    private bool TryFromWorld(Vector2 point, out Vector2 own)
    {
        // The plane of the object is all that counts, so that a scale of 0 along z does no harm.
        var m = World;
        var area = m.M11 * m.M22 - m.M12 * m.M21;
        var d = point - new Vector2(m.M41, m.M42);
        var isThere = MathF.Abs(area) >= 1e-12f;
        own = isThere ? new Vector2((d.X * m.M22 - d.Y * m.M21) / area, (d.Y * m.M11 - d.X * m.M12) / area) : Vector2.Zero;
        return isThere;
    }

    private void Set<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (Move(ref field, value))
            LayoutQueue.Resized(owner);
    }

    /// <summary>Changes the place without a new layout: lists scroll and rows slide in all the time.</summary>
    private bool Move<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value))
            return false;
        field = value;
        Change();
        // A canvas that is drawn on its own has only moved.
        if (owner.Canvas is not { IsPiece: true })
            owner.Touch();
        return true;
    }

    /// <summary>All that is computed from here on down is computed again when somebody asks.</summary>
    internal void Change()
    {
        if (stale)
            return;
        stale = true;
        Stirred?.Invoke();
        foreach (var child in owner.ChildList)
            child.Place.Change();
    }

    private void Refresh()
    {
        if (!stale)
            return;
        var above = Parent;
        above?.Refresh();
        stale = false;
        size = (above?.size ?? Vector2.Zero) * (anchorMax - anchorMin) + sizeDelta;
        local = Matrix4x4.CreateScale(scale * squeeze);
        if (rotation != Vector3.Zero)
            local *= Turn(rotation);
        local.Translation = new Vector3(AnchorPoint + offset, z);
        world = above is null ? local : local * above.world;
    }

    private static Matrix4x4 Turn(Vector3 degrees)
    {
        var radians = degrees * (MathF.PI / 180);
        return Matrix4x4.CreateRotationZ(radians.Z) * Matrix4x4.CreateRotationX(radians.X) * Matrix4x4.CreateRotationY(radians.Y);
    }

    private static Vector3 Degrees(Quaternion turn)
    {
        var m = Matrix4x4.CreateFromQuaternion(turn);
        var x = MathF.Asin(Math.Clamp(-m.M32, -1, 1));
        var y = MathF.Atan2(m.M31, m.M33);
        var z = MathF.Atan2(m.M12, m.M22);
        return new Vector3(x, y, z) * (180 / MathF.PI);
    }
}
