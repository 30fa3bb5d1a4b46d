namespace BRIO.Menu.Lesson.LessonPreparation;

/// <summary>Where the player gets ready for the lesson that they have chosen.</summary>
public sealed class LessonPreparation : SceneBase;
