namespace Engine;

/// <summary>
/// A plan of what several objects do at the same time, in tracks that stand in groups. Written as markup; played by a
/// <see cref="TimelinePlayer"/>, which binds the tracks to the objects.
/// </summary>
/// <remarks>
/// <code>
/// &lt;timeline>
///   &lt;group name="Students">
///     &lt;group name="1">
///       &lt;figure name="SkeletonAnimationTrack">
///         &lt;clip at="0" length="2" motion="02_003_walk" loop="true"/>
///         &lt;clip at="2" length="1" motion="02_011_happy" mix="0.1"/>
///       &lt;/figure>
///       &lt;animator name="CharacterTransformTrack">
///         &lt;clip at="0"> &lt;animate move="0 0 0, 2 240 0 linear"/> &lt;/clip>
///         &lt;clip at="2" motion="Lesson/Action/Hop"/>
///       &lt;/animator>
///       &lt;group name="Effect">
///         &lt;effect> &lt;clip at="2" length="1" effect="Effects/Hearts"/> &lt;/effect>
///       &lt;/group>
///     &lt;/group>
///   &lt;/group>
///   &lt;track name="Jump Track" class="BRIO.JumpTrack"> &lt;clip class="BRIO.JumpClip" at="0" length="2" markerLabel="Start"/> &lt;/track>
/// &lt;/timeline>
/// </code>
/// A timeline lasts as long as its last clip, unless it says its own <c>length</c>. Tracks and clips of the program's own kinds name
/// their class and take its public properties as attributes.
/// </remarks>
public sealed class Timeline : Asset
{
    internal Timeline(float length, TimelineTrack root) => (Length, Root) = (length, root);

    /// <summary>In seconds.</summary>
    public float Length { get; }

    /// <summary>The outermost tracks, in their order.</summary>
    public IReadOnlyList<TimelineTrack> Tracks => Root.Tracks;

    internal TimelineTrack Root { get; }

    /// <summary>An outermost track by name.</summary>
    public TimelineTrack? Find(string name) => Root.Find(name);
}
