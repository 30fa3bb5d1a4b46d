/*
 * Turns the shared attributes of an element into the anchors, pivot, size and offset of its
 * object, and into its switches. TemplateBuilder.Fill sorts the attributes by Order and hands them
 * to Apply one by one; for a name that Apply answers with false, it looks for a member of a
 * component instead. The sorting matters, since "at" looks at the anchors that "fill" left, and
 * "margin" at the pivot.
 */
using System.Numerics;

namespace Engine;

/// <summary>The attributes that every element shares: its name, its place and its switches.</summary>
internal static class PlacementText
{
    /// <summary>
    /// Anchor coordinates from 0 to 1, with Y growing upwards. A side keeps 0.5 on the axis it says
    /// nothing about, and Corner relies on that to add words up.
    /// </summary>
    private static readonly Dictionary<string, Vector2> Corners = new()
    {
        ["left"] = new(0, 0.5f), ["right"] = new(1, 0.5f), ["top"] = new(0.5f, 1), ["bottom"] = new(0.5f, 0), ["center"] = new(0.5f, 0.5f),
    };

    /// <summary>Attributes that say where and under which name an element stands, and that are read elsewhere.</summary>
    private static readonly HashSet<string> Structure = ["name", "id", "field", "component", "style", "slot", "ref", "bundle", "class"];

    /// <summary>Answers whether the attribute was one of these; a value that can't be read comes back as what was expected.</summary>
    public static bool Apply(SceneObject target, string name, string value, out string? expected)
    {
        expected = null;
        // Answered as known though nothing is set, so that the caller doesn't search the
        // components for them and report them.
        if (Structure.Contains(name))
            return true;
        var place = target.Place;
        switch (name)
        {
            case "at":
                if (Corner(value) is not { } corner)
                {
                    expected = "left, right, top, bottom, center, or two of them";
                    return true;
                }
                // An element held along one side by "fill" keeps its hold.
                if (place.AnchorMin.X == place.AnchorMax.X)
                    (place.AnchorMin, place.AnchorMax) = (place.AnchorMin with { X = corner.X }, place.AnchorMax with { X = corner.X });
                if (place.AnchorMin.Y == place.AnchorMax.Y)
                    (place.AnchorMin, place.AnchorMax) = (place.AnchorMin with { Y = corner.Y }, place.AnchorMax with { Y = corner.Y });
                // The pivot follows the corner on both axes, even a held one: after fill="width",
                // at="top" leaves X stretched from 0 to 1, puts both Y anchors at 1 and the pivot
                // at (0.5, 1).
                place.Pivot = corner;
                return true;
            case "fill":
                if (value is "parent" or "width")
                    (place.AnchorMin, place.AnchorMax) = (place.AnchorMin with { X = 0 }, place.AnchorMax with { X = 1 });
                if (value is "parent" or "height")
                    (place.AnchorMin, place.AnchorMax) = (place.AnchorMin with { Y = 0 }, place.AnchorMax with { Y = 1 });
                // The size becomes 0 along a filled axis and stays as it was along the other.
                // Order puts "size", "width" and "height" later, so they can still change it.
                if (value is not ("parent" or "width" or "height"))
                    expected = "parent, width or height";
                else
                    place.SizeDelta = new Vector2(value == "height" ? place.SizeDelta.X : 0, value == "width" ? place.SizeDelta.Y : 0);
                return true;
            case "margin":
                return Read<Insets>(value, out expected, insets =>
                {
                    // Margin adds to size and offset, so it must come after the attributes that
                    // overwrite them. With 10 left, 30 right and a pivot X of 0.5, the width
                    // shrinks by 40 and the offset moves by 10 * 0.5 - 30 * 0.5 = -10.
                    place.SizeDelta -= new Vector2(insets.Left + insets.Right, insets.Top + insets.Bottom);
                    place.Offset += new Vector2(
                        insets.Left * (1 - place.Pivot.X) - insets.Right * place.Pivot.X,
                        insets.Bottom * (1 - place.Pivot.Y) - insets.Top * place.Pivot.Y);
                });
            case "anchors":
                var numbers = ValueText.Numbers(value);
                // Fits exactly four numbers; with any other count the anchors stay as they were.
                if (numbers is [var left, var bottom, var right, var top])
                    (place.AnchorMin, place.AnchorMax) = (new(left, bottom), new(right, top));
                else
                    expected = "four numbers: left, bottom, right, top";
                return true;
            case "offset": return Read<Vector2>(value, out expected, vector => place.Offset = vector);
            case "size": return Read<Vector2>(value, out expected, vector => place.SizeDelta = vector);
            case "width": return Read<float>(value, out expected, number => place.SizeDelta = place.SizeDelta with { X = number });
            case "height": return Read<float>(value, out expected, number => place.SizeDelta = place.SizeDelta with { Y = number });
            case "pivot": return Read<Vector2>(value, out expected, vector => place.Pivot = vector);
            case "angle": return Read<float>(value, out expected, number => place.Angle = number);
            case "scale": return Read<Vector3>(value, out expected, vector => place.Scale = vector);
            case "z": return Read<float>(value, out expected, number => place.Z = number);
            case "active": return Read<bool>(value, out expected, flag => target.Active = flag);
            case "layer":
                // A negative number means that no layer has this name.
                if (Layers.Of(value) is var layer and >= 0)
                    target.Layer = layer;
                else
                    expected = "a layer's name";
                return true;
            default: return false;
        }
    }

    /// <summary>The order in which attributes are read: those whose reading depends on others come last.</summary>
    public static int Order(string name) => name switch { "anchors" => 0, "fill" => 1, "at" or "pivot" => 2, "margin" => 4, _ => 3 };

    /// <summary>
    /// Answers true even for an unreadable value, because the attribute itself is known. Then set
    /// isn't called, the old value stays, and expected carries the wording for the report.
    /// </summary>
    private static bool Read<T>(string value, out string? expected, Action<T> set)
    {
        expected = null;
        if (ValueText.Read(typeof(T), value) is T read)
            set(read);
        else
            expected = ValueText.Describe(typeof(T));
        return true;
    }

    /// <summary>
    /// Adds up how far each word lies from the centre, so their order doesn't matter: "top left" is
    /// (0.5, 0.5) + (0, 0.5) + (-0.5, 0) = (0, 1). One unknown word makes the whole text null.
    /// </summary>
    private static Vector2? Corner(string text)
    {
        var corner = new Vector2(0.5f);
        foreach (var word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (!Corners.TryGetValue(word, out var side))
                return null;
            corner += side - new Vector2(0.5f);
        }
        return corner;
    }
}
