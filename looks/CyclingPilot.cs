using System.Numerics;
using BRIO.AprilFool;
using Engine;

namespace Looks;

/// <summary>Plays the mini-game: pedals on the ground, and looks in the air where a dive would end; more or less exactly.</summary>
public sealed class CyclingPilot
{
    private const int Never = 10_000;

    private readonly CyclingRun ride;
    private readonly float late;
    private int step, jump = -100, dive;

    /// <param name="ride">The run.</param>
    /// <param name="chance">Decides how far off the player is each time.</param>
    /// <param name="late">Seconds after a jump in which the player still holds.</param>
    /// <param name="off">Seconds by which a dive begins too early or too late, at most twice that.</param>
    /// <param name="blind">The share of flights in which the player does not look.</param>
    public CyclingPilot(CyclingRun ride, SeededRandom chance, float late = 0, float off = 0, float blind = 0)
    {
        (this.ride, this.late) = (ride, late);
        ride.Jumped += () =>
        {
            var safe = Enumerable.Range(0, 60).Select(static i => 7 + i * 5).Where(EndsWell).ToArray();
            var aim = chance.Value() < blind ? chance.Range(10, 150) : safe.Length == 0 || EndsWell(Never) ? Never : safe[safe.Length / 2];
            (jump, dive) = (step, aim + (int)((chance.Value() + chance.Value() - 1) * off * 2 / CyclingRun.StepTime));
        };
    }

    /// <summary>Answers whether the button is held in the next step.</summary>
    public bool Step()
    {
        step++;
        return ride.Character.Phase != EPlayerPhase.Air || step < jump + late / CyclingRun.StepTime || step >= jump + dive;
    }

    private bool EndsWell(int diveFrom)
    {
        var (config, place, velocity) = (ride.Config, ride.Character.Position, ride.Character.Velocity);
        for (var ahead = 0; ahead < 1000 && ride.Ground.FindMountainByWorldX(place.X) is { } hill; ahead++)
        {
            if (ahead > 0 && hill.GetSlopePositionByWorldX(place.X).Y >= place.Y - PlayerCharacter.Radius)
                return !config.IsDeadly(velocity) || config.IsSafe(hill.GetSlopeNormalByWorldX(place.X));
            velocity = PlayerController.Steer(config, velocity, ahead >= diveFrom) + new Vector2(0, config.PhysicsConfig.PhysicsGravity) * CyclingRun.StepTime;
            place += velocity * CyclingRun.StepTime;
        }
        return false;
    }
}
