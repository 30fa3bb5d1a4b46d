/*
 * Splits the model's shapes into runs, stretches of neighbours with the same slot and bone, whose
 * order is the order of drawing. Draw calls Sort once the fixed bones stand in joints, because
 * bones for hair are added here, under the head, when a shape first needs one. Sort asks LegOf,
 * SlotOf and BoneOf about the shapes and stores only indices into model.Shapes; Trace turns the
 * runs into drawings later. The slot names steer Draw too: sign, nearHold and farHold get a
 * drawing for each part, and the rest are looked up in faces.
 */
using System.Numerics;
using Engine;

namespace ContentBuilder.Heroines;

internal sealed partial class Figurine
{
    private sealed partial class Side
    {
        /// <summary>Gives each shape a slot and a bone, in the order of drawing. Neighbours that belong together share a slot.</summary>
        private void Sort()
        {
            // near is 1 when she faces left and -1 otherwise, so facing right or away makes
            // LeftArm the near one.
            var nearArm = near < 0 ? CharacterLayer.LeftArm : CharacterLayer.RightArm;
            var farArm = near < 0 ? CharacterLayer.RightArm : CharacterLayer.LeftArm;
            // From behind, both arms are before her.
            var (first, second) = facing == 0 ? (nearArm, CharacterLayer.Body) : (CharacterLayer.Body, nearArm);
            // Later layers cover earlier ones. A shape whose layer is not in this list would get
            // no run and so not be drawn.
            foreach (var layer in (CharacterLayer[])[CharacterLayer.Behind, farArm, first, second, CharacterLayer.Head, CharacterLayer.Over])
            {
                // A hand closes around a stick and lies behind a book.
                var mine = Enumerable.Range(0, model.Shapes.Length).Where(i => model.Shapes[i].Layer == layer)
                    .OrderBy(i => model.Shapes[i].Part == "script" ? 2 : model.Shapes[i].Hand >= 0 ? 1 : 0).ToList();
                // Legs go first, far before near, so that the rest of the layer covers them.
                // Trousers are added to the leg they lie over and once more below, on the skirt
                // bone, because LegOf is null for them; Trace clips the two copies with Half.
                if (layer == CharacterLayer.Body)
                    foreach (var leg in (string[])["farLeg", "nearLeg"])
                        foreach (var i in mine)
                            if (LegOf(model.Shapes[i]) == leg || Trousers.Contains(model.Shapes[i].Part) && LegUnder(model.Shapes[i]) == leg)
                                Add(leg, leg, i);
                foreach (var i in mine)
                    if (LegOf(model.Shapes[i]) is null)
                        Add(SlotOf(model.Shapes[i]), BoneOf(model.Shapes[i]), i);
            }

            void Add(string slot, string bone, int shape)
            {
                // Only the last run can grow. If a shape on hair3 comes between two on the head,
                // the head gets two runs, since joining them would change what covers what.
                if (runs.Count == 0 || runs[^1].Slot != slot || runs[^1].Bone != bone)
                    runs.Add((slot, bone, []));
                runs[^1].Shapes.Add(shape);
            }
        }

        private string? LegOf(CharacterShape shape) =>
            shape.Bone == CharacterBone.Root && (shape.Part == "body" || LegWear.Contains(shape.Part)) ? LegUnder(shape) : null;

        /// <summary>
        /// Facing right, near is -1, so a mean x of -40 gives nearLeg. A mean of exactly 0 has the
        /// sign 0, which matches neither side, and falls to farLeg.
        /// </summary>
        private string LegUnder(CharacterShape shape) =>
            MathF.Sign(shape.Points.Average(static point => point.X)) * (facing == 0 ? -1 : 1) == near ? "nearLeg" : "farLeg";

        private string SlotOf(CharacterShape shape)
        {
            // This compares two truths: with near at -1 LeftArm is the near one, with near at 1
            // any other layer is.
            if (shape.Hand >= 0 || Held.Contains(shape.Part))
                return (shape.Layer == CharacterLayer.LeftArm == near < 0 ? "near" : "far") + (shape.Hand >= 0 ? "Hand" : "Hold");
            if (Signs.Contains(shape.Part))
                return "sign";
            // Relies on the order of CharacterChannel: a channel inserted between first and last
            // joins the group.
            bool Follows(CharacterChannel first, CharacterChannel last) => shape.Forms.Any(form => form.Channel >= first && form.Channel <= last);
            if (shape.Fade is not null)
                return "mark";
            if (shape.Part == "brows")
                return "brows";
            if (shape.Name == "mouth" || shape.Clip == "mouth" || Follows(CharacterChannel.MouthOpen, CharacterChannel.MouthGrin))
                return "mouth";
            return shape.Bone is CharacterBone.LeftEye or CharacterBone.RightEye || shape.Clip.StartsWith("eyewhite")
                || Follows(CharacterChannel.LeftEyeClosed, CharacterChannel.PupilsLarge) ? "eyes" : "";
        }

        private string BoneOf(CharacterShape shape)
        {
            var which = shape.Layer == CharacterLayer.LeftArm == near < 0 ? "near" : "far";
            switch (shape.Bone)
            {
                case CharacterBone.Chest: return "chest";
                case CharacterBone.Root: return "skirt";
                case CharacterBone.LeftUpper or CharacterBone.RightUpper: return $"{which}Arm";
                case CharacterBone.LeftFore or CharacterBone.RightFore: return $"{which}Fore";
                case CharacterBone.LeftHand or CharacterBone.RightHand: return $"{which}Hand";
            }
            if (Signs.Contains(shape.Part))
                return "sign";
            // Hair on the face stays there: it is too short to be seen swinging.
            if (shape.Spring < 0 || model.Springs[shape.Spring] is var spring && shape.Layer == CharacterLayer.Head && facing != 0 && spring.Stiffness > 60)
                return "head";
            // The var pattern above matches whatever it is given, so spring is set whenever this
            // line is reached.
            var isBack = spring == Sketch.BackHair;
            var bone = isBack ? "hair" : $"hair{shape.Spring}";
            // The first shape on a spring makes its bone and later ones reuse it.
            if (!joints.ContainsKey(bone))
            {
                var root = isBack ? new Vector2(0, -40) : RootOf(shape.Spring);
                Bone(bone, "head", joints["head"] + Head(root), new SkeletonSpring(spring.Stiffness, spring.Damping, isBack ? 0.04f : 0.12f));
            }
            return bone;
        }

        /// <summary>Where the hair that swings together grows out of the head.</summary>
        private Vector2 RootOf(int spring)
        {
            var points = model.Shapes.Where(shape => shape.Spring == spring).SelectMany(static shape => shape.Points).ToList();
            // The least sway marks the root. With sways of 0, 0.01 and 0.5 the limit is 0.02, and
            // the first two points are averaged; the least one itself is within the limit.
            var least = points.Min(static point => point.Sway) + 0.02f;
            var roots = points.FindAll(point => point.Sway <= least);
            return new(roots.Average(static point => point.X), roots.Average(static point => point.Y));
        }
    }
}
