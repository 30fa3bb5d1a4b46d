namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>
/// A stream of random numbers that a lesson has for itself, so that its seed gives the same lesson again: whoever computes
/// or shows a lesson must draw from it in the same order as ever.
/// </summary>
public sealed class ObjectiveRandom(int seed)
{
    private readonly SeededRandom random = new(seed);

    /// <summary>From <paramref name="min"/> up, below <paramref name="max"/>.</summary>
    public int Range(int min, int max) => random.Range(min, max);
}
