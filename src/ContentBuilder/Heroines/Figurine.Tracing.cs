/*
 * Turns a run of shapes into a SkeletonDrawing whose points are relative to the joint of the run's
 * bone. Trace reads the outlines as figure holds them at that moment, so Draw has to call Evaluate
 * with the wanted face first, and before that Sort, which completes joints and runs. PlaceIn picks
 * the mapping from the big figure to the small one by the shape's own bone, and Trace applies it
 * to outline, paint and clip alike. Clips stand in the same list as the shapes, without paint and
 * ahead of those that refer to them by index.
 */
using System.Numerics;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Heroines;

internal sealed partial class Figurine
{
    private sealed partial class Side
    {
        /// <summary>
        /// Without a part the whole run is traced; with one, such as "rod", only the shapes of that
        /// part.
        /// </summary>
        private SkeletonDrawing Trace((string Slot, string Bone, List<int> Shapes) run, string drawing, string? part = null)
        {
            var shapes = new List<SkeletonShape>();
            // Where each clip stands in shapes, so that shapes can share it. The indices hold for
            // this drawing alone.
            var clips = new Dictionary<string, int>();
            foreach (var i in run.Shapes)
            {
                var shape = model.Shapes[i];
                if (figure.OutlineOf(i) is not { } outline || (part ?? shape.Part) != shape.Part)
                    continue;
                var place = PlaceIn(run.Bone, shape);
                var clip = -1;
                if (shape.Clip != "" && !clips.TryGetValue(shape.Clip, out clip))
                {
                    var around = Array.FindIndex(model.Shapes, other => other.Name == shape.Clip);
                    // Without an outline for its clip the shape is left out, not drawn unclipped.
                    if (around < 0 || figure.OutlineOf(around) is not { } edge)
                        continue;
                    // Count is read before Add, so it is the index that the clip is about to get.
                    clips[shape.Clip] = clip = shapes.Count;
                    shapes.Add(new SkeletonShape(model.Shapes[around].Verbs, Array.ConvertAll(edge, PlaceIn(run.Bone, model.Shapes[around]).Invoke), null));
                }
                else if (Trousers.Contains(shape.Part) && !clips.TryGetValue("hips", out clip))
                {
                    clips["hips"] = clip = shapes.Count;
                    shapes.Add(Half(run.Bone));
                }
                shapes.Add(new SkeletonShape(shape.Verbs, Array.ConvertAll(outline, place.Invoke), PaintOf(shape, place), clip));
            }
            return new SkeletonDrawing(drawing, [.. shapes]);
        }

        /// <summary>The half of a pair of trousers that hangs on a bone.</summary>
        private SkeletonShape Half(string bone)
        {
            // In heights of the big figure this is 230 to 610 for the skirt bone and 530 to 1550
            // for a leg, so the halves overlap by 80 around the hips.
            var (top, bottom) = bone == "skirt" ? (Waist - 100, Hip + 50) : (Hip - 30, Ground);
            SKPoint Corner(float x, float y) => Body(x, y) - joints[bone] is var corner ? new(corner.X, corner.Y) : default;
            return new SkeletonShape("MLLLZ", [Corner(-400, top), Corner(400, top), Corner(400, bottom), Corner(-400, bottom)], null);
        }

        private CharacterPaint PaintOf(CharacterShape shape, Func<SKPoint, SKPoint> place)
        {
            var paint = shape.Paint;
            // The ends of the paint move with the outline. With unit at 0.36, a stroke of 5
            // becomes 1.98.
            return paint with { From = place(paint.From), To = place(paint.To), Stroke = paint.Stroke * unit * 1.1f };
        }

        /// <summary>From where a shape is drawn on the big figure to where it hangs on a bone of the small one.</summary>
        private Func<SKPoint, SKPoint> PlaceIn(string bone, CharacterShape shape)
        {
            var joint = joints[bone];
            var mirror = facing == 0 ? -1 : 1;
            switch (shape.Bone)
            {
                // Has to come before the plain head case. Points are taken from Sign, where the
                // sign bone has its joint, so (150, -180) becomes (0, 0).
                case CharacterBone.Head when Signs.Contains(shape.Part):
                    return point => new SKPoint((point.X - Sign.X) * unit * SignSize, (point.Y - Sign.Y) * unit * SignSize);
                case CharacterBone.Head:
                    var isHair = shape.Part is not ("face" or "brows" or "marks");
                    // The point is a copy, so changing it leaves the outline alone. Hair at y 160
                    // moves to 128; brows at -30 move to -25.8, and at -36 they stay.
                    return point =>
                    {
                        // On a short body, long hair has to be shorter too.
                        if (isHair && point.Y > 60)
                            point.Y = 60 + (point.Y - 60) * 0.68f;
                        // Brows tell her mood, which has to be seen from afar.
                        if (shape.Part == "brows")
                            point.Y = -36 + (point.Y + 36) * 1.7f;
                        return At(joints["head"] + Head(new(point.X, point.Y)));
                    };
                case CharacterBone.LeftEye or CharacterBone.RightEye:
                    // Points of an eye count from the eye, so its place is added before Head
                    // scales and mirrors the sum.
                    var eye = figure.Eye(shape.Bone == CharacterBone.LeftEye ? -1 : 1);
                    return point => At(joints["head"] + Head(new Vector2(point.X, point.Y) + eye));
                case CharacterBone.Chest or CharacterBone.Root:
                    // Feet lean the way she faces: at Ground a leg's points shift by 0.22 * 110 =
                    // 24.2 units, above 1440 not at all.
                    var toe = LegOf(shape) is not null ? 0.22f * facing : 0;
                    return point =>
                    {
                        var place = Body(point.X * mirror, point.Y);
                        place.X += toe * MathF.Max(0, point.Y - 1440) * unit;
                        return At(place);
                    };
                case CharacterBone.LeftHand or CharacterBone.RightHand:
                    // Hand points already count from their joint, so none is subtracted; one
                    // factor for both directions keeps the hand's proportions.
                    return point => new SKPoint(point.X * mirror * Sleeve * unit, point.Y * Sleeve * unit);
                default:
                    // Length shrinks by Arm, as in ArmBones, so a point at y UpperArm on the upper
                    // arm lands on the next joint.
                    return point => new SKPoint(point.X * mirror * Sleeve * unit, point.Y * Arm * unit);
            }

            SKPoint At(Vector2 place) => new(place.X - joint.X, place.Y - joint.Y);
        }

        /// <summary>Signs float before her.</summary>
        private float SignX => facing < 0 ? -Sign.X : Sign.X;
    }
}
