using System.Numerics;

namespace BRIO;

/// <summary>Stays where it was made and as it was turned, whatever its parents do.</summary>
public sealed class FixationPosition : Component
{
    private Matrix4x4 world;

    protected override void Created() => world = Place.World;

    protected override void LateUpdated()
    {
        var scale = Place.Scale;
        Place.World = world;
        Place.Scale = scale;
    }
}
