using System.Xml.Linq;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Heroines;

internal sealed partial class Artist
{
    /// <summary>
    /// An arm or a sleeve over both of its bones. Lines run along the sides only, so that neither the shoulder nor a
    /// stretched elbow shows a seam.
    /// </summary>
    private void Limb(Style style)
    {
        const float Length = CharacterModel.UpperArm + CharacterModel.ForeArm;
        var wide = style.Numbers("wide");
        float upper = style.Number("upper", 1), fore = style.Number("fore", 1);
        if (upper < 1)
        {
            Tube("upper", wide[0], style.Number("flare", wide[1]), CharacterModel.UpperArm * upper, isCut: true);
            return;
        }
        // Around the outside of a bent elbow, which draws it out to a corner; the sleeve covers the rest.
        sketch.Add(Elbow(wide[1]), On("upper", "", depth: 1), default, new SKPoint(0, Length));
        Tube("upper", wide[0], wide[1], CharacterModel.UpperArm, isCut: false);
        var isCloth = !style["fill"].StartsWith("skin");
        Tube("fore", wide[1], wide[2], CharacterModel.ForeArm * fore, isCut: isCloth);
        if (isCloth)
        {
            // Cloth folds where the elbow bends, and has a seam above its end.
            float elbow = wide[1], hem = CharacterModel.ForeArm * fore - 14, half = wide[2] + (elbow - wide[2]) * 0.1f;
            Fold($"M{-elbow},16 C{-elbow * 0.5f},24 {-elbow * 0.1f},18 {elbow * 0.2f},0");
            Fold($"M{-half},{hem} C{-half * 0.4f},{hem + 7} {half * 0.4f},{hem + 7} {half},{hem}");
        }

        void Fold(FormattableString data) => sketch.Add(Turned(Outline.Parse(FormattableString.Invariant(data))), On("fore", "fill"));

        static Outline Elbow(float radius)
        {
            const int Corners = 32;
            var circle = new Outline();
            for (var i = 0; i < Corners; i++)
            {
                var (y, x) = MathF.SinCos(MathF.Tau * i / Corners);
                var point = new SKPoint(x * radius, CharacterModel.UpperArm + y * radius);
                if (i == 0)
                    circle.Move(point);
                else
                    circle.Line(point);
            }
            circle.Close();
            return circle;
        }

        // Drawn for the viewer's right.
        Outline Turned(Outline outline) => style["side"] == "left" ? outline.Mirrored() : outline;

        void Tube(string bone, float top, float bottom, float length, bool isCut)
        {
            var end = length + (isCut ? 5 : bottom * 1.3f);
            var isUpper = bone == "upper";
            var fill = new Outline();
            fill.Move(new(-top, 0));
            fill.Curve(new(-top, -top * 1.3f), new(top, -top * 1.3f), new(top, 0));
            Side(fill);
            fill.Curve(new(bottom, end), new(-bottom, end), new(-bottom, length));
            fill.Curve(new(-bottom, length * 0.7f), new(-top, length * 0.4f), new(-top, 0));
            fill.Close();

            var line = new Outline();
            line.Move(isUpper ? new(top * 0.4f, -top * 0.92f) : new(top, 0));
            if (isUpper)
                line.Curve(new(top * 0.76f, -top * 0.76f), new(top, -top * 0.4f), new(top, 0));
            Side(line);
            if (isCut)
                line.Curve(new(bottom, end), new(-bottom, end), new(-bottom, length));
            else
                line.Move(new(-bottom, length));
            // On the inside the seam of the shoulder does not show.
            line.Curve(new(-bottom, length * 0.7f), new(-top, length * 0.5f), new(-top, isUpper ? length * 0.13f : 0));

            // One run of light from the shoulder to the wrist.
            var shoulder = isUpper ? 0 : -CharacterModel.UpperArm;
            sketch.Add(Turned(fill), On(bone, "line", isUpper ? "" : style.Own("name")), new SKPoint(0, shoulder), new SKPoint(0, shoulder + Length));
            sketch.Add(Turned(line), On(bone, "fill"));

            // Flesh bows outwards; nothing about an arm is straight.
            void Side(Outline outline) => outline.Curve(new(top + 5, length * 0.34f), new(bottom + 6, length * 0.66f), new(bottom, length));
        }

        Style On(string bone, string without, string name = "", int depth = 0)
        {
            var element = new XElement("shape", new XAttribute("on", bone), new XAttribute("z", depth), new XAttribute("name", name));
            foreach (var inherited in (string[])["side", "in", "part", "fill", "line", "width"])
                element.SetAttributeValue(inherited, inherited == without ? "none" : style[inherited]);
            return new Style(element);
        }
    }
}
