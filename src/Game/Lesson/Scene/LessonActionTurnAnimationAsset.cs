namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>The staging of a lesson's turns, one for each thing that they practise.</summary>
public sealed class LessonActionTurnAnimationAsset : DataAsset
{
    [Authored] private SingleTurnAnimationAsset[] assets = [];

    /// <summary>The asset whose staging this one takes over. Its own turns only bring other stage sets.</summary>
    [Authored] private LessonActionTurnAnimationAsset? basis;

    /// <summary>Decorations that hang in all stage sets.</summary>
    [Authored] private LessonActionBgBase[] decoration = [];

    public sealed record SingleTurnAnimationAsset
    {
        public TurnCategory TurnCategory { get; init; }

        /// <summary>The stage set, from the back to the front.</summary>
        public LessonActionBgBase[] Backgrounds { get; init; } = [];

        public Timeline? TimelineAsset { get; init; }

        /// <summary>The timeline for the best trainings, if they have their own.</summary>
        public Timeline? ExtraTimelineAsset { get; init; }

        /// <summary>Where the students and the teacher stand, in a state for each number of students.</summary>
        public Animation? PositionController { get; init; }

        /// <summary>Students come from the left and leave to the right; otherwise the other way round.</summary>
        public bool JoinLeftStudent { get; init; }

        /// <summary>The number of the timeline's middle parts that a turn plays.</summary>
        public int LabelJumpCount { get; init; }
    }

    /// <summary>An empty stage for what nobody has staged: the lesson goes on.</summary>
    public SingleTurnAnimationAsset Find(TurnCategory category)
    {
        var own = Array.Find(assets, asset => asset.TurnCategory == category);
        var turn = basis?.Find(category) ?? own ?? new SingleTurnAnimationAsset { TurnCategory = category };
        return turn with { Backgrounds = [.. (own ?? turn).Backgrounds, .. decoration] };
    }
}
