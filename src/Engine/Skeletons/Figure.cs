using System.Numerics;
using R3;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A skeletal figure that stands with its feet at the object's pivot. Its canvas gives it a place in the order of all canvases:
/// <c>figure.Canvas.Order = 12</c>.
/// </summary>
/// <remarks>
/// <code>
/// &lt;figure skeleton="Spine/Common/001/001" motions="Spine/Motions" motion="02_001_wait" space="World" ownOrder="true" order="3"/>
/// </code>
/// A hidden one costs nothing and goes on where it was.
/// </remarks>
[Needs(typeof(Canvas))]
public sealed class Figure : Graphic, IFrameRunnerWorkItem
{
    public const float DefaultMix = 0.15f;

    // Beyond it, the pictures of the parts would look soft.
    private const float LargestPicture = 1.5f;

    private List<List<FigurePlay>> tracks = [];
    private Skeleton? skeleton;
    private SkeletonMotions? motions;
    private string motion = "";
    private bool isMirrored;
    private FigurePose? pose;
    private bool isRegistered;

    /// <summary>Exchanging it starts anew with <see cref="Motion"/>.</summary>
    [Authored] public Skeleton? Skeleton { get => skeleton; set => Renew(ref skeleton, value); }

    [Authored] public SkeletonMotions? Motions { get => motions; set => Renew(ref motions, value); }

    /// <summary>The motion that the figure does from its start, over and over.</summary>
    [Authored] public string Motion { get => motion; set => Renew(ref motion, value); }

    [Authored] public float Speed { get; set; } = 1;

    /// <summary>Shown as in a mirror.</summary>
    [Authored] public bool Mirrored { get => isMirrored; set => Show(ref isMirrored, value); }

    public Canvas Canvas => Object.Get<Canvas>()!;

    /// <summary>Starts a motion at once, in place of all that the track had. What higher tracks say counts.</summary>
    public FigurePlay Play(string name, bool loop = false, int track = 0, float mix = DefaultMix) => Begin(new FigurePlay(Find(name), loop, mix), track);

    public FigurePlay Play(SkeletonMotion wanted, bool loop = false, int track = 0, float mix = DefaultMix) => Begin(new FigurePlay(wanted, loop, mix), track);

    /// <summary>Follows when all that the track was given before has had its turn.</summary>
    /// <param name="delay">Seconds after the start of the motion before it; 0 waits for its end, or that of its present round.</param>
    public FigurePlay Queue(string name, bool loop = false, int track = 0, float delay = 0, float mix = DefaultMix)
    {
        var next = new FigurePlay(Find(name), loop, mix, delay);
        var plays = Track(track);
        if (plays.Count == 0)
            return Begin(next, track);
        if (plays.Count == 1)
            plays[0].Precede(next);
        plays.Add(next);
        return next;
    }

    /// <summary>Takes all from a track, so that only the others count.</summary>
    public void Clear(int track = 0, float mix = DefaultMix)
    {
        if (Track(track).Count == 0)
            return;
        pose?.Leave(mix);
        tracks[track].Clear();
        Pose(0);
    }

    /// <summary>The motion that the track plays now.</summary>
    public FigurePlay? Playing(int track = 0) => track < tracks.Count && tracks[track].Count > 0 ? tracks[track][0] : null;

    /// <summary>
    /// Where a bone is, seen from the figure's feet, y up. It moves with the frame's animation: who follows it reads it in the
    /// late pass.
    /// </summary>
    public Vector2 PlaceOf(string bone)
    {
        if (pose?.PlaceOf(bone) is not { } place)
        {
            Run.Log.Warning($"{this} has no bone '{bone}'");
            return default;
        }
        return isMirrored ? place with { X = -place.X } : place;
    }

    protected override void Activated()
    {
        Restart();
        if (isRegistered)
            return;
        isRegistered = true;
        Run.Current.Animate.Register(this);
    }

    bool IFrameRunnerWorkItem.MoveNext(long frame)
    {
        if (!IsActive)
            return isRegistered = false;
        Pose(Run.Clock.Delta * Speed);
        return true;
    }

    private SkeletonMotion? Find(string name)
    {
        var found = motions?.Find(name);
        if (found is null)
            Run.Log.Warning($"{this} has no motion '{name}'");
        return found;
    }

    private List<FigurePlay> Track(int track)
    {
        while (tracks.Count <= track)
            tracks.Add([]);
        return tracks[track];
    }

    private FigurePlay Begin(FigurePlay play, int track)
    {
        var plays = Track(track);
        pose?.Leave(play.Mix);
        plays.Clear();
        plays.Add(play);
        // Code that reads a bone or draws in this frame sees the new motion.
        Pose(0);
        return play;
    }

    private void Renew<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        (pose, tracks) = (null, []);
        if (IsActive)
            Restart();
    }

    /// <summary>Does from its start what it was made for, unless it was already told something.</summary>
    private void Restart()
    {
        if (motion.Length > 0 && motions is not null && Playing() is null)
            Play(motion, loop: true, mix: 0);
        else
            Pose(0);
    }

    private void Pose(float seconds)
    {
        foreach (var plays in tracks)
            Move(plays, seconds);
        if (skeleton is null)
            return;
        pose ??= new FigurePose(skeleton);
        pose.Take(tracks, seconds);
        Object.Touch();
    }

    /// <summary>One long step may lead through several motions.</summary>
    private void Move(List<FigurePlay> plays, float seconds)
    {
        while (plays.Count > 0 && plays[0].Move(seconds, plays.Count > 1) is >= 0 and var left)
        {
            pose?.Leave(plays[1].Mix);
            plays.RemoveAt(0);
            if (plays.Count > 1)
                plays[0].Precede(plays[1]);
            seconds = left;
        }
    }

    internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (pose is null)
            return;
        pose.Seen.Paint();
        var before = canvas.Save();
        canvas.Translate(size.X * Place.Pivot.X, size.Y * (1 - Place.Pivot.Y));
        if (isMirrored)
            canvas.Scale(-1, 1);
        var color = Shown;
        // Tinted and faded as a whole: the parts must not show through each other.
        if (color != Color.White || alpha < 1)
        {
            using var glaze = new SKPaint { Color = SKColors.White.WithAlpha((byte)MathF.Round(255 * color.A * alpha)) };
            using var tint = color.WithAlpha(1) == Color.White ? null : SKColorFilter.CreateBlendMode(color.WithAlpha(1).ToSkia(), SKBlendMode.Modulate);
            glaze.ColorFilter = tint;
            canvas.SaveLayer(glaze);
        }
        pose.Draw(canvas, Place.WorldScale.Y > LargestPicture);
        canvas.RestoreToCount(before);
    }
}
