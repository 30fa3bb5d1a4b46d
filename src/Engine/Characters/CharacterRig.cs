using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Where the joints of a figure are, worked out from its parameters.</summary>
internal sealed class CharacterRig(CharacterModel model, float[] parameters)
{
    private const float Turn = 33 * MathF.PI / 180, Nod = 22 * MathF.PI / 180, Degree = MathF.PI / 180;

    private readonly Matrix3x2[] bones = new Matrix3x2[Enum.GetValues<CharacterBone>().Length];
    private CharacterStance stance;
    private Matrix3x2 fromRootToChest;

    public Matrix3x2 this[CharacterBone bone] => bones[(int)bone];

    /// <summary>How far the head leans to the side, in degrees. The face adds to what the body does with the head.</summary>
    public float Tilt => Value(CharacterParameter.HeadRoll) + Value(CharacterParameter.FaceRoll);

    /// <summary>Pulls what hangs from a leaning head back to the vertical, for each unit that it reaches down.</summary>
    public float Hang => MathF.Sin((Tilt + stance.Lean) * Degree) * 0.9f;

    private float Pitch => -(Value(CharacterParameter.HeadPitch) + Value(CharacterParameter.FacePitch)) * Nod;

    /// <summary>How far the shapes of a bone are turned aside and up, in radians.</summary>
    public (float Yaw, float Pitch) Facing(CharacterBone bone) => bone switch
    {
        CharacterBone.Head or CharacterBone.LeftEye or CharacterBone.RightEye =>
            (Value(CharacterParameter.HeadYaw) * Turn, Pitch),
        CharacterBone.Chest => (Value(CharacterParameter.BodyYaw) * Turn, 0),
        CharacterBone.Root => (Value(CharacterParameter.BodyYaw) * Turn * 0.8f, 0),
        _ => (0, 0),
    };

    /// <summary>How far a forearm turns against its upper arm, in radians, and how much of its length the upper arm shows.</summary>
    public (float Turn, float Length) Elbow(CharacterBone upper)
    {
        var first = FirstOf(upper);
        return (MathF.IEEERemainder(Value(first + 1) - Value(first), 360) * Degree, Value(first + 2));
    }

    /// <summary>Where a point on hips, legs or chest lies in her stance. What hangs from the chest below the waist goes with the hips.</summary>
    public SKPoint Stand(CharacterBone bone, SKPoint point, int leg)
    {
        if (bone == CharacterBone.Root)
            return stance.Place(point, leg);
        var share = Math.Clamp((point.Y - CharacterModel.Waist.Y + 90) / 110, 0, 1);
        if (share == 0)
            return point;
        var hips = Vector2.Transform(ToNumerics(stance.Place(point, leg)), fromRootToChest);
        return new SKPoint(point.X + (hips.X - point.X) * share, point.Y + (hips.Y - point.Y) * share);
    }

    /// <summary>The way down, as a forearm sees it.</summary>
    public SKPoint Down(CharacterBone fore)
    {
        var first = FirstOf(fore);
        var (sin, cos) = MathF.SinCos((Value(first + 1) + stance.Lean) * Degree);
        return new SKPoint(sin, cos / Value(first + 3));
    }

    private static CharacterParameter FirstOf(CharacterBone arm) =>
        arm < CharacterBone.RightUpper ? CharacterParameter.LeftUpper : CharacterParameter.RightUpper;

    public void Update()
    {
        stance = new CharacterStance(model, parameters);
        var bow = Value(CharacterParameter.BodyPitch);
        var breath = Value(CharacterParameter.Breath);
        var build = Matrix3x2.CreateScale(model.Build.Width, model.Build.Height);
        var root = build * Matrix3x2.CreateTranslation(stance.Shift);
        var waist = ToNumerics(CharacterModel.Waist);
        var bend = Matrix3x2.CreateScale(1 + bow * 0.05f, MathF.Cos(bow * 0.9f), waist) * Matrix3x2.CreateRotation(stance.Lean * Degree, waist);
        var chest = bend * Matrix3x2.CreateTranslation(0, -breath * 7) * root;
        bones[(int)CharacterBone.Root] = root;
        bones[(int)CharacterBone.Chest] = chest;
        Matrix3x2.Invert(bend, out fromRootToChest);

        // The head keeps its size whatever the build, and is not flattened by a bow.
        var neck = Vector2.Transform(ToNumerics(CharacterModel.HeadRest + CharacterModel.Neck), chest);
        var roll = (Tilt + stance.Lean) * Degree;
        var head = Matrix3x2.CreateTranslation(-ToNumerics(CharacterModel.Neck))
            * Matrix3x2.CreateRotation(roll) * Matrix3x2.CreateScale(1 + bow * 0.06f)
            * Matrix3x2.CreateTranslation(neck + new Vector2(0, bow * 34));
        bones[(int)CharacterBone.Head] = head;
        bones[(int)CharacterBone.LeftEye] = Matrix3x2.CreateTranslation(Eye(-1)) * head;
        bones[(int)CharacterBone.RightEye] = Matrix3x2.CreateTranslation(Eye(1)) * head;
        ArmBones(CharacterBone.LeftUpper, CharacterParameter.LeftUpper, -1, chest);
        ArmBones(CharacterBone.RightUpper, CharacterParameter.RightUpper, 1, chest);
    }

    /// <summary>Where an iris lies on the turned head: the viewer's left one with -1, the right one with 1.</summary>
    public Vector2 Eye(int side)
    {
        float yaw = Value(CharacterParameter.HeadYaw) * Turn, pitch = Pitch;
        float x = CharacterModel.Eye.X * side, y = CharacterModel.Eye.Y, z = CharacterModel.EyeDepth;
        var depth = z * MathF.Cos(yaw) - x * MathF.Sin(yaw);
        return new Vector2(x * MathF.Cos(yaw) + z * MathF.Sin(yaw), y * MathF.Cos(pitch) + depth * MathF.Sin(pitch))
            + new Vector2(Value(CharacterParameter.GazeX) * 11, -Value(CharacterParameter.GazeY) * 9);
    }

    private void ArmBones(CharacterBone upper, CharacterParameter first, int side, Matrix3x2 chest)
    {
        float Own(int index) => parameters[(int)first + index];
        var yaw = Value(CharacterParameter.BodyYaw) * Turn;
        var aside = CharacterModel.Shoulder.X * side * MathF.Cos(yaw) + CharacterModel.ShoulderDepth * MathF.Sin(yaw);
        var shoulder = new Vector2(aside, CharacterModel.Shoulder.Y - Value(CharacterParameter.Shoulders) * 14);
        var limb = Matrix3x2.CreateScale((model.Build.Width + model.Build.Height) / 2);
        var roll = stance.Lean;
        Matrix3x2 Bone(float angle, Vector2 joint) => limb * Matrix3x2.CreateRotation((angle + roll) * Degree) * Matrix3x2.CreateTranslation(joint);
        var upperBone = Bone(Own(0), Vector2.Transform(shoulder, chest));
        var foreBone = Bone(Own(1), Vector2.Transform(new Vector2(0, CharacterModel.UpperArm * Own(2)), upperBone));
        bones[(int)upper] = Matrix3x2.CreateScale(1, Own(2)) * upperBone;
        bones[(int)upper + 1] = Matrix3x2.CreateScale(1, Own(3)) * foreBone;
        bones[(int)upper + 2] = Bone(Own(4), Vector2.Transform(new Vector2(0, CharacterModel.ForeArm * Own(3)), foreBone));
    }

    private float Value(CharacterParameter parameter) => parameters[(int)parameter];

    private static Vector2 ToNumerics(SKPoint point) => new(point.X, point.Y);
}
