using System.Numerics;
using Engine;
using SkiaSharp;
using static Engine.CharacterParameter;

namespace ContentBuilder.Heroines;

/// <summary>
/// Makes the little skeletal figure of a heroine out of the drawings of the big one: turned aside or from behind, with a large
/// head on a short body, and taken apart at the joints.
/// </summary>
internal sealed partial class Figurine(Heroine heroine, int costume)
{
    /// <summary>Design pixels for one of the units in which heroines are drawn, for one of middle height.</summary>
    private const float Scale = 0.36f;

    private const float SignSize = 1.3f;
    private const float HeadTurn = 0.85f, BodyTurn = 0.7f;

    // Where the joints are in the drawings of the body, and how short that becomes above and below them.
    private const float Waist = 330, Hip = 560, Ankle = 1410, Ground = 1550;
    private const float Torso = 0.42f, Thigh = 0.19f, Shoe = 0.5f, Girth = 0.62f, Arm = 0.42f, Sleeve = 0.56f;

    private static readonly string[] LegWear =
        ["kneesocks", "darksocks", "thighhighs", "tights", "anklesocks", "loosesocks", "loafers", "sneakers", "boots", "heels"];

    // Above the hips they stay with her, below they go along with each leg.
    private static readonly string[] Trousers = ["trousers", "shorts"];

    private static readonly string[] Held = ["microphone", "script", "rod"];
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
    private sealed partial class Side(string name, CharacterModel model, int facing)
    {
        private readonly CharacterFigure figure = new(model);
        private readonly float unit = Scale * model.Build.Height;
        private readonly List<SkeletonBone> bones = [];
        private readonly Dictionary<string, Vector2> joints = [];
        private readonly List<(string Slot, string Bone, List<int> Shapes)> runs = [];

        // A figure that looks to the right shows more of the arm that is on the viewer's left.
        private readonly int near = facing < 0 ? 1 : -1;

        public SkeletonView Draw()
        {
            Bone("feet", "", default);
            Bone("hips", "feet", Body(0, Hip));
            Bone("nearLeg", "hips", Body(near * 50, Hip));
            Bone("farLeg", "hips", Body(-near * 50, Hip));
            Bone("skirt", "hips", Body(0, Waist), new SkeletonSpring(120, 9, 0.10f));
            Bone("chest", "hips", Body(0, Waist));
            Bone("head", "chest", Body(0, CharacterModel.HeadRest.Y + CharacterModel.Neck.Y));
            Bone("sign", "head", joints["head"] + new Vector2(SignX * unit, (Sign.Y - CharacterModel.Neck.Y) * unit));
            ArmBones("near", near);
            ArmBones("far", -near);
            Sort();
            var drawings = runs.ConvertAll(static _ => new List<SkeletonDrawing>());
            Evaluate([]);
            for (var i = 0; i < runs.Count; i++)
                if (runs[i].Slot is "sign" or "nearHold" or "farHold")
                {
                    var parts = runs[i].Shapes.Select(shape => model.Shapes[shape].Part).Distinct();
                    drawings[i].AddRange([new("none", []), .. parts.Select(part => Trace(runs[i], part, part))]);
                }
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
            var slots = runs.Select((run, i) => new SkeletonSlot(run.Slot, bones.FindIndex(bone => bone.Name == run.Bone), [.. drawings[i]]));
            return new SkeletonView(name, [.. bones], [.. slots.Where(static slot => slot.Drawings.Any(static drawing => drawing.Shapes.Length > 0))]);
        }

        private void Evaluate((CharacterParameter, float)[] face)
        {
            figure.Parameters.Clear();
            CharacterParameter[] whole = [LeftUpperLength, LeftForeLength, RightUpperLength, RightForeLength, EyeOpenLeft, EyeOpenRight];
            foreach (var parameter in whole)
                figure[parameter] = 1;
            (figure[HeadYaw], figure[BodyYaw]) = (HeadTurn * facing, BodyTurn * facing);
            foreach (var (parameter, value) in face)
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
            Bone($"{which}Fore", $"{which}Arm", shoulder + new Vector2(0, CharacterModel.UpperArm * Arm * unit));
            Bone($"{which}Hand", $"{which}Fore", joints[$"{which}Fore"] + new Vector2(0, CharacterModel.ForeArm * Arm * unit));
        }

        private Vector2 Body(float x, float y) => new(x * Girth * unit, (Down(y) - Down(Ground)) * unit);

        private Vector2 Head(Vector2 point) => new((facing == 0 ? -point.X : point.X) * unit, (point.Y - CharacterModel.Neck.Y) * unit);
    }
}
