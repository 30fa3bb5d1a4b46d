namespace BRIO;

/// <summary>A heroine's model in one of her costumes: plays her motions and expressions, her eyes and her mouth.</summary>
public sealed class Live2DChara : Component
{
    public const float EyeCloseTime = 0.15f;
    private const float MouthCloseTime = 0.2f;
    private const float BasicBodyFactorRate = 10;

    // How much of the way to the voice's level the mouth goes in a second.
    private const float MouthSpeed = 20;

    [Authored] private Character character = null!;

    private int currentMotionId = Live2DConfig.DefaultMotionId;
    private int currentFacialId = 1;
    private bool isLipSync;
    private float lipSpeed;
    private float mouthScale;
    private long lastLevel;
    private Tween? mouth;
    private Tween? eyes;

    /// <summary>The clips of one change. What is missing leaves its part of her as it is.</summary>
    public readonly record struct AnimationSet(CharacterClip? ViaBodyClip, CharacterClip? ToBodyClip, CharacterClip? LoopBodyClip, CharacterClip? ToFacialClip)
    {
        public AnimationSet(CharacterClip? toFacialClip) : this(null, null, null, toFacialClip) { }
    }

    public Live2DCharaAsset Asset => field ??= new Live2DCharaAsset(character.Model);

    /// <summary>All that can be seen of her.</summary>
    public SceneObject Drawables => character.Object;

    public DirectionType DirectionType { get; private set; } = DirectionType.Center;

    private CharacterReflexes Reflexes => character.Reflexes;

    /// <summary>Somebody who is not there, for whoever must go on without her.</summary>
    internal static Live2DChara CreateEmpty()
    {
        var chara = new SceneObject(nameof(Live2DChara)).Add<Live2DChara>();
        chara.character = new SceneObject("Nobody") { Parent = chara.Object }.Add<Character>();
        return chara;
    }

    public void Initialize(SceneObject parent) => Object.Parent = parent;

    public void Show() => Drawables.Active = true;
    public void Hide() => Drawables.Active = false;
    public bool IsShow => Drawables.Active;

    // Motions and expressions

    /// <summary>Stands so at once, without a way there.</summary>
    public void SetPose(DirectionType direction, int motionId, int facialId)
    {
        PrePose(direction, motionId, facialId);
        SetPose();
    }

    public void SetPose() =>
        character.Player.Pose(GetBodyClip(DirectionType, currentMotionId, true), GetFacialClip(currentFacialId));

    /// <summary>For the next pose.</summary>
    public void PrePose(DirectionType direction, int motionId, int facialId)
    {
        if (direction != DirectionType.None)
            DirectionType = direction;
        if (motionId > 0)
            currentMotionId = motionId;
        if (facialId > 0)
            currentFacialId = facialId;
    }

    /// <summary>Goes over to a motion and an expression; a number of 0 keeps the present one.</summary>
    public void PlayMotion(DirectionType direction, int motionId, int facialId, float normalizedTime)
    {
        if (direction == DirectionType.None)
            direction = DirectionType;
        if (motionId != 0 || direction != DirectionType)
        {
            PrePose(direction, motionId, facialId);
            SetMotion(DirectionType, currentMotionId, currentFacialId, normalizedTime);
        }
        else if (facialId > 0)
        {
            currentFacialId = facialId;
            SetFacialMotion(facialId);
        }
    }

    public void SetMotion(DirectionType direction, int motionId, int facialId, float normalizedTime) => PlayAnimationSet(
        new AnimationSet(null, GetBodyClip(direction, motionId, false), GetBodyClip(direction, motionId, true), GetFacialClip(facialId)), normalizedTime);

    /// <summary>Shows an expression for now: the next motion without one of its own returns to the last.</summary>
    public void SetFacialMotion(int facialId) => PlayAnimationSet(new AnimationSet(GetFacialClip(facialId)), 0);

    public void PlayAnimationSet(AnimationSet set, float normalizedTime) =>
        character.Player.Play(set.ToBodyClip, set.LoopBodyClip, set.ToFacialClip, normalizedTime, set.ViaBodyClip);

    /// <summary>The way into a motion or its loop; none if she does not know it.</summary>
    public CharacterClip? GetBodyClip(DirectionType direction, int motionId, bool isLoop)
    {
        var motion = Known(Asset.BodyMotions, motionId, "motion");
        return (direction, isLoop) switch
        {
            (DirectionType.Center, false) => motion?.Center,
            (DirectionType.Center, true) => motion?.CenterLoop,
            (DirectionType.Left, false) => motion?.Left,
            (DirectionType.Left, true) => motion?.LeftLoop,
            (DirectionType.Right, false) => motion?.Right,
            (DirectionType.Right, true) => motion?.RightLoop,
            _ => null,
        };
    }

    public CharacterClip? GetFacialClip(int facialId) => Known(Asset.FacialMotions, facialId, "expression");

    private T? Known<T>(IReadOnlyList<T?> all, int id, string what) where T : class
    {
        var found = id >= 0 && id < all.Count ? all[id] : null;
        if (found is null && character.Model is not null)
            Run.Log.Warning($"{character.Model.Name} has no {what} {id}");
        return found;
    }

    // Mouth

    /// <summary>
    /// Lets the mouth follow <see cref="LipSyncRate"/>. While nobody tells a level, as for a voice that is turned down, it moves by itself.
    /// </summary>
    public void SetLipSync(bool isSync, float lipSpeed, float mouthscale)
    {
        mouth?.Dispose();
        (isLipSync, this.lipSpeed, mouthScale, lastLevel) = (isSync, lipSpeed, mouthscale, Run.Clock.Frame);
        if (!isSync)
            mouth = this.Tween(Reflexes.Mouth, 0, MouthCloseTime, open => Reflexes.Mouth = open).Ease(Curve.Linear);
    }

    /// <summary>How loud she speaks, from 0 to 1, to be told in each frame.</summary>
    public float LipSyncRate
    {
        set
        {
            lastLevel = Run.Clock.Frame;
            if (isLipSync)
                Reflexes.Mouth += (value * mouthScale - Reflexes.Mouth) * Math.Min(1, Run.Clock.Delta * MouthSpeed);
        }
    }

    // Eyes

    /// <summary>Holds her eyes closed. She does not blink meanwhile.</summary>
    public bool IsEyeClose
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            eyes?.Dispose();
            Reflexes.Blinks = false;
            eyes = this.Tween(Reflexes.Eyes, value ? 0 : 1, EyeCloseTime, open => Reflexes.Eyes = open).Ease(Curve.Linear).Then(() => Reflexes.Blinks = !value);
        }
    }

    /// <summary>Whether she looks at anything; if not, her head stays with her motions.</summary>
    public bool IsLookTarget
    {
        get;
        set
        {
            if (field && !value)
                Reflexes.ResetGaze();
            field = value;
        }
    }

    /// <summary>An object whose local position is the point she looks at, from -1 to 1 to the right and up. Without one she looks ahead.</summary>
    public SceneObject? LookTarget { get; set; }

    /// <summary>Whether her body turns with her gaze.</summary>
    public bool IsBodyFactor
    {
        get => Reflexes.BodyFollows == BasicBodyFactorRate;
        set => Reflexes.BodyFollows = value ? BasicBodyFactorRate : 0;
    }

    protected override void Updated()
    {
        var isTold = Run.Clock.Frame - lastLevel <= 1;
        (Reflexes.TalkSpeed, Reflexes.TalkSize) = (isLipSync && !isTold ? lipSpeed : 0, mouthScale);
        Reflexes.Gaze = IsLookTarget && LookTarget.Exists() && LookTarget.Place.Position is var point
            ? (Math.Clamp(point.X, -1, 1), Math.Clamp(point.Y, -1, 1)) : null;
    }
}
