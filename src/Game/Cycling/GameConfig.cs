using System.Numerics;
using BRIO.Menu.Cycling;

namespace BRIO.AprilFool;

/// <summary>All numbers of the mini-game. Lengths in world units, times in seconds, angles in degrees.</summary>
public sealed class GameConfig : DataAsset
{
    [Authored] public GameCameraConfig CameraConfig { get; private set; } = new();
    [Authored] public PlayerEntryConfig PlayerEntryConfig { get; private set; } = new();
    [Authored] public GameSoundConfig SoundConfig { get; private set; } = new();
    [Authored] public GamePhysicsConfig PhysicsConfig { get; private set; } = new();
    [Authored] public GameGroundConfig GroundConfig { get; private set; } = new();
    [Authored] public GameScoreConfig ScoreConfig { get; private set; } = new();
    [Authored] public PlayerJumpConfig PlayerJumpConfig { get; private set; } = new();

    /// <summary>The shapes from which all hills after the first are drawn.</summary>
    [Authored] public MountainSettings[] MountainSettingsTable { get; private set; } = [];

    /// <summary>The lowest first.</summary>
    [Authored] public ScoreLineData[] PlayerScoreHeightTable { get; private set; } = [];

    // The end of a run
    [Authored] public float DeadSpineHideDelay { get; private set; } = 0.3f;
    [Authored] public float GameOverResultDelayTime { get; private set; } = 2.5f;
    [Authored] public float GameRetryFadeTime { get; private set; } = 0.5f;

    /// <summary>A rider who falls faster than this, and is faster than <see cref="PlayerDeadSpeed"/> in all, must land where the ground falls away.</summary>
    [Authored] public float PlayerDeadSpeedY { get; private set; } = -50;
    [Authored] public float PlayerDeadSpeed { get; private set; } = 50;

    /// <summary>How far the ground's normal must lean to the right for that, from the ground.</summary>
    [Authored] public float PlayerDeadSlopeDegreeLow { get; private set; } = 85;

    // On the ground
    [Authored] public float PlayerPathSpeedAccel { get; private set; } = 25;
    [Authored] public float PlayerPathSpeedLowerLimit { get; private set; } = 10;
    [Authored] public float PlayerPathSpeedUpperLimit { get; private set; } = 50;

    // In the air, while the button is held
    [Authored] public float AirForceScale { get; private set; } = 120;
    [Authored] public float AirForceAngle { get; private set; } = -90;
    [Authored] public float AngleLowerLimit { get; private set; } = -45;
    [Authored] public float AirUpSpeedLimit { get; private set; } = 500;
    [Authored] public float AirDownSpeedLimit { get; private set; } = 70;

    /// <summary>The tail wind.</summary>
    [Authored] public float AirAutoAccelX { get; private set; }
    [Authored] public float AirSpeedUpperLimitX { get; private set; } = 250;

    /// <summary>Whether a landing at this speed needs ground that falls away.</summary>
    public bool IsDeadly(Vector2 velocity) => velocity.Y < PlayerDeadSpeedY && velocity.Length() > PlayerDeadSpeed;

    /// <summary>Whether any landing is safe where the ground has this normal.</summary>
    public bool IsSafe(Vector2 normal) => normal.X >= MathF.Cos(PlayerDeadSlopeDegreeLow * (MathF.PI / 180));
}

public sealed class GameCameraConfig
{
    /// <summary>Where the heroine and the height of zero are held, as shares of the view from its left and lower edges.</summary>
    public float PlayerScreenX { get; init; } = 0.08f;
    public float PlayerScreenY { get; init; } = 0.15f;

    /// <summary>The share of the view, from its upper edge, in which it widens.</summary>
    public float CameraZoomStartMargin { get; init; } = 0.65f;

    /// <summary>Half the height of the view on the ground.</summary>
    public float OrthographicSize { get; init; } = 45;
}

public sealed class GamePhysicsConfig
{
    /// <summary>Along the slope.</summary>
    public float PathGravity { get; init; } = -15;

    /// <summary>In the air.</summary>
    public float PhysicsGravity { get; init; } = -18;

    /// <summary>A slower ride stands still.</summary>
    public float StaticFrictionForce { get; init; } = 1;

    /// <summary>Speed that a ride loses in a second.</summary>
    public float PlayerPathMoveFriction { get; init; } = 2;
}

public sealed class GameGroundConfig
{
    public MountainSettings FirstMountain { get; init; } = new();
    /// <summary>How many follow the first. They come again and again.</summary>
    public int MountainCount { get; init; } = 7;

    // Of all hills: the length of a unit of their curves' time, the height of a unit of its value, their straight pieces, and what lies below height zero
    public float ShapeLength { get; init; } = 24;
    public float ShapeHeight { get; init; } = 8;
    public int ShapeDivs { get; init; } = 64;
    public float GroundThickness { get; init; } = 4;
}

/// <summary>The shape of a hill: its height over the way.</summary>
public sealed class MountainSettings
{
    public Curve ShapeCurve { get; init; } = new(new Curve.Key(0, 0), new Curve.Key(1, 0));

    /// <summary>Where the heroine starts if this hill is the first.</summary>
    public float PlayerFirstT { get; init; }

    /// <summary>Pictures in the sky over the hill.</summary>
    public Guest[] Guests { get; init; } = [];
}

public sealed class Guest
{
    public Sprite? Picture { get; init; }

    /// <summary>The place of the guest's middle, from the hill's left end.</summary>
    public Vector2 Place { get; init; }

    public Vector2 Size { get; init; }
}

public sealed class GameScoreConfig
{
    public int BackgroundChangeScoreInterval { get; init; } = 10000;

    /// <summary>Turns a height into metres for the player.</summary>
    public Curve HeightConvertCurve { get; init; } = new(new Curve.Key(0, 0, 0, 0.7853982f), new Curve.Key(1000, 1000, 0.7853982f));
    public bool IsConvertHeight { get; init; } = true;
    public int GettableScoreUpperLimit { get; init; } = 999999999;
}

public enum EScoreSoundId { Normal, Good }

/// <summary>A line in the sky that brings points when she crosses it upwards.</summary>
public sealed class ScoreLineData
{
    public float Height { get; init; }
    public int Score { get; init; }
    public EScoreSoundId SoundId { get; init; }
    public bool IsVoice { get; init; }

    public CyclingSe GetSE() => SoundId == EScoreSoundId.Good ? CyclingSe.cycling_005 : CyclingSe.cycling_004;
}

/// <summary>When she is heard to set off.</summary>
public sealed class GameSoundConfig
{
    public float MoveStartSe_FirstMoveSpeedThreshold { get; init; } = 3;
    public float MoveStartSe_NoTapTime { get; init; } = 0.7f;
    public float MoveStartSe_MoveSpeedThreshold { get; init; } = 15;
}

/// <summary>How she rides into view.</summary>
public sealed class PlayerEntryConfig
{
    public float PlayerEntryWaitTime { get; init; } = 0.25f;
    public float PlayerEntryMoveTime { get; init; } = 2;
    public Curve PlayerEntryEase { get; init; } = Curve.Linear;
}

public sealed class PlayerJumpConfig
{
    /// <summary>The least way in a step, and how far the ground must turn away from it.</summary>
    public float PlayerPathJumpSpeedThreshold { get; init; } = -0.1f;
    public float PlayerPathJumpUpPowerThreshold { get; init; } = -0.01f;

    // From the speed of the ride to that of the jump
    public float PlayerPathJumpSpeedRate { get; init; } = 1;
    public float PlayerPathJumpSpeedAdd { get; init; }
    public float PlayerPathJumpSpeedLowerLimit { get; init; }
    public float PlayerPathJumpSpeedUpperLimit { get; init; } = 1000;
    public float PlayerPathJumpSpeedRateX { get; init; } = 1;
    public float PlayerPathJumpSpeedAddX { get; init; }

    /// <summary>How long after a jump the button does nothing.</summary>
    public float PlayerPathJumpDisableControlTime { get; init; } = 0.12f;
}
