/*
 * Turns the motions on a figure's tracks into bone matrices and chosen drawings, and draws them.
 * Take does this for each step: it settles the view, lays the tracks over each other, blends from
 * the pose that Leave kept, then works out the bones from parent to child. PlaceOf and Draw only
 * read what the last Take left. Leave must run while the old pose is still in the arrays, thus
 * before the Take that shows the next motion.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>How one figure stands at this moment.</summary>
internal sealed class FigurePose(Skeleton skeleton)
{
    private readonly Dictionary<SkeletonMotion, BoundMotion> known = [];
    /// <summary>
    /// Kept by bone name rather than index, so that a blend survives a change to a view with other
    /// bones.
    /// </summary>
    private readonly Dictionary<string, BonePose> left = [];
    private SkeletonView view = skeleton.Views[0];
    private BonePose[] shown = [];
    private Matrix3x2[] bones = [];
    private BoneSwing[] swings = [];
    private int[] drawings = [];
    private int[] order = [];
    private float mix, mixed;

    /// <summary>From here the figure takes so many seconds into whatever comes next.</summary>
    public void Leave(float seconds)
    {
        (mix, mixed) = (seconds, 0);
        left.Clear();
        if (seconds > 0)
            for (var i = 0; i < shown.Length; i++)
                left[view.Bones[i].Name] = shown[i];
    }

    public void Take(List<List<FigurePlay>> tracks, float seconds)
    {
        // Comes first, as it may replace the arrays that are filled below.
        View(tracks);
        mixed += seconds;
        Array.Fill(shown, new BonePose());
        Array.Clear(drawings);
        // Only the first play of a track counts, and higher tracks overwrite the channels they
        // share with lower ones.
        foreach (var plays in tracks)
            if (plays is [{ Motion: { } motion } play, ..])
                Bind(motion).Pose(play.Moment, shown, drawings);
        // With a mix of 0.2 and 0.05 gone, the curve is read at 0.25. Bones that the earlier view
        // lacked take the new pose at once.
        if (mixed < mix && left.Count > 0)
        {
            var share = Curve.Smooth.At(mixed / mix);
            for (var i = 0; i < shown.Length; i++)
                if (left.TryGetValue(view.Bones[i].Name, out var from))
                    shown[i] = BonePose.Between(from, shown[i], share);
        }
        // Parents stand first, so the parent's matrix and Front are final here: a parent at 1 and
        // a child at 2 put the child at 3.
        for (var i = 0; i < bones.Length; i++)
        {
            var bone = view.Bones[i];
            var around = bone.Parent < 0 ? Matrix3x2.Identity : bones[bone.Parent];
            if (bone.Parent >= 0)
                shown[i].Front += shown[bone.Parent].Front;
            // Must precede the matrix below, which takes in the added turn.
            if (bone.Spring is { } spring)
                shown[i].Turn += swings[i].Step(spring, Vector2.Transform(bone.At, around), around, seconds);
            bones[i] = shown[i].Around(bone.At) * around;
        }
    }

    /// <summary>From where the figure is seen now.</summary>
    public SkeletonView Seen => view;

    public Vector2? PlaceOf(string bone) => view.Find(bone) is >= 0 and var i ? new Vector2(bones[i].M31, -bones[i].M32) : null;

    /// <param name="isLarge">Larger than the pictures of its parts are good for.</param>
    public void Draw(SKCanvas canvas, bool isLarge = false)
    {
        // Nearly sorted already, and those that lie equally far in front keep their order.
        for (var i = 1; i < order.Length; i++)
            for (var at = i; at > 0 && IsBehind(order[at], order[at - 1]); at--)
                (order[at], order[at - 1]) = (order[at - 1], order[at]);
        foreach (var i in order)
        {
            var slot = view.Slots[i];
            var m = bones[slot.Bone];
            canvas.Save();
            // Matrix3x2 multiplies row vectors and SKMatrix column vectors, hence M21 before M12.
            canvas.Concat(new SKMatrix(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1));
            slot.Drawings[drawings[i]].Draw(canvas, isLarge);
            canvas.Restore();
        }
    }

    /// <summary>
    /// The slot index breaks ties, so order returns to back to front once the Fronts are equal
    /// again.
    /// </summary>
    private bool IsBehind(int slot, int other) => (Front(slot), slot).CompareTo((Front(other), other)) < 0;

    private int Front(int slot) => (int)MathF.Round(shown[view.Slots[slot].Bone].Front);

    /// <summary>The lowest track says from which side the figure is seen.</summary>
    private void View(List<List<FigurePlay>> tracks)
    {
        var wanted = view;
        foreach (var plays in tracks)
            if (plays is [{ Motion: { } motion }, ..])
            {
                wanted = skeleton.From(motion.View);
                break;
            }
        // The length check lets the first call build the arrays although the view is already the
        // wanted one.
        if (wanted == view && bones.Length > 0)
            return;
        view = wanted;
        // Bound motions hold indices of the old view.
        known.Clear();
        shown = new BonePose[view.Bones.Length];
        bones = new Matrix3x2[view.Bones.Length];
        swings = new BoneSwing[view.Bones.Length];
        drawings = new int[view.Slots.Length];
        order = [.. Enumerable.Range(0, view.Slots.Length)];
    }

    private BoundMotion Bind(SkeletonMotion motion)
    {
        if (!known.TryGetValue(motion, out var bound))
            known[motion] = bound = new BoundMotion(motion, view);
        return bound;
    }
}
