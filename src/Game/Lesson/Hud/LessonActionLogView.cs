namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>Comments on each turn, line by line. Older lines make room for new ones and fade.</summary>
public sealed class LessonActionLogView : Component
{
    /// <summary>The place where new lines come in.</summary>
    [Authored] private SceneObject initPosition;
    [Authored] private LessonActionLogItem lessonActionLogItem;

    private List<LessonActionLogItem> Lines => initPosition.GetAllBelow<LessonActionLogItem>();

    /// <summary>Begins with no lines.</summary>
    public void Init() => Lines.ForEach(static line => line.Object.Destroy());

    /// <summary>Shows these lines one after another, and does not keep its caller. What is too long for one has a break.</summary>
    public void View(List<string> lessonLogStrList) => ViewNext(new Queue<string>(lessonLogStrList.SelectMany(static line => line.Split('\n'))));

    private void ViewNext(Queue<string> lines)
    {
        if (!lines.TryDequeue(out var text))
            return;
        Lines.ForEach(static line => line.Move());
        this.After(lessonActionLogItem.Copy(initPosition).Init(text), () => ViewNext(lines));
    }
}

/// <summary>A line of the log.</summary>
[Needs(typeof(Group))]
public sealed class LessonActionLogItem : Component
{
    private const float MoveTime = 0.3f;
    private const float SpacerTime = 0.1f;
    private const int MoveCount = 6;
    private const float Margin = 44;

    [Authored] private Label text;

    /// <summary>Marks the newest line.</summary>
    [Authored] private Group part;

    /// <summary>From one line to the next.</summary>
    [Authored] private float move;

    private int moves;

    private Group Whole => Get<Group>()!;

    /// <summary>Lets it come in, and answers how many seconds the next line waits. A line without a text is a gap.</summary>
    public float Init(string text)
    {
        Whole.Alpha = 0;
        this.text.Text = text;
        Place.Width = MathF.Min(Place.Width, this.text.PreferredSize.X + Margin);
        MoveUp();
        if (text == "")
            return SpacerTime;
        Whole.FadeTo(1, MoveTime);
        return MoveTime + SpacerTime;
    }

    /// <summary>Makes room for a newer line.</summary>
    public void Move()
    {
        MoveUp();
        part.FadeTo(0, MoveTime);
        if (moves == MoveCount)
            Whole.FadeTo(0, MoveTime).Then(Object.Destroy);
    }

    // From where it belongs now, however far it has come.
    private void MoveUp() => this.MoveYTo(move * ++moves, MoveTime);
}
