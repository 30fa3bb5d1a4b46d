/*
 * Draws the rider, her bicycle and her trail from the state of a ride, which it reads but does not
 * change. Init binds the view to one ride and subscribes to its jump, landing and crash events,
 * which start short effects. Show then runs once a frame: it places and turns the figure, moves
 * wheels and wings, and ends in ShowTrail. Events and frames meet in the squash field, which a
 * tween writes and Show reads.
 */
using System.Numerics;

namespace BRIO.AprilFool;

/// <summary>The heroine on her winged bicycle. She is as large on the screen however far away the world looks.</summary>
public sealed class PlayerCharacterView : Component
{
    private const float TrailTime = 0.8f, TurnSpeed = 320, FullTurn = 360;
    private const float PixelsInTurn = 0.9f; // of her wheels, for each unit of the way

    [Authored] private SceneObject rider;
    [Authored] private SceneObject bicycle;
    [Authored] private Figure figure;
    [Authored] private SceneObject[] wheels = [];
    [Authored] private SceneObject[] wings = [];
    [Authored] private Mesh trail;

    /// <summary>In place of the trail when a landing outside the flowers would be her last.</summary>
    [Authored] private Mesh warningTrail;
    [Authored] private Particles dust;
    [Authored] private Particles petals;
    [Authored] private SceneObject crashText;

    /// <summary>
    /// Places in the world, oldest first, since ShowTrail appends at the end.
    /// </summary>
    private readonly List<(Vector2 Place, float Time)> way = [];
    private CyclingRun ride = null!;
    private GameConfig config = null!;
    private string motion = "";
    /// <summary>
    /// A squash above 0 makes her taller and thinner, below 0 flatter and wider. The wing angle is
    /// kept between frames because each frame only moves it part of the way.
    /// </summary>
    private float squash, wingAngle;

    /// <summary>Whether the one button is held.</summary>
    public bool IsHeld { get; set; }

    /// <summary>
    /// Call it once for each ride: a second call with the same ride would add the handlers again
    /// and start each effect twice.
    /// </summary>
    public void Init(CyclingRun ride, GameConfig config)
    {
        (this.ride, this.config, motion, squash) = (ride, config, "", 0);
        way.Clear();
        rider.Active = true;
        crashText.Active = false;
        (rider.Place.Angle, bicycle.Place.Angle, bicycle.Place.Offset) = (0, 0, Vector2.Zero);
        foreach (var wing in wings)
            wing.Active = true;
        ride.Jumped += () => Squash(0.08f, 0.14f);
        ride.Landed += velocity =>
        {
            // Falling at 30 gives -0.1, so Show draws her 1.06 wide and 0.9 high. Speeds under 18
            // count as 18, those over 60 as 60.
            Squash(-Math.Clamp(-velocity.Y / 300, 0.06f, 0.2f), 0.2f);
            // Her position is already on the ground when this event comes, so it finds the slope
            // she landed on.
            var hill = ride.Ground.FindMountainByWorldX(ride.Character.Position.X);
            (hill is not null && config.IsSafe(hill.GetSlopeNormalByWorldX(ride.Character.Position.X)) ? petals : dust).Play();
        };
        ride.Crashed += Fall;
    }

    private void Squash(float by, float seconds) => this.Tween(by, 0, seconds, now => squash = now);

    /// <summary>Nobody is hurt: she sits in the flowers and laughs.</summary>
    private void Fall()
    {
        petals.Play();
        dust.Play();
        crashText.Active = true;
        crashText.Place.Zoom = 0.3f;
        crashText.ScaleTo(1, 0.18f);
        Play("02_tumble");
        // The bicycle's wheels go on turning in the air.
        bicycle.TurnTo(-180, 0.5f);
        bicycle.MoveTo(new(150, -16), 0.5f);
        foreach (var wing in wings)
            wing.Active = false;
    }

    /// <param name="place">Her place in the world.</param>
    /// <param name="toScreen">Turns a place in the world into one on the screen.</param>
    public void Show(Vector2 place, Func<Vector2, Vector2> toScreen)
    {
        var (her, seconds) = (ride.Character, Run.Clock.Delta);
        Place.Offset = toScreen(place - new Vector2(0, PlayerCharacter.Radius));
        rider.Place.Scale = new(1 - squash * 0.6f, 1 + squash, 1);
        // Leaves the motion as it was, so that a tumble is not replaced by riding or soaring.
        if (ride.Phase == EGamePhase.Result)
        {
            rider.Place.Angle = Approach(rider.Place.Angle, 0, seconds);
            foreach (var wheel in wheels)
                wheel.Place.Angle -= FullTurn * seconds;
            ShowTrail(place, isWarning: false);
            return;
        }
        var isFlying = her.Phase == EPlayerPhase.Air;
        // A landing sets Velocity to zero, so on the ground only the speed along the path tells
        // where she is heading.
        var heading = isFlying ? her.Velocity : her.PathVelocity;
        // Almost at rest she keeps her last angle. The absolute X stops her turning over when she
        // rolls back: (-4, 3) gives 37 degrees, not 143.
        if (heading.Length() > 0.01f)
            rider.Place.Angle = Approach(rider.Place.Angle, MathF.Atan2(heading.Y, MathF.Abs(heading.X)) * (180 / MathF.PI), seconds);
        Play(!isFlying ? "02_ride" : IsHeld ? "02_dive" : "02_soar");
        // At path speed 10 a wheel turns 10 * 360 * 0.9 / 10 = 324 degrees a second. A jump sets
        // the path speed to 0, so in the air the flight speed counts.
        foreach (var wheel in wheels)
            wheel.Place.Angle = (wheel.Place.Angle - Math.Max(her.PathMoveSpeed, her.Velocity.X * 0.4f) * seconds * FullTurn * PixelsInTurn / 10) % FullTurn;
        // A frame of 0.05 seconds covers 70% of the way to the target; the cap at 1 keeps a long
        // frame from overshooting. Soaring wings beat between 7 and 25 degrees.
        wingAngle = float.Lerp(wingAngle, !isFlying ? -34 : IsHeld ? -22 : 16 + 9 * MathF.Sin(Run.Clock.Time * 11), Math.Min(1, seconds * 14));
        foreach (var wing in wings)
            wing.Place.Angle = -wingAngle;
        ShowTrail(place, isWarning: isFlying && config.IsDeadly(her.Velocity));
    }

    private static float Approach(float angle, float to, float seconds) => angle + Math.Clamp(to - angle, -TurnSpeed * seconds, TurnSpeed * seconds);

    private void Play(string name)
    {
        // Show asks for a motion each frame; without this check the loop would start over each
        // time.
        if (motion == name)
            return;
        figure.Play(name, loop: true, mix: 0.12f);
        motion = name;
    }

    /// <summary>A ribbon along the way that she flew.</summary>
    private void ShowTrail(Vector2 place, bool isWarning)
    {
        var now = Run.Clock.Time;
        way.RemoveAll(point => now - point.Time > TrailTime);
        if (way.Count == 0 || way[^1].Place != place)
            way.Add((place + new Vector2(0, 4), now));
        (trail.Object.Active, warningTrail.Object.Active) = (!isWarning, isWarning);
        // One point has no direction and makes no triangle.
        if (way.Count < 2)
            return;
        var (corners, shares, triangles) = (new Vector2[way.Count * 2], new Vector2[way.Count * 2], new ushort[(way.Count - 1) * 6]);
        // Half the ribbon's width, as it is laid off to both sides of the way.
        var width = ride.Camera.Zoom * (ride.Character.Phase != EPlayerPhase.Air ? 0.8f : IsHeld ? 1.7f : 3);
        for (var i = 0; i < way.Count; i++)
        {
            // The direction runs from the point before to the point after; at both ends the point
            // itself stands in for the missing neighbour.
            var along = MyMath.Normalize(way[Math.Min(i + 1, way.Count - 1)].Place - way[Math.Max(i - 1, 0)].Place);
            // The newest point gets 0.98, one 0.4 seconds old 0.5, and the oldest 0.02.
            var share = Math.Clamp(1 - (now - way[i].Time) / TrailTime, 0.02f, 0.98f);
            (corners[2 * i], corners[2 * i + 1]) = (way[i].Place - MyMath.Upwards(along) * width, way[i].Place + MyMath.Upwards(along) * width);
            (shares[2 * i], shares[2 * i + 1]) = (new(share, 0.02f), new(share, 0.98f));
        }
        // Two triangles join the corner pairs of neighbouring points. The second stretch adds 2 to
        // each number: 2, 3, 5 and 2, 5, 4.
        int[] piece = [0, 1, 3, 0, 3, 2];
        for (var i = 0; i < triangles.Length; i++)
            triangles[i] = (ushort)(2 * (i / 6) + piece[i % 6]);
        (isWarning ? warningTrail : trail).Set(corners, shares, triangles);
    }
}
