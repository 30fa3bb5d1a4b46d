/*
 * Turns written motions and expressions into clips of keyed tracks over character parameters. For
 * each facing, Motions takes a way in from WayTo and an endless part from Loop. Both get their
 * values from Pose, which looks attributes up from the most specific element to the most general
 * and converts joint positions into angles and stretches of the arms. The way in ends on the very
 * pose at which the loop starts, so the one can follow the other without a jump. Expressions needs
 * neither stance nor handedness.
 */
using System.Xml.Linq;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Heroines;

/// <summary>Turns the written poses into curves over parameters, for one hand and each facing.</summary>
/// <param name="stance">How her hips and legs carry her in all motions that say nothing else.</param>
internal sealed class MotionReader(bool isLeftHanded, XElement stance)
{
    /// <summary>
    /// A wave's period has to divide the loop into whole turns: a period of 4 would give keys at 1,
    /// 3, 5 and 7, the last behind the end at 6.4.
    /// </summary>
    private const float LoopLength = 6.4f, WayIn = 0.5f;

    /// <summary>
    /// Last in the chain of sources, so it must carry each shared attribute that Pose asks for;
    /// without one of them the lookup there would throw.
    /// </summary>
    private static readonly XElement Rest = XElement.Parse(
        "<rest arms='-142,312 -164,524 -172,622' hands='0' depths='0' head='0,0,0' body='0,0,0' shift='0,0' shoulders='0' hips='0' legs='0,0,0,0'/>");

    public CharacterMotion?[] Motions(XElement source) => ByNumber(source, motion =>
    {
        (CharacterClip To, CharacterClip Loop) Facing(float turn, string name) => (WayTo(motion, turn, name), Loop(motion, turn, name));
        var (center, left, right) = (Facing(0, "center"), Facing(-1, "left"), Facing(1, "right"));
        return new CharacterMotion(motion.Attribute("name")!.Value, center.To, center.Loop, left.To, left.Loop, right.To, right.Loop);
    });

    /// <summary>
    /// Each clip has one key for each parameter from EyeOpenLeft to Vein in enum order, so an
    /// expression also states what it leaves alone: eyes open at 1, the others at 0.
    /// </summary>
    public static CharacterClip?[] Expressions(XElement source) => ByNumber(source, expression =>
    {
        var tracks = new List<CharacterTrack>();
        for (var parameter = CharacterParameter.EyeOpenLeft; parameter <= CharacterParameter.Vein; parameter++)
        {
            var rest = parameter is CharacterParameter.EyeOpenLeft or CharacterParameter.EyeOpenRight ? 1f : 0;
            tracks.Add(new(parameter, [0], [(float?)expression.Attribute(parameter.ToString()) ?? rest]));
        }
        return new CharacterClip(expression.Attribute("name")!.Value, 0.25f, false, [.. tracks]);
    });

    /// <summary>
    /// The id becomes the index: ids 1 and 3 give four places, of which 0 and 2 stay null. The
    /// later of two equal ids wins, and a source without elements makes Max throw.
    /// </summary>
    private static T?[] ByNumber<T>(XElement source, Func<XElement, T> read)
    {
        var items = new T?[source.Elements().Max(one => (int)one.Attribute("id")!) + 1];
        foreach (var one in source.Elements())
            items[(int)one.Attribute("id")!] = read(one);
        return items;
    }

    private CharacterClip WayTo(XElement motion, float turn, string name)
    {
        // A step overrides its motion, which overrides the stance, which overrides Rest.
        var steps = motion.Elements("step").Select(step => (At: (float)step.Attribute("at")!, Pose: Pose([step, motion, stance, Rest], turn))).ToList();
        // The plain pose of the motion comes half a second after the last step. Without steps it
        // is the only key, at 0.5.
        steps.Add(((steps.Count > 0 ? steps[^1].At : 0) + WayIn, Pose([motion, stance, Rest], turn)));
        var tracks = steps[0].Pose.Keys.Select(parameter =>
        {
            float[] values = [.. steps.Select(step => step.Pose[parameter])];
            // Angles are unrolled from the back, so the last one keeps the value with which the
            // loop begins. 170 before -170 becomes -190: the arm turns by 20 degrees instead of
            // 340.
            for (var i = values.Length - 2; i >= 0 && parameter.IsAngle(); i--)
                values[i] = values[i + 1] + MathF.IEEERemainder(values[i] - values[i + 1], 360);
            return new CharacterTrack(parameter, [.. steps.Select(static step => step.At)], values);
        });
        return new CharacterClip($"{motion.Attribute("name")!.Value} {name}", steps[^1].At, false, [.. tracks]);
    }

    private CharacterClip Loop(XElement motion, float turn, string name)
    {
        var waves = motion.Elements("wave").Select(wave => (Of: Side((CharacterParameter)Enum.Parse(typeof(CharacterParameter), wave.Attribute("of")!.Value)),
            Size: (float)wave.Attribute("size")!, Period: (float)wave.Attribute("period")!)).ToList();
        // These come behind the motion's own waves, and Find takes the first match. A motion can
        // therefore replace her breathing, or stop it with a wave of size 0.
        waves.AddRange([(CharacterParameter.Breath, 0.5f, 3.2f), (CharacterParameter.HeadRoll, 0.8f, 6.4f), (CharacterParameter.BodyX, 2.5f, 6.4f)]);
        var tracks = Pose([motion, stance, Rest], turn).Select(pair =>
        {
            var wave = waves.Find(wave => wave.Of == pair.Key);
            // Find returns an empty tuple for a parameter without a wave, so its size is 0 too and
            // the parameter holds still on one key.
            if (wave.Size == 0)
                return new CharacterTrack(pair.Key, [0], [pair.Value]);
            // Up, down and back to the middle: the loop starts where the way in ended.
            var times = new List<float> { 0 };
            var values = new List<float> { pair.Value };
            // Two keys for each turn, a crest and a trough. A period of 3.2 gives four, at 0.8,
            // 2.4, 4.0 and 5.6.
            for (var i = 0; i < MathF.Round(LoopLength / wave.Period) * 2; i++)
            {
                times.Add((i + 0.5f) * wave.Period / 2);
                values.Add(pair.Value + (i % 2 == 0 ? wave.Size : -wave.Size));
            }
            // The end repeats the first value, so the loop closes without a jump.
            times.Add(LoopLength);
            values.Add(pair.Value);
            return new CharacterTrack(pair.Key, [.. times], [.. values]);
        });
        return new CharacterClip($"{motion.Attribute("name")!.Value} {name} loop", LoopLength, true, [.. tracks]);
    }

    private Dictionary<CharacterParameter, float> Pose(XElement[] sources, float turn)
    {
        // Goes through the sources first and through the names within each: a step's "arms" beats
        // the motion's "main", but within one element "main" beats "arms".
        float[] Numbers(params string[] names) =>
            Style.Split(sources.SelectMany(source => names.Select(name => source.Attribute(name))).First(found => found != null)!.Value);
        float[] head = Numbers("head"), body = Numbers("body"), shift = Numbers("shift"), legs = Numbers("legs");
        var pose = new Dictionary<CharacterParameter, float>
        {
            [CharacterParameter.HeadYaw] = head[0] + turn * 0.85f, [CharacterParameter.HeadPitch] = head[1], [CharacterParameter.HeadRoll] = head[2],
            [CharacterParameter.BodyYaw] = body[0] + turn * 0.8f, [CharacterParameter.BodyPitch] = body[1], [CharacterParameter.BodyRoll] = body[2],
            [CharacterParameter.BodyX] = shift[0], [CharacterParameter.BodyY] = shift[1], [CharacterParameter.Breath] = 0.5f,
            [CharacterParameter.Shoulders] = Numbers("shoulders")[0], [CharacterParameter.Hips] = Numbers("hips")[0],
            [CharacterParameter.LeftKnee] = legs[0], [CharacterParameter.LeftFoot] = legs[1],
            [CharacterParameter.RightKnee] = legs[2], [CharacterParameter.RightFoot] = legs[3],
        };
        // The main hand of a right-handed heroine has side -1, negative x and the Left parameters.
        // Side moves arm waves by the same rule.
        Arm(Numbers("main", "arms"), Numbers("mainHand", "hands")[0], Numbers("mainDepth", "depths")[0], isLeftHanded ? 1 : -1);
        Arm(Numbers("other", "arms"), Numbers("otherHand", "hands")[0], Numbers("otherDepth", "depths")[0], isLeftHanded ? -1 : 1);
        return pose;

        // Takes elbow, wrist and fingertip as six numbers. The local function fills in the seven
        // parameters of one arm, so it may run only after pose exists.
        void Arm(float[] joints, float hand, float depth, int side)
        {
            var points = Style.Pairs(joints);
            // Written for either side; what matters is on which side the elbow lies.
            var flip = Math.Sign(points[0].X) == side ? 1 : -1;
            // The whole arm is mirrored by the elbow's side: an elbow at -142 stays for side -1
            // and becomes 142 for side 1. A wrist that reaches across the body keeps doing so.
            var elbow = new SKPoint(points[0].X * flip, points[0].Y);
            var wrist = new SKPoint(points[1].X * flip, points[1].Y);
            var tip = new SKPoint(points[2].X * flip, points[2].Y);
            var shoulder = new SKPoint(CharacterModel.Shoulder.X * side, CharacterModel.Shoulder.Y);
            // The arm on the far side of a turned body goes behind it, unless it reaches across.
            if (depth == 0 && side == turn && MathF.Abs(wrist.X) > 110 && wrist.Y > shoulder.Y)
                depth = -1;
            // The offsets below rely on the enum listing the seven parameters of an arm in this
            // order, alike for left and right.
            var first = side < 0 ? CharacterParameter.LeftUpper : CharacterParameter.RightUpper;
            pose[first] = Angle(elbow - shoulder);
            pose[first + 1] = Angle(wrist - elbow);
            // Stretch against the model's own bone: 1 where the elbow lies exactly one upper arm
            // from the shoulder.
            pose[first + 2] = (elbow - shoulder).Length / CharacterModel.UpperArm;
            pose[first + 3] = (wrist - elbow).Length / CharacterModel.ForeArm;
            pose[first + 4] = Angle(tip - wrist);
            pose[first + 5] = hand;
            pose[first + 6] = depth;
        }

        // Degrees from straight down, with y growing downwards: (0, 1) gives 0, (-1, 0) gives 90
        // and (1, 0) gives -90.
        static float Angle(SKPoint way) => MathF.Atan2(-way.X, way.Y) * 180 / MathF.PI;
    }

    /// <summary>Waves are written for the right-handed.</summary>
    private CharacterParameter Side(CharacterParameter parameter) =>
        isLeftHanded && parameter is >= CharacterParameter.LeftUpper and <= CharacterParameter.LeftDepth
            ? parameter + (CharacterParameter.RightUpper - CharacterParameter.LeftUpper) : parameter;
}
