namespace BRIO;

/// <summary>Which way a heroine faces; none keeps the way she faces now.</summary>
public enum DirectionType { None, Center, Left, Right }

/// <summary>The motions that heroines show by name.</summary>
public enum MotionSetType
{
    Invalid, Normal, Smile1, Smile2, Smile3, Sad, Cry, Anger1, Scold, Anger2, Worry, Thinking, Anxiety, Question, Feeldown, Shy1, Shy2,
    Surprise1, Surprise2, Lie, Cheer, Spirit, Bow, Happy1, Happy2, Happy3, UniqueA, UniqueB, UniqueC, UniqueD, UniqueE,
}

public static class Live2DConfig
{
    public const int DefaultMotionId = 1;
    public const int MaxMotionId = 32;
}

/// <summary>The motions and expressions of a heroine's model, and how high she stands. Motions and expressions are counted from 1.</summary>
public sealed class Live2DCharaAsset(CharacterModel? model)
{
    /// <summary>Around this height figures grow that are not placed by their own eyes.</summary>
    public const float BasicPivotHeight = 200;

    public IReadOnlyList<CharacterMotion?> BodyMotions => model?.Motions ?? [];
    public IReadOnlyList<CharacterClip?> FacialMotions => model?.Expressions ?? [];

    public MotionSet[] MotionSets { get; } =
    [
        .. from mood in model?.Moods ?? []
           let type = Enum.TryParse<MotionSetType>(mood.Name, out var known) ? known : MotionSetType.Invalid
           select new MotionSet(type, mood.Motion, mood.Expression, 0, false, 0),
    ];

    /// <summary>Where her thighs are, seen from the middle of the view.</summary>
    public float StandingHeight => -297.5f;

    /// <summary>Where her eyes are: she grows and shrinks around them.</summary>
    public float PivotHeight => StandingHeight + (model?.EyeLevel ?? 480);

    /// <summary>From her eyes to the top of her hair and hat.</summary>
    public float HeadHeight => model?.HeadHeight ?? 120;

    /// <summary>A motion, an expression and a look that go together. A number of 0 keeps what is.</summary>
    public struct MotionSet(MotionSetType type, int motionId, int facialId, int angle, bool isEyeClose, float duration)
    {
        public MotionSetType type = type;
        public int motionId = motionId;
        public int facialId = facialId;

        /// <summary>Where she looks, in degrees clockwise from above; below 1 nowhere in particular.</summary>
        public int angle = angle;

        /// <summary>In a list of motions, the seconds from its start until this one.</summary>
        public float duration = duration;

        public bool isEyeClose = isEyeClose;

        public MotionSet(int motionId, int facialId, int angle, bool isEyeClose, float duration)
            : this(MotionSetType.Invalid, motionId, facialId, angle, isEyeClose, duration) { }

        public readonly bool HasMotion => motionId != 0 || facialId != 0 || angle != 0;
    }
}
