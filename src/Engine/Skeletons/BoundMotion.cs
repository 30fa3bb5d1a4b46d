/*
 * Turns the names in a motion into indices of one view's bones and slots, so that posing needs no
 * search by name. Names that the view lacks are left out. The indices fit only the view given to
 * the constructor, and Pose must get arrays laid out like that view. It overwrites just what the
 * motion names, so of several motions posed in turn the last one counts.
 */
namespace Engine;

/// <summary>A motion together with the bones and slots that it moves.</summary>
internal sealed class BoundMotion
{
    private readonly List<(int Bone, int Channel, Curve Curve, int Sign)> curves = [];
    private readonly List<(int Slot, (float Time, int Drawing)[] Steps)> shows = [];

    public BoundMotion(SkeletonMotion motion, SkeletonView view)
    {
        foreach (var ((name, channel), curve) in motion.Curves)
            if (view.Find(name) is >= 0 and var bone)
                curves.Add((bone, channel, curve, channel switch { 0 or 2 => motion.Aside, 5 => motion.Ahead, _ => 1 }));
        // Several slots of one name change together.
        for (var i = 0; i < view.Slots.Length; i++)
            if (motion.Shows.TryGetValue(view.Slots[i].Name, out var steps))
            {
                var drawings = view.Slots[i].Drawings;
                // An unknown drawing name becomes index 0, the drawing at rest.
                shows.Add((i, [.. steps.Select(step => (step.Time, IndexOf(step.Drawing, drawings)))]));
            }
    }

    private static int IndexOf(string name, SkeletonDrawing[] drawings) => Math.Max(0, Array.FindIndex(drawings, drawing => drawing.Name == name));

    public void Pose(float time, BonePose[] pose, int[] drawings)
    {
        foreach (var (bone, channel, curve, sign) in curves)
            pose[bone][channel] = curve.At(time) * sign;
        foreach (var (slot, steps) in shows)
        {
            // With steps at 0, 0.6 and 0.7, time 0.65 stops at index 1; a time before the first
            // step still shows that one.
            var at = steps.Length - 1;
            while (at > 0 && steps[at].Time > time)
                at--;
            drawings[slot] = steps[at].Drawing;
        }
    }
}
