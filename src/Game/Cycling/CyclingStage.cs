using System.Numerics;

namespace BRIO.AprilFool;

/// <summary>The world of a ride as the player sees it: the sky, three distances, the hills, and her.</summary>
public sealed class CyclingStage : Component
{
    private const float SkyFadeTime = 1.2f, ShakeWidth = 12;

    // In units of the ride: the sign that tells how to ride stands so far from the start of the first hill, and from her at least
    private const float SignX = 62, SignWidth = 61, SignDistance = 8;

    [Authored] private Image[] skies = [];

    /// <summary>The stars, which come out high above.</summary>
    [Authored] private Group stars;
    [Authored] private CyclingScrollBackground[] distances = [];

    /// <summary>In the units of the ride.</summary>
    [Authored] private SceneObject world;
    [Authored] private HillView hillTemplate;
    [Authored] private SceneObject howToPlay;
    [Authored] private ScoreLineView[] lines = [];
    [Authored] private PlayerCharacterView player;

    private readonly List<HillView> hills = [];
    private CyclingRun ride = null!;
    private GameConfig config = null!;
    private (Vector2 Player, Vector2 Camera, float Height) before;
    private int sky;

    /// <summary>Design pixels in a unit.</summary>
    private float scale;
    private Vector2 centre, shake;
    private float signX, signScale;

    public void Init(CyclingRun ride, GameConfig config)
    {
        (this.ride, this.config) = (ride, config);
        foreach (var hill in hills)
            hill.Object.Destroy();
        hills.Clear();
        foreach (var mountain in ride.Ground.Mountains)
        {
            var view = hillTemplate.Copy(world);
            view.Init(mountain, config);
            hills.Add(view);
        }
        for (var i = 0; i < lines.Length; i++)
            lines[i].Object.Active = i < config.PlayerScoreHeightTable.Length;
        (sky, skies[0].Alpha) = (0, 1);
        foreach (var other in skies.AsSpan(1))
            other.Alpha = 0;
        ride.Scored += info => lines[Array.IndexOf(config.PlayerScoreHeightTable, info.Line)].Swing();
        PutUpSign();
        player.Init(ride, config);
        Remember(false);
        Show();
    }

    /// <summary>A narrow window shows less of the world, but the whole sign.</summary>
    private void PutUpSign()
    {
        var right = ride.Camera.LeftX + ride.Camera.Size.X;
        signScale = Math.Min(1, (right - ride.EndOfEntry - SignDistance) / SignWidth);
        signX = Math.Min(ride.Ground.FirstMountain.X + SignX, right - SignWidth * signScale);
    }

    /// <summary>Called before each step.</summary>
    public void Remember(bool isHeld)
    {
        before = (ride.Character.Position, ride.Camera.Position, ride.Camera.Size.Y);
        player.IsHeld = isHeld;
    }

    protected override void LateUpdated()
    {
        if (ride is not null)
            Show();
    }

    private void Show()
    {
        // Steps and frames don't fall together: what is seen lies between the last two steps.
        var share = Run.Clock.StepShare;
        var (view, height) = (Place.Size, float.Lerp(before.Height, ride.Camera.Size.Y, share));
        (scale, centre) = (view.Y / height, Vector2.Lerp(before.Camera, ride.Camera.Position, share));
        world.Place.Zoom = scale;
        world.Place.Offset = ToScreen(Vector2.Zero);
        foreach (var hill in hills)
            hill.Follow();
        howToPlay.Place.Offset = ToScreen(new Vector2(signX, 0));
        howToPlay.Place.Zoom = scale * signScale / CyclingScrollBackground.PixelsInUnit;
        var (ground, zoom) = (ToScreen(Vector2.Zero).Y, scale * config.CameraConfig.OrthographicSize * 2 / view.Y);
        foreach (var distance in distances)
            distance.Show(centre.X - view.X / 2 / scale, ground, zoom);
        for (var i = 0; i < lines.Length; i++)
            lines[i].Place.OffsetY = ToScreen(new Vector2(0, config.PlayerScoreHeightTable[i].Height)).Y;
        stars.Alpha = Math.Clamp((1 - zoom) * 2.4f - 0.35f, 0, 1);
        player.Show(Vector2.Lerp(before.Player, ride.Character.Position, share), ToScreen);
        ShowSky(ride.Model.TotalScore / config.ScoreConfig.BackgroundChangeScoreInterval % skies.Length);
    }

    private Vector2 ToScreen(Vector2 place) => (place - centre) * scale + shake;

    /// <summary>Her fall is felt, once.</summary>
    public void Shake() =>
        this.Tween(1, 0, 0.4f, left => shake = new Vector2(MathF.Cos(left * 19), MathF.Sin(left * 25)) * (ShakeWidth * left)).Ease(Curve.Linear);

    private void ShowSky(int now)
    {
        if (now == sky)
            return;
        skies[sky].FadeTo(0, SkyFadeTime);
        skies[sky = now].FadeTo(1, SkyFadeTime);
    }
}

/// <summary>A strip of the same picture again and again, which goes by more slowly than the ground.</summary>
public sealed class CyclingScrollBackground : Component
{
    public const float PixelsInUnit = 750 / 90f;

    /// <summary>The part of the ground's speed at which the background moves.</summary>
    [Authored] private float scrollSpeed = 0.05f;
    [Authored] private float tileWidth = 1750;

    /// <summary>Above the ground.</summary>
    [Authored] private float height;

    public void Show(float viewLeftX, float ground, float zoom)
    {
        // What is far away hardly grows smaller.
        var size = float.Lerp(1, zoom, 0.3f + scrollSpeed);
        Place.Zoom = size;
        Place.Offset = new(-(viewLeftX * scrollSpeed * PixelsInUnit % tileWidth + tileWidth) % tileWidth * size, ground + height * size);
    }
}

/// <summary>A line that brings points, with its name.</summary>
public sealed class ScoreLineView : Component
{
    [Authored] private SceneObject line;

    /// <summary>Lets the line tremble like a string.</summary>
    public void Swing() => this.Tween(1, 0, 0.35f, left => line.Place.OffsetY = MathF.Sin(left * 25) * 9 * left).Ease(Curve.Linear);
}

/// <summary>A hill. Flowers grow wherever any landing is safe, and boards lead up to its lips.</summary>
public sealed class HillView : Component
{
    private const float RampLength = 24, Tile = 30;

    [Authored] private Mesh ground;
    [Authored] private Mesh grass;
    [Authored] private Mesh flowers;
    [Authored] private Mesh ramps;
    [Authored] private Image[] guests = [];
    private Mountain mountain = null!;

    public void Init(Mountain mountain, GameConfig config)
    {
        this.mountain = mountain;
        for (var i = 0; i < guests.Length; i++)
            if (guests[i].Object.Active = i < mountain.Settings.Guests.Length)
            {
                var guest = mountain.Settings.Guests[i];
                (guests[i].Sprite, guests[i].Place.Offset, guests[i].Place.Size) = (guest.Picture, guest.Place, guest.Size);
            }
        var (points, thickness) = (mountain.Points.ToArray(), config.GroundConfig.GroundThickness);
        var (rounds, top) = (MathF.Max(1, MathF.Round(mountain.LengthX / 60)), config.GroundConfig.ShapeHeight + thickness);
        Strip(ground, points, static _ => true, point => (new(point.X, -thickness), point),
            point => new(point.X / mountain.LengthX * rounds, (point.Y + thickness) / top));
        Band(grass, points, static _ => true, -1.1f, 0.7f, point => point.X / mountain.LengthX * MathF.Round(mountain.LengthX / Tile));
        var normals = mountain.Normals.ToArray();
        Band(flowers, points, i => config.IsSafe(normals[i]) && config.IsSafe(normals[i + 1]), -1.6f, 2.6f, static point => point.X / Tile);
        float[] lips = [.. Enumerable.Range(1, points.Length - 2).Where(IsLip).Select(i => points[i].X)];
        Band(ramps, points, IsRamp, -0.9f, 0.5f, point => (point.X - lips.FirstOrDefault(lip => lip >= point.X - 0.01f)) / RampLength);
        Follow();

        bool IsLip(int i) =>
            points[i].Y > points[i - 1].Y && points[i].Y > points[i + 1].Y && points[i].Y > config.GroundConfig.ShapeHeight * 0.7f;
        bool IsRamp(int i) => Array.Exists(lips, lip => points[i].X >= lip - RampLength && points[i + 1].X <= lip + 0.01f);
    }

    /// <summary>Hills are used again ahead of the rider.</summary>
    public void Follow() => Place.Offset = new(mountain.X, 0);

    /// <summary>A band along the surface.</summary>
    private static void Band(Mesh mesh, Vector2[] points, Func<int, bool> has, float from, float to, Func<Vector2, float> along) =>
        Strip(mesh, points, has, point => (point + new Vector2(0, from), point + new Vector2(0, to)), point => new(along(point), 0.98f));

    /// <summary>Covers the pieces that have it from below to above.</summary>
    private static void Strip(
        Mesh mesh, Vector2[] points, Func<int, bool> has, Func<Vector2, (Vector2 Below, Vector2 Above)> edges, Func<Vector2, Vector2> share)
    {
        var (corners, shares, triangles) = (new List<Vector2>(), new List<Vector2>(), new List<ushort>());
        for (var i = 0; i < points.Length - 1; i++)
        {
            if (!has(i))
                continue;
            var first = corners.Count;
            foreach (var point in (Vector2[])[points[i], points[i + 1]])
            {
                var ((below, above), top) = (edges(point), share(point));
                corners.AddRange(below, above);
                shares.AddRange(top with { Y = 0.02f }, top);
            }
            foreach (var corner in (int[])[0, 1, 3, 0, 3, 2])
                triangles.Add((ushort)(first + corner));
        }
        mesh.Set(corners.ToArray(), shares.ToArray(), triangles.ToArray());
    }
}
