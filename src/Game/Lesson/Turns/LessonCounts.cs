namespace BRIO.Menu.Lesson;

/// <summary>The counts of a run of lessons, up to the turn that was played last.</summary>
/// <param name="Trainings">Trainings that were begun.</param>
/// <param name="FeverGames">Turns of all fevers.</param>
/// <param name="LongestFever">Turns of the longest one.</param>
public readonly record struct LessonCounts(int Trainings, int FeverGames, int LongestFever);
