using static Engine.CharacterParameter;

namespace Engine;

/// <summary>
/// Everything that can be set on a layered character. Turns run from -1 to 1, openings from 0 to 1, angles of arms in
/// degrees. "Left" and "Right" are the viewer's.
/// </summary>
public enum CharacterParameter
{
    HeadYaw, HeadPitch, HeadRoll,
    BodyYaw, BodyPitch, BodyRoll, BodyX, BodyY, Breath, Shoulders,
    Hips, LeftKnee, LeftFoot, RightKnee, RightFoot,
    EyeOpenLeft, EyeOpenRight, EyeSmile, GazeX, GazeY, Pupils,
    BrowHeight, BrowAnger, FacePitch, FaceRoll,
    MouthOpen, MouthSmile, MouthWidth,
    Blush, Sweat, Tears, Gloom, Doze, Vein,
    LeftUpper, LeftFore, LeftUpperLength, LeftForeLength, LeftWrist, LeftHand, LeftDepth,
    RightUpper, RightFore, RightUpperLength, RightForeLength, RightWrist, RightHand, RightDepth,
}

internal static class CharacterParameters
{
    public const float LongestLag = 0.08f;

    /// <summary>Whether it says where a part of an arm points, so that 360 more make no difference.</summary>
    public static bool IsAngle(this CharacterParameter parameter) =>
        parameter is LeftUpper or LeftFore or LeftWrist or RightUpper or RightFore or RightWrist;

    /// <summary>How many seconds after her trunk a part of head or arms begins to move; nothing for all else.</summary>
    public static float? Lag(this CharacterParameter parameter) => parameter switch
    {
        LeftUpper or LeftUpperLength or RightUpper or RightUpperLength => 0,
        LeftFore or LeftForeLength or RightFore or RightForeLength or HeadYaw or HeadPitch or HeadRoll => LongestLag / 2,
        LeftWrist or RightWrist => LongestLag,
        _ => null,
    };
}

/// <summary>The joints of the one rig that all characters share.</summary>
internal enum CharacterBone
{
    Root, Chest, Head, LeftEye, RightEye,
    LeftUpper, LeftFore, LeftHand, RightUpper, RightFore, RightHand,
}

/// <summary>What the forms of a shape follow: parameters, shaped so that each form has one weight.</summary>
internal enum CharacterChannel
{
    LeftEyeClosed, LeftEyeHappy, RightEyeClosed, RightEyeHappy, LeftEyeWide, RightEyeWide, PupilsSmall, PupilsLarge,
    BrowUp, BrowDown, BrowAngry, BrowSad,
    MouthOpen, MouthSmile, MouthFrown, MouthWide, MouthNarrow, MouthGrin,
    Blush, Sweat, Tears, Gloom, Doze, Vein,
    Count,
}

/// <summary>Where in the drawing order a shape belongs; arms change their place with their pose.</summary>
internal enum CharacterLayer
{
    Behind, Body, Head, Over, LeftArm, RightArm,
}
