using System.Numerics;

namespace Engine;

/// <summary>The object that lies topmost under a point of the screen, and the camera through which it is seen.</summary>
internal readonly record struct Hit(SceneObject? Object, Camera? Camera)
{
    /// <summary>On the object or below it.</summary>
    public bool IsWithin(SceneObject item) => Object?.IsWithin(item) == true;

    /// <summary>The camera through which the screen shows an object; null while none does.</summary>
    public static Camera? CameraOf(SceneObject item)
    {
        var canvas = Canvas.Above(item);
        while (canvas is { IsPiece: false })
            canvas = Canvas.Above(canvas.Object.Parent!);
        if (canvas is null)
            return null;
        return Run.Drawing.Order().Cameras.Find(camera => Run.Drawing.Shows(camera, canvas));
    }

    /// <summary>
    /// Goes through everything that catches touches, from front to back. Touch flags decide and the order of drawing, never
    /// how visible something is.
    /// </summary>
    public static Hit At(Vector2 pixel)
    {
        var (cameras, canvases) = Run.Drawing.Order();
        for (var c = cameras.Count - 1; c >= 0; c--)
        {
            var spot = new Spot(cameras[c], pixel, cameras[c].ToWorld(pixel));
            for (var i = canvases.Count - 1; i >= 0; i--)
                if (Run.Drawing.Shows(cameras[c], canvases[i]) && IsOpen(canvases[i].Object.Parent)
                    && Find(canvases[i], canvases[i].Object, in spot) is { } found)
                    return new Hit(found, cameras[c]);
        }
        return default;
    }

    private static SceneObject? Find(Canvas canvas, SceneObject item, in Spot spot)
    {
        if (!item.ActiveInScene || item.IsGone || (item.Canvas is { IsPiece: true } piece && piece != canvas))
            return null;
        var catches = false;
        foreach (var component in item.ComponentList)
        {
            if (component is Group { IsLive: true, CatchesTouches: false })
                return null;
            if (component is Crop { IsLive: true } && !spot.IsOn(item.Place))
                return null;
            catches |= component is Graphic { IsLive: true, Touchable: true };
        }
        var children = item.ChildList;
        for (var i = children.Count - 1; i >= 0; i--)
            if (Find(canvas, children[i], in spot) is { } found)
                return found;
        return catches && spot.IsOn(item.Place) ? item : null;
    }

    /// <summary>A pixel and the world behind it; with perspective that depends on how each object stands.</summary>
    private readonly record struct Spot(Camera Camera, Vector2 Pixel, Vector2 World)
    {
        public bool IsOn(Placement place) => Camera.FieldOfView > 0 ? Camera.Hits(place, Pixel) : place.Covers(World);
    }

    /// <summary>A canvas with an order of its own is still closed by the groups around it.</summary>
    private static bool IsOpen(SceneObject? item)
    {
        for (var at = item; at is not null; at = at.Parent)
            foreach (var component in at.ComponentList)
                if (component is Group { IsLive: true, CatchesTouches: false })
                    return false;
        return true;
    }
}
