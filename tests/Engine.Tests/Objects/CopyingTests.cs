/*
 * Copying a component copies its whole object with the children, and the test checks where the
 * references in the copy lead. Two shelves refer to each other, and one also to a row, a placement
 * and an outside object. What lies inside the copied tree must be found in the copy; what lies
 * outside stays shared.
 */
using Xunit;

namespace Engine.Tests.Objects;

public sealed class CopyingTests : IDisposable
{
    private readonly Run run = new();

    public void Dispose() => run.Dispose();

    private sealed class Row
    {
        public string Title = "";
        public Component? Target;
    }

    private sealed class Shelf : Component
    {
        [Authored] public Shelf? Other;
        [Authored] public List<Row> Rows = [];
        [Authored] public SceneObject? Outside;
        [Authored] public Placement? Corner;
        public int Unmarked = 1;
    }

    [Fact]
    public void References_inside_the_original_point_into_the_copy()
    {
        var outside = new SceneObject("outside");
        var root = new SceneObject("root");
        var upper = root.Add<Shelf>();
        var lower = new SceneObject("child") { Parent = root }.Add<Shelf>();
        (upper.Other, lower.Other, upper.Outside, upper.Corner) = (lower, upper, outside, lower.Place);
        upper.Rows.Add(new Row { Title = "one", Target = lower });
        upper.Unmarked = 2;

        var copy = upper.Copy();

        Assert.NotSame(upper, copy);
        Assert.Same(copy, copy.Other!.Other);
        Assert.Same(copy.Other, copy.Rows[0].Target);
        Assert.NotSame(upper.Rows[0], copy.Rows[0]);
        Assert.Same(outside, copy.Outside);
        Assert.Same(copy.Other.Place, copy.Corner);
        // A field without Authored has its initial value in the copy, not the 2 set above.
        Assert.Equal(1, copy.Unmarked);
        Assert.Equal("root", copy.Object.Name);
    }
}
