namespace Engine;

/// <summary>
/// Motions of figures, by name. One set serves all skeletons whose bones are named alike; what a motion names and a skeleton
/// lacks stays away.
/// </summary>
/// <remarks>
/// <code>
/// &lt;motions>
///   &lt;view name="01" mirrored="true"/> &lt;view name="02"/> &lt;view name="03" behind="true"/>
///   &lt;motion name="003_walk" length="0.8" from="001_wait">
///     &lt;bone of="hips" y="wave 3 3 2"/>
///     &lt;bone of="nearArm" turn="0 20, 0.4 -20, 0.8 20" front="0 1"/>
///     &lt;show eyes="open, 0.6 closed, 0.7 open" mouth="smile"/>
///   &lt;/motion>
///   &lt;motion name="003_walk" view="03" length="0.8"> … &lt;/motion>
/// &lt;/motions>
/// </code>
/// Each motion is there once for each view, as <c>02_003_walk</c>. A bone has x and y in design pixels, turn in degrees, wide
/// and tall as factors, and front, which lifts its drawings over those of other bones: each a number, times and values, or a
/// wave with its middle, its swing, how often it comes in the motion's length, and at which share of a round it begins.
/// <c>from</c> takes over what the motion does not say itself. One written for a view replaces the common one there.
/// </remarks>
public sealed class SkeletonMotions : Asset
{
    private readonly Dictionary<string, SkeletonMotion> byName = [];

    internal SkeletonMotions(IReadOnlyList<SkeletonMotion> all)
    {
        All = all;
        foreach (var motion in all)
            byName.TryAdd(motion.Name, motion);
    }

    public IReadOnlyList<SkeletonMotion> All { get; }

    public SkeletonMotion? Find(string name) => byName.GetValueOrDefault(name);

    internal static SkeletonMotions Read(Markup file, string name, List<Mistake> mistakes)
    {
        var views = file.Children.Where(static child => child.Tag == "view").ToList();
        var plans = new Dictionary<string, SkeletonMotion>();
        var own = new Dictionary<(string? View, string Motion), SkeletonMotion>();
        foreach (var child in file.Children)
            if (child.Tag == "motion")
            {
                var motion = SkeletonMotion.Read(child, plans, mistakes);
                if (child["view"] is { } view ? !own.TryAdd((view, motion.Name), motion) : !plans.TryAdd(motion.Name, motion))
                    mistakes.Add(new Mistake(child.File, child.Line, $"motion '{motion.Name}' stands twice"));
            }
            else if (child.Tag != "view")
            {
                mistakes.Add(new Mistake(child.File, child.Line, $"expected a view or motion here, not '{child.Tag}'"));
            }
        var all = from view in views from plan in plans.Values select own.GetValueOrDefault((view["name"], plan.Name), plan).For(view);
        return new SkeletonMotions([.. all]) { Name = name };
    }
}
