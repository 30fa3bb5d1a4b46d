namespace BRIO;

public enum SpineMotionType
{
    Invalid, Wait, WaitSpeak, Walk, Run, Jump, Agree, Disagree, Suprise, Down, Motivated, Happy, Angry, Sad, Fun, Yawn, Catch,
    Release, Vocal, Sing, VoiceOver, DeepBreath, PoseA, PoseA2, Dance, Sleep, Knead, Fish,
}

/// <summary>The names under which all little figures know their motions.</summary>
public static class SpineMotionName
{
    // In the order of the types.
    private static readonly string[] Names =
    [
        "", "001_wait", "002_waitSpeak", "003_walk", "004_run", "005_jump", "006_agree", "007_disagree", "008_surprise", "009_down",
        "010_motivated", "011_happy", "012_angry", "013_sad", "014_fun", "015_yawn", "016_catch", "017_release", "018_vocal",
        "019_sing", "020_voiceover", "021_deepbreath", "022_poseA", "022_poseA2", "023_dance",
        "025_sleep", "026_knead", "027_fish",
    ];

    /// <summary>Seen from behind, it does not matter where she looks. Nothing for a type that no figure knows.</summary>
    public static string Get(SpineMotionType type, bool isLeft, bool isBack)
    {
        if (type <= SpineMotionType.Invalid || (int)type >= Names.Length)
            return "";
        var facing = isBack ? 3 : isLeft ? 1 : 2;
        return $"{facing:D2}_{Names[(int)type]}";
    }
}
