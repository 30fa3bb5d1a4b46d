/*
 * Moves the rider by fixed time steps and reports jumps, landings, crashes and crossed score lines
 * as events. Each Step first lets Touch compare her with the ground, which may change her phase,
 * and then runs Ride on the path or Fly otherwise. Ride may hand over to the air through TryJump,
 * and Touch brings her back through Land. Position, speeds, phase and histories live in the shared
 * character, so the order of these calls decides which values each one sees.
 */
using System.Numerics;

namespace BRIO.AprilFool;

/// <summary>What one button makes of hills: on the ground it pedals, in the air it dives.</summary>
public sealed class PlayerController(GameConfig config, GroundBuilder ground, PlayerCharacter character, PlayerModel model, Func<int, int> comboRatePercent)
{
    private const float StepTime = CyclingRun.StepTime;

    private readonly ScoreLineData[] lines = config.PlayerScoreHeightTable;
    /// <summary>
    /// Rounded, so that a quotient like 9.9999 counts as 10 steps and not 9. With 10, the eleventh
    /// step in Fly is the first that steers.
    /// </summary>
    private readonly int stepsWithoutControl = (int)MathF.Round(config.PlayerJumpConfig.PlayerPathJumpDisableControlTime / StepTime);
    /// <summary>
    /// Set by the first contact with the ground and kept from then on; before it, the button does
    /// nothing in the air.
    /// </summary>
    private bool isReadyControl;
    private int stepsInAir;

    // Values for the developers' display
    public bool IsTouching { get; private set; }
    public float GravityOnSlope { get; private set; }
    public float TotalUpPower { get; private set; }

    public event Action? Jumped, Crashed;

    /// <summary>Tells the speed at which she came down.</summary>
    public event Action<Vector2>? Landed;
    public event Action<ScoreGetInfo>? Scored;

    public void Step(bool isHeld)
    {
        // Comes first because it settles the phase on which the rest of the step depends.
        Touch();
        if (character.Phase == EPlayerPhase.Dead)
            return;
        var isFalling = character.Phase == EPlayerPhase.Path ? Ride(isHeld) : Fly(isHeld);
        model.Rise(character.Position.Y);
        // Stored before she moves in the air, so the newest entry is where this step's flight
        // began.
        character.PositionHistory.Add(character.Position);
        if (character.Phase == EPlayerPhase.Path)
            return;
        if (isFalling)
            character.Velocity += new Vector2(0, config.PhysicsConfig.PhysicsGravity) * StepTime;
        // Uses the velocity that gravity has just changed. A jump begun in this step also moves
        // her here, as her phase is no longer Path.
        character.Position += character.Velocity * StepTime;
        StayInWorld();
    }

    private void Touch()
    {
        var x = character.Position.X;
        if (ground.FindMountainByWorldX(x) is not { } hill)
            return;
        var wasTouching = IsTouching;
        // She touches when her lowest point, one radius below her centre, is at or under the
        // surface.
        IsTouching = hill.GetSlopePositionByWorldX(x).Y >= character.Position.Y - PlayerCharacter.Radius;
        if (!IsTouching)
            return;
        // Only the start of a contact can be a crash or is told to the model; staying on the
        // ground is neither.
        if (!wasTouching)
        {
            // Must be tested before Land, which sets the velocity to zero. A safe slope spares her
            // even at a deadly velocity.
            if (config.IsDeadly(character.Velocity) && !config.IsSafe(hill.GetSlopeNormalByWorldX(x)))
            {
                character.Phase = EPlayerPhase.Dead;
                Crashed?.Invoke();
                return;
            }
            model.Touch(character.Position.Y);
        }
        // The first contact of a ride only starts the path: it skips Land, so no Landed event is
        // raised.
        if (character.Phase == EPlayerPhase.Entry)
            (character.Phase, isReadyControl) = (EPlayerPhase.Path, true);
        else if (character.Phase == EPlayerPhase.Air)
            Land(hill);
    }

    private void Land(Mountain hill)
    {
        model.Land();
        var (x, velocity) = (character.Position.X, character.Velocity);
        // Only the part of the velocity along the slope is kept: (3, -4) gives 3 on level ground,
        // but 4.8 on a slope falling along (0.8, -0.6).
        character.PathMoveSpeed = ClampPathSpeed(Vector2.Dot(hill.GetSlopeTangentByWorldX(x), velocity));
        character.Position = hill.GetSlopePositionByWorldX(x) + new Vector2(0, PlayerCharacter.Radius);
        (character.Phase, character.Velocity) = (EPlayerPhase.Path, Vector2.Zero);
        // Raised last, with the velocity saved above, because the character's own is zero by now.
        Landed?.Invoke(velocity);
    }

    /// <summary>A step on the ground, or off it. Answers whether she falls; the first step of a jump is without weight.</summary>
    private bool Ride(bool isHeld)
    {
        if (ground.FindMountainByWorldX(character.Position.X) is not { } hill)
            return false;
        var (physics, way) = (config.PhysicsConfig, hill.GetSlopeTangentByWorldX(character.Position.X));
        GravityOnSlope = way.Y * physics.PathGravity;
        var speed = character.PathMoveSpeed + GravityOnSlope * StepTime;
        // Comes before pedalling, so a held button starts from rest and its small gain is not
        // wiped out.
        if (Math.Abs(speed) < physics.StaticFrictionForce)
            speed = 0;
        if (isHeld)
            speed += config.PlayerPathSpeedAccel * StepTime;
        // The sign makes friction work against the motion in either direction.
        if (Math.Abs(speed) > 1)
            speed -= physics.PlayerPathMoveFriction * Math.Sign(speed) * StepTime;
        // A rider who rolls back slowly and pedals gets going again.
        if (isHeld && speed < 0 && speed > -config.PlayerPathSpeedLowerLimit)
            speed = config.PlayerPathSpeedLowerLimit;
        // Has to be stored before TryJump, which works out the take-off speed from it.
        character.PathMoveSpeed = ClampPathSpeed(speed);
        if (TryJump(hill))
            return false;
        var position = character.Position + way * character.PathMoveSpeed * StepTime;
        if (ground.FindMountainByWorldX(position.X) is { } next)
        {
            var surface = next.GetSlopePositionByWorldX(position.X);
            // Lifts her out of the ground but does not pull her down. With radius 1 and the
            // surface at 5, a centre at 5.7 moves to 6, while one at 6.2 stays.
            if (surface.Y > position.Y - PlayerCharacter.Radius)
                position = surface + new Vector2(0, PlayerCharacter.Radius);
        }
        character.Position = position;
        StayInWorld();
        character.OnPathMovement();
        return false;
    }

    private float ClampPathSpeed(float speed) => MyMath.AbsoluteClamp(speed, config.PlayerPathSpeedLowerLimit, config.PlayerPathSpeedUpperLimit);

    /// <summary>Keeps her in front of the oldest hill: nothing lies behind it.</summary>
    private void StayInWorld() => character.Position = character.Position with { X = Math.Max(character.Position.X, ground.OldestMoutain.X) };

    /// <summary>She leaves the ground where it turns away from her faster than her weight can follow.</summary>
    private bool TryJump(Mountain hill)
    {
        var (jump, way, ways) = (config.PlayerJumpConfig, character.PathVelocity, character.PathVelocityHistory);
        // She jumps only while going up and fast enough, and with three places stored, as older
        // steps are read below.
        if (character.PathPositionHistory.Count <= 2 || way.Y < 0.01f || way.Length() < jump.PlayerPathJumpSpeedThreshold)
            return false;
        // The older velocity less the newer one, so it points away from the ground at a crest:
        // from (8, 6) to (9, 4) gives (-1, 2).
        var (turn, upPower) = (ways.TakeAt(1) - ways.TakeAt(0), 0f);
        // Adds up two samples, here and 0.1 ahead, so a bend just in front of her counts as well.
        // The threshold is compared with their mean.
        for (var i = 0; i < 2; i++)
        {
            var normal = hill.GetSlopeNormalByWorldX(character.Position.X + 0.1f * i);
            upPower += Vector2.Dot(turn, normal) + Vector2.Dot(way, normal) + normal.Y * config.PhysicsConfig.PathGravity * StepTime;
        }
        TotalUpPower = upPower;
        if (upPower * 0.5f < jump.PlayerPathJumpUpPowerThreshold)
            return false;
        // Shortly after a landing the step before the last but one had no way yet.
        var direction = MyMath.Normalize(ways.TakeAt(2) is var before && before != Vector2.Zero ? before : ways.TakeAt(1));
        var speed = character.PathMoveSpeed * jump.PlayerPathJumpSpeedRate + jump.PlayerPathJumpSpeedAdd;
        var velocity = direction * MyMath.AbsoluteClamp(speed, jump.PlayerPathJumpSpeedLowerLimit, jump.PlayerPathJumpSpeedUpperLimit);
        // Only X is scaled and shifted again, which changes the angle of the jump as well as its
        // speed.
        character.Velocity = new(velocity.X * jump.PlayerPathJumpSpeedRateX + jump.PlayerPathJumpSpeedAddX, velocity.Y);
        (character.PathMoveSpeed, character.Phase) = (0, EPlayerPhase.Air);
        character.OnEndPathMovement();
        stepsInAir = 0;
        Jumped?.Invoke();
        return true;
    }

    private bool Fly(bool isHeld)
    {
        // Runs without the button too, since Steer also adds the tail wind.
        if (isReadyControl && ++stepsInAir > stepsWithoutControl)
            character.Velocity = Steer(config, character.Velocity, isHeld);
        var (before, now) = (character.PositionHistory.TakeAt(1).Y, character.PositionHistory.TakeAt(0).Y);
        // Only rising crosses a line, and reaching its exact height does not count until she is
        // above it, so one rise counts it once. If a step passes several lines, the first in the
        // table scores.
        if (Array.Find(lines, line => before <= line.Height && line.Height < now) is { } crossed)
        {
            var info = model.Cross(crossed, comboRatePercent);
            Scored?.Invoke(info);
        }
        return true;
    }

    /// <summary>The velocity after one step of a flight, by the button and the tail wind.</summary>
    public static Vector2 Steer(GameConfig config, Vector2 velocity, bool isHeld)
    {
        if (isHeld)
        {
            // The button turns a flight and leaves its speed. One that falls too steeply it raises.
            var speed = velocity.Length();
            // The push has a fixed angle, but below only the direction it leads to is used.
            var (sin, cos) = MathF.SinCos(config.AirForceAngle * (MathF.PI / 180));
            velocity += config.AirForceScale * new Vector2(cos, sin) * StepTime;
            // With a limit of -45 degrees, a velocity of (6, -9) is raised to point along (1, -1).
            var angle = Math.Max(config.AngleLowerLimit * (MathF.PI / 180), MathF.Atan2(velocity.Y, velocity.X));
            (sin, cos) = MathF.SinCos(angle);
            // The speed from before the push is kept unless it is over the limit for rising or
            // falling: 10 stays 10, though the push made it 10.8.
            velocity = new Vector2(cos, sin) * Math.Min(speed, sin > 0 ? config.AirUpSpeedLimit : config.AirDownSpeedLimit);
        }
        return velocity with { X = Math.Min(velocity.X + config.AirAutoAccelX * StepTime, config.AirSpeedUpperLimitX) };
    }
}
