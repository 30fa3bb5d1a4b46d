namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>Comments on each turn, line by line.</summary>
public sealed class LessonActionLogView : Component
{
    /// <summary>Begins with no lines.</summary>
    public void Init() { }

    /// <summary>Shows these lines one after another, and does not keep its caller.</summary>
    public void View(List<string> lessonLogStrList) { }
}
