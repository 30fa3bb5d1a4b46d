using System.Numerics;

namespace Engine;

/// <summary>Free room along the four sides.</summary>
public record struct Insets(float Left, float Top, float Right, float Bottom);

/// <summary>Places the active children one after another; their order is the order of the siblings.</summary>
public abstract class LayoutGroup : Arranger, ISized
{
    [Authored] public Insets Insets { get; set; }

    /// <summary>Where the children stand in what room is left, from (0, 0) at the lower left to (1, 1).</summary>
    [Authored] public Vector2 Align { get; set; } = new(0, 1);

    public abstract Vector2 PreferredSize { get; }

    protected Vector2 Padding => new(Insets.Left + Insets.Right, Insets.Top + Insets.Bottom);

    /// <summary>Puts a child's rectangle at a place measured from this object's upper left corner.</summary>
    protected static void Put(Placement child, Vector2 at, Vector2 size)
    {
        child.AnchorMin = child.AnchorMax = new Vector2(0, 1);
        child.SizeDelta = size;
        child.Offset = new Vector2(at.X + size.X * child.Pivot.X, -at.Y - size.Y * (1 - child.Pivot.Y));
    }
}

/// <summary>Children along one axis.</summary>
public abstract class Line(bool down) : LayoutGroup
{
    [Authored] public float Spacing { get; set; }

    /// <summary>Children take the whole breadth across the line.</summary>
    [Authored] public bool Stretch { get; set; }

    /// <summary>Children share the whole length of the line equally.</summary>
    [Authored] public bool Share { get; set; }

    public override Vector2 PreferredSize
    {
        get
        {
            float along = 0, across = 0;
            var count = 0;
            foreach (var child in Object.Children)
            {
                if (!child.Active)
                    continue;
                var size = child.Place.Size;
                along += Along(size);
                across = Math.Max(across, Across(size));
                count++;
            }
            return Both(along + Spacing * Math.Max(0, count - 1), across) + Padding;
        }
    }

    protected override void OnArrange()
    {
        var room = Place.Size - Padding;
        var content = PreferredSize - Padding;
        var count = 0;
        foreach (var child in Object.Children)
            count += child.Active ? 1 : 0;
        if (count == 0)
            return;
        var share = (Along(room) - Spacing * (count - 1)) / count;
        // Alignment counts upwards, places count downwards.
        var alignAlong = down ? 1 - Align.Y : Align.X;
        var alignAcross = down ? Align.X : 1 - Align.Y;
        var at = Share ? 0 : (Along(room) - Along(content)) * alignAlong;
        foreach (var child in Object.Children)
        {
            if (!child.Active)
                continue;
            var size = child.Place.Size;
            var length = Share ? share : Along(size);
            var breadth = Stretch ? Across(room) : Across(size);
            var aside = (Across(room) - breadth) * alignAcross;
            Put(child.Place, Both(at, aside) + new Vector2(Insets.Left, Insets.Top), Both(length, breadth));
            at += length + Spacing;
        }
    }

    private float Along(Vector2 size) => down ? size.Y : size.X;
    private float Across(Vector2 size) => down ? size.X : size.Y;
    private Vector2 Both(float along, float across) => down ? new(across, along) : new(along, across);
}

public sealed class Row() : Line(down: false);

public sealed class Column() : Line(down: true);

/// <summary>Children in cells of one size, row by row.</summary>
public sealed class Grid : LayoutGroup
{
    [Authored] public Vector2 Cell { get; set; } = new(100);
    [Authored] public Vector2 Spacing { get; set; }

    /// <summary>Cells in a row; 0 takes as many as the width holds.</summary>
    [Authored] public int Columns { get; set; }

    public override Vector2 PreferredSize
    {
        get
        {
            var count = ActiveCount;
            if (count == 0)
                return Padding;
            var columns = Math.Min(count, ColumnCount);
            var rows = (count + ColumnCount - 1) / ColumnCount;
            return new Vector2(columns, rows) * (Cell + Spacing) - Spacing + Padding;
        }
    }

    private int ActiveCount
    {
        get
        {
            var count = 0;
            foreach (var child in Object.Children)
                count += child.Active ? 1 : 0;
            return count;
        }
    }

    private int ColumnCount => Columns > 0 ? Columns
        : Math.Max(1, (int)((Place.Width - Padding.X + Spacing.X + 0.01f) / (Cell.X + Spacing.X)));

    protected override void OnArrange()
    {
        var columns = ColumnCount;
        var spare = Place.Size - PreferredSize;
        var start = new Vector2(Insets.Left + spare.X * Align.X, Insets.Top + spare.Y * (1 - Align.Y));
        var index = 0;
        foreach (var child in Object.Children)
        {
            if (!child.Active)
                continue;
            Put(child.Place, start + new Vector2(index % columns, index / columns) * (Cell + Spacing), Cell);
            index++;
        }
    }
}
