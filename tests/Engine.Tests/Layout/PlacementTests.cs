/*
 * Checks the arithmetic of Placement (anchors, pivots, turned and scaled parents) and of the
 * layouts that build on it. The constructor gives the first root a size of 400 by 200, and Child
 * hangs new objects under it. Placements answer at once after a change, while rows, columns and
 * Fit do their work in a frame.
 */
using System.Numerics;
using Xunit;

namespace Engine.Tests.Layout;

public sealed class PlacementTests : IDisposable
{
    private readonly Run run = new();
    private readonly Placement parent = new SceneObject().Place;

    public PlacementTests() => parent.SizeDelta = new Vector2(400, 200);

    public void Dispose() => run.Dispose();

    /// <summary>
    /// Relies on the shared parent being the first root, so it has to be made before any other
    /// object.
    /// </summary>
    private Placement Child() => new SceneObject { Parent = Run.Scenes.Active.Roots[0] }.Place;

    [Fact]
    public void Anchors_hold_a_child_to_its_parents_sides()
    {
        var child = Child();
        child.Fill();
        child.SizeDelta = new Vector2(-20, -10);
        // A filled child adds its SizeDelta to the parent's size: 400 - 20 and 200 - 10. A wider
        // parent is followed without a frame.
        Assert.Equal(new Vector2(380, 190), child.Size);
        parent.Width = 500;
        Assert.Equal(new Vector2(480, 190), child.Size);

        var corner = Child();
        corner.AnchorMin = corner.AnchorMax = corner.Pivot = Vector2.One;
        corner.Offset = new Vector2(-5, -5);
        // The parent is now 500 by 200 around the origin, so its upper right corner is (250, 100),
        // and 5 go off each way.
        Assert.Equal(new Vector3(245, 95, 0), corner.WorldPosition);
    }

    [Fact]
    public void Turned_and_scaled_spaces_convert_both_ways()
    {
        parent.Angle = 90;
        parent.Zoom = 2;
        parent.Offset = new Vector2(10, 0);
        var child = Child();
        child.Offset = new Vector2(30, 0);
        var world = child.ToWorld(Vector2.Zero);
        Assert.Equal(10, world.X, 3);
        // The offset of 30 is doubled by the zoom and turned by 90 degrees, so it points upwards
        // from the parent's (10, 0).
        Assert.Equal(60, world.Y, 3);
        var back = child.FromWorld(child.ToWorld(new Vector2(3, 4)));
        Assert.Equal(3, back.X, 3);
        Assert.Equal(4, back.Y, 3);
        Assert.Equal(2, child.WorldScale.X, 3);
    }

    [Fact]
    public void An_object_can_change_its_parent_and_keep_its_place_on_screen()
    {
        parent.Angle = 30;
        parent.Offset = new Vector2(100, 50);
        var item = new SceneObject();
        item.Place.Offset = new Vector2(7, 9);
        item.SetParent(Run.Scenes.Active.Roots[0], keepOnScreen: true);
        Assert.Equal(7, item.Place.WorldPosition.X, 3);
        Assert.Equal(9, item.Place.WorldPosition.Y, 3);
        // The angle goes against the parent's 30 degrees, so that the item stands upright on
        // screen as before.
        Assert.Equal(-30, item.Place.Angle, 3);
    }

    [Fact]
    public void A_fitted_column_grows_with_its_rows_and_its_parent_follows()
    {
        var outer = new SceneObject();
        outer.Add<Row>().Spacing = 10;
        outer.Add<Fit>();
        var inner = new SceneObject { Parent = outer };
        inner.Add<Column>().Insets = new Insets(1, 2, 3, 4);
        inner.Add<Fit>();
        for (var i = 0; i < 3; i++)
            new SceneObject { Parent = inner }.Place.SizeDelta = new Vector2(50, 20);
        // Switched off, this row must count for nothing; otherwise the column would be at least
        // 500 wide.
        new SceneObject { Parent = inner, Active = false }.Place.SizeDelta = new Vector2(500, 500);
        new SceneObject { Parent = outer }.Place.SizeDelta = new Vector2(100, 100);

        run.Frames(1);

        // The widest row and the side insets give 50 + 1 + 3 = 54; three rows and the insets above
        // and below give 60 + 2 + 4 = 66.
        Assert.Equal(new Vector2(54, 66), inner.Place.Size);
        // 54 + 10 + 100 across, and the taller of 66 and 100.
        Assert.Equal(new Vector2(164, 100), outer.Place.Size);
        // The inset above, the whole first row and half of the second.
        Assert.Equal(-2 - 20 - 10, inner.Children[1].Place.Offset.Y);

        inner.Get<Fit>()!.Enabled = false;
        inner.Place.Size = new Vector2(80, 30);
        run.Frames(1);
        // Without its Fit the column keeps the size it was given, and the outer row still follows
        // it: 80 + 10 + 100 = 190.
        Assert.Equal((new Vector2(80, 30), 190), (inner.Place.Size, outer.Place.Width));
    }
}
