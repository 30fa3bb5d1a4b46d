namespace Engine;

/// <summary>A canvas keeps how it was last drawn, and is recorded anew only after something below it has changed.</summary>
public sealed partial class Canvas
{
    private readonly List<Part> parts = [];
    private readonly List<Source> sources = [];
    private Rectangle area;
    private float alpha;
    private bool isRecorded;
    private long? restedIn;

    /// <summary>Something below this canvas looks different now.</summary>
    public void Change()
    {
        if (IsPiece)
            isRecorded = false;
        else if (Object.Parent is { } parent)
            Above(parent)?.Change();
    }

    /// <inheritdoc cref="SceneObject.Rests"/>
    internal bool Rests
    {
        get => IsPiece ? restedIn >= Run.Clock.Frame - 1 : Above(Object.Parent!)!.Rests;
        set => restedIn = value ? Run.Clock.Frame : null;
    }

    /// <summary>The canvas's own drawing, in its own units with y up.</summary>
    internal List<Part> Recording
    {
        get
        {
            var alphaAround = AlphaAround();
            if (isRecorded && alpha == alphaAround && area == Place.Rectangle && !SourceChanged())
                return parts;
            Erase();
            (isRecorded, alpha, area) = (true, alphaAround, Place.Rectangle);
            Run.Drawing.Record(this, alpha, parts, sources);
            return parts;
        }
    }

    private bool SourceChanged()
    {
        foreach (var (item, version) in sources)
            if (!(Rests && item is Material { IsMoving: true }) && item.Refresh() != version)
                return true;
        return false;
    }

    /// <summary>The alpha of the groups around the canvas: what fades a whole also fades the canvases in it that have an order of their own.</summary>
    private float AlphaAround()
    {
        var product = 1f;
        for (var at = Object.Parent; at is not null; at = at.Parent)
            foreach (var component in at.ComponentList)
                if (component is Group { IsActive: true } group)
                    product *= group.Alpha;
        return product;
    }

    private void Erase()
    {
        foreach (var part in parts)
            part.Picture?.Dispose();
        parts.Clear();
        sources.Clear();
        isRecorded = false;
    }
}
