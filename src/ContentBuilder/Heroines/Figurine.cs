using System.Numerics;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Heroines;

/// <summary>
/// Makes the little skeletal figure of a heroine out of the drawings of the big one: turned aside or from behind, with a large
/// head on a short body, and taken apart at the joints.
/// </summary>
internal sealed class Figurine(Heroine heroine, int costume)
{
    /// <summary>Another one whenever the same description gives another figure.</summary>
    public const byte Version = 1;

    /// <summary>Design pixels for one of the units in which heroines are drawn.</summary>
    private const float Unit = 0.36f;

    private const float SignSize = 1.3f;
    private const float HeadTurn = 0.85f, BodyTurn = 0.7f;

    // Where the joints are in the drawings of the body, and how short that becomes above and below them.
    private const float Waist = 330, Hip = 560, Ankle = 1410, Ground = 1550;
    private const float Torso = 0.42f, Thigh = 0.19f, Shoe = 0.5f, Girth = 0.62f, Arm = 0.42f, Sleeve = 0.56f;

    private static readonly string[] LegWear = ["kneesocks", "darksocks", "thighhighs", "tights", "anklesocks", "loosesocks", "loafers", "sneakers", "boots", "heels"];
    private static readonly string[] Shoes = ["loafers", "sneakers", "heels", "boots"];

    private static readonly string[] Held = ["microphone", "script"];
    private static readonly string[] Signs = ["note", "heart", "bang", "sparkle", "bubble", "puff"];

    // Where signs are drawn on the head.
    private static readonly Vector2 Sign = new(150, -180);

    public Skeleton Build()
    {
        var (front, back) = (heroine.Build(costume, false, [.. Held, .. Signs]), heroine.Build(costume, true, [.. Held, .. Signs]));
        return new Skeleton([new Side("01", front, -1).Draw(), new Side("02", front, 1).Draw(), new Side("03", back, 0).Draw()]);
    }

    /// <summary>From the waist down everything is shorter, but shoes stay shoes.</summary>
    private static float Down(float y) =>
        y < Hip ? y * Torso : Down(Hip - 0.01f) + (y < Ankle ? (y - Hip) * Thigh : (Ankle - Hip) * Thigh + (y - Ankle) * Shoe);

    /// <summary>The figure from one side.</summary>
    /// <param name="facing">-1 to the viewer's left, 1 to the right, 0 away from him.</param>
    private sealed class Side(string name, CharacterModel model, int facing)
    {
        private readonly CharacterFigure figure = new(model);
        private readonly List<SkeletonBone> bones = [];
        private readonly Dictionary<string, Vector2> joints = [];
        private readonly List<(string Slot, string Bone, List<int> Shapes)> runs = [];

        // Who looks to the right shows more of the arm that is on the viewer's left.
        private readonly int near = facing < 0 ? 1 : -1;

        // What hangs in a slot in turn, and how the big figure has to look for it. The first is there unless a motion says more.
        private readonly Dictionary<string, (string Name, (CharacterParameter, float)[] Face)[]> faces = new()
        {
            ["nearHand"] = Hands, ["farHand"] = Hands,
            ["eyes"] =
            [
                ("open", []),
                ("closed", [(CharacterParameter.EyeOpenLeft, 0), (CharacterParameter.EyeOpenRight, 0)]),
                ("happy", [(CharacterParameter.EyeOpenLeft, 0), (CharacterParameter.EyeOpenRight, 0), (CharacterParameter.EyeSmile, 1)]),
                ("half", [(CharacterParameter.EyeOpenLeft, 0.5f), (CharacterParameter.EyeOpenRight, 0.5f)]),
                ("down", [(CharacterParameter.EyeOpenLeft, 0.82f), (CharacterParameter.EyeOpenRight, 0.82f), (CharacterParameter.GazeY, -1.2f), (CharacterParameter.GazeX, 0.8f * facing)]),
                ("glare", [(CharacterParameter.EyeOpenLeft, 0.7f), (CharacterParameter.EyeOpenRight, 0.7f), (CharacterParameter.Pupils, -0.4f)]),
                ("wide", [(CharacterParameter.EyeOpenLeft, 1.7f), (CharacterParameter.EyeOpenRight, 1.7f), (CharacterParameter.Pupils, -0.8f)]),
            ],
            ["brows"] =
            [
                ("calm", []), ("up", [(CharacterParameter.BrowHeight, 1)]),
                ("angry", [(CharacterParameter.BrowAnger, 1), (CharacterParameter.BrowHeight, -0.6f)]), ("sad", [(CharacterParameter.BrowAnger, -1)]),
            ],
            ["mouth"] =
            [
                ("smile", [(CharacterParameter.MouthSmile, 1)]),
                ("laugh", [(CharacterParameter.MouthOpen, 1), (CharacterParameter.MouthSmile, 1), (CharacterParameter.MouthWidth, 0.4f)]),
                ("talk", [(CharacterParameter.MouthOpen, 0.5f)]),
                ("o", [(CharacterParameter.MouthOpen, 0.9f), (CharacterParameter.MouthWidth, -1)]),
                ("yawn", [(CharacterParameter.MouthOpen, 2.1f), (CharacterParameter.MouthWidth, 0.1f)]),
                ("shout", [(CharacterParameter.MouthOpen, 0.9f), (CharacterParameter.MouthSmile, -1.2f), (CharacterParameter.MouthWidth, 0.4f)]),
                ("frown", [(CharacterParameter.MouthSmile, -1)]),
                ("flat", []),
            ],
            ["mark"] =
            [
                ("none", []), ("blush", [(CharacterParameter.Blush, 1)]), ("sweat", [(CharacterParameter.Sweat, 1)]),
                ("tears", [(CharacterParameter.Tears, 1)]), ("vein", [(CharacterParameter.Vein, 1)]), ("gloom", [(CharacterParameter.Gloom, 1)]),
            ],
        };

        private static (string Name, (CharacterParameter, float)[] Face)[] Hands =>
        [
            .. ((string[])["loose", "fist", "flat", "open", "peace", "point"]).Select(static (name, i) =>
                (name, ((CharacterParameter, float)[])[(CharacterParameter.LeftHand, i), (CharacterParameter.RightHand, i)])),
        ];

        public SkeletonView Draw()
        {
            Bone("feet", "", default);
            Bone("hips", "feet", Body(0, Hip));
            Bone("nearLeg", "hips", Body(near * 50, Hip));
            Bone("farLeg", "hips", Body(-near * 50, Hip));
            Bone("skirt", "hips", Body(0, Waist), new SkeletonSpring(120, 9, 0.10f));
            Bone("chest", "hips", Body(0, Waist));
            Bone("head", "chest", Body(0, CharacterModel.HeadRest.Y + CharacterModel.Neck.Y));
            Bone("sign", "head", joints["head"] + new Vector2(SignX * Unit, (Sign.Y - CharacterModel.Neck.Y) * Unit));
            ArmBones("near", near);
            ArmBones("far", -near);
            Sort();
            var drawings = runs.ConvertAll(static _ => new List<SkeletonDrawing>());
            Evaluate([]);
            for (var i = 0; i < runs.Count; i++)
                if (runs[i].Slot is "sign" or "nearHold" or "farHold")
                    drawings[i].AddRange([new("none", []), .. runs[i].Shapes.Select(shape => model.Shapes[shape].Part).Distinct().Select(part => Trace(runs[i], part, part))]);
                else if (!faces.ContainsKey(runs[i].Slot))
                    drawings[i].Add(Trace(runs[i], ""));
            foreach (var (slot, looks) in faces)
                foreach (var (face, parameters) in looks)
                {
                    Evaluate(parameters);
                    for (var i = 0; i < runs.Count; i++)
                        if (runs[i].Slot == slot)
                            drawings[i].Add(Trace(runs[i], face));
                }
            figure.Dispose();
            return new SkeletonView(name, [.. bones],
                [.. runs.Select((run, i) => new SkeletonSlot(run.Slot, bones.FindIndex(bone => bone.Name == run.Bone), [.. drawings[i]])).Where(static slot => slot.Drawings.Any(static drawing => drawing.Shapes.Length > 0))]);
        }

        private void Evaluate((CharacterParameter, float)[] face)
        {
            figure.Parameters.Clear();
            foreach (var (parameter, value) in ((CharacterParameter, float)[])[
                (CharacterParameter.HeadYaw, HeadTurn * facing), (CharacterParameter.BodyYaw, BodyTurn * facing),
                (CharacterParameter.EyeOpenLeft, 1), (CharacterParameter.EyeOpenRight, 1), .. face])
                figure[parameter] = value;
            figure.Evaluate(0);
        }

        /// <param name="at">In the figure's own space.</param>
        private void Bone(string bone, string parent, Vector2 at, SkeletonSpring? spring = null)
        {
            joints[bone] = at;
            bones.Add(new SkeletonBone(bone, bones.FindIndex(other => other.Name == parent), parent == "" ? at : at - joints[parent], spring));
        }

        private void ArmBones(string which, int side)
        {
            var shoulder = Body(side * CharacterModel.Shoulder.X * 0.9f + facing * 14, CharacterModel.Shoulder.Y + 10);
            Bone($"{which}Arm", "chest", shoulder);
            Bone($"{which}Fore", $"{which}Arm", shoulder + new Vector2(0, CharacterModel.UpperArm * Arm * Unit));
            Bone($"{which}Hand", $"{which}Fore", joints[$"{which}Fore"] + new Vector2(0, CharacterModel.ForeArm * Arm * Unit));
        }

        private static Vector2 Body(float x, float y) => new(x * Girth * Unit, (Down(y) - Down(Ground)) * Unit);

        /// <summary>Gives each shape a slot and a bone, in the order of drawing. Neighbours that belong together share a slot.</summary>
        private void Sort()
        {
            var nearArm = near < 0 ? CharacterLayer.LeftArm : CharacterLayer.RightArm;
            var farArm = near < 0 ? CharacterLayer.RightArm : CharacterLayer.LeftArm;
            foreach (var layer in (CharacterLayer[])[CharacterLayer.Behind, farArm, CharacterLayer.Body, nearArm, CharacterLayer.Head, CharacterLayer.Over])
            {
                // A hand closes around a stick and lies behind a book.
                var mine = Enumerable.Range(0, model.Shapes.Length).Where(i => model.Shapes[i].Layer == layer).OrderBy(i => model.Shapes[i].Part == "script" ? 2 : model.Shapes[i].Hand >= 0 ? 1 : 0).ToList();
                if (layer == CharacterLayer.Body)
                    foreach (var leg in (string[])["farLeg", "nearLeg"])
                        foreach (var i in mine.Where(i => LegOf(model.Shapes[i]) == leg))
                            Add(leg, leg, i);
                foreach (var i in mine)
                    if (LegOf(model.Shapes[i]) is null)
                        Add(SlotOf(model.Shapes[i]), BoneOf(model.Shapes[i], i), i);
            }

            void Add(string slot, string bone, int shape)
            {
                if (runs.Count == 0 || runs[^1].Slot != slot || runs[^1].Bone != bone)
                    runs.Add((slot, bone, []));
                runs[^1].Shapes.Add(shape);
            }
        }

        private string? LegOf(CharacterShape shape)
        {
            if (shape.Bone != CharacterBone.Root || shape.Part != "body" && !LegWear.Contains(shape.Part))
                return null;
            return MathF.Sign(shape.Points.Average(static point => point.X)) == near ? "nearLeg" : "farLeg";
        }

        private string SlotOf(CharacterShape shape)
        {
            if (shape.Hand >= 0 || Held.Contains(shape.Part))
                return (shape.Layer == CharacterLayer.LeftArm == near < 0 ? "near" : "far") + (shape.Hand >= 0 ? "Hand" : "Hold");
            if (Signs.Contains(shape.Part))
                return "sign";
            bool Follows(CharacterChannel first, CharacterChannel last) => shape.Forms.Any(form => form.Channel >= first && form.Channel <= last);
            if (shape.Fade is not null)
                return "mark";
            if (shape.Part == "brows")
                return "brows";
            if (shape.Name == "mouth" || shape.Clip == "mouth" || Follows(CharacterChannel.MouthOpen, CharacterChannel.MouthGrin))
                return "mouth";
            return shape.Bone is CharacterBone.LeftEye or CharacterBone.RightEye || Follows(CharacterChannel.LeftEyeClosed, CharacterChannel.PupilsLarge) || shape.Clip.StartsWith("eyewhite") ? "eyes" : "";
        }

        private string BoneOf(CharacterShape shape, int index)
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
            if (shape.Spring < 0 || shape.Layer == CharacterLayer.Head && facing != 0 && model.Springs[shape.Spring].Stiffness > 60)
                return "head";
            var spring = model.Springs[shape.Spring];
            var bone = spring == Sketch.BackHair ? "hair" : $"hair{shape.Spring}";
            if (!joints.ContainsKey(bone))
            {
                var root = bone == "hair" ? new Vector2(0, -40) : shape.Points.Where(static point => point.Sway < 0.1f).Select(static point => new Vector2(point.X, point.Y)).DefaultIfEmpty(new(shape.Points[0].X, shape.Points[0].Y)).Aggregate(static (a, b) => (a + b) / 2);
                Bone(bone, "head", joints["head"] + Head(root), new SkeletonSpring(spring.Stiffness, spring.Damping, bone == "hair" ? 0.04f : 0.12f));
            }
            return bone;
        }

        private Vector2 Head(Vector2 point) => new((facing == 0 ? -point.X : point.X) * Unit, (point.Y - CharacterModel.Neck.Y) * Unit);

        private SkeletonDrawing Trace((string Slot, string Bone, List<int> Shapes) run, string drawing, string? part = null)
        {
            var shapes = new List<SkeletonShape>();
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
                    if (around < 0 || figure.OutlineOf(around) is not { } edge)
                        continue;
                    clips[shape.Clip] = clip = shapes.Count;
                    shapes.Add(new SkeletonShape(model.Shapes[around].Verbs, Array.ConvertAll(edge, PlaceIn(run.Bone, model.Shapes[around]).Invoke), null));
                }
                shapes.Add(new SkeletonShape(shape.Verbs, Array.ConvertAll(outline, place.Invoke), PaintOf(shape, place), clip));
            }
            return new SkeletonDrawing(drawing, [.. shapes]);
        }

        private static CharacterPaint PaintOf(CharacterShape shape, Func<SKPoint, SKPoint> place)
        {
            var paint = shape.Paint;
            return paint with { From = place(paint.From), To = place(paint.To), Stroke = paint.Stroke * Unit * 1.1f };
        }

        /// <summary>From where a shape is drawn on the big figure to where it hangs on a bone of the small one.</summary>
        private Func<SKPoint, SKPoint> PlaceIn(string bone, CharacterShape shape)
        {
            var joint = joints[bone];
            var mirror = facing == 0 ? -1 : 1;
            switch (shape.Bone)
            {
                case CharacterBone.Head when Signs.Contains(shape.Part):
                    return static point => new SKPoint((point.X - Sign.X) * Unit * SignSize, (point.Y - Sign.Y) * Unit * SignSize);
                case CharacterBone.Head:
                    var isHair = shape.Part is not ("face" or "brows" or "marks");
                    return point =>
                    {
                        // On a short body, long hair has to be shorter too.
                        if (isHair && point.Y > 60)
                            point.Y = 60 + (point.Y - 60) * 0.68f;
                        // What she means has to be seen from afar.
                        if (shape.Part == "brows")
                            point.Y = -36 + (point.Y + 36) * 1.7f;
                        return At(joints["head"] + Head(new(point.X, point.Y)));
                    };
                case CharacterBone.LeftEye or CharacterBone.RightEye:
                    var eye = Eye(shape.Bone == CharacterBone.LeftEye ? -1 : 1);
                    return point => At(joints["head"] + Head(new Vector2(point.X, point.Y) + eye));
                case CharacterBone.Chest or CharacterBone.Root:
                    var toe = Shoes.Contains(shape.Part) ? 0.22f * facing : 0;
                    return point =>
                    {
                        var place = Body(point.X * mirror, point.Y);
                        place.X += toe * MathF.Max(0, point.Y - 1440) * Unit;
                        return At(place);
                    };
                case CharacterBone.LeftHand or CharacterBone.RightHand:
                    return point => new SKPoint(point.X * mirror * Sleeve * Unit, point.Y * Sleeve * Unit);
                default:
                    return point => new SKPoint(point.X * mirror * Sleeve * Unit, point.Y * Arm * Unit);
            }

            SKPoint At(Vector2 place) => new(place.X - joint.X, place.Y - joint.Y);
        }

        /// <summary>Signs float before her.</summary>
        private float SignX => facing < 0 ? -Sign.X : Sign.X;

        /// <summary>Where an eye lies on the turned head.</summary>
        private Vector2 Eye(int side)
        {
            var yaw = HeadTurn * facing * 33 * MathF.PI / 180;
            float x = CharacterModel.Eye.X * side, z = CharacterModel.EyeDepth;
            return new(x * MathF.Cos(yaw) + z * MathF.Sin(yaw) + figure[CharacterParameter.GazeX] * 11, CharacterModel.Eye.Y - figure[CharacterParameter.GazeY] * 9);
        }
    }
}
