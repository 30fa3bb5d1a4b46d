using SkiaSharp;

namespace ContentBuilder.Pictures;

internal sealed partial class Painter
{
    /// <summary>The point of the picture that one looks at, the eye above the floor, and the distance at which things are half as large.</summary>
    private (SKPoint Aim, float Eye, float Reach) view;

    private void Room(SKCanvas canvas, Element element)
    {
        var before = view;
        view = (element.Pair("at"), element.Number("eye"), element.Number("reach", 900));
        DrawAll(canvas, element);
        view = before;
    }

    /// <summary>Draws an element that lies flat on a wall, a side, a floor, or just stands somewhere.</summary>
    private void Plane(SKCanvas canvas, Element element)
    {
        switch (element.Tag)
        {
            case "wall": Lay(canvas, (element.Number("x"), 0, element.Number("z")), (1, 0, 0), (0, -1, 0)); break;
            case "floor": Lay(canvas, (0, element.Number("y"), 0), (1, 0, 0), (0, 0, -1)); break;
            case "side": Lay(canvas, (element.Number("x"), 0, 0), (0, 0, element.Number("x") < 0 ? 1 : -1), (0, -1, 0)); break;
            default:
                if (element.Numbers("at") is not [var x, var y, var z])
                    throw element.Wrong("needs three numbers for its place");
                Lay(canvas, (x, y, z), (1, 0, 0), (0, -1, 0));
                break;
        }
        Layered(canvas, element, on => DrawAll(on, element));
    }

    /// <summary>A box with the faces that can be seen; <c>front</c>, <c>top</c>, <c>side</c> and <c>bottom</c> in it are drawn on them.</summary>
    private void Block(SKCanvas canvas, Element element)
    {
        if (element.Numbers("at") is not [var x, var y, var z] || element.Numbers("size") is not [var w, var h, var d])
            throw element.Wrong("needs three numbers for its place and for its size");
        var colour = element["fill"] ?? "#FFFFFF";
        if (y + h < view.Eye)
            Face("top", (x, y + h, z), (1, 0, 0), (0, 0, -1), new SKRect(-w / 2, -d, w / 2, 0), "+0.9");
        if (y > view.Eye)
            Face("bottom", (x, y, z), (1, 0, 0), (0, 0, -1), new SKRect(-w / 2, -d, w / 2, 0), "-1.6");
        if (x - w / 2 > 0)
            Face("side", (x - w / 2, y, z), (0, 0, -1), (0, -1, 0), new SKRect(-d, -h, 0, 0), "-0.9");
        if (x + w / 2 < 0)
            Face("side", (x + w / 2, y, z), (0, 0, 1), (0, -1, 0), new SKRect(0, -h, d, 0), "-0.9");
        Face("front", (x, y, z), (1, 0, 0), (0, -1, 0), new SKRect(-w / 2, -h, w / 2, 0), "");

        void Face(string name, (float, float, float) from, (float, float, float) right, (float, float, float) down, SKRect area, string tone)
        {
            canvas.Save();
            Lay(canvas, from, right, down);
            var own = element.Children.FirstOrDefault(child => child.Tag == name);
            using var paint = new SKPaint { IsAntialias = true };
            Ink(paint, element, own?["fill"] ?? string.Join(' ', colour.Split(' ').Select(one => one + tone)), area, 1);
            canvas.DrawRect(area, paint);
            if (own is not null)
                DrawAll(canvas, own);
            canvas.Restore();
        }
    }

    /// <summary>From a plane's own numbers to the picture.</summary>
    private void Lay(SKCanvas canvas, (float X, float Y, float Z) from, (float X, float Y, float Z) right, (float X, float Y, float Z) down)
    {
        var (aim, eye, reach) = view;
        var far = reach + from.Z;
        canvas.Concat(new SKMatrix(
            right.X * reach + aim.X * right.Z, down.X * reach + aim.X * down.Z, from.X * reach + aim.X * far,
            -right.Y * reach + aim.Y * right.Z, -down.Y * reach + aim.Y * down.Z, (eye - from.Y) * reach + aim.Y * far,
            right.Z, down.Z, far));
    }
}
